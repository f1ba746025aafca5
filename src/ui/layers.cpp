#include "ui/layers.h"

#include <utility>

#include "host/client_instance.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/info_panel.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/panel_base.h"
#include "ui/screen.h"
#include "ui/top_hint.h"

Layer Layers::top() const {
    if (client.infoPopups->front()) return Layer::talk;
    if (client.dialogs->currentDialog) return Layer::dialog;
    if (client.menu->showing) return Layer::menu;
    return client.dialogs->panel->isShown ? Layer::panels : Layer::screen;
}

/// The menu slides; panels and screen wait for an answer.
bool Layers::isMoving() const {
    if (shown == Layer::menu) return client.menu->isMenuAnimating();
    return shown <= Layer::panels && client.topHint->sticky;
}

bool Layers::mustBeRead() const {
    const Screen* screen = client.dialogs->currentScreen;
    return shown >= Layer::menu || (shown == Layer::screen && screen && screen->isChoice());
}

void Layers::opened() {
    isNew = true;
    ++openingCount;
    openedAt = client.awakeMs();
    client.controls->dropPresses();  // who is still asked in this step would take them, too
    client.menu->fireCountdown = 0;  // what was chosen below would act when this closes
    for (PanelBase* panel : {client.dialogs->panel, client.dialogs->panel2})
        if (panel) panel->forgetChoice();
}

bool Layers::isUnread() const {
    return client.awakeMs() - openedAt < Sight::readingMs;
}

void Layers::settle(bool isGameHidden) {
    const Layer last = std::exchange(shown, top());
    if (std::exchange(isNew, false) || shown != last || isGameHidden || isMoving())
        sight = {};
    else
        sight.count(client.awakeMs());
    if (const auto question = client.dialogs->infoPanel) question->sight.count(client.awakeMs());
    const bool isReady = mustBeRead() ? sight.isRead : sight.steps > 1;
    if (isReady || !client.controls->dropPresses()) return;
    // Who still presses is not reading. A page of a talk leaves nothing to choose: he wants the next one.
    const InfoPopupPtr talk = client.infoPopups->front();
    const bool isPage = talk && talk->nextCommand;
    if (mustBeRead() && !isPage) sight = {};
}

void Layers::frameDone() {
    sight.isSeen = true;
    if (const auto question = client.dialogs->infoPanel) question->sight.isSeen = true;
}
