/*
 * Paints one frame of the world, back to front. WorldScreen::paint gives way to the travel screen
 * if a journey is under way; otherwise it builds a WorldPainter for this frame and runs its stages
 * in order: a possible white frame, what lies behind the characters, those on the ground, what
 * lies before them, and the controls. The middle stages share the map origin that toWorld sets, so
 * each must leave it as it found it; the controls use screen coordinates. Guards around the single
 * layers let the rest of the frame go on when one fails.
 */
#include <algorithm>
#include <functional>
#include <string>

#include "base/step_clock.h"
#include "base/text_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/picture_files.h"
#include "gfx/text_table.h"
#include "gfx/world_names.h"
#include "host/client_instance.h"
#include "platform/threads.h"
#include "screens/travel_screen.h"
#include "screens/world/world_screen.h"
#include "ui/automation_base.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/panel_base.h"
#include "ui/screen.h"
#include "ui/text_prompt.h"
#include "world/data/clan.h"
#include "world/data/game_data_records.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/effects/flying_texts.h"
#include "world/effects/timed_effect.h"
#include "world/map/aircraft_animation.h"
#include "world/map/backdrop.h"
#include "world/map/bg_image_layer.h"
#include "world/map/item_map.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/chat_hint_box.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill_effect_list.h"

namespace {

constexpr int bossMap = 127;
constexpr int bellyMap = 128;

/// One frame of the world. What fails leaves the other layers their place.
class WorldPainter {
public:
    WorldPainter(WorldScreen& screen, DrawSurface& surface)
        : client(screen.client),
          world(screen),
          g(surface),
          player(client.players->getMyCharacter()),
          groundOffset(client.backdrop->groundOffset) {}

    bool paintWhiteFrame();  ///< false when this frame shows the world
    void paintBehindCharacters();
    void paintOnGround();
    void paintBeforeCharacters();
    void paintControls();

private:
    // Goes by the step counter, so calls made within the same step agree with each other.
    bool isFrame(int n) const { return client.stepClock->stepCounter % n == 0; }
    void fillWhite();

    // Runs one piece of painting and repairs the surface if it fails. The origin is noted
    // beforehand because failed work may stop between a translate and its counterpart; after a
    // failure the surface is reset and moved back there. Work that succeeds has to restore the
    // origin itself.
    template <class Work>
    void guarded(const char* tag, Work&& work) {
        const int x = g.getTranslateX(), y = g.getTranslateY();
        if (client.guard(tag, work)) return;
        world.resetToScreen(g);
        g.translate(x, y);
    }
    // The operation may be a member function or a callable that takes the component and the
    // surface; std::invoke handles both.
    template <class Component, class Operation>
    void paint(Component& component, Operation operation) {
        guarded("ERR paint world: ", [&] { std::invoke(operation, component, g); });
    }
    // Guards the entries one by one, so a failing entry is skipped and the rest of the list is
    // still painted.
    template <class Entry, class Operation>
    void paintEach(const std::vector<std::shared_ptr<Entry>>& list, Operation operation,
                   const char* tag = "ERR paint world: ") {
        for (const std::shared_ptr<Entry>& entry : list)
            guarded(tag, [&] { std::invoke(operation, *entry, g); });
    }

    void toWorld();
    void paintSwallowed();
    void paintPlayerMenuButton();
    void paintSpeech();
    void paintNearLayers();
    void paintMachine();
    void paintLightRays();

    void paintBossBar();
    void paintBindFlashes();
    void paintSoftKeys();
    void paintClanMembers();
    void paintClanNotice();
    void paintTimedEffects();
    void paintTexts();

    // Members are initialised in the order of declaration, and player and groundOffset are read
    // through client, so client has to stay ahead of them.
    ClientInstance& client;
    WorldScreen& world;
    DrawSurface& g;
    const CharacterPtr player;
    const int groundOffset;
};

void WorldPainter::fillWhite() {
    g.setColor(0xFFFFFF);
    g.fillRect(0, 0, client.display->screenWidth, client.display->screenHeight);
}

// Has two phases. Up to blinkingSteps, white frames alternate with ordinary ones: every fourth
// step is white before step 30, every third from then on. After that each frame is white, with the
// top info, the player, the flying texts and the touch controls drawn over it. On true the caller
// ends the frame.
bool WorldPainter::paintWhiteFrame() {
    if (!client.sky->isFlashing()) return false;
    const int step = client.sky->summon.frame;
    const bool isBlinking = step <= SkyEvents::blinkingSteps;
    if (isBlinking && !isFrame(step < 30 ? 4 : 3)) return false;
    world.resetToScreen(g);
    fillWhite();
    if (isBlinking) return true;

    paint(world, &WorldScreen::paintTopInfo);
    world.resetToScreen(g);
    // Moves to map coordinates without the shake of toWorld, and with the ground offset that
    // paintOnGround otherwise adds for the player.
    g.translate(-client.scene->camera.x, groundOffset - client.scene->camera.y);
    paint(*player, &Character::paint);
    paint(*client.flyingTexts, &FlyingTexts::paintFlyingTexts);
    world.resetToScreen(g);
    paint(world, &WorldScreen::paintTouchControls);
    return true;
}

// Moves the origin from the screen to the map, so it expects an unmoved surface. It also uses up
// one unit of shakeTime, which is why it must run only once per frame; a second call would halve
// the length of the shake.
void WorldPainter::toWorld() {
    int shakeX = 0, shakeY = 0;
    if (client.scene->shakeTime > 0) {
        // The value before the decrement picks the offset: a shakeTime of 5 uses entry 1 and
        // leaves 4.
        const auto shake = static_cast<std::size_t>(client.scene->shakeTime-- % 4);
        shakeX = WorldScreen::shakeDx[shake];
        shakeY = WorldScreen::shakeDy[shake];
    }
    // While the flash is on, the view jumps sideways: 3 to the right on each third step, otherwise
    // 3 to the left.
    if (client.sky->flash.on) shakeX += isFrame(3) ? 3 : -3;
    g.translate(shakeX - client.scene->camera.x, shakeY - client.scene->camera.y);
}

void WorldPainter::paintBehindCharacters() {
    constexpr int mapKindWithoutDarkSky = 3;
    paint(*client.backdrop, &Backdrop::paintMapBackdrop);
    world.resetToScreen(g);
    paint(world, &WorldScreen::paintClientBackground);
    // Painted before toWorld because it covers the screen, not the map. The backdrop behind it is
    // dimmed, while tiles and characters painted later keep their brightness.
    if ((client.sky->darkSky || client.sky->tickerDark) && client.map->mapKind != mapKindWithoutDarkSky)
        paint(world, &WorldScreen::paintDarkSky);

    toWorld();
    paint(*client.ambience, &MapAmbience::paintAmbientBack);
    paint(*client.effectAnimations, &EffectAnimationList::paintEffectLayer1);
    paint(*client.map, &MapBackground::paintTiles);
    paint(*client.map, &MapBackground::paintWaterTiles);
    if (client.map->mapId == bellyMap) paintSwallowed();
    guarded("ERR paint world: ", [&] { client.map->paintBgLayers(g, 2); });
    paintPlayerMenuButton();
    paint(*client.ambience, &MapAmbience::paintAmbientMiddle);
    paint(client.skillEffects->backLayer, &SkillEffectList::paintSkillEffects);
    paintEach(client.drawableEffects->footprintList, &DrawableEffect::paint);
    paintEach(client.aircraft->aircraftList, &AircraftAnimation::paintAircraftGroundMark);
    // Shadows get a pass of their own, so that no shadow falls on an NPC already painted. NPCs
    // without hp cast none.
    paintEach(client.scene->npcs, [](NpcCharacter& npc, DrawSurface& surface) {
        if (npc.hp > 0) npc.paintShadow(surface);
    });
    paintEach(client.scene->npcs, &NpcCharacter::paint);
}

// Runs on the belly map alone and marks the swallowed characters, the player included, by their
// head icons.
void WorldPainter::paintSwallowed() {
    const auto paintHead = [](Character& character, DrawSurface& surface) {
        if (character.swallowed()) character.paintHeadIcon(surface, character.x, character.y, 0);
    };
    paintEach(client.scene->characters, paintHead);
    paint(*player, paintHead);
}

void WorldPainter::paintPlayerMenuButton() {
    const HudImages& images = *client.hudImages;
    const CommandPtr& button = player->pendingCommand;
    if (!button || !client.display->isTouch) return;
    const bool isPressed = client.screenShared->pressedControl == hudButton::playerMenu;
    // The button's position is on the screen, but the origin is on the map. Adding the camera
    // cancels this: x = 50 with the camera at 400 is drawn at 450 and appears at 50 again.
    g.drawImage(isPressed ? images.chatButtonDownImage : images.chatButtonImage,
                button->x + client.scene->camera.x, button->y + client.scene->camera.y, DrawAnchors::CENTER);
}

/// Everyone who stands on the map, in front of each other by kind.
void WorldPainter::paintOnGround() {
    // An open shop panel hides the other characters with their shadows and poses; the player,
    // monsters and items stay.
    const bool othersShown = !client.dialogs->panel->isShown || !client.dialogs->panel->isShop();
    const auto paintPose = [](Character& character, DrawSurface& surface) {
        const auto* frames = character.posing.skillPose ? character.getSkillPoseFrames() : nullptr;
        // A pose ends when its tick reaches the number of frames: with five frames, ticks 0 to 4
        // are painted. The null test must come before the size is read.
        if (character.isTakenAway() || !frames || character.posing.poseTick >= std::ssize(*frames)) return;
        character.paintSkillPoseEffects(surface);
        character.paintMount(surface);
    };
    // Applies to this stage only and is taken back at its end. guarded restores the origin after a
    // failure, so the two moves cancel out even then.
    g.translate(0, groundOffset);
    if (othersShown)
        paintEach(
            client.scene->characters,
            [](Character& character, DrawSurface& surface) {
                if (character.active) character.paintShadow(surface);
            },
            "Loi ham paint char gamesc: ");
    // Shadows of the player and the others come before the bodies, so they lie beneath everyone.
    // The player is painted after the other characters and so stays visible in a crowd.
    paint(*player, &Character::paintShadow);
    paint(*client.effectAnimations, &EffectAnimationList::paintEffectLayer2);
    paintEach(client.scene->monsters, &Monster::paint);
    paintEach(client.aircraft->aircraftList, &AircraftAnimation::paintAircraft);
    if (othersShown) paintEach(client.scene->characters, &Character::paint);
    paint(*player, &Character::paint);
    paint(*player, paintPose);
    if (othersShown) paintEach(client.scene->characters, paintPose, "Loi ham paint char gamescr: ");
    paintEach(client.scene->mapItems, &ItemMap::paint);
    g.translate(0, -groundOffset);
}

// Continues in map coordinates, now without the ground offset. The order decides what covers what:
// names and speech lie over the characters, near layers and fog over the speech, flying texts over
// those.
void WorldPainter::paintBeforeCharacters() {
    paint(*client.flyingTexts, &FlyingTexts::paintSparks);
    paint(world, &WorldScreen::paintDrawableEffects);
    guarded("ERR paint world: ", [&] { client.map->paintBgLayers(g, 3); });
    paintEach(client.scene->npcs, &NpcCharacter::paintNpcName);
    paint(*client.effectAnimations, &EffectAnimationList::paintEffectLayer3);
    paintSpeech();
    paint(client.skillEffects->middleLayer, &SkillEffectList::paintSkillEffects);
    paint(client.skillEffects->frontLayer, &SkillEffectList::paintSkillEffects);
    paint(*client.ambience, &MapAmbience::paintAmbientFront);
    paintNearLayers();
    paint(*client.mapPopups, &MapPopups::paintAll);
    if (client.map->mapId == SkyEvents::blastMap) guarded("ERR paint event: ", [&] { paintMachine(); });
    paint(*client.ambience, &MapAmbience::paintFogBand);
    paintLightRays();
    paint(*client.flyingTexts, &FlyingTexts::paintFlyingTexts);
    // Has to stay last, because paintEdgeArrow switches the surface to screen coordinates and
    // doesn't switch back.
    guarded("Loi ham arrow to npc: ", [&] { world.paintTaskArrow(g); });
}

void WorldPainter::paintSpeech() {
    const int left = client.scene->camera.x, right = left + client.display->screenWidth;
    const auto paintBubble = [=](Character& character, DrawSurface& surface, int lift) {
        constexpr int halfBody = 12;
        // A speaker more than 12 pixels beyond the left or right edge gets no bubble.
        if (!character.chatBubble || character.x < left - halfBody || character.x > right + halfBody) return;
        const int reach = character.chatBubble->boxWidth / 2 + 1;  // to be read as a whole
        // Shifts the bubble inward until it fits. With the left edge at 400, a bubble 100 wide and
        // its speaker at 410, reach is 51 and x becomes 451. If the bubble is wider than the
        // screen, the left limit wins.
        const int x = std::max(left + reach, std::min(character.x, right - reach));
        character.chatBubble->paintChatHintBox(surface, x, character.y - character.height - lift,
                                               character.dir);
    };
    const auto ofPerson = [&](Character& person, DrawSurface& surface) {
        // Other people's bubbles are raised by nameRoom; the player's own bubble isn't.
        paintBubble(person, surface, person.isLocalPlayer ? 0 : ChatHintBox::nameRoom);
    };
    paintEach(client.scene->npcs, [&](NpcCharacter& npc, DrawSurface& surface) {
        paintBubble(npc, surface, groundOffset + ChatHintBox::nameRoom);
    });
    paintEach(client.scene->characters, ofPerson);
    paint(*player, ofPerson);
}

// Paints the layers above 3. Layers 2 and 3 have had their turn through paintBgLayers, so lowering
// this limit would paint layer 3 twice.
void WorldPainter::paintNearLayers() {
    constexpr int lastLayerBehind = 3;
    for (const auto& picture : client.map->bgLayers)
        if (picture->pictureId != -1 && picture->layer > lastLayerBehind)
            paint(*picture, &BgImageLayer::paintBgLayer);
}

/// How far the great machine is filled up.
void WorldPainter::paintMachine() {
    const HudImages& images = *client.hudImages;
    constexpr int barTop = 220;
    const int middle = client.map->mapWidthPx / 2;
    const ImagePtr& frame = images.hpLostImage;
    // The bar disappears at exactly 100 percent.
    if (world.eventBarPercent == 100 || !frame) return;
    const int x = middle - frame->getWidth() / 2;
    g.drawImage(frame, x, barTop, 0);
    // The full image is painted over the frame, and the clip decides how much shows: 25 percent of
    // a frame 80 wide is 20 pixels.
    g.setClip(x, barTop, world.eventBarPercent * frame->getWidth() / 100, 10);
    g.drawImage(images.hpImage, x, barTop, 0);
    // Opens the clip to the whole screen again. The origin is on the map here, so the screen's
    // corner is the camera position.
    g.setClip(client.scene->camera.x, client.scene->camera.y, client.display->screenWidth,
              client.display->screenHeight);
}

void WorldPainter::paintLightRays() {
    const Camera& camera = client.scene->camera;
    constexpr int tileSetWithoutSun = 28;
    constexpr int top = -20, gap = 50;
    const MapBackground& map = *client.map;
    const ImagePtr& light = map.lightImage;
    if (g.zoom <= 1 || client.display->lowGraphics || !light || client.sky->darkSky ||
        map.tileSetId == tileSetWithoutSun)
        return;
    // Stays false if the query fails, in which case the rays are painted as in dry weather.
    bool isRaining = false;
    guarded("ERR paint world: ", [&] { isRaining = client.ambience->holds(AmbientType::rain); });
    if (isRaining) return;

    const int width = light->getWidth();
    // Ends early if the row of rays lies wholly above or below the view.
    if (top + light->getHeight() < camera.y || camera.y + client.display->screenHeight < top) return;
    // With a picture 150 wide and a map 1000 wide there are 1000 / 200 = 5 rays; a narrow map
    // still gets one.
    for (int i = 0; i < std::max(1, map.mapWidthPx / (width + gap)); ++i) {
        // Taking off half the camera position on top of the map origin makes the rays pass one and
        // a half times as fast as the map. With the camera at 200, ray 1 gets x = 200 and stands
        // at the left screen edge.
        const int x = i * (width + gap) - camera.x / 2 + 100;
        if (x + width >= camera.x && camera.x + client.display->screenWidth >= x)
            g.drawImage(light, x, top, 0);
    }
}

// Paints the screen-bound parts over the finished world. The repeated resets matter because a
// painter may leave a clip or a moved origin behind, as paintTickerLine does with its clip.
void WorldPainter::paintControls() {
    paint(*client.automation, &AutomationBase::paintHud);
    world.resetToScreen(g);
    paintBossBar();
    paintBindFlashes();
    world.resetToScreen(g);
    paint(world, &WorldScreen::paintTouchControls);
    world.resetToScreen(g);
    if (client.display->isTouch && client.display->wideScreen) paint(world, &WorldScreen::paintChatButton);
    world.resetToScreen(g);
    paint(world, &WorldScreen::paintTickerLine);
    paintSoftKeys();
    world.resetToScreen(g);
    paintClanMembers();
    paint(*client.textPrompt, &TextPrompt::paint);
    paintClanNotice();
    // Covers what has been painted so far; the effect icons, the number spin and the texts follow
    // and stay readable.
    if (client.sky->flash.on && client.sky->flash.pos >= 0) fillWhite();
    paintTimedEffects();
    paint(world, &WorldScreen::paintNumberSpin);
    paintTexts();
}

void WorldPainter::paintBossBar() {
    const int mapId = client.map->mapId;
    if ((mapId != bossMap && mapId != bellyMap) || world.bossBarValue == 0) return;
    g.setColor(0);
    g.fillRect(3, 88, 54, 8);
    g.setColor(0xFF0000);
    // The value is a width in pixels, cut to the 50 that fit inside the black frame with 2 pixels
    // around them: 70 is drawn as 50, and a negative value leaves the frame empty.
    g.fillRect(5, 90, std::clamp(world.bossBarValue, 0, 50), 4);
    client.fonts->font(3).drawStringShadow(g, worldNames::swallowingBoss, 30, 98, alignCentre,
                                           client.fonts->font(5));
}

// Turns every third step white while the player is bound, or while another bound character is on
// screen. It runs before the touch controls, so these remain visible.
void WorldPainter::paintBindFlashes() {
    if (!isFrame(3)) return;
    const bool flashes =
        player->bound || std::ranges::any_of(client.scene->characters, [](const CharacterPtr& character) {
            return character->bound && character->isOnScreen();
        });
    if (flashes) fillWhite();
}

void WorldPainter::paintSoftKeys() {
    const InfoPopups& popups = *client.infoPopups;
    if (client.dialogs->panel->isShown || client.dialogs->currentDialog || popups.currentPopup ||
        popups.npcTextPopup || client.dialogs->currentScreen != &world)
        return;
    // The qualified name calls the base class version. A plain paint call would lead back to
    // WorldScreen::paint and recurse without end.
    guarded("ERR paint world: ", [&] { world.Screen::paint(g); });
    const CommandPtr& menu = world.menuCommand;
    if (menu && client.screenShared->pressedControl2 == hudButton::menu)
        g.drawImage(client.pictures->flare, menu->x + 7, menu->y + 15, DrawAnchors::CENTER);
}

/// Names of the clan's members beyond the left and the right edge of the view.
void WorldPainter::paintClanMembers() {
    constexpr int rowHeight = 12;
    if (!player->clan) return;
    const bool hasIcons = !client.players->playerEffects.empty();
    // The effect lines start at y = 90 when there are icons above them, just where the names would
    // begin. Three such lines push the first name down to 88 + 36 = 124.
    const int mapLines = hasIcons ? static_cast<int>(client.scene->timedEffects.size()) : 0;
    const int lowest = client.display->screenHeight - 72;
    // The two sides count their rows separately, and the right one also starts below the rows of
    // the automation display.
    int leftY = 88 + rowHeight * mapLines, rightY = std::max(leftY, client.automation->rightRowsEnd());
    const auto paintMember = [&](Character& member, int& y, int nameX, int barX, TextAlign align) {
        // Members who no longer fit above this limit are left out.
        if (y > lowest) return;
        client.fonts->font(17).drawStringShadow(g, member.name, nameX, y, align, client.fonts->font(14));
        member.paintHpBar(g, barX, y + 7);
        y += rowHeight;
    };
    paintEach(client.scene->characters, [&](Character& member, DrawSurface&) {
        // An id of -1 is ruled out before the comparison with the player's clan.
        if (member.clanId == -1 || member.clanId != player->clan->clanId || !member.isOutsideViewX()) return;
        // A member at exactly the player's x belongs to neither side and is not listed.
        if (member.x < player->x) {
            paintMember(member, leftY, 20, 10, alignLeft);
        } else if (member.x > player->x) {
            paintMember(member, rightY, client.display->screenWidth - 25, client.display->screenWidth - 15,
                        alignRight);
        }
    });
}

void WorldPainter::paintClanNotice() {
    // Blinks by showing on every fourth step. The flare is placed by the menu command, so without
    // one there is nothing to paint.
    if (!world.clanNotice || client.dialogs->panel->isShown || !isFrame(4) || !world.menuCommand) return;
    g.drawImage(client.pictures->flare, world.menuCommand->x + 15, world.menuCommand->y + 30,
                DrawAnchors::BOTTOM_HCENTER);
}

void WorldPainter::paintTimedEffects() {
    const int left = world.menuCommand ? world.menuCommand->x : 0;
    const auto& icons = client.players->playerEffects;
    int x = left + 32;
    for (const auto& effect : icons) {
        guarded("ERR paint world: ", [&] { effect->paintIcon(g, x, 55); });
        // Advanced outside the guard, so an icon that fails leaves a gap and the others keep their
        // places.
        x += 24;
    }
    const int lineX = left + (icons.empty() ? 25 : 5);
    // With icons the lines move below them, from 45 to 90. paintClanMembers relies on this start
    // and on the 12 pixels per line.
    int y = icons.empty() ? 45 : 90;
    for (const auto& effect : client.scene->timedEffects) {
        guarded("ERR paint world: ", [&] { effect->paintLine(g, lineX, y); });
        y += 12;
    }
}

void WorldPainter::paintTexts() {
    constexpr int regionWithClock = 1;
    GameFont& font = client.fonts->font(3);
    GameFont& shadow = client.fonts->font(5);
    if (client.texts->languageIndex == regionWithClock)
        font.drawStringShadow(g, formatClock(client.now() - client.players->serverTimeOffset), 10,
                              client.display->screenHeight - 65, alignLeft, shadow);
    if (world.spin.text.empty()) return;
    int y = 85;
    // Uses the lines setSpinText has already wrapped, 18 pixels apart.
    for (const std::string& line : world.spin.textLines) {
        font.drawStringShadow(g, line, 5, y, alignLeft, shadow);
        y += 18;
    }
}

}  // namespace

void WorldScreen::paint(DrawSurface& g) {
    if (client.travelScreen->isUnderway()) return client.travelScreen->paint(g);
    // The count starts anew with each frame, before the effects are painted.
    client.drawableEffects->effectPaintCount = 0;
    // Tested before the painter is built, since its constructor already reads the player and the
    // backdrop.
    if (!worldShown) {
        platform::sleepMs(2);
        return;
    }
    WorldPainter painter(*this, g);
    if (painter.paintWhiteFrame()) return;
    painter.paintBehindCharacters();
    painter.paintOnGround();
    painter.paintBeforeCharacters();

    // Unlike the painter's guarded, this one doesn't restore the origin; the resets below see to
    // that.
    const auto guarded = [this](auto&& work) { client.guard("ERR paint HUD: ", work); };
    if (!client.scene->camera.frozen && client.players->tutorialHudState == 1 &&
        !client.dialogs->panel->isShown)
        guarded([&] { paintTopInfo(g); });
    // The world stages end with the map origin still set, while the experience bar is placed on
    // the screen.
    resetToScreen(g);
    guarded([&] { paintExpBar(g); });
    if (!client.scene->camera.frozen) painter.paintControls();
    guarded([&] {
        // The bar takes half the screen width but at most 200: a halfWidth of 160 gives 160, one
        // of 240 gives 200.
        paintBattleBar(g, client.display->screenWidth / 2, 0, std::min(client.display->halfWidth, 200));
    });
    resetToScreen(g);
    // Comes last, so these skill effects lie over the controls as well.
    guarded([&] { client.skillEffects->screenLayer.paintSkillEffects(g); });
}
