/*
 * Turns the player's task id and step into one point, on the screen or in the world, plus the
 * flags that say whether and how a hand is drawn there. chooseHintTarget resets the flags, then
 * hands over to the guide of the task, which overwrites what it needs. A guide that finds no
 * target may leave hintX and hintY as they were. paintHintArrow reads the same fields and leads to
 * a world target outside the view. What must last between calls is kept elsewhere, in the
 * monsters' hintTarget and the players' taskHints.
 */
#include <algorithm>

#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/task_hint.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "world/data/task_record.h"
#include "world/map/item_map.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int ownDropTemplate = 73;
constexpr int firstTabY = 65;
constexpr int skillsTab = 2;

}  // namespace

bool TaskHint::isTaskStep(int taskId, int step) const {
    const auto& task = client.players->getMyCharacter()->task;
    return task && task->taskId == taskId && task->stepIndex == step;
}

// Leaves hintInWorld alone, so a screen target relies on chooseHintTarget having cleared it.
void TaskHint::pointAt(int x, int y) {
    hintX = x;
    hintY = y;
}

void TaskHint::pointInWorld(int x, int y) {
    pointAt(x, y);
    hintInWorld = true;
}

void TaskHint::pointAtCloseButton() {
    if (const CommandPtr& button = client.panel->closeButton) pointAt(button->x + 5, button->y + 5);
}

void TaskHint::pointAtMenuCommand() {
    if (const CommandPtr& command = client.world->menuCommand) pointAt(command->x, command->y + 13);
    hintMirrored = true;
}

void TaskHint::hide() {
    hintHandShown = hintOn = false;
    hintStyle = 0;  // or its words go on
}

void TaskHint::updateFocusNpc() {
    if (client.panel->isShown) hintHandShown = false;
    const NpcPtr npc = client.scene->findTaskNpc();
    if (!npc) return;
    pointInWorld(npc->x, npc->y);
    hintMirrored = false;
    hintStyle = client.display->isTouch ? 1 : 0;
}

void TaskHint::pointAtPopup(int index) {
    const auto& popups = client.mapPopups->popups;
    if (client.panel->isShown) hintHandShown = false;
    if (client.panel->isShown || index < 0 || static_cast<std::size_t>(index) >= popups.size()) return;
    const MapPopup& popup = *popups[static_cast<std::size_t>(index)];
    pointInWorld(popup.x + popup.boxWidth / 2, popup.y + 30);
    // Replaces what chooseHintTarget derived from the menu: here the popup's own state and touch
    // input decide. Without touch the hand stays hidden, but the point still serves
    // paintHintArrow.
    hintHandShown = popup.visible && !popup.outOfView && client.display->isTouch;
    hintStyle = 0;
    hintMirrored = false;
}

void TaskHint::pointAtMarkedMonster() {
    hintStyle = 1;
    if (client.panel->isShown) hintHandShown = false;
    const auto& monsters = client.scene->monsters;
    // The mark stays on one monster between calls, so the hand doesn't jump about when the list
    // changes.
    const auto marked =
        std::ranges::find_if(monsters, [](const auto& monster) { return monster->hintTarget; });
    if (marked != monsters.end()) {
        Monster& monster = **marked;
        pointInWorld(monster.x, monster.y + 5);
        // A marked monster that is gone is pointed at once more; losing its mark lets the next
        // call choose another.
        if (monster.state == MonsterState::Gone) monster.hintTarget = false;
        return;
    }
    const auto alive = std::ranges::find_if(
        monsters, [](const auto& monster) { return monster->state != MonsterState::Gone; });
    // The new mark takes effect on the next call; this one leaves the point unchanged.
    if (alive != monsters.end()) (*alive)->hintTarget = true;
}

bool TaskHint::pointAtOwnDrop() {
    if (client.panel->isShown) hintHandShown = false;
    const int playerId = client.players->getMyCharacter()->charId;
    for (const ItemMapPtr& item : client.scene->mapItems) {
        // itemTemplate may be null, so it is tested before its id.
        if (item->ownerId != playerId || !item->itemTemplate || item->itemTemplate->id != ownDropTemplate)
            continue;
        pointInWorld(item->x, item->y + 5);
        hintStyle = 1;
        return true;
    }
    return false;
}

void TaskHint::chooseHintTarget() {
    const Character& player = *client.players->getMyCharacter();
    if (!player.task || !client.dialogs->isWorldShown()) {
        hide();
        return;
    }
    const int taskId = player.task->taskId;
    const int step = player.task->stepIndex;
    // pointInWorld just sets its flag, so a value left from the former step would turn screen
    // targets into world ones.
    hintMirrored = hintInWorld = false;
    hintStyle = 0;
    hintOn = true;
    // From task 1 on an open menu hides the hand. Task 0 keeps it, since its steps 3 and 4 have
    // targets to show while the menu is open.
    hintHandShown = taskId <= 0 || !client.menu->showing;
    // In tasks 0 to 3 a popup or death comes before the task's own target. On a 320 by 240 screen
    // the point is 160, 225.
    if (taskId >= 0 && taskId <= 3 &&
        (client.infoPopups->currentPopup || player.status == CharStatus::DeadLying)) {
        pointAt(client.display->screenWidth / 2, client.display->screenHeight - 15);
        return;
    }
    switch (taskId) {
        case 0: guideFirstTask(step); break;
        case 1: guideSecondTask(step); break;
        case 2:
        case 3: guidePanelTask(taskId, step); break;
        case 9: guideToUpperExit(step); break;
        default: hide(); break;
    }
}

/// Walk, talk, and take something out of the panel.
void TaskHint::guideFirstTask(int step) {
    const GamePanel& panel = *client.panel;
    const auto& waypoints = client.map->waypoints;
    if (step == 0 && !waypoints.empty()) pointInWorld(waypoints[0]->x1 - 100, waypoints[0]->y1 + 40);
    if (step == 1) pointAtPopup(0);
    if (step == 2 || step == 5 || (step == 3 && !panel.isShown)) updateFocusNpc();
    if (step == 3 && panel.isShown) {
        if (panel.kind != PanelKind::chest) hintHandShown = false;
        // Matters with an item popup open on tab 0: while animFrames is nonzero the point follows
        // the menu, and at 0 it stays where it last was.
        const bool menuSlides = client.menu->animFrames != 0;
        if (panel.tab == 1)
            pointAt(panel.tabsX() + 10, firstTabY);
        else if (panel.tab == 0 && !panel.itemPopup)
            pointAt(panel.listX + panel.listW - 10, panel.listY + listRowHeight + 8);  // below the pages
        else if (panel.tab == 0 && menuSlides)
            pointAt(client.menu->left + 25, client.menu->rowY + 38);  // below the word
    }
    // What covers the world is cleared first: the panel, then the menu, and last comes the NPC.
    if (step == 4) {
        if (panel.isShown)
            pointAtCloseButton();
        else if (client.menu->showing)
            pointAt(client.display->screenWidth / 2, client.display->screenHeight - 20);
        else
            updateFocusNpc();
    }
}

/// Hunt outside, and come back. Whoever has gone farther follows the server's arrow.
void TaskHint::guideSecondTask(int step) {
    // A taskTargetX of 0 means no arrow. With an arrow the hand still helps on the goal's own map
    // and gives way on others.
    const bool isArrowShown = client.players->getMyCharacter()->taskTargetX != 0;
    if (isArrowShown && client.scene->getTaskMapId() != client.map->mapId) return hide();
    const bool atHome = client.map->isCurrentMapListed();
    if (step == 0) {
        if (atHome)
            pointAtPopup(0);
        else
            pointAtMarkedMonster();
    } else if (step == 1) {
        if (atHome)
            updateFocusNpc();
        else
            pointAtPopup(1);
    }
}

/// Open the panel's page of the task, then go where the task leads.
void TaskHint::guidePanelTask(int taskId, int step) {
    if (step != 0) {
        if (step == 1 || taskId == 3) hide();
        return;
    }
    const GamePanel& panel = *client.panel;
    // For task 2, being on an unlisted map counts as having seen the page, so the hand no longer
    // asks for the panel.
    if (taskId == 2 && !client.map->isCurrentMapListed()) client.players->taskHints.hintTask2Seen = true;
    const bool isAtSkills = panel.isShown && panel.kind == PanelKind::main && panel.tab == skillsTab;
    if (taskId == 3 && isAtSkills) client.players->taskHints.hintTask3Seen = true;  // the hand led there
    const bool pageSeen =
        taskId == 2 ? client.players->taskHints.hintTask2Seen : client.players->taskHints.hintTask3Seen;
    if (!panel.isShown) {
        if (pageSeen)
            pointAtTaskGoal();
        else
            pointAtMenuCommand();
    } else if (panel.kind != PanelKind::main && panel.kind != PanelKind::worldMap) {
        hintHandShown = false;
    } else if (pageSeen) {
        // pointAtTaskGoal sets hintTask2Done, so once the goal has been shown, reopening the panel
        // no longer brings the hand to the close button.
        if (client.players->taskHints.hintTask2Done)
            hintHandShown = false;
        else
            pointAtCloseButton();
    } else if (taskId == 3) {
        pointAt(panel.listX + 100, firstTabY);
    } else if (panel.tab != 0) {
        pointAt(panel.tabsX() + 10, firstTabY);
    } else {
        const int lower = client.display->screenHeight < 301 ? 5 : 0;
        pointAt(panel.listX + panel.listW / 2, panel.listY + panel.listH - 15 + lower);
    }
    // Empty mp overrides the target chosen above. The button is in screen pixels, so hintInWorld,
    // which pointAtTaskGoal may have set, has to go.
    if (client.players->getMyCharacter()->mp <= 0) {
        pointAt(client.world->beanButton.x + 5, client.world->beanButton.y + 13);
        hintInWorld = false;
    }
}

void TaskHint::pointAtTaskGoal() {
    // Off the goal's map popup 0 is the way there; on it, the player's own drop comes before the
    // next monster.
    if (client.scene->getTaskMapId() != client.map->mapId)
        pointAtPopup(0);
    else if (!pointAtOwnDrop())
        pointAtMarkedMonster();
    if (client.players->taskHints.hintTask2Seen) client.players->taskHints.hintTask2Done = true;
}

void TaskHint::guideToUpperExit(int step) {
    // Hiding first means that other steps, and a map without a popup at y 24 or less, end with no
    // hint. hintHandShown stays false even on success, while hintOn lets paintHintArrow work.
    hide();
    if (step != 2) return;
    for (const MapPopupPtr& popup : client.mapPopups->popups) {
        if (popup->y > 24) continue;
        pointInWorld(popup->x + popup->boxWidth / 2, popup->y + 30);
        hintOn = true;
        return;
    }
}

void TaskHint::paintHintArrow(DrawSurface& g) {
    const auto& view = client.scene->view;
    const bool inView = client.scene->camera.x < hintX && hintX < client.scene->camera.x + view.width &&
                        client.scene->camera.y < hintY && hintY < client.scene->camera.y + view.height;
    // The arrow blinks: step counters ending in 5 to 9 show it, 0 to 4 do not.
    if (!hintOn || !hintInWorld || inView || client.stepClock->stepCounter % 10 < 5 ||
        client.panel->isShown || client.infoPopups->currentPopup || client.infoPopups->npcTextPopup)
        return;

    const Character& player = *client.players->getMyCharacter();
    client.world->paintEdgeArrow(g, hintX - player.x, hintY - player.y);
}
