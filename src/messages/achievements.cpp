/*
 * Answers the achievements command, whose leading byte selects between marking one entry as
 * claimed and replacing the whole list. The list lives in the shared panel state, and a new one
 * also brings the achievements page up.
 */
#include <memory>
#include <string>

#include "base/byte_reader.h"
#include "base/read_list.h"
#include "host/client_instance.h"
#include "messages/message_topics.h"
#include "panels/achievement_entry.h"
#include "panels/game_panel.h"
#include "panels/panel_shared.h"
#include "requests/command_codes.h"

namespace {

void onAchievements(ClientInstance& client, ByteReader& in) {
    // The smallest entry is two empty strings with 2-byte lengths, a short and two booleans: 2 + 2
    // + 2 + 1 + 1 = 8.
    constexpr int wholeList = 0, claimed = 1, leastBytes = 8;
    auto& achievements = client.panelShared->achievements;
    const int sub = in.readByte();
    if (sub == claimed) {
        const auto index = static_cast<std::size_t>(in.readPlace());
        if (index < achievements.size()) achievements[index]->claimed = true;
    }
    if (sub != wholeList) return;
    const int count = in.readCountOrNone();
    // An empty list keeps the old entries and leaves the panel as it is.
    if (count == 0) return;
    achievements = readList(in, count, leastBytes, [&](int place) {
        const auto entry = std::make_shared<AchievementEntry>();
        // Places count from zero, so the first title begins with "1. ".
        entry->title = std::to_string(place + 1) + ". " + in.readUTF();
        entry->description = in.readUTF();
        entry->reward = in.readShort();
        entry->done = in.readBoolean();
        entry->claimed = in.readBoolean();
        return entry;
    });
    client.panel->openAchievements();
    client.panel->show();
}

constexpr MessageRow achievementTable[] = {
    {Cmd::achievements, "ACHIEVEMENTS", onAchievements},
};

}  // namespace

const TopicRows achievementRows = achievementTable;
