#include "ui/layers.h"

#include "host/client_instance.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/panel_base.h"
#include "ui/top_hint.h"

Layer Layers::top() const {
    if (client.infoPopups->front()) return Layer::talk;
    if (client.dialogs->currentDialog) return Layer::dialog;
    if (client.menu->showing) return Layer::menu;
    return client.dialogs->panel->isShown ? Layer::panels : Layer::screen;
}

bool Layers::isMoving() const {
    return shown == Layer::menu ? client.menu->isMenuAnimating()
                                : shown <= Layer::panels && client.topHint->sticky;  // an answer is awaited
}

void Layers::settle(bool isGameHidden) {
    constexpr int readingSteps = 10;  // nobody has read a text sooner
    const bool isNew = shown != top() || shownOpenings != openings;
    shown = top();
    shownOpenings = openings;
    if (isNew || isGameHidden || isMoving()) {
        isSeen = false;
        seenSteps = 0;
    } else if (isSeen) {
        ++seenSteps;
    }
    if (seenSteps > (shown >= Layer::dialog ? readingSteps : 0)) return;
    client.controls->clearKeyPressed();
    client.controls->clearPointerState();
    client.controls->lastTypedKey = 0;
}
