#include "automation/mass_kill_settings.h"

#include "base/not_built.h"

void MassKillSettings::startGoBack() {
    NOT_BUILT();
}

void MassKillSettings::goBackStep() {
    NOT_BUILT();
}

void MassKillSettings::countHit(const MonsterPtr&) {
    NOT_BUILT();
}

void MassKillSettings::resetSuperHits(const MonsterPtr&) {
    NOT_BUILT();
}
