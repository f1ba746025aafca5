/*
 * Answers two questions about a character's skill state: which frames its current pose plays, and
 * whether its selected skill is one of the two charge skills. Both read members without changing
 * them. The remaining methods consist of NOT_BUILT() alone.
 */
#include "world/character.h"

#include "base/not_built.h"
#include "world/game_data_records.h"
#include "world/skill.h"

void Character::useSkill(std::shared_ptr<const SkillAnimation>, int) {
    NOT_BUILT();
}

void Character::useSelectedSkill() {
    NOT_BUILT();
}

void Character::startSkillPose(std::shared_ptr<const SkillAnimation>, int) {
    NOT_BUILT();
}

// Needs both pose pointers, else there are no frames. The result points into the record held by
// skillPoseNext, so it must not be kept after that record is released.
const std::vector<SkillAnimationFrame>* Character::getSkillPoseFrames() const {
    if (!skillPose || !skillPoseNext) return nullptr;
    return poseSide == 0 ? &skillPoseNext->groundFrames : &skillPoseNext->airFrames;
}

void Character::stepSkillPose() {
    NOT_BUILT();
}

void Character::stepHitTargets() {
    NOT_BUILT();
}

void Character::buildAttackTargets() {
    NOT_BUILT();
}

bool Character::canAttackCharacter(const Character*) const {
    NOT_BUILT();
}

bool Character::isSupportSkill() const {
    NOT_BUILT();
}

bool Character::isSelfSkill() const {
    NOT_BUILT();
}

bool Character::isReviveSkill() const {
    NOT_BUILT();
}

// False while chargeOn is set, even with template 10 or 11 selected. The null checks come first
// because the template id is read through both pointers.
bool Character::isChargeSkillActive() const {
    if (chargeOn || !selectedSkill || !selectedSkill->skillTemplate) return false;
    const int templateId = selectedSkill->skillTemplate->templateId;
    return templateId == 10 || templateId == 11;
}

void Character::startCharge(bool) {
    NOT_BUILT();
}

void Character::startChargeSkillIfReady() {
    NOT_BUILT();
}

void Character::cancelChargeStates() {
    NOT_BUILT();
}

void Character::lockOnCharacter(CharacterPtr) {
    NOT_BUILT();
}

void Character::lockOnMonsterTarget(MonsterPtr) {
    NOT_BUILT();
}

void Character::clearLockOn() {
    NOT_BUILT();
}

void Character::sendSkillAim(int) {
    NOT_BUILT();
}
