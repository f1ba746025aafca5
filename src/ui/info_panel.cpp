/*
 * Runs the small timed box in which another player's request appears. setRequest() fills it and
 * starts the clock, layout() moves it and counts down, and paint() draws it with a button on touch
 * screens or a key hint otherwise. Dialogs owns the panel, and layout() gives it up there when the
 * time is over.
 */
#include "ui/info_panel.h"

#include "base/logger.h"
#include "base/text.h"
#include "base/whole_seconds.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/marquee.h"
#include "ui/popup_box.h"

void InfoPanel::setRequest(const std::string& request, const CommandPtr& accept, const CommandPtr& decline) {
    constexpr int shortText = 44;
    const HudImages& images = *client.hudImages;
    text = request;
    acceptCommand = accept;
    // The caption is emptied because paint() writes the "yes" text over the button picture itself.
    acceptCommand->caption.clear();
    for (const CommandPtr& command : {accept, decline}) {
        command->picture = images.imgNut;
        command->pressedPicture = images.imgNutFocused;
        if (!images.imgNut) continue;
        command->width = images.imgNut->getWidth();
        command->height = images.imgNut->getHeight();
    }
    const int length = textLength(text);
    // Longer texts get more time without a jump at the limit: 44 characters give 15 seconds, 45
    // give 45 / 3 = 15, and 60 give 20.
    secondsLeft = length <= shortText ? 15 : length / 3;
    lastStepTime = client.now();
    client.marquee->resetMarquee();
    place();
}

void InfoPanel::place() {
    const int screenWidth = client.display->screenWidth;
    // At the usual width of 120 the wide placing starts above a screen width of 325. A screen of
    // 400 puts x at 400 - 120 - 78 = 202 and the button at 324; a screen of 320 puts them at 172
    // and 294, lower down.
    const bool wide = width + 155 < screenWidth - 50;
    x = screenWidth - width - (wide ? 78 : 28);
    y = wide ? 5 : 45;
    acceptCommand->x = x + width + 2;
    acceptCommand->y = y - 1;
}

void InfoPanel::layout() {
    place();
    const std::int64_t now = client.now();
    client.logger->debugLog("curr - last= " + std::to_string(now - lastStepTime));
    secondsLeft -= takeSeconds(lastStepTime, now);
    // This may release the last owner of the panel, so it has to stay the last statement and no
    // member may be used after it.
    if (secondsLeft <= 0) client.dialogs->infoPanel = nullptr;
}

void InfoPanel::paint(DrawSurface& g) {
    const bool isTouch = client.display->isTouch;
    const int keyHint = isTouch ? 0 : 10;
    paintPopupBox(client, g, x, y, width, height + keyHint, 0xFFFFFF, BoxStyle::flat);
    client.marquee->drawMarquee(g, text, x + 5, y + height / 2 - (isTouch ? 4 : 6), width - 10, height,
                                client.fonts->font(10));
    if (!isTouch) {
        const std::string hint =
            client.texts->text(textKey::pressYToAgree) + std::to_string(secondsLeft) + ")";
        client.fonts->font(2).drawString(g, hint, x + width / 2, y + height - 6, alignCentre);
        return;
    }
    GameFont& font = client.fonts->font(5);
    acceptCommand->paint(g);
    font.drawString(g, client.texts->text(textKey::yes), acceptCommand->x + acceptCommand->width / 2,
                    acceptCommand->y + (acceptCommand->height - font.getHeight()) / 2, alignCentre);
}
