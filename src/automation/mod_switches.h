#pragma once

#include <span>
#include <string>
#include <string_view>

#include "ui/mod_actions.h"

class ClientInstance;

/// The menu that lists a switch by itself, in the order of the table.
enum class ModTab { none, kill, pick, functions };

/// How long it stays as the player has set it.
enum class Lasts {
    run,        ///< until the program ends
    character,  ///< until another one comes in
    stored,     ///< with the settings, at once
};

enum class Game { any, first };

/// An automatic feature that the player turns on and off. A new one has its number in ui/mod_actions.h, its
/// flag in the component that it belongs to, a row here, and one in automation_loop.cpp for what it does.
struct ModSwitch {
    modAction::Id action;
    bool& (*flag)(ClientInstance& client);
    const char* notice;                 ///< what the player is told; the state follows
    const char* menuCaption = nullptr;  ///< none: as the notice
    ModTab tab = ModTab::none;
    std::string_view chatWord = {};  ///< said in the chat, it does the same
    char key = 0;                    ///< the same for a hot key
    Lasts lasts = Lasts::run;
    Game game = Game::any;  ///< whose menu has it
};

std::span<const ModSwitch> allModSwitches();
const ModSwitch* findModSwitch(int action);
inline std::string onOffMark(bool isOn) {
    return isOn ? "[Bật]" : "[Tắt]";
}
void reportSwitch(ClientInstance& client, int action);
