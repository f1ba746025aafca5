/*
 * Turns key presses into actions. A key is looked up among the fixed keys, then the switches, then
 * the leaps, and the first hit wins, so a switch given the key of a fixed action would not be
 * reached by it. Actions go through perform, as chat commands do; leaps move the player directly.
 * False tells the caller that the key was not used.
 */
#include <algorithm>

#include "automation/automation_loop.h"
#include "automation/mod_action_listener.h"
#include "automation/mod_helper.h"
#include "automation/mod_switches.h"
#include "host/client_instance.h"
#include "ui/mod_actions.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

struct ModKey {
    char key;
    int action;
};
/// Those of switches stand in their rows.
constexpr ModKey modKeys[] = {
    {'e', modAction::openDisciple}, {'x', modAction::modMenu},      {'f', modAction::useEarrings},
    {'c', modAction::useCapsule},   {'m', modAction::openZoneList}, {'j', modAction::shiftLeft},
    {'k', modAction::shiftMiddle},  {'l', modAction::shiftRight},   {'g', modAction::offerTrade},
    {'b', modAction::nextBoss},
};

// The offset of a leap in map pixels; y grows downwards, so 'w' has -100.
struct LeapKey {
    char key;
    int dx, dy;
};
constexpr LeapKey leapKeys[] = {{'a', -100, 0}, {'w', 0, -100}, {'s', 0, 100}, {'d', 100, 0}};

/// Never into the ground: down it ends on the floor, to the side it is left out.
void leapBy(ClientInstance& client, int dx, int dy) {
    Character& player = *client.players->getMyCharacter();
    const MapBackground& map = *client.map;
    const int x = player.x + dx;
    // The height is capped first, so a leap down near the bottom does not aim below the map: at y
    // 450 of 500 it aims at 500, not 550.
    const int y = map.floorAbove(x, std::min(player.y + dy, map.mapHeightPx), player.y);
    // A leap down that would end no lower than the player stands is dropped too.
    if (player.isDown() || map.isInGround(x, y) || (dy > 0 && y <= player.y)) return;
    client.modHelper->moveSelfTo(x, y);
}

}  // namespace

bool ModActionListener::onHotKey(int keyCode) {
    const auto key = std::ranges::find(modKeys, keyCode, &ModKey::key);
    const auto leap = std::ranges::find(leapKeys, keyCode, &LeapKey::key);
    const auto switches = allModSwitches();
    const auto turned = std::ranges::find(switches, keyCode, &ModSwitch::key);
    if (key != std::end(modKeys)) {
        perform(key->action);
    } else if (keyCode != 0 && turned != switches.end()) {
        perform(turned->action);
    } else if (leap != std::end(leapKeys)) {
        leapBy(client, leap->dx, leap->dy);
    } else if (keyCode == 'q') {
        client.automationLoop->endSpending();
    } else {
        return false;
    }
    return true;
}
