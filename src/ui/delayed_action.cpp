/*
 * Keeps a single action with its due time, and drops `pending` before performing it, so that the
 * action can schedule the next one.
 */
#include "ui/delayed_action.h"

#include "host/client_instance.h"
#include "ui/dialogs.h"
#include "ui/world_base.h"

void DelayedAction::schedule(int action, std::int64_t delayMs) {
    actionId = action;
    dueTime = client.now() + delayMs;
    pending = true;
}

void DelayedAction::runDue() {
    if (!pending || client.now() <= dueTime) return;
    pending = false;
    if (actionId > 0)
        client.guard("ERR delayed action: ", [this] { client.dialogs->world->performAction(actionId, {}); });
}
