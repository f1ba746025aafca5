/*
 * Holds the part of TaskHint that deals with targets, each body being NOT_BUILT() alone. The two
 * bool methods have no return statement, so they rely on NOT_BUILT() not handing control back.
 */
#include "screens/task_hint.h"

#include "base/not_built.h"

bool TaskHint::isTaskStep(int, int) const {
    NOT_BUILT();
}

void TaskHint::chooseHintTarget() {
    NOT_BUILT();
}

void TaskHint::updateFocusNpc() {
    NOT_BUILT();
}

void TaskHint::pointAtPopup(int) {
    NOT_BUILT();
}

void TaskHint::pointAtMarkedMonster() {
    NOT_BUILT();
}

bool TaskHint::pointAtOwnDrop() {
    NOT_BUILT();
}

void TaskHint::paintHintArrow(DrawSurface&) {
    NOT_BUILT();
}
