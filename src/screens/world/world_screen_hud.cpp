/*
 * Paints what lies over the world: the info box with its bars, the boxes of two fighters, the
 * touch buttons and the captcha keys. paintTopInfo and paintTouchControls are the entrances; they
 * decide what suits the moment and pass on to the painters. Bars are cut by a clip rather than
 * scaled, with lengths from filledLength, so painters that narrow the clip or move the origin have
 * to put them back for whatever is painted next. Most state is just read here, but the avatar's
 * flare counts itself down as it is painted.
 */
#include <algorithm>
#include <cstdint>
#include <string>

#include "base/step_clock.h"
#include "base/text.h"
#include "base/text_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "screens/world/analog_pad.h"
#include "screens/world/world_screen.h"
#include "ui/automation_base.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/panel_base.h"
#include "ui/screen.h"
#include "ui/text_prompt.h"
#include "world/data/task_record.h"
#include "world/map/battle_zone_info.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_captcha.h"
#include "world/monsters/monster_template.h"
#include "world/people/bean_tree.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill.h"

namespace {

constexpr int barsX = 83;            // in the info box
constexpr int barsPartOfPanel = 95;  // what a fighter's box shows of the panel, at its right end

// A length of 80 with 30 out of 120 gives 20. A value above the maximum fills the bar and a
// negative one empties it; a maximum of zero or less gives 0 and avoids the division. Multiplying
// as doubles keeps large values from overflowing.
int filledLength(int length, std::int64_t value, std::int64_t maximum) {
    if (maximum <= 0) return 0;
    const double filled = static_cast<double>(length) * static_cast<double>(value);
    return static_cast<int>(
        std::clamp(filled / static_cast<double>(maximum), 0.0, static_cast<double>(length)));
}

/// The trails show what was lost a moment ago.
struct StatusLengths {
    int hpTrail, hp, mpTrail, mp;
};

StatusLengths statusLengths(const WorldScreen& world, const Character& character) {
    const ClientInstance& client = world.client;
    constexpr int hpFull = WorldScreen::hpBarWidth, mpFull = WorldScreen::mpBarWidth;
    const int hp = filledLength(hpFull, character.hp, character.hpMax);
    // For the player himself the trails come from values kept in players->bars.
    if (character.charId == client.players->getMyCharacter()->charId)
        return {filledLength(hpFull, client.players->bars.shownHp, character.hpMax), hp,
                filledLength(mpFull, client.players->bars.shownMp, character.mpMax),
                filledLength(mpFull, character.mp, character.mpMax)};
    // For anybody else the lower bar shows sizePercent out of 100 instead of mp. It is returned
    // twice, so that bar has no trail.
    const int mp = filledLength(mpFull, character.sizePercent, 100);
    return {filledLength(hpFull, character.hpShown, character.hpMax), hp, mp, mp};
}

struct StatusBarRow {
    ImagePtr HudImages::*image;
    int StatusLengths::*length;
    int y, height;
};
// The order matters: a trail and its bar share the same place, so the trail comes first and the
// bar covers it up to the present value. What sticks out is the loss.
constexpr StatusBarRow statusBarRows[] = {
    {&HudImages::hpLostImage, &StatusLengths::hpTrail, 5, 10},
    {&HudImages::hpImage, &StatusLengths::hp, 5, 10},
    {&HudImages::imgMpLost, &StatusLengths::mpTrail, 20, 6},
    {&HudImages::imgMpBar, &StatusLengths::mp, 20, 6},
};

/// The two of a fight whose bars are shown face to face, or none.
struct FacingFighters {
    CharacterPtr left, right;
};

// Both pointers are set or neither is, which is why paintTopInfo tests the left one alone.
FacingFighters facingFighters(const WorldScreen& world, const CharacterPtr& player) {
    const ClientInstance& client = world.client;
    if (client.map->mapId == mapNumber::arena) {
        const CharacterPtr first = client.scene->getFirstFighter(), second = client.scene->getSecondFighter();
        // The arena's second fighter goes to the left. If either is missing, the player and his
        // focus may still make a pair below.
        if (first && second) return {second, first};
    }
    if (client.scene->isFightingMap() && player->focusChar) return {player, player->focusChar};
    return {};
}

// A monster without a template does not end the search; it goes on to the NPC and then the person.
// With nothing found the name is empty.
std::string focusName(const Character& character) {
    if (const MonsterPtr& monster = character.focusMonster)
        if (const MonsterTemplate* kind = monster->getTemplate()) return kind->name;
    if (const NpcPtr& npc = character.focusNpc) return npc->npcTemplate ? npc->npcTemplate->name : "";
    return character.focusChar ? character.focusChar->name : "";
}

constexpr int plateWidth = 74;

struct NameAndValue {
    std::string name, value;
};

/// Of what is in focus, else of the player.
NameAndValue shownBesideBars(const WorldScreen& world, const Character& player) {
    const ClientInstance& client = world.client;
    const auto written = [&client](std::int64_t value) {
        return client.texts->numberWithin(client.fonts->font(12), value, formatThousandsLong(value),
                                          plateWidth);
    };
    if (const MonsterPtr& monster = player.focusMonster)
        return {focusName(player), monster->templateId != 0 ? written(monster->hp) : ""};
    if (const NpcPtr& npc = player.focusNpc) {
        const bool isTree =
            npc->npcTemplate && npc->npcTemplate->id == npcNumber::beanTree && client.scene->beanTree;
        // The bean tree shows its stock, such as 5/10, where other NPCs show nothing.
        return {focusName(player), isTree ? std::to_string(client.scene->beanTree->beanCount) + "/" +
                                                std::to_string(client.scene->beanTree->beanCapacity)
                                          : ""};
    }
    if (player.focusChar) return {player.focusChar->name, written(player.focusChar->hp)};
    // With nothing in focus the value is the player's power, whereas monsters and people in focus
    // show hit points.
    return {player.name, written(player.power)};
}

void paintNameAndValue(const WorldScreen& world, DrawSurface& g, const Character& player) {
    const ClientInstance& client = world.client;
    constexpr int middle = WorldScreen::nameColumnWidth / 2;
    const int top = g.yOffset;  // stays where it is while the rest moves above the on-screen keyboard
    // At a map exit the word for entering replaces both name and value.
    if (player.findMapExitHere() || player.findMapExitHereAlt())
        return client.fonts->font(12).drawString(g, client.texts->text(textKey::enter), middle, top + 8,
                                                 alignCentre);
    const NameAndValue shown = shownBesideBars(world, player);
    const auto paintLine = [&](const std::string& text, int y) {
        const GameFont& large = client.fonts->font(6);
        // The large font is used while the text fits the 74 of the plate. A longer text gets the
        // small one, still held to the same width.
        const GameFont& font = large.measureWidth(text) <= plateWidth ? large : client.fonts->font(12);
        font.drawStringWithin(g, text, middle, top + y, alignCentre, plateWidth);
    };
    paintLine(shown.name, 9);
    paintLine(shown.value, 22);
}

void paintArenaCountdown(const WorldScreen& world, DrawSurface& g) {
    const ClientInstance& client = world.client;
    if (world.arenaSeconds <= 0 || !client.scene->isFightingMap()) return;
    client.fonts->font(3).drawStringShadow(g, std::to_string(world.arenaSeconds),
                                           client.display->screenWidth / 2, 13, alignCentre,
                                           client.fonts->font(5));
}

void paintAvatarFlare(WorldScreen& world, DrawSurface& g) {
    if (!world.avatarFlare) return;
    g.drawImage(world.client.pictures->flare, 40, 35, DrawAnchors::BOTTOM_HCENTER);
    // The count goes down once per painting and the flare is drawn before the test, so a count of
    // 2 shows it three times.
    if (--world.avatarFlareFrames >= 0) return;
    world.avatarFlareFrames = 0;
    world.avatarFlare = false;
}

/// The button lies over a field that fills up again after a bean was eaten. All places but the button's own
/// are counted from its corner.
struct BeanButtonLook {
    ImagePtr HudImages::*idle;
    ImagePtr HudImages::*pressed;
    int pictureX, pictureY, anchor;
    int fieldX, fieldY, fieldWidth, fieldHeight;
    int fillBottom;
    int countY;
};
constexpr BeanButtonLook smallBeanButton = {
    &HudImages::imgBean0, &HudImages::imgBean1, 0, 0, 0, 9, 10, 22, 20, 30, 15};
constexpr BeanButtonLook bigBeanButton = {
    &HudImages::imgBean0, &HudImages::imgBean1, 0, -6, 0, 9, 4, 22, 20, 24, 9};
constexpr BeanButtonLook beanButtonBesideStick = {
    &HudImages::imgBean2, &HudImages::imgBean3, 20, 17, DrawAnchors::CENTER, 10, 10, 20, 18, 30, 11};

constexpr int beanRestMs = 10'000, beanFillHeight = 20;

// The look for small buttons beside the stick: the bean sits in a slot like those of the skills,
// and its x is counted from the skill bar.
void paintBeanSlot(const WorldScreen& world, DrawSurface& g, bool isPressed, bool isReady, int filled) {
    const ClientInstance& client = world.client;
    const HudImages& images = *client.hudImages;
    constexpr int beanPicture = 542, restColour = 0x298861;
    const int x = world.skillBar.x + world.beanButton.x, y = world.beanButton.y;
    g.drawImage(isPressed ? images.imgSkillSlotActive : images.imgSkillSlot, x - 1, y - 1, 0);
    client.smallImages->drawSmallImage(g, beanPicture, x + 3, y + 3, RegionTransform::none, 0);
    client.fonts->font(23).drawString(g, std::to_string(client.players->beanCount), x + 22, y + 13,
                                      alignRight);
    if (isReady) return;
    g.setColor(restColour);
    // The colour covers the part that has not come back yet and shrinks from the top: with 5
    // filled it starts 5 lower and is 15 high.
    g.fillRect(x + 3, y + 3 + filled, beanFillHeight, beanFillHeight - filled);
}

void paintBeanButton(const WorldScreen& world, DrawSurface& g) {
    const ClientInstance& client = world.client;
    constexpr int emptyColour = 0x939090, fillColour = 0xFFFFFF;
    // Never negative, even if the time of use lies ahead of the clock.
    const std::int64_t rested = std::max<std::int64_t>(0, client.now() - world.beanUseTime);
    const bool isReady = rested >= beanRestMs;
    // 2500 ms after a bean was eaten this is 5 of 20.
    const int filled = isReady ? 0 : static_cast<int>(rested * beanFillHeight / beanRestMs);
    const bool isPressed = client.screenShared->pressedControl == hudButton::bean;
    const bool isSmall = client.analogPad->sizeSmall;
    if (isSmall && world.analogMode) return paintBeanSlot(world, g, isPressed, isReady, filled);

    const BeanButtonLook& look = world.analogMode ? beanButtonBesideStick
                                 : isSmall        ? smallBeanButton
                                                  : bigBeanButton;
    const auto [x, y] = world.beanButton;
    g.setColor(emptyColour);
    g.fillRect(x + look.fieldX, y + look.fieldY, look.fieldWidth, look.fieldHeight);
    g.setColor(fillColour);
    // The fill grows upward from fillBottom: on the big button 5 filled begins at 24 - 5 = 19 and
    // is 5 high.
    g.fillRect(x + look.fieldX, y + (filled ? look.fillBottom - filled : look.fieldY), look.fieldWidth,
               filled ? filled : look.fieldHeight);
    g.drawImage(client.hudImages.get()->*(isPressed ? look.pressed : look.idle), x + look.pictureX,
                y + look.pictureY, look.anchor);
    client.fonts->font(12).drawString(g, std::to_string(client.players->beanCount), x + 20, y + look.countY,
                                      alignCentre);
}

void paintSkillSlots(const WorldScreen& world, DrawSurface& g) {
    ClientInstance& client = world.client;
    const HudImages& images = *client.hudImages;
    const SkillBar& bar = world.skillBar;
    const SkillPtr& current = client.players->getMyCharacter()->selectedSkill;
    // The shorter of the two lists sets the end, so neither a key without a place nor a place
    // without a key is read.
    for (std::size_t slot = 0; slot < std::min(world.skills.keySkills.size(), bar.slotX.size()); ++slot) {
        const SkillPtr& skill = world.skills.keySkills[slot];
        if (!skill) continue;
        // The x of a slot is counted from the bar, its y from the screen.
        const int x = bar.x + bar.slotX[slot], y = bar.slotY[slot];
        g.drawImage(skill == current ? images.imgSkillSlotActive : images.imgSkillSlot, x - 1, y - 1, 0);
        skill->paintSkillIcon(client, x + 13, y + 13, g);
        const int index = static_cast<int>(slot);
        // A pressed slot is lit steadily. The selected one blinks, lit in steps 6 to 9 of every
        // ten.
        if (index == bar.pressedSlot || (index == bar.selectedSlot && client.stepClock->stepCounter % 10 > 5))
            g.drawImage(client.pictures->flare, x + 13, y + 14, DrawAnchors::CENTER);
    }
}

}  // namespace

// Puts origin and clip back together; the clip is given from the corner, so the origin has to move
// first.
void WorldScreen::resetToScreen(DrawSurface& g) {
    constexpr int above = 200;  // what the on-screen keyboard lifts stays visible
    g.moveToCorner();
    g.setClip(0, -above, client.display->screenWidth, client.display->screenHeight + above);
}

void WorldScreen::paintTopInfo(DrawSurface& g) {
    constexpr int headX = 137, headY = 25;
    if (client.textPrompt->showing) return;
    resetToScreen(g);
    const int width = client.display->screenWidth;
    const CharacterPtr player = client.players->getMyCharacter();
    if (const auto [leftFighter, rightFighter] = facingFighters(*this, player); leftFighter) {
        // The first box is moved to the right half. The second translation adds to this one and
        // leaves 3 in all: on a screen 400 wide, 138 and then -135. The mirrored bars and both
        // heads are painted with that rest.
        g.translate(width / 2 - 62, 0);
        paintInfoBox(g, *rightFighter);
        g.translate(65 - width / 2, 0);
        paintMirroredBars(g, *leftFighter);
        leftFighter->paintHeadIcon(g, headX, headY, RegionTransform::none);
        rightFighter->paintHeadIcon(g, width - headX, headY, RegionTransform::mirrored);
    } else if (isBattleZoneWaiting() && isNarrowScreen()) {
        paintCompactInfo(g, 1, 1, *player);
    } else {
        paintInfoBox(g, *player);
        paintNameAndValue(*this, g, *player);
    }
    // Undoes the fighters' shift, since the countdown is centred on the whole screen.
    g.moveToCorner();
    paintArenaCountdown(*this, g);
    paintAvatarFlare(*this, g);
}

void WorldScreen::paintInfoBox(DrawSurface& g, const Character& character) {
    const HudImages& images = *client.hudImages;
    const Character& player = *client.players->getMyCharacter();
    const auto resetClip = [&] {
        g.setClip(0, 0, client.display->screenWidth, client.display->screenHeight);
    };
    // The picture is drawn at full size and the clip cuts it to the wanted length, so its pattern
    // is not squeezed as the bar empties.
    const auto paintClipped = [&](const ImagePtr& image, int y, int width, int height) {
        g.setClip(barsX, y, width, height);
        g.drawImage(image, barsX, y, 0);
        resetClip();
    };
    // Taken from the player even when the box belongs to another fighter. It is painted before the
    // main panel, which therefore lies on top where they overlap.
    if (const Character::HeadMessage& extra = player.headMessage; extra.seconds > 0) {
        g.drawImage(images.imgPanel2, 58, 29, 0);
        // Here kind is the amount reached and param the full amount: 3 and 10 fill three tenths
        // and are written as 3/10.
        paintClipped(images.imgSpBar, 31, filledLength(spBarWidth, extra.kind, extra.param), 10);
        client.fonts->font(18).drawString(
            g, extra.text + ":" + std::to_string(extra.kind) + "/" + std::to_string(extra.param), 115, 29,
            alignCentre);
    }
    // A fighter other than the player gets just the right end of the panel, the part that holds
    // the bars.
    if (character.charId != player.charId && images.imgPanel)
        g.setClip(images.imgPanel->getWidth() - barsPartOfPanel, 0, barsPartOfPanel, 100);
    g.drawImage(images.imgPanel, 0, 0, 0);
    resetClip();
    const StatusLengths lengths = statusLengths(*this, character);
    for (const StatusBarRow& row : statusBarRows)
        paintClipped(images.*row.image, row.y, lengths.*row.length, row.height);
    // With no mp left, a sliver 2 wide blinks where the bar would begin, in four of every ten
    // steps.
    if (player.mp == 0 && client.stepClock->stepCounter % 10 > 5) paintClipped(images.imgMpLost, 20, 2, 6);
}

void WorldScreen::paintMirroredBars(DrawSurface& g, const Character& character) {
    const HudImages& images = *client.hudImages;
    const ImagePtr& panel = images.imgPanel;
    const int middle = client.display->screenWidth / 2, barsEnd = middle - 23;
    if (panel) {
        // The panel is turned round, so the end with the bars now lies on its left, and the clip
        // keeps that end.
        g.setClip(middle - panel->getWidth() + 58, 0, barsPartOfPanel, 100);
        g.drawRegion(panel, 0, 0, panel->getWidth(), panel->getHeight(), RegionTransform::mirrored,
                     middle + 60, 0, DrawAnchors::TOP_RIGHT);
    }
    const StatusLengths lengths = statusLengths(*this, character);
    for (const StatusBarRow& row : statusBarRows) {
        const int length = lengths.*row.length;
        // The right end stays fixed and the bar empties toward it: on a screen 400 wide it ends at
        // 177, and a length of 50 shows 127 to 177.
        g.setClip(barsEnd - length, row.y, length, row.height);
        g.drawImage(images.*row.image, barsEnd, row.y, DrawAnchors::TOP_RIGHT);
    }
    // The last row leaves a clip as narrow as its bar, which would cut off the heads painted next.
    g.setClip(0, 0, client.display->screenWidth, client.display->screenHeight);
}

void WorldScreen::paintCompactInfo(DrawSurface& g, int x, int y, const Character& character) {
    const HudImages& images = *client.hudImages;
    const ImagePtr& strip = images.imgHp;
    const ImagePtr& frame = images.battleFrameImage;
    g.drawImage(frame, x, y, 0);
    if (strip) {
        // One picture holds both bars, one above the other: the lower half is for hp, the upper
        // for mp.
        const int full = strip->getWidth(), half = strip->getHeight() / 2;
        const auto paintStrip = [&](std::int64_t value, std::int64_t maximum, int stripY, int atY) {
            // At least one column is drawn, so an empty bar still leaves a mark.
            g.drawRegion(strip, 0, stripY, std::max(1, filledLength(full, value, maximum)), half,
                         RegionTransform::none, x + 3, atY, 0);
        };
        paintStrip(character.hp, character.hpMax, half, y + 19);
        paintStrip(character.mp, character.mpMax, 0, y + 25);
    }
    // Without a frame picture the texts are centred just right of x instead.
    const int middle = x + (frame ? frame->getWidth() / 2 : 0) + 1;
    GameFont& font = client.fonts->font(12);
    font.drawString(g, character.name, middle, y + 4, alignCentre);
    font.drawString(g, focusName(character), middle, y + 32, alignCentre);
}

/// Panels don't count: they leave a part of the world free.
bool WorldScreen::isCovered() const {
    return client.dialogs->currentDialog || client.infoPopups->currentPopup || client.menu->showing ||
           isAutoMode() || client.textPrompt->showing || !client.dialogs->isWorldShown();
}

void WorldScreen::paintTouchControls(DrawSurface& g) {
    // The captcha takes over the whole set of controls, and this comes before the test for
    // covering windows, so its mark is painted under those as well.
    if (client.monsterCaptcha->monster) return paintCaptchaKeys(g);
    const Character& player = *client.players->getMyCharacter();
    // Without a task, or during task 0, no buttons are shown yet.
    if (isCovered() || client.dialogs->panel->isShown || !player.task || player.task->taskId == 0) return;
    // Lying dead hides the bean button here and the action buttons in their own method, but not
    // the skill slots.
    if (player.status != CharStatus::DeadLying) paintBeanButton(*this, g);
    if (skillBar.shown) paintSkillSlots(*this, g);
    paintActionButtons(g);
}

void WorldScreen::paintActionButtons(DrawSurface& g) {
    const HudImages& images = *client.hudImages;
    if (!analogMode || client.players->getMyCharacter()->status == CharStatus::DeadLying) return;
    const ScreenShared& controls = *client.screenShared;
    // Two controls can be held at the same time, and fire lights up for either of them. The focus
    // button looks at the first alone.
    const bool isFireLit =
        controls.pressedControl == hudButton::fire || controls.pressedControl2 == hudButton::fire;
    g.drawImage(isFireLit ? images.imgFire1 : images.imgFire0, fireButton.x + 20, fireButton.y + 14,
                DrawAnchors::CENTER);
    client.analogPad->paintPad(g);
    g.drawImage(controls.pressedControl == hudButton::focus ? images.imgFocusPressed : images.imgFocus,
                focusButton.x + 20, focusButton.y + 14, DrawAnchors::CENTER);
    client.automation->paintButtons(g, focusButton.x, focusButton.y);
}

void WorldScreen::paintCaptchaKeys(DrawSurface& g) {
    const MonsterCaptcha& captcha = *client.monsterCaptcha;
    const HudImages& images = *client.hudImages;
    // The mark is painted before the origin is put back, so it still follows whatever shift is in
    // force; the keys are placed from the corner.
    captcha.paintCaptchaMark(g);
    g.moveToCorner();
    if (client.menu->showing || client.dialogs->panel->isShown || client.infoPopups->currentPopup) return;
    // Split into characters rather than bytes, so that a letter of several bytes still gets one
    // key.
    const std::u32string keys = charactersOf(captcha.keys);
    const int pitch = captcha.keyPitch;
    // This is the centre of the first key, with the row centred on the screen: 5 keys of pitch 30
    // on a width of 400 run from 140 to 260.
    int x = pitch / 2 + (client.display->screenWidth - static_cast<int>(keys.size()) * pitch) / 2;
    for (std::size_t key = 0; key < keys.size(); ++key, x += pitch) {
        // A key counts as idle when its state is -1. One that has no state entry is drawn as
        // focused.
        const bool isIdle = key < captcha.keyState.size() && captcha.keyState[key] == -1;
        g.drawImage(isIdle ? images.imgNut : images.imgNutFocused, x, client.display->screenHeight - 25,
                    DrawAnchors::CENTER);
        client.fonts->font(isIdle ? 5 : 6)
            .drawString(g, textOf(keys.substr(key, 1)), x, client.display->screenHeight - 30, alignCentre);
    }
}

bool WorldScreen::isBattleZoneWaiting() const {
    return client.map->isEventMap() && client.scene->battleZone->mode == 0;
}

bool WorldScreen::isNarrowScreen() const {
    // A width of 320 still counts as narrow.
    return client.display->screenWidth < 321;
}

void WorldScreen::startArenaCountdown() {
    constexpr int seconds = 180;
    arenaSeconds = seconds;
    // The time is taken along with the count, so the first second is measured from this moment.
    arenaTickTime = client.now();
}
