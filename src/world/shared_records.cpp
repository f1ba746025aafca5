/*
 * Clan member text and the id record table's add and find, each body being just NOT_BUILT().
 */
#include "world/shared_records.h"

#include "base/not_built.h"

std::string ClanMember::pickText(ClientInstance&, int) {
    NOT_BUILT();
}

void IdRecordTables::addIdRecord(const IdRecordPtr&) {
    NOT_BUILT();
}

IdRecordPtr IdRecordTables::findIdRecord(int) const {
    NOT_BUILT();
}
