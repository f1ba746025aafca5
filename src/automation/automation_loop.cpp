#include "automation/automation_loop.h"

#include "base/not_built.h"

void AutomationLoop::runAutomation() {
    NOT_BUILT();
}

void AutomationLoop::checkGoBack() {
    NOT_BUILT();
}

void AutomationLoop::refreshCrystalliseStars() {
    NOT_BUILT();
}
