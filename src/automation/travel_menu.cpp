/*
 * Lets the player pick a destination in two steps: a menu of map groups, then the maps of the
 * chosen group in the panel's pick list. Each menu entry carries its group's map ids as the
 * command's parameter, and they come back through perform to fill the list.
 */
#include <variant>

#include "automation/map_graph.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "ui/command.h"
#include "ui/menu.h"

namespace {

constexpr int showGroupAction = 1;

}  // namespace

void TravelController::openGroupMenu() {
    client.mapGraph->buildGroups();
    std::vector<CommandPtr> entries;
    for (const GroupMap& group : client.mapGraph->groups)
        entries.push_back(
            std::make_shared<Command>(client, group.nameGroup, this, showGroupAction, group.idMaps));
    client.menu->showMenu(entries);
}

void TravelController::perform(int actionId, const CommandParam& param) {
    if (actionId != showGroupAction) return;
    if (const auto* ids = std::get_if<std::vector<int>>(&param)) showMapList(*ids);
}

void TravelController::showMapList(const std::vector<int>& ids) {
    // Makes onPickListChoice read a map id from the chosen row; otherwise it would order a capsule
    // trip with the row's index.
    client.xmapHooks->pickListIsMapList = true;
    GamePanel& panel = *client.panel;
    panel.pickListLines.clear();
    // Map 27 gives a row that ends in " [27]", and the id in brackets is all that identifies the
    // map later.
    for (const int id : ids) panel.pickListLines.push_back(mapName(id) + " [" + std::to_string(id) + "]");
    // One empty detail for each row keeps the two lists equally long.
    panel.pickListDetails.assign(ids.size(), "");
    panel.openPickList();
    panel.show();
}
