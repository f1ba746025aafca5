/*
 * Creates up to two client instances and moves display, held input and sound between them. The
 * first is made at start, the second on demand inside a routine. Both switches go through show(),
 * which quiets the hidden instance before the other becomes active. Unloading returns to the
 * first, ends the game of the second and parks it in `unloaded` until dropUnloaded() lets go of
 * it.
 */
#include "host/instance_switcher.h"

#include <string>

#include "base/frame_tasks.h"
#include "base/sound_func.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "host/main.h"
#include "platform/platform.h"
#include "screens/world/world_screen.h"
#include "session/session_settings.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/info_panel.h"
#include "ui/layers.h"

void InstanceSwitcher::startFirst() {
    first = std::make_shared<ClientInstance>(app, InstanceRole::primary);
    active = first.get();
}

void InstanceSwitcher::loadSecondInstance() {
    app.tasks->startRoutine([this] {
        if (!second) {
            second = std::make_shared<ClientInstance>(app, InstanceRole::secondary);
            second->main->start();
        }
        // Skipped when it is shown already, since show() would stop its sounds.
        if (active != second.get()) switchToSecond();
        return CoroutineRunner::Progress::finished;
    });
}

void InstanceSwitcher::switchToSecond() {
    if (!second) {
        app.platform.log->warning("New scene is not valid!");
        return;
    }
    show(*second, *first);
    app.platform.log->info(std::string("Switched to new scene: ") + activeInstanceName());
}

void InstanceSwitcher::switchToFirst() {
    if (!first) {
        app.platform.log->warning("Old scene is not valid!");
        return;
    }
    if (second) show(*first, *second);
    app.platform.log->info(std::string("Switched back to old scene: ") + activeInstanceName());
}

void InstanceSwitcher::show(ClientInstance& shown, ClientInstance& hidden) {
    hidden.world->worldShown = false;
    // The hidden one never hears of a release, and would go on running or dragging.
    hidden.controls->clearKeyHeld();
    hidden.controls->clearPointerState();
    shown.layers->opened();  // nobody has seen what came up meanwhile
    if (const auto question = shown.dialogs->infoPanel) question->sight = {};
    app.soundPlayer->stopAllSounds();
    active = &shown;
    shown.world->worldShown = true;
}

void InstanceSwitcher::unloadSecond() {
    if (!second) {
        app.platform.log->warning("New scene is not loaded or not valid!");
        return;
    }
    // Must come before the move: switching needs both instances, and `active` would otherwise go
    // on pointing at the parked one.
    if (active == second.get()) switchToFirst();
    second->settings->exitGame();
    // Leaves `second` empty, so a later load makes a fresh instance.
    unloaded = std::move(second);
    app.platform.log->info("Unloaded new scene");
}
