#include "automation/auto_kill_pick.h"

#include "base/not_built.h"

void AutoKillPick::massKillTick() {
    NOT_BUILT();
}

bool AutoKillPick::pickStep() {
    NOT_BUILT();
}

void AutoKillPick::killMonstersStep() {
    NOT_BUILT();
}

void AutoKillPick::killCharactersStep() {
    NOT_BUILT();
}

bool AutoKillPick::isPaused() {
    NOT_BUILT();
}

void AutoKillPick::pauseFor(int) {
    NOT_BUILT();
}

PickItemKind AutoKillPick::pickKind(const ItemMap&) const {
    NOT_BUILT();
}
