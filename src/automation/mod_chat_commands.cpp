/*
 * Lets the player give commands by typing them into the chat. A text is tried in turn against the
 * two words of the primary instance, the fixed words, the words of the switches, the prefixes with
 * a value, and last the travel hooks. The first match acts and ends the search; true means that
 * the text was taken as a command, false that it was not.
 */
#include <algorithm>
#include <string_view>

#include "automation/mod_action_listener.h"
#include "automation/mod_settings.h"
#include "automation/mod_switches.h"
#include "automation/travel_hooks.h"
#include "base/mod_config.h"
#include "base/text_util.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "ui/mod_actions.h"
#include "world/people/notice_controller.h"

namespace {

enum class ChatScope { both, primaryOnly };

/// A word that stands for an action of the menu. Those of switches stand in their rows.
struct ChatWord {
    std::string_view text;
    int action;
    ChatScope scope = ChatScope::both;
};
constexpr ChatWord chatWords[] = {
    {"nsong", modAction::nextTrack, ChatScope::primaryOnly},
    {"pause", modAction::pauseMusic, ChatScope::primaryOnly},
    {"psong", modAction::previousTrack, ChatScope::primaryOnly},
};

void goToZone(ClientInstance& client, const std::string& text) {
    // Unreadable numbers become -1 and so share the hint with negative ones.
    const int zone = parseInteger(text).value_or(-1);
    if (zone < 0) return client.noticeMain->answer("Chỉ nhập số khu, VD: k 5");
    client.requests->changeZone(zone);
    client.noticeMain->answer("Đang chuyển sang khu " + std::to_string(zone));
}

enum class ValueKind { number, text };

/// A word with a value behind it.
struct ChatValue {
    std::string_view prefix;
    ValueKind kind;
    void (*take)(ClientInstance& client, const std::string& value);
};
// The space belongs to the prefix: it keeps "atctg hello" from being taken by "atc ", and leaves
// "hello" as the value.
constexpr ChatValue chatValues[] = {
    {"k ", ValueKind::number, goToZone},
    {"s ", ValueKind::number,
     [](ClientInstance& client, const std::string& value) { client.modSettings->setGameSpeed(value); }},
    {"c ", ValueKind::number,
     [](ClientInstance& client, const std::string& value) { client.modSettings->setRunSpeed(value); }},
    {"atc ", ValueKind::text,
     [](ClientInstance& client, const std::string& value) { client.modSettings->setAutoChatText(value); }},
    {"atctg ", ValueKind::text,
     [](ClientInstance& client, const std::string& value) {
         client.modSettings->setAutoWorldChatText(value);
     }},
};

/// For a server that sends its long numbers whole. It holds at once; the next start begins with short ones.
void switchLongNumbers(ClientInstance& client) {
    // The flag is true for short numbers, the message speaks of 64 bit ones; hence "[Tắt]" when it
    // is true.
    bool& areShort = client.app.modConfig->readIntMode;
    areShort = !areShort;
    client.modSettings->saveSettings();
    client.noticeMain->answer(std::string("Đọc số 64 bit ") + (areShort ? "[Tắt]" : "[Bật]"));
}

void switchDebugging(ClientInstance& client) {
    bool& isOn = client.app.modConfig->debugMode;
    isOn = !isOn;
    // Called after the flip, so that the settings see the new mode.
    client.modSettings->followDebugMode();
    client.noticeMain->answer(std::string("Debugging Mode: ") + (isOn ? "ON" : "OFF"));
}

}  // namespace

bool ModActionListener::chat(const std::string& text) {
    // On another instance these two words go on to the look-ups below like other text.
    if (client.isPrimary() && (text == "_rint_" || text == "debug")) {
        text == "debug" ? switchDebugging(client) : switchLongNumbers(client);
        return true;
    }
    const auto word = std::ranges::find(chatWords, text, &ChatWord::text);
    // A primaryOnly word typed elsewhere is not refused here, it just falls through to the next
    // tables.
    if (word != std::end(chatWords) && (word->scope == ChatScope::both || client.isPrimary())) {
        perform(word->action);
        return true;
    }
    // Kept in a local, so that the iterator found and end() belong to the same range.
    const auto switches = allModSwitches();
    if (const auto named = std::ranges::find(switches, text, &ModSwitch::chatWord);
        !text.empty() && named != switches.end()) {
        perform(named->action);
        return true;
    }
    for (const ChatValue& row : chatValues) {
        if (!text.starts_with(row.prefix)) continue;
        const std::string value = text.substr(row.prefix.size());
        // For a number the value is checked before the handler runs: "k 5" changes the zone.
        if (row.kind == ValueKind::number && !isInteger(value)) return false;  // "k biết" is said to people
        row.take(client, value);
        return true;
    }
    return client.xmapHooks->chat(text);
}
