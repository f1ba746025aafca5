/*
 * Turns an action id into its effect. perform looks through the three row tables first and tries
 * the switches only if none of them has the id. The methods of ModActionCall are helpers for the
 * rows, which receive the call with its parameter.
 */
#include "automation/mod_action_listener.h"

#include <algorithm>

#include "automation/input_prompt.h"
#include "automation/mod_action_rows.h"
#include "automation/mod_settings.h"
#include "automation/mod_switches.h"
#include "base/text_util.h"
#include "host/client_instance.h"
#include "ui/text_prompt.h"
#include "world/people/notice_controller.h"

namespace {

void flipSwitch(ClientInstance& client, const ModSwitch& row) {
    bool& flag = row.flag(client);
    flag = !flag;
    // Saved after the flip, so that the new value is what gets stored.
    if (row.lasts == Lasts::stored) client.modSettings->saveSettings();
    reportSwitch(client, row.action);
}

}  // namespace

std::pair<int, int> ModActionCall::numbers() const {
    const std::string text = as<std::string>() ? *as<std::string>() : "";
    const std::size_t dash = text.find('-');
    // "3-1" gives {3, 1} and "5" gives {5, 0}. A leading dash is taken as the separator, so "-4"
    // gives {0, 4}.
    const std::string second = dash == std::string::npos ? "" : text.substr(dash + 1);
    return {parseInteger(text.substr(0, dash)).value_or(0), parseInteger(second).value_or(0)};
}

void ModActionCall::tell(const std::string& text) const {
    client.noticeMain->answer(text);
}

void ModActionCall::askForDigits(const char* title, const char* hint) const {
    client.inputPrompt->openInputPrompt(*client.textPrompt, title, hint);
}

void ModActionListener::perform(int actionId, const CommandParam& param) {
    for (const auto rows : {featureActions(), settingActions(), buttonActions()}) {
        const auto row = std::ranges::find(rows, actionId, &ModActionRow::id);
        if (row == rows.end()) continue;
        if (row->scope == ModActionScope::both || client.isPrimary()) row->act({client, param});
        // The first row with the id ends the search, even if its scope kept it from running.
        return;
    }
    if (const ModSwitch* row = findModSwitch(actionId)) flipSwitch(client, *row);
}
