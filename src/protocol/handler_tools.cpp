#include "protocol/handler_tools.h"

#include "base/not_built.h"

CharacterPtr findCharacter(ClientInstance&, int) {
    NOT_BUILT();
}

MonsterPtr findMonsterAt(ClientInstance&, int) {
    NOT_BUILT();
}

bool isOwnCharacter(ClientInstance&, int) {
    NOT_BUILT();
}

void playSkill(ClientInstance&, Character&, int) {
    NOT_BUILT();
}

void faceTowards(Character&, int) {
    NOT_BUILT();
}

void showMonsterDamage(ClientInstance&, Monster&, std::int64_t) {
    NOT_BUILT();
}

void dropItem(ClientInstance&, const ItemMapPtr&) {
    NOT_BUILT();
}

void showBagEffect(ClientInstance&, const CharacterPtr&) {
    NOT_BUILT();
}
