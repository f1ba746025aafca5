/*
 * Each function here consists of `NOT_BUILT()` alone. All of them get the client, and all but the
 * last a reader; as the parameters have no names, these bodies neither consume a message nor
 * change the client. `addLearnedSkill` takes a skill that is already an object in place of the
 * reader, and does not look at it either.
 */
#include "protocol/dispatch_own_character.h"

#include "base/not_built.h"

void handleCharacterMessage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onOwnCharacterLoad(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onOwnClass(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSkillList(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMoneyAndHealth(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onOwnHp(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onOwnMp(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBoxSorted(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onHeldGoldKept(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSkillLearned(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onStoredSkillBar(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void updateLearnedSkill(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onPlayerCommands(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void addLearnedSkill(ClientInstance&, const SkillPtr&) {
    NOT_BUILT();
}
