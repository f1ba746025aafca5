/*
 * Draws a picture button with icon and caption, and turns a tap on it into an action. hitTest must
 * run for `pressed` to follow the pointer, since paint only reads it. Its true result means a tap;
 * performing the action is left to activate.
 */
#include "automation/mod_button.h"

#include "automation/bag_item_helper.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/image.h"
#include "gfx/mod_images.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "ui/controls.h"
#include "ui/listeners.h"

ModButton::ModButton(ClientInstance& instance, const ButtonImages& pictures, const std::string& text,
                     ActionListener* actions, int action, int centreX, int centreY, int icon)
    : client(instance),
      caption(text),
      listener(actions),
      actionId(action),
      images(pictures),
      x(centreX),
      y(centreY),
      iconId(icon) {}

void ModButton::paint(DrawSurface& g) {
    if (images.normal && images.pressed)
        g.drawImage(pressed ? images.pressed : images.normal, x, y, DrawAnchors::CENTER);
    const bool isBack = iconId <= 0 && itemId > 0;  // the bag had none when the button was made
    const int icon = isBack ? client.bagItems->bagIconOfItem(itemId) : iconId;
    if (icon > 0) client.smallImages->drawSmallImage(g, icon, x, y, 0, DrawAnchors::CENTER);
    if (caption.empty()) return;
    const GameFont& plain = client.fonts->font(5);
    const GameFont& font = client.fonts->font(pressed ? 6 : 5);
    // Unpressed, both widths are equal and this is x + 1. Pressed, with widths of 40 and 44, it is
    // x + 20 - 22 + 1 = x - 1.
    const int left = x + plain.measureWidth(caption) / 2 - font.measureWidth(caption) / 2 + 1;
    font.drawString(g, caption, left, y - plain.getHeight() / 2, alignCentre);
}

bool ModButton::hitTest() {
    pressed = false;
    // The normal picture gives the button its size, so without one it can't be hit.
    if (!images.normal) return false;
    const int width = images.normal->getWidth(), height = images.normal->getHeight();
    if (!client.controls->isPointerInRect(x - width / 2, y - height / 2, width, height)) return false;
    pressed = client.controls->pointerDown();
    return client.controls->isTapped();
}

void ModButton::activate() {
    // Cleared before the action runs, so that whatever it does starts without this tap.
    client.controls->clearPointerState();
    if (actionId >= 1 && listener)
        listener->perform(actionId, itemId > 0 ? CommandParam(itemId) : CommandParam());
}
