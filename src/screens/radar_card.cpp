/*
 * Holds one card of the radar, builds its text and paints its moving parts. The setters store what
 * they are given and rebuild the text, because colours and layout depend on level, use and
 * options; the finished popup is what the radar screen scrolls. Painting tries a glow first, then
 * a character's look, then a monster, whose picture is asked for when it is not there yet.
 */
#include "screens/radar_card.h"
#include "gfx/picture_files.h"

#include <algorithm>

#include "base/math_util.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/image_region.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "screens/radar_screen.h"
#include "ui/info_popup.h"
#include "world/effects/frame_image.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"

namespace {

constexpr int cardLineHeight = 12;
// Least time on the frameTime clock between two requests of one card for its monster's picture.
constexpr int templateRequestPause = 1500;

/// The two cards whose figure is a glow: where its layers stand, and the id of its first form.
struct AuraCard {
    int cardId;
    int firstAura;
    int dx;
    // Belongs to the layer painted first, so it lies beneath the one that uses backDy.
    int frontDy;
    int backDy;
};
constexpr AuraCard auraCards[] = {{1897, 11, 8, 20, 0}, {1898, 120, 6, 14, 6}};

}  // namespace

// Leaves level, inUse and progress as they are. The text is built last because it reads the fields
// set before it.
void RadarCard::setCard(int id, int position, int icon, int frame, bool look, int monsterTemplateId,
                        const std::string& cardName, const std::string& text, const CharacterPtr& lookFigure,
                        std::vector<ItemOption> cardOptions) {
    cardId = id;
    number = position;
    iconId = icon;
    frameKind = frame;
    isLook = look;
    name = cardName;
    description = text;
    lookCharacter = lookFigure;
    options = std::move(cardOptions);
    monster = nullptr;
    // An id of -1 means no monster, as for a card that shows a look. Otherwise the monster serves
    // as a handle to its template.
    if (monsterTemplateId != -1) {
        monster = std::make_shared<Monster>(client);
        monster->templateId = monsterTemplateId;
    }
    buildInfoText();
}

void RadarCard::setLevel(int newLevel) {
    level = newLevel;
    buildInfoText();
}

void RadarCard::setInUse(bool used) {
    inUse = used;
    buildInfoText();
}

void RadarCard::buildInfoText() {
    infoText = describe();
    // The place of the text box is copied from the radar screen, so that screen must exist and
    // have its layout before a card is set.
    const RadarScreen& radar = *client.radarScreen;
    infoPopup = std::make_shared<InfoPopup>(client);
    infoPopup->x = radar.textBoxX;
    infoPopup->y = radar.textBoxY;
    infoPopup->width = RadarScreen::textBoxWidth;
    infoPopup->lines = client.fonts->font(10).splitToLines(infoText, RadarScreen::textBoxWidth - 8);
    infoPopup->height = static_cast<int>(infoPopup->lines.size()) * cardLineHeight;
    infoPopup->lifetime = 10'000'000;
    infoPopup->bottomInset = 10;
    // What does not fit in the open box can be scrolled. The floor of 0 matters, since
    // RadarScreen::scrollTextBy uses this as the upper bound of a clamp that starts at 0.
    infoPopup->scrollLimit = std::max(0, infoPopup->height - RadarScreen::textBoxFullHeight);
}

std::string RadarCard::describe() const {
    std::string text = "\n|6|" + description + "\n--";
    // Goes through the option levels from 0 up and ends at the first without any text, so levels
    // must follow each other without a gap: with 0, 1 and 3, the options of 3 are not listed.
    for (int group = 0;; ++group) {
        // Group 0 needs the card collected, higher groups also need it in use. At level 2 in use,
        // groups 0 to 2 get mark 1 and group 3 gets mark 2; out of use, just group 0 gets mark 1.
        const bool isReached = group == 0 ? level != 0 : level >= group && inUse;
        std::string lines;
        for (const ItemOption& option : options) {
            const std::string line = option.optionLevel == group ? option.getOptionText() : "";
            if (!line.empty()) lines += std::string("\n|") + (isReached ? "1" : "2") + "|1|" + line;
        }
        if (lines.empty()) return text;
        text += "\n|6|2|--" +
                (group == 0 ? client.texts->text(textKey::unlock)
                            : client.texts->text(textKey::use) + " Lv." + std::to_string(group)) +
                "--" + lines;
    }
}

CharacterPtr RadarCard::newLookCharacter(ClientInstance& client, int head, int body, int leg, int bag) {
    const auto look = std::make_shared<Character>(client);
    look->headId = head;
    look->bodyId = body;
    look->legId = leg;
    look->bagId = bag;
    return look;
}

void RadarCard::paintIcon(DrawSurface& g, int x, int y) {
    // Advances with each call, not with the clock: five calls show frame 0, the next five frame 1.
    iconFrameIndex = (iconFrameIndex + 1) % static_cast<int>(iconFrames.size());
    const int frame = iconFrames[static_cast<std::size_t>(iconFrameIndex)];
    if (paintAura(g, x, y)) return;
    if (isLook) {
        if (lookCharacter) lookCharacter->paintParts(g, x, y, 1, frame, true);
        return;
    }
    const MonsterTemplate* kind = monster ? monster->getTemplate() : nullptr;
    if (!kind) return;
    if (kind->frames && kind->frames->image) {
        kind->frames->paintFrameImage(g, frame, x, y, 0, 0);
    } else if (client.stepClock->frameTime > nextTemplateRequest) {
        nextTemplateRequest = client.stepClock->frameTime + templateRequestPause;
        monster->loadTemplateImage();
    }
}

bool RadarCard::paintAura(DrawSurface& g, int x, int y) {
    const auto card = std::ranges::find(auraCards, cardId, &AuraCard::cardId);
    if (card == std::end(auraCards)) return false;
    // Levels 0 and 1 give the first form, 2 the second, 3 and above the third: for card 1897 that
    // is 11, 12 and 13.
    const int aura = card->firstAura + std::clamp(level - 1, 0, 2);
    const auto paintLayer = [&](const std::string& picture, int dy) {
        const ImageRegionPtr strip = picture.empty() ? nullptr : client.pictures->loadTiledImage(picture);
        if (!strip || strip->frameCount < 1) return false;
        strip->paintFrame(client.stepClock->stepCounter / 4 % strip->frameCount, x + card->dx, y + dy, 0,
                          DrawAnchors::BOTTOM_HCENTER, g);
        return true;
    };
    // Without the under layer the card counts as having no glow, and paintIcon goes on to the look
    // or monster. The over layer may be missing.
    if (!paintLayer(Character::auraCardUnderImage(aura), card->frontDy)) return false;
    paintLayer(Character::auraCardOverImage(aura), card->backDy);
    return true;
}

void RadarCard::paintSparkles(DrawSurface& g, int x, int y) {
    const ImageRegionPtr strip = client.radarScreen->pictures.sparkles;
    if (!strip) return;
    MathUtil& math = *client.math;
    // A full card gets a new batch once the last one has died out. The first sparkle has delay 0
    // and starts at once.
    if (progress == maxProgress && sparkles.empty()) {
        const int count = math.randomRange(1, 5);
        for (int i = 0; i < count; ++i)
            sparkles.push_back(
                {math.randomRange(5, 25), math.randomRange(5, 25), i * math.randomRange(0, 8)});
    }
    // The predicate also does the work: it counts down the delay, paints, and returns true when a
    // sparkle is over.
    std::erase_if(sparkles, [&](Sparkle& sparkle) {
        if (sparkle.counter < sparkle.delay) ++sparkle.counter;
        if (sparkle.counter < sparkle.delay) return false;
        // One value more than there are frames marks the end: with 5 frames, 5 removes the
        // sparkle. The shared counter makes those showing end together.
        sparkle.frame = client.stepClock->stepCounter / 3 % (strip->frameCount + 1);
        if (sparkle.frame == strip->frameCount) return true;
        strip->paintFrame(sparkle.frame, x + sparkle.x, y + sparkle.y, 0, DrawAnchors::CENTER, g);
        return false;
    });
}

// Null if no card has the id, which is how an empty cell of the radar, with id -1, comes out as no
// card.
RadarCardPtr findRadarCard(const std::vector<RadarCardPtr>& cards, int cardId) {
    const auto found =
        std::ranges::find_if(cards, [&](const RadarCardPtr& card) { return card->cardId == cardId; });
    return found == cards.end() ? nullptr : *found;
}
