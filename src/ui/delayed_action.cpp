#include "ui/delayed_action.h"

#include "base/not_built.h"

void DelayedAction::schedule(int, std::int64_t) {
    NOT_BUILT();
}

void DelayedAction::runDue() {
    NOT_BUILT();
}
