/*
 * Paints one frame onto the client's surface, from the bottom layer to the top: screen, panels,
 * hint, dialog or menu, notices, question, popups, waiting screen, effects and the running notice.
 * The order of the calls decides what covers what, so moving one changes the picture. Each layer
 * runs under its own guard, and the origin is reset between some of them because layers may shift
 * it.
 */
#include "gfx/draw_surface.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/task_hint.h"
#include "session/waiting.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_panel.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/running_notice.h"
#include "ui/screen.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/effects/effect_animation.h"
#include "world/people/notice_controller.h"

void CanvasController::paintCanvas() {
    DrawSurface& g = *client.surface;
    // A layer that fails leaves the others their place.
    const auto paint = [&](const char* tag, auto&& layer) {
        // A layer that throws halfway may have left the origin moved, which would displace all
        // that follows.
        if (!client.guard(tag, layer)) g.resetOrigin();
    };
    if (client.dialogs->currentScreen)
        paint("ERR paint screen: ", [&] { client.dialogs->currentScreen->paint(g); });
    g.resetOrigin();
    if (client.panel->isShown) paint("ERR paint panel: ", [&] { paintPanels(g); });
    paint("ERR paint hint: ", [&] { client.topHint->paint(g); });
    // A dialog hides the menu: the menu is painted only when no dialog is open, just as
    // updateOverlay gives the dialog precedence.
    if (client.dialogs->currentDialog)
        paint("ERR paint dialog: ", [&] { client.dialogs->currentDialog->paint(g); });
    else if (client.menu->showing)
        paint("ERR paint menu: ", [&] { client.menu->paintMenu(g); });
    paint("ERR paint notice: ", [&] { client.noticeMain->paintNotice(g); });
    paint("ERR paint notice: ", [&] { client.noticeSecond->paintNotice(g); });
    if (client.dialogs->infoPanel && client.dialogs->isWorldShown())  // where it can be answered
        paint("ERR paint question: ", [&] { client.dialogs->infoPanel->paint(g); });
    paint("ERR paint popup: ", [&] { paintPopups(g); });
    if (client.waiting->isWaiting())
        paint("ERR paint waiting: ", [&] { client.waiting->paintLoadingScreen(g); });
    g.resetOrigin();
    paint("ERR paint effects: ", [&] { client.effectAnimations->paintEffectLayer4(g); });
    g.resetOrigin();
    if (client.dialogs->isWorldShown()) paint("ERR paint marquee: ", [&] { client.runningNotice->paint(g); });
}

void CanvasController::paintPanels(DrawSurface& g) {
    GamePanel* const panels[] = {client.panel.get(), client.panel2.get()};
    for (GamePanel* panel : panels)
        if (panel && panel->isShown) panel->paint(g);
    // A second pass, so that the second panel cannot cover a prompt that belongs to the first.
    for (GamePanel* panel : panels)
        if (panel && panel->textPrompt && panel->textPrompt->showing) panel->textPrompt->paint(g);
}

void CanvasController::paintPopups(DrawSurface& g) {
    const InfoPopups& popups = *client.infoPopups;
    // The question shows with the menu, and gives way to a dialog or to a popup in front.
    if (client.menu->showing && !client.dialogs->currentDialog && popups.question && !popups.front())
        popups.question->paint(g);
    if (popups.currentPopup) popups.currentPopup->paint(g);
    client.taskHint->paintTaskHint(g);
    if (popups.npcTextPopup) popups.npcTextPopup->paint(g);
}
