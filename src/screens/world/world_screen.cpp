/*
 * Sets up, resets and empties the game's main screen, and swaps its soft keys as the player falls,
 * revives or changes map. Most state lies in the parts that the client instance owns, so the
 * methods mainly reach into those and keep only skills, commands and input state of their own.
 * loadHudImages has to run before makeScreen, which copies the menu picture; releaseGameScreen
 * ends by calling makeScreen again. Entering a map goes through switchToMe, which leads by way of
 * resetCommands to offerRevival, so that a player who arrives dead gets the revive key.
 */
#include "screens/world/world_screen.h"

#include <algorithm>
#include <string>

#include "base/game_sound.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/front/create_char_screen.h"
#include "screens/travel_screen.h"
#include "screens/world/analog_pad.h"
#include "session/server_link.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "ui/text_prompt.h"
#include "ui/world_actions.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/flying_texts.h"
#include "world/map/aircraft_animation.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_captcha.h"
#include "world/people/bean_tree.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"

// The dialogs keep a plain pointer to this screen from here on, so they must exist before it and
// must not use it after its end.
WorldScreen::WorldScreen(ClientInstance& instance) : WorldBase(instance), touchScroller(instance) {
    client.dialogs->world = this;
}

NpcPtr WorldScreen::npcInFocus() const {
    return client.players->getMyCharacter()->focusNpc;
}

void WorldScreen::endEffects() {
    client.drawableEffects->mainEffectList.clear();
}

// An unfinished press can live in three places: the time of a tap, a drag of the view and a typed
// key not yet taken. Leaving one set would let it act later.
void WorldScreen::forgetPress() {
    client.scene->tap.time = 0;
    pan.active = false;
    hotKey = 0;
}

bool WorldScreen::isSceneStarting() const {
    return client.sky->summon.appear && client.sky->summon.pending;
}

bool WorldScreen::isSummonViewHeld() const {
    return client.sky->isSummonViewHeld();
}

void WorldScreen::loadHudImages() {
    client.hudImages->load();
    // Both conditions must hold: a stored setting of 1 still gives false where the display is no
    // phone.
    analogMode = client.records->loadInt(recordName::analogPad) != 0 && client.display->isIPhone;
    client.monsterCaptcha->loadCaptchaImage();
    client.analogPad->layout();
}

void WorldScreen::makeScreen() {
    const HudImages& images = *client.hudImages;
    menuCommand = std::make_shared<Command>(client, "menu", worldAction::openGameMenu, CommandParam{}, 0, 50);
    menuCommand->picture = images.imgMenu;
    menuCommand->clickSound = false;
    // The key is wider than its picture by 20, so a picture 30 wide gives 50. Without a picture
    // the command keeps the width it was made with.
    if (images.imgMenu) menuCommand->width = images.imgMenu->getWidth() + 20;
    left = menuCommand;
    // The revive command goes too, so that no key from an earlier login stays on the screen.
    centre = right = reviveCommand = nullptr;
    client.players->tutorialHudState = 1;
    skillBar.shown = true;
}

void WorldScreen::releaseGameScreen() {
    skillBar.selectedSlot = skillBar.pressedSlot = -1;
    client.players->repeatedFire = {};
    client.players->moveReportCount = 0;
    client.dialogs->infoPanel = nullptr;
    mapEntryPlayer = nullptr;
    skills = {};
    clanNotice = ticker.on = client.sky->tickerDark = false;
    ticker.texts.clear();
    spin = {};
    client.scene->tap = {};
    pan = {};
    // What ends with the character, or never.
    client.monsterCaptcha->monster = nullptr;
    client.sky->forget();
    eventBarPercent = bossBarValue = 0;
    // Comes last because it builds the soft keys anew and shows the skill bar again, on top of the
    // state cleared above.
    makeScreen();
}

void WorldScreen::switchToMe() {
    // While a journey is under way the travel screen takes over, and nothing below happens: no
    // commands are reset and the map is not reported as loaded.
    if (client.travelScreen->isUnderway()) return client.travelScreen->switchToMe();
    ticker.texts.clear();
    client.serverLink->switchFrames.reset();
    if (client.ambience->hasRain()) client.sound->playMusic1();
    if (!client.scene->camera.frozen) client.requests->finishLoadMap();
    if (client.map->isMap39to41()) clearCreationFlag();
    client.noticeMain->enabled = client.noticeSecond->enabled = true;
    resetCommands();
    worldShownOnce = true;
    Screen::switchToMe();
}

void WorldScreen::endLoading() {
    client.players->mapLoading = false;
}

// While the text prompt is open, digits belong to the text being typed.
bool WorldScreen::takesDigits() const {
    return !client.textPrompt->showing;
}

void WorldScreen::resetCommands() {
    client.menu->close();
    // A line under way is finished on the next map.
    if (!client.textPrompt->showing) client.textPrompt->returnToChat();
    offerRevival();
    skillBar.shown = !client.players->getMyCharacter()->needsRevival();
    touchScroller.reset();
}

void WorldScreen::offerRevival() {
    Character& player = *client.players->getMyCharacter();
    // Both the server's word and the player's own state must say so. resetCommands calls this for
    // living players as well, who leave here unchanged.
    if (!player.serverDead || !player.needsRevival()) return;
    reviveCommand = std::make_shared<Command>(client, client.texts->list(textKey::downChoices).at(0),
                                              worldAction::showReviveMenu);
    centre = reviveCommand;
    player.hp = 0;
}

void WorldScreen::onFallen() {
    skillBar.shown = false;
    offerRevival();
}

void WorldScreen::endRevival() {
    Menu& menu = *client.menu;
    centre = nullptr;
    skillBar.shown = true;
    // The revive menu is known by its first entry, which showReviveMenu makes reviveWait. Another
    // menu that happens to be open stays open.
    const bool asksHow = !menu.commands.empty() && menu.commands.front()->actionId == worldAction::reviveWait;
    if (asksHow) menu.showing = false;
}

void WorldScreen::offerMenu(bool offered) {
    left = offered ? menuCommand : nullptr;
}

void WorldScreen::clearWorld() {
    // Clearing a list drops only that list's references. Entities are shared and may refer to each
    // other, so each gives up its links first; otherwise two that hold one another would outlive
    // the map. Empty entries are skipped.
    const auto clear = [](auto& entities) {
        for (const auto& entity : entities)
            if (entity) entity->releaseLinks();
        entities.clear();
    };
    clear(client.scene->characters);
    clear(client.scene->monsters);
    clear(client.scene->npcs);
    client.scene->beanTree = nullptr;
    client.scene->mapItems.clear();
    client.aircraft->aircraftList.clear();
    client.drawableEffects->clearAll();
}

void WorldScreen::loadSpecialPictures() {
    client.flyingTexts->resetSparks();
}

void WorldScreen::paintProgressBar(DrawSurface& g, const BarPieces& pieces, float x, float y, int width,
                                   float fillWidth) {
    constexpr int piece = 15, height = 13;
    const int atX = static_cast<int>(x), top = static_cast<int>(y);
    const auto& [leftCap, middle, rightCap] = pieces;
    // The bar is drawn at full width each time, and the clip alone decides how much shows: a
    // fillWidth of 30 leaves the first 30 pixels.
    g.setClip(atX, top, static_cast<int>(fillWidth), height);
    // At width 100 this gives 100 / 15 - 2 = 4 middles, at 15, 30, 45 and 60. Up to 44 the single
    // middle below is enough.
    if (width > 44)
        for (int i = 1; i <= std::max(1, width / piece - 2); ++i)
            g.drawImage(middle, atX + i * piece, top, 0);
    g.drawImage(leftCap, atX, top, 0);
    // Placed from the right end, it closes the gap when the width is no multiple of 15: at width
    // 100 it covers 70 to 85, where the row above stops at 75.
    g.drawImage(middle, atX + width - 2 * piece, top, 0);
    g.drawImage(rightCap, atX + width - piece, top, 0);
    // Gives the clip back to the whole view, or what is drawn next would be cut to the bar.
    g.setClip(client.scene->camera.x, client.scene->camera.y, client.scene->view.width,
              client.scene->view.height);
}

void WorldScreen::clearCreationFlag() {
    // The right key is dropped only on the first call after a creation; later calls leave it
    // alone.
    if (!client.createCharScreen->enteredFromCreation) return;
    client.createCharScreen->enteredFromCreation = false;
    right = nullptr;
}

bool WorldScreen::isMapId53To62() const {
    return client.map->mapId >= 53 && client.map->mapId <= 62;
}

bool WorldScreen::isMapIdAbove62() const {
    return client.map->mapId > 62;
}

bool WorldScreen::showNpcMenu(const std::vector<std::string>& texts, const NpcPtr& npc) {
    // The order must stay that of the texts, since chooseNpcEntry sends the selected index as the
    // answer. The NPC goes in as a CharacterPtr because that is the type under which the action
    // looks for it.
    std::vector<CommandPtr> entries;
    for (const std::string& text : texts)
        entries.push_back(
            std::make_shared<Command>(client, text, worldAction::chooseNpcEntry, CharacterPtr(npc)));
    return client.menu->showServerMenu(entries, npc);
}
