/*
 * Takes the player out of one map and sets him up in the next. begin() drops what he was aiming
 * at, leave() clears the old map through endMap(), and resetWorldForNewMap() builds layout, tiles
 * and background and lets him arrive. If tiles are missing, awaitTiles() keeps the map's
 * description and asks for them, and takeMapMessage() gives it back when the last request is
 * answered. players->nextMap spans the change: begin() opens it, endMap() and the arrival close
 * it, and ServerLink reads it to notice a server that has gone silent.
 */
#include "session/map_change.h"

#include <algorithm>
#include <cstdlib>
#include <string>
#include <utility>

#include "base/byte_reader.h"
#include "base/game_sound.h"
#include "base/math_util.h"
#include "gfx/draw_surface.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "net/message_hold.h"
#include "panels/game_panel.h"
#include "panels/task_hint.h"
#include "requests/request_sender.h"
#include "screens/form_dialog.h"
#include "screens/front/create_char_screen.h"
#include "screens/travel_screen.h"
#include "screens/world/world_screen.h"
#include "session/waiting.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "ui/top_hint.h"
#include "world/data/game_data.h"
#include "world/effects/effect_animation.h"
#include "world/effects/flying_texts.h"
#include "world/map/aircraft_animation.h"
#include "world/map/backdrop.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill_effect_list.h"

namespace {

FormDialog* openForm(const ClientInstance& client) {
    // The result is null when the current screen is no form, and the caller tests for that.
    return dynamic_cast<FormDialog*>(client.dialogs->currentScreen);
}

void resetScreens(ClientInstance& client) {
    WorldScreen& world = *client.world;
    client.players->repeatedFire = {};
    client.players->autoFight.fled = false;
    // Who looked at his cards or at the wheel has arrived like everybody else.
    client.scene->camera.frozen = false;
    client.createCharScreen->made = false;
    client.noticeMain->enabled = client.noticeSecond->enabled = false;
    client.sound->stopMusic();
    // The parts are loaded again only before the world has first been shown, and not for a player
    // who comes from creating his character.
    if (!world.worldShownOnce && !client.createCharScreen->enteredFromCreation)
        client.gameData->reloadPartData();
}

/// Who stands at the bottom edge has come from below and rises into the map.
void riseFromBelow(ClientInstance& client) {
    constexpr int widestShift = 80;
    Character& player = *client.players->getMyCharacter();
    // In a map 600 pixels high he rises from y 500 on; at 499 he stays as he is.
    if (player.y < client.map->mapHeightPx - mapBottomEdge) return;
    player.risingUp = true;
    player.x += std::abs(client.math->randomRange(0, widestShift));
    // This comes last, so that the shifted place is the one reported.
    client.players->reportMove();
}

void showSummonAgain(ClientInstance& client) {
    if (!client.sky->darkSky) return;
    if (client.sky->isSummonHere()) client.sky->showSummonAt(client.sky->summon.x, client.sky->summon.y);
    if (client.surface->zoom > 1) client.sky->startDarkSky();
}

void tellMapName(ClientInstance& client) {
    client.topHint->show(client.map->mapName,
                         client.texts->text(textKey::zone) + " " + std::to_string(client.map->zoneId));
}

}  // namespace

void MapChange::begin() {
    // From here on the server owes a map, and isServerSilent() measures how long it lets the
    // player wait.
    client.players->nextMap.await();
    Character& player = *client.players->getMyCharacter();
    player.dropFocus();
    player.focusCandidates.clear();
    player.duelCharId = nobodyId;
    client.world->resetCommands();
    client.world->centre = nullptr;
}

void MapChange::leave() {
    endMap();
    client.menu->showing = false;
    client.dialogs->closeDialog();
    if (client.dialogs->isPlaying()) client.world->Screen::switchToMe();  // what lay over that map ends, too
}

void MapChange::resetWorldForNewMap(int arrivalKind) {
    WorldScreen& world = *client.world;
    Character& player = *client.players->getMyCharacter();
    resetScreens(client);
    // Only his own vehicle keeps his place: at x 240 it passes 240 and 0, while a plain arrival
    // passes -1 and -1.
    world.initLayout(arrivalKind == arrival::ownVehicle ? player.x : -1,
                     arrivalKind == arrival::plain ? -1 : 0);
    client.map->reloadTilesIfChanged();
    client.map->loadTiles(client.map->tileSetId);
    player.statusTicks = 0;
    player.status = CharStatus::Fall;
    player.walk = {};
    player.dropFocus();
    riseFromBelow(client);
    world.loadSpecialPictures();
    client.backdrop->loadBackground(client.map->bgKind);
    client.players->bars.shownHp = player.hp;
    client.players->bars.shownMp = player.mp;
    client.players->nextMap.end();
    // What the server has asked since he has left the last map stays.
    const bool isMenuShown = client.menu->showing;
    // The form and the menu's state must be taken before the world becomes the current screen;
    // afterwards openForm() would no longer find the form.
    FormDialog* const form = openForm(client);
    world.switchToMe();
    client.menu->showing = isMenuShown;
    // The base class's method is called by name, which passes over what the form itself does when
    // it is opened.
    if (form) form->Screen::switchToMe();  // with what has been typed
    client.noticeMain->standAtPlayer();
    // However he left while the map's tiles were awaited. What swallowed him since then is on this map.
    player.away.inTransport = player.away.vanished = false;
    client.aircraft->bring(player, arrivalKind);
    showSummonAgain(client);
    client.dialogs->closeWaitDialog();
    tellMapName(client);
    client.taskHint->pointAtMarkedMonster();
    client.taskHint->updateFocusNpc();
}

void MapChange::onMapLoadFailed() {
    // The guard lets the two lines below run even if the empty map fails as well. With mapLoading
    // left on, ServerLink::keepConnected() would keep resting.
    client.guard("ERR empty map: ", [this] { resetWorldForNewMap(arrival::plain); });
    client.requests->finishLoadMap();
    client.players->mapLoading = false;
}

void MapChange::endMap() {
    // Tiles that arrive after this find no description. tileRequests is left alone, because
    // answers still under way must be counted off before a later map's tiles are taken.
    pendingMapMessage = nullptr;
    client.players->getMyCharacter()->leaveMap();
    client.players->nextMap.end();
    client.travelScreen->end();
    // This goes through the other characters of the old map, so it has to run before clearWorld().
    for (const CharacterPtr& other : client.scene->characters) client.dialogs->forgetQuestionOf(other);
    client.world->clearWorld();
    client.skillEffects->clearMapSkillEffects();
    client.map->waypoints.clear();
    client.mapPopups->clear();
    client.effectAnimations->effectList.clear();
    client.flyingTexts->flyingTexts = {};
    client.ambience->ambientList.clear();
    client.ambience->fogOn = false;
    client.panel->hide();
    client.messageHold->release();  // his departure is over
    client.sky->settleSummon();
    client.scene->tap = {};
    client.world->pan = {};
    client.world->arenaSeconds = 0;
}

void MapChange::awaitTiles(const ByteReader& mapMessage) {
    // The description is kept in a reader of its own, as the caller's may be gone when the tiles
    // come. A newer map replaces an older one that still waits.
    pendingMapMessage = std::make_shared<ByteReader>(mapMessage);
    client.players->mapLoading = true;
    client.map->hasGround = false;
    client.waiting->startWatchdog();
    ++tileRequests;
    client.requests->requestMapTemplate(client.map->mapId);
}

std::shared_ptr<ByteReader> MapChange::takeMapMessage() {
    // With two maps asked for, the first answer lowers the count to 1 and gets null; the second
    // lowers it to 0 and gets the description, which is handed out once. After stopWaiting() the
    // count stays at 0, so a late answer still gets a description if one waits.
    tileRequests = std::max(0, tileRequests - 1);
    return tileRequests > 0 ? nullptr : std::exchange(pendingMapMessage, nullptr);
}
