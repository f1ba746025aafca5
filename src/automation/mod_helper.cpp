#include "automation/mod_helper.h"

#include "base/not_built.h"

void ModHelper::moveSelfTo(int, int) {
    NOT_BUILT();
}

void ModHelper::walkToNpc(int) {
    NOT_BUILT();
}

NpcPtr ModHelper::findNpc(int) const {
    NOT_BUILT();
}

int ModHelper::mapIdOfName(const std::string&) const {
    NOT_BUILT();
}

std::string ModHelper::raceLabel(const Character&) const {
    NOT_BUILT();
}

void ModHelper::selectObject(const std::shared_ptr<Focusable>&) {
    NOT_BUILT();
}

void ModHelper::showBossNoticeMenu(const std::shared_ptr<BossNotice>&) {
    NOT_BUILT();
}

void ModHelper::teleportToPlayer(int) {
    NOT_BUILT();
}
