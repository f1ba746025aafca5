#pragma once

#include <span>
#include <string>
#include <utility>
#include <variant>

#include "ui/command_ptr.h"

class ClientInstance;

/// One call of an automation action, with what its command carries.
struct ModActionCall {
    ClientInstance& client;
    const CommandParam& param;

    template <class Value>
    const Value* as() const {
        return std::get_if<Value>(&param);
    }
    std::pair<int, int> numbers() const;  ///< of a text "3-1"; 0 for what is no number
    void tell(const std::string& text) const;
    void askForDigits(const char* title, const char* hint) const;
};

enum class ModActionScope { both, primaryOnly };

struct ModActionRow {
    int id;
    void (*act)(const ModActionCall& call);
    ModActionScope scope = ModActionScope::both;
};

std::span<const ModActionRow>
featureActions();  ///< mod_feature_actions.cpp: fight, pick-up, boss, automatics
std::span<const ModActionRow>
settingActions();                               ///< mod_setting_actions.cpp: speeds, pictures, music, records
std::span<const ModActionRow> buttonActions();  ///< mod_button_actions.cpp: what buttons and hot keys do
