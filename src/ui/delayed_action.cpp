#include "ui/delayed_action.h"

#include "host/client_instance.h"
#include "screens/world/world_screen.h"

void DelayedAction::schedule(int action, std::int64_t delayMs) {
    actionId = action;
    dueTime = client.now() + delayMs;
    pending = true;
}

void DelayedAction::runDue() {
    if (!pending || client.now() <= dueTime) return;
    pending = false;
    if (actionId > 0) client.guard("ERR delayed action: ", [this] { client.world->performAction(actionId); });
}
