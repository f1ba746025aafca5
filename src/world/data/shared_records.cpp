/*
 * Turns a clan role into display text, and keeps a list of id records that is filled together with
 * a request to the server and searched by id.
 */
#include "world/data/shared_records.h"

#include <algorithm>
#include <array>

#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"

std::string ClanMember::pickText(ClientInstance& client, int role) {
    constexpr std::array roleTexts = {textKey::clanLeader, textKey::clanDeputy, textKey::members};
    // Roles index the array directly, so a negative role or one from 3 up gives an empty text.
    return role >= 0 && role < static_cast<int>(roleTexts.size())
               ? client.texts->text(roleTexts[static_cast<std::size_t>(role)])
               : "";
}

void IdRecordTables::addIdRecord(const IdRecordPtr& record) {
    client.requests->requestIdRecord(record->recordId);
    clanIcons.push_back(record);
}

IdRecordPtr IdRecordTables::findIdRecord(int id) const {
    const auto found = std::ranges::find_if(clanIcons, [&](const IdRecordPtr& record) {
        // Only the low 16 bits count: 65535 finds a record with id -1. The first match in order of
        // adding wins.
        return static_cast<std::int16_t>(record->recordId) == static_cast<std::int16_t>(id);
    });
    return found == clanIcons.end() ? nullptr : *found;
}
