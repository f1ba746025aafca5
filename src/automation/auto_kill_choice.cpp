#include "automation/auto_kill_pick.h"

#include "base/not_built.h"

bool AutoKillPick::isListed(const Monster&) const {
    NOT_BUILT();
}

bool AutoKillPick::isTargetable(const Monster&) const {
    NOT_BUILT();
}

MonsterPtr AutoKillPick::nearestTargetable() const {
    NOT_BUILT();
}

MonsterPtr AutoKillPick::fallbackTarget() const {
    NOT_BUILT();
}

CharacterPtr AutoKillPick::lastAttackableCharacter() const {
    NOT_BUILT();
}

SkillPtr AutoKillPick::chooseSkill() {
    NOT_BUILT();
}

bool AutoKillPick::isBetterSkill(const SkillPtr&, const SkillPtr&) {
    NOT_BUILT();
}

bool AutoKillPick::isSkillReady(const SkillPtr&) {
    NOT_BUILT();
}

void AutoKillPick::attackMonster(const MonsterPtr&) {
    NOT_BUILT();
}

void AutoKillPick::markSkillUsed(const SkillPtr&) {
    NOT_BUILT();
}

std::int64_t AutoKillPick::manaCost(const Skill&) const {
    NOT_BUILT();
}

void AutoKillPick::walkTo(int, int) {
    NOT_BUILT();
}

AutoKillPick::GroundPoint AutoKillPick::highestGroundBetween(int, int) const {
    NOT_BUILT();
}

int AutoKillPick::nearestGroundY(int) const {
    NOT_BUILT();
}
