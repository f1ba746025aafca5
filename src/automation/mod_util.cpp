/*
 * Each ModUtil function here consists of NOT_BUILT alone, so none has a calculation of its own or
 * reads its arguments.
 */
#include "automation/mod_util.h"

#include "base/not_built.h"

bool ModUtil::elapsedMoreThan(const ClientInstance&, std::int64_t, std::int64_t) {
    NOT_BUILT();
}

int ModUtil::randomRange(ClientInstance&, int, int) {
    NOT_BUILT();
}

void ModUtil::writeLog(ClientInstance&, const std::string&) {
    NOT_BUILT();
}

void ModUtil::debugLog(ClientInstance&, const std::string&) {
    NOT_BUILT();
}

void ModUtil::printScrambledDebug(ClientInstance&) {
    NOT_BUILT();
}
