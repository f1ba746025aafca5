/*
 * Holds the constructor of Monster, its attack, template and server frame methods, and lookups for
 * special monsters. The bodies are NOT_BUILT() alone, so the methods share no data and call none
 * of their neighbours here.
 */
#include "world/monster.h"

#include "base/not_built.h"

// client is a reference and has to be bound in the initialiser list; the setup is left unnamed and
// unread.
Monster::Monster(ClientInstance& instance, const MonsterSetup&) : client(instance) {
    NOT_BUILT();
}

void Monster::stopMoving() {
    NOT_BUILT();
}

void Monster::update() {
    NOT_BUILT();
}

void Monster::paint(DrawSurface&) {
    NOT_BUILT();
}

void Monster::attackCharacter(CharacterPtr) {
    NOT_BUILT();
}

void Monster::attackMonster(MonsterPtr) {
    NOT_BUILT();
}

void Monster::releaseLinks() {
    NOT_BUILT();
}

void Monster::loadTemplateImage() {
    NOT_BUILT();
}

MonsterTemplate* Monster::getTemplate() const {
    NOT_BUILT();
}

bool Monster::usesServerFrames() const {
    NOT_BUILT();
}

void Monster::applyServerFrameTables() {
    NOT_BUILT();
}

bool Monster::isReady() const {
    NOT_BUILT();
}

void Monster::refreshHpBar() {
    NOT_BUILT();
}

bool Monster::isBigMonster(const Monster*) {
    NOT_BUILT();
}

std::shared_ptr<EffectMob> Monster::findEffectMob(ClientInstance&) {
    NOT_BUILT();
}

std::shared_ptr<SpriteBossA> Monster::findSpriteBossA(ClientInstance&) {
    NOT_BUILT();
}

std::shared_ptr<SpriteBossB> Monster::findSpriteBossB(ClientInstance&) {
    NOT_BUILT();
}

std::shared_ptr<BigMonster> Monster::getBigMonsterAt(ClientInstance&, int) {
    NOT_BUILT();
}
