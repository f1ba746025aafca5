/*
 * Requests and finds icon records by id; adding needs a non-null record.
 */
#include "world/data/icon_records.h"

#include <algorithm>

#include "host/client_instance.h"
#include "requests/request_sender.h"

void IdRecordTables::addIdRecord(const IdRecordPtr& record) {
    client.requests->requestIdRecord(record->recordId);
    clanIcons.push_back(record);
}

IdRecordPtr IdRecordTables::findIdRecord(int id) const {
    const auto found = std::ranges::find_if(clanIcons, [&](const IdRecordPtr& record) {
        // Only the low 16 bits count, so 65535 finds a record stored as -1.
        return static_cast<std::int16_t>(record->recordId) == static_cast<std::int16_t>(id);
    });
    return found == clanIcons.end() ? nullptr : *found;
}
