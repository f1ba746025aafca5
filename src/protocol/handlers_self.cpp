/*
 * Handlers in the common form, a client and a message reader passed by reference and no result.
 * With both parameters unnamed, the NOT_BUILT() in each body has no way to the message or to the
 * client's state, and no handler depends on another having run before it.
 */
#include "protocol/handlers_self.h"

#include "base/not_built.h"

void onMeDie(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMeRevive(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMePowerGain(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPendingGoldGain(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPendingGoldToGold(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMeCounters(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMeGoldGain(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onObjectiveAdd(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onObjectiveProgress(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMyStats(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onLevelCaptions(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onActivityPoints(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSkillCooldowns(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onAppearanceOverride(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onViewedCharPower(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
