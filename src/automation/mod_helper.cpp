#include "automation/mod_helper.h"

#include <algorithm>
#include <cstdlib>

#include "automation/boss_notice.h"
#include "base/text.h"
#include "gfx/world_names.h"
#include "host/client_instance.h"
#include "requests/awaited.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/menu.h"
#include "ui/mod_actions.h"
#include "world/map/map_popup.h"
#include "world/map/map_waypoint.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"

void ModHelper::moveSelfTo(int x, int y) {
    const CharacterPtr player = client.players->getMyCharacter();
    if (player->needsRevival()) return;
    const auto place = [&](int atY) {
        player->x = x;
        player->y = atY;
        player->stayInView();
        client.players->reportMove();
    };
    client.players->nextMap.forgetRefusal();  // that exit is left
    player->walk = {};
    place(y);
    if (!client.isPrimary()) {
        place(y + 1);  // a place that was sent last is not sent again
        place(y);
    }
    player->standOrFall();
}

void ModHelper::walkToNpc(int templateId) {
    constexpr int talkDistance = 49;
    const CharacterPtr player = client.players->getMyCharacter();
    const auto& npcs = client.scene->npcs;
    const auto found = std::ranges::find_if(npcs, [&](const NpcPtr& npc) {
        return npc->npcTemplate && npc->npcTemplate->id == templateId &&
               std::abs(npc->x - player->x) > talkDistance;
    });
    if (found == npcs.end()) return;
    const NpcPtr npc = *found;
    moveSelfTo(npc->x, npc->y - 1);
    player->setFocus(npc);
}

void ModHelper::enterDoorHere() {
    const Character& player = *client.players->getMyCharacter();
    const MapWaypointPtr door = player.findMapExitHere();
    // The player's own house has only the other kind.
    const MapWaypointPtr entered = door ? door : player.findMapExitHereAlt();
    if (entered && entered->label && entered->label->command) entered->label->command->perform();
}

/// Not while the server has been asked to revive him where he lies: he would have paid for nothing. But one
/// that takes no notice of it, as of who can't pay, is not waited for again.
void ModHelper::goHomeFromDeath() {
    Awaited& awaited = *client.awaited;
    if (!awaited.isWaiting(Asker::revival) || awaited.isIgnored(Asker::revival))
        client.requests->returnTownFromDead();
}

int ModHelper::mapIdOfName(const std::string& name) const {
    const std::string wanted = lowerCase(trimmed(name));
    for (int id = std::ssize(worldNames::maps) - 1; id >= 0; --id)
        if (lowerCase(trimmed(worldNames::maps[static_cast<std::size_t>(id)])) == wanted) return id;
    return -1;
}

std::string ModHelper::raceLabel(const Character& character) const {
    if (character.pkType == PkType::everyone) return "BOSS";
    const auto race = static_cast<std::size_t>(character.race);
    return race < worldNames::raceLabels.size() ? worldNames::raceLabels[race] : "";
}

bool ModHelper::isBossLike(const Character& character) {
    return character.pkType == PkType::everyone && !character.name.starts_with("Đ");
}

void ModHelper::selectObject(const std::shared_ptr<Focusable>& object) {
    client.world->focusAndFire(object);
    client.players->repeatedFire = {};  // the automation strikes again itself, as long as it is on
}

void ModHelper::showBossNoticeMenu(const std::shared_ptr<BossNotice>& notice) {
    const std::string mapId = std::to_string(notice->mapId);
    const auto entry = [this](const std::string& caption, modAction::Id action, const CommandParam& param) {
        return std::make_shared<Command>(client, caption, action, param);
    };
    client.menu->showMenu({entry("Đi tới\nMAP " + mapId, modAction::travelToBossMap, mapId),
                           entry("Định vị " + notice->bossName, modAction::followBoss, notice),
                           entry("Huỷ", modAction::leaveBoss, {})});
}
