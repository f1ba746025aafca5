#include "ui/layers.h"

#include <utility>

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

/// The menu slides; panels and screen wait for an answer.
bool Layers::isMoving() const {
    return shown == Layer::menu ? client.menu->isMenuAnimating()
                                : shown <= Layer::panels && client.topHint->sticky;
}

void Layers::opened() {
    isNew = true;
    client.controls->dropPresses();  // who is still asked in this step would take them, too
}

void Layers::settle(bool isGameHidden) {
    // What came in the frame of its first picture began before it; and nobody has read a text at once.
    constexpr int firstSteps = 1, readingSteps = 10;
    const Layer last = std::exchange(shown, top());
    if (std::exchange(isNew, false) || shown != last || isGameHidden || isMoving()) {
        isSeen = false;
        seenSteps = 0;
    } else if (isSeen) {
        ++seenSteps;
    }
    if (seenSteps <= (shown >= Layer::dialog ? readingSteps : firstSteps)) client.controls->dropPresses();
}
