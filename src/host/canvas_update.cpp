/*
 * Advances the client by one step: clocks, keyboard lift, overlays, screen, hint, logout, server
 * link and running notice. Overlays come before the screen, and the first one that is open gets
 * the turn: question, popup, dialog, menu, then the panels. They all read the input that the
 * callbacks left in client.controls. A guarded part that throws is logged, and the later parts
 * still run.
 */
#include <utility>

#include "base/step_clock.h"
#include "base/whole_seconds.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "host/main.h"
#include "panels/game_panel.h"
#include "panels/panel_shared.h"
#include "panels/task_hint.h"
#include "platform/input.h"
#include "platform/platform.h"
#include "screens/front/login_form_screen.h"
#include "session/logout.h"
#include "session/map_change.h"
#include "session/server_link.h"
#include "session/waiting.h"
#include "ui/automation_base.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/layers.h"
#include "ui/menu.h"
#include "ui/running_notice.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"

namespace {

constexpr int stepsInARound = 10000;
constexpr int liftOverKeyboard = 94;
constexpr int keyboardLiftSteps = 10;

}  // namespace

void CanvasController::updateCanvas() {
    client.runningNotice->showNext();
    // Taken before countStep raises the counter. The time read at counter 0 serves until the
    // counter is 5, so frameTime may lag behind now() by a few steps.
    if (client.stepClock->stepCounter % 5 == 0) client.stepClock->frameTime = client.now();
    liftAboveKeyboard();
    StepClock& clock = *client.stepClock;
    clock.ticks780 = takePeriods(clock.tick780Time, client.now(), 780);
    clock.ticks7800 = takePeriods(clock.tick7800Time, client.now(), 7800);
    client.guard("ERR update: ", [this] { countStep(); });

    if (client.dialogs->currentScreen) {
        client.layers->settle(client.waiting->isWaiting());
        if (client.waiting->isWaiting()) client.waiting->update();
        client.guard("ERR update overlay: ", [this] { updateOverlay(); });
        updateScreen();
    }
    client.guard("ERR update: ", [this] { client.topHint->tick(); });
    client.logout->update();
    client.serverLink->update();
    client.guard("ERR update: ", [this] { finishResume(); });
    if (client.dialogs->isWorldShown()) {
        // The image may be absent; its width then counts as 0.
        const ImagePtr& mark = client.panelShared->newMarkImage;
        client.runningNotice->move(mark ? mark->getWidth() : 0);
    }
    // The wheel callback adds to this between steps, so it is cleared only after overlays and
    // screen have had their turn.
    client.controls->wheelDelta = 0;
}

void CanvasController::liftAboveKeyboard() {
    client.controls->keyboardSteps =
        client.platform().input->isScreenKeyboardVisible() ? client.controls->keyboardSteps + 1 : 0;
    // During steps 1 to 10 of a visible keyboard neither line applies and the offset stays as it
    // was; from step 11 on it is 94. Once the keyboard is gone the count is 0 and the picture
    // drops back at once.
    if (client.controls->keyboardSteps == 0) client.surface->yOffset = 0;
    if (client.controls->keyboardSteps > keyboardLiftSteps) client.surface->yOffset = liftOverKeyboard;
}

void CanvasController::countStep() {
    constexpr std::int64_t idleMs = 20000;
    // The counter runs from 0 to 10000, so the idle test below is reached once in 10001 steps.
    // Somebody idle for 25 s on the login screen sees the dialog only when the round ends.
    if (++client.stepClock->stepCounter <= stepsInARound) return;
    client.stepClock->stepCounter = 0;
    if (client.now() - client.controls->lastInputTime > idleMs &&
        client.dialogs->currentScreen == client.loginScreen.get())
        client.dialogs->showOkDialog(client.texts->text(textKey::serverOff));
}

void CanvasController::updateOverlay() {
    client.infoPopups->openWaiting();
    for (GamePanel* panel : {client.panel.get(), client.panel2.get()})
        if (panel && panel->isShown && panel->textPrompt)
            panel->textPrompt->update();                          // whatever lies over it
    if (client.dialogs->takeQuestionTap()) return;                // it is painted over everything
    if (const InfoPopupPtr popup = client.infoPopups->front()) {  // held for the call: it may close itself
        popup->update();
        popup->handleInput();
    } else if (client.dialogs->currentDialog) {
        client.dialogs->currentDialog->update();
        // Panels beneath a dialog are not given input, but they go on sliding.
        for (GamePanel* panel : {client.panel.get(), client.panel2.get()})
            if (panel && panel->isShown) panel->slide();
    } else if (client.menu->showing) {
        client.menu->updateMenu();
        client.menu->updateMenuKey();
    } else if (client.panel->isShown) {
        updatePanels();
    }
}

void CanvasController::updatePanels() {
    GamePanel& panel = *client.panel;
    panel.frameUpdate();
    if (client.panel2 && client.panel2->isShown) client.panel2->frameUpdate();
    // An open prompt takes the keys alone and ends the update here; the first panel's prompt goes
    // before the second's.
    for (GamePanel* asking : {&panel, client.panel2.get()})
        if (asking && asking->textPrompt && asking->textPrompt->showing) return asking->updateInputBoxKeys();

    // Any call below may close the second panel.
    const auto second = [this] {
        // Looked up on each use, so a second panel that an earlier call closed is not reached
        // through an old pointer.
        return client.panel2 && client.panel2->isShown ? client.panel2.get() : nullptr;
    };
    const auto isDragged = [&] { return panel.drag.dragging || (second() && second()->drag.dragging); };
    // A drag belongs to the panel that it began in, wherever the pointer goes.
    const auto isPointerOn = [&](const GamePanel& on) {
        // While the second panel is dragged across the first, this is false for the first, and the
        // focus stays with the second.
        return isDragged() ? on.drag.dragging
                           : client.controls->isPointerInRect(on.panelX, on.panelY, on.panelW, on.panelH);
    };
    // Covers the strip between two panels of equal width at the edges: on a screen 500 wide, with
    // panelX 0 and panelW 180, it begins at 180 and is 140 wide. While the panel takes no input
    // the tap does not count.
    const auto isTappedBeside = [&] {
        return client.controls->pointerReleased() && panel.inputEnabled &&
               client.controls->isPointerInRect(panel.panelX + panel.panelW, panel.panelY,
                                                client.display->screenWidth - 2 * panel.panelW, panel.panelH);
    };
    // With the pointer over neither panel the focus stays where it was.
    if (isPointerOn(panel)) client.dialogs->panel2HasFocus = false;
    if (second() && isPointerOn(*second())) client.dialogs->panel2HasFocus = true;
    // The gear comes before the wide surroundings of the panel's close button. Between the two panels a tap
    // belongs to neither, unless it ends a drag.
    if (isTappedBeside() && !isDragged()) {
        if (client.automation->openModMenuByTap()) return;
        if (client.panel2) return panel.back();
    }
    (client.panel2 && client.dialogs->panel2HasFocus ? *client.panel2 : panel).updateInput();
    // With a single panel, its updateInput has seen the tap first. A tap that is still there
    // closes the panel, unless the gear takes it.
    if (isTappedBeside() && !client.automation->openModMenuByTap()) panel.back();
    // What is pressed while the panels rest is not for later.
    if (!panel.inputEnabled) client.controls->clearKeyPressed();
}

void CanvasController::updateScreen() {
    // While a map change holds the screen, only its update is left out; its keys and the task hint
    // are still handled below.
    if (client.mapChange->holdScreenUpdate())
        client.textPrompt->update();  // somebody may be typing
    else
        client.guard("ERR update: ", [this] { client.dialogs->currentScreen->update(); });
    if (!client.panel->isShown && !client.infoPopups->npcTextPopup)
        client.guard("ERR update key: ", [this] { client.dialogs->currentScreen->updateKey(); });
    client.guard("ERR update: ", [this] { client.taskHint->updateTaskHint(); });
}

void CanvasController::finishResume() {
    // Reading the flag also clears it, so each resume is handled once, even when no dialog is open
    // at that moment.
    if (!std::exchange(client.main->isResume, false)) return;
    const DialogBase* dialog = client.dialogs->currentDialog;
    const CommandPtr command = dialog ? dialog->left : nullptr;
    // What others do may be for good: to sell, to clear, to fuse.
    if (command && command->listener == client.dialogs->canvas) command->perform();
}
