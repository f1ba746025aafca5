/*
 * Turns a tap on a button into an action for its listener, and draws the button. A typed action
 * finds its receiver once, when the command is made; the command keeps the bare pointer and
 * doesn't own it. In each step isPointerInOffset compares the button with the pointer and leaves
 * `pressed` behind, which paint then reads to choose font, frame or flare. When it reports a tap,
 * perform uses up the press and run delivers the id with the parameter.
 */
#include "ui/command.h"

#include <algorithm>

#include "base/game_sound.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "ui/automation_base.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/mod_actions.h"
#include "ui/world_actions.h"
#include "ui/world_base.h"

CommandParam::CommandParam() = default;
CommandParam::CommandParam(const CommandParam& other) = default;
CommandParam::CommandParam(CommandParam&& other) noexcept = default;
CommandParam& CommandParam::operator=(const CommandParam& other) = default;
CommandParam& CommandParam::operator=(CommandParam&& other) noexcept = default;
CommandParam::~CommandParam() = default;

ActionListener* canvasAction::receiver(ClientInstance& client, Id) {
    return client.dialogs->canvas;
}

ActionListener* worldAction::receiver(ClientInstance& client, Id) {
    return client.dialogs->world;
}

// Without an automation this gives null, and run then delivers nothing for the command.
ActionListener* modAction::receiver(ClientInstance& client, Id) {
    return client.automation.get();
}

Command::Command(ClientInstance& instance, const std::string& text)
    : client(instance),
      caption(text),
      width(instance.screenShared->softKeyWidth),
      height(instance.screenShared->softKeyHeight) {}

Command::Command(ClientInstance& instance, const std::string& text, ActionListener* receiver, int action,
                 const CommandParam& param, int left, int top)
    : Command(instance, text) {
    listener = receiver;
    actionId = action;
    parameter = param;
    x = left;
    y = top;
}

// The press goes first: isTapped stays true until somebody takes it, so another button under the
// same point would also count as tapped, perhaps one on a screen that this action opens.
void Command::perform() {
    client.controls->clearPointerState();  // one tap performs one command
    run();
}

void Command::run() {
    // The talk caption counts as no name, so such a button clicks only if it has a picture.
    const bool named = !caption.empty() && caption != client.texts->text(textKey::talk);
    if (clickSound && (named || picture)) client.sound->playSound8();
    const CommandParam param = parameter;  // the receiver may replace this command
    if (listener && actionId > 0) listener->perform(actionId, param);
}

// Writes `pressed` as well as answering, so it has to run before paint for the highlight to be
// right. While the finger is down it sets `pressed` and returns false; after the release it's the
// reverse. The tap itself isn't taken here.
bool Command::isPointerInOffset(int dx, int dy) {
    const bool framed = !picture && !caption.empty();
    // A normal button with a width of 68 still has a frame of 76, so the whole frame takes the
    // tap.
    const int reach = framed ? std::max(width, frameWidth()) : width;
    pressed = false;
    if (!client.controls->isPointerInRect(x - dx, y - dy, reach, height)) return false;
    pressed = client.controls->pointerDown();
    return client.controls->isTapped();
}

void Command::paint(DrawSurface& g) {
    GameFont& font = client.fonts->font(pressed ? 6 : 5);
    if (picture) {
        paintPicture(g);
        // The caption "menu" is not written over a picture, though run still counts it as a name.
        if (!caption.empty() && caption != "menu")
            font.drawString(g, caption, x + picture->getWidth() / 2, y + picture->getHeight() / 2 - 5,
                            alignCentre);
        return;
    }
    if (caption.empty()) return;
    const PictureFiles& files = *client.pictures;
    const ButtonPictures& frame = pressed ? files.pressedButtonPictures : files.buttonPictures;
    paintButton(frame, x, y, frameWidth(), g);
    font.drawStringWithin(g, caption, x + frameWidth() / 2, y + 6, alignCentre, frameWidth() - 8);
}

void Command::paintPicture(DrawSurface& g) {
    const int top = y + g.yOffset;
    g.drawImage(picture, x, top, 0);
    if (!pressed) return;
    const ImagePtr& flare = client.pictures->flare;
    if (pressedPicture) {
        g.drawImage(pressedPicture, x, top, 0);
    } else if (centredFocus) {
        g.drawImage(flare, x + 8, top + 8, DrawAnchors::CENTER);
    } else {
        g.drawImage(flare, picture == client.hudImages->imgMenu ? x - 10 : x, top, 0);
    }
}

int Command::frameWidth() const {
    switch (buttonType) {
        case ButtonType::normal: return normalWidth;
        case ButtonType::wide: return 160;
        case ButtonType::smallOwn: return width;
    }
    return width;
}

// Fills the space between two caps of 10 with whole middle pieces and one cut piece. For width 76
// the rest is 6: middles at 10 to 50, the cut piece at 60, the right cap at 66. Width 160 leaves
// no rest, and the last middle at 140 meets the cap at 150.
void Command::paintButton(const ButtonPictures& frame, int x, int y, int width, DrawSurface& g) {
    constexpr int piece = 10;
    const int rest = width % piece;
    for (int offset = piece; offset <= width - 2 * piece; offset += piece)
        g.drawImage(frame.middle, x + offset, y, 0);
    if (rest > 0)
        g.drawRegion(frame.middle, 0, 0, rest, 24, RegionTransform::none, x + width - rest - piece, y, 0);
    g.drawImage(frame.leftCap, x, y, 0);
    g.drawImage(frame.rightCap, x + width - piece, y, 0);
}
