/*
 * Combat members of RequestSender, each with NOT_BUILT() as its whole body and unnamed parameters.
 * Nothing is returned, so callers get no word of the outcome.
 */
#include "protocol/request_sender.h"

#include "base/not_built.h"

void RequestSender::sendAttack(const std::vector<MonsterPtr>&, const std::vector<CharacterPtr>&, int) {
    NOT_BUILT();
}

void RequestSender::sendSkillPhase(int) {
    NOT_BUILT();
}

// Four ints in a row: the compiler cannot tell when a caller mixes up their order.
void RequestSender::sendSkillAtPoint(int, int, int, int) {
    NOT_BUILT();
}

void RequestSender::selectSkill(int) {
    NOT_BUILT();
}

// A span only views the caller's skills and owns none, so it must not be kept after the call.
void RequestSender::sendSkillBar(std::span<const SkillPtr>) {
    NOT_BUILT();
}

void RequestSender::addPotentialPoints(int, int, int) {
    NOT_BUILT();
}

void RequestSender::pvpAction(int, int, int) {
    NOT_BUILT();
}

void RequestSender::sendChallenge(int) {
    NOT_BUILT();
}

void RequestSender::enemyAction(int, int) {
    NOT_BUILT();
}

void RequestSender::fusion(int) {
    NOT_BUILT();
}

void RequestSender::flagAction(int, int) {
    NOT_BUILT();
}

void RequestSender::requestLevelCaptions(int) {
    NOT_BUILT();
}
