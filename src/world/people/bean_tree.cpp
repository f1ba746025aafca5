/*
 * Runs a tree whose beans are counted against a capacity and harvested through a popup above it.
 * Each update counts whole seconds down, asks the server for news after zero, rewrites the popup
 * when showButton is set, and plays a running harvest. A press on the popup comes back through
 * perform(), which sends a request and leaves the beans as they are. Painting reads the same
 * beanCount that the harvest lowers, so beans leave the tree one by one.
 */
#include "world/people/bean_tree.h"

#include <algorithm>

#include "base/game_sound.h"
#include "base/text_util.h"
#include "base/whole_seconds.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "ui/command.h"
#include "world/effects/drawable_effect.h"
#include "world/map/map_popup.h"
#include "world/monsters/monster_template.h"
#include "world/people/players.h"

namespace {

constexpr int harvestAction = 1;

}  // namespace

NpcWithButton::NpcWithButton(ClientInstance& instance, int index, int statusByte, int atX, int atY,
                             int templateId, int portrait)
    : NpcCharacter(instance, index, statusByte, atX, atY, templateId, portrait),
      button(std::make_shared<MapPopup>(instance, "", 0, 0)) {
    button->command = std::make_shared<Command>(client, "", this, harvestAction);
    client.mapPopups->add(button);
}

/// The popup may stay on its list for longer.
NpcWithButton::~NpcWithButton() {
    // The command holds a plain pointer to this tree, while the popup is shared with
    // client.mapPopups; without this a later press would reach a destroyed object.
    button->command = nullptr;
}

bool NpcWithButton::isCounting() const {
    // A full tree counts only during an upgrade: 10 of 10 beans stands still, 10 of 10 while
    // upgrading counts on.
    return secondsLeft >= 0 && (beanCount < beanCapacity || upgrading);
}

void NpcWithButton::update() {
    button->visible = client.players->beanButtonsAllowed;
    nowTime = client.now();
    // More than one second may pass between updates, so all that passed are taken off; the floor
    // at 0 keeps a long gap from giving a negative value, which isCounting() reads as not
    // counting.
    if (const int passed = takeSeconds(lastSecondTime, nowTime))
        secondsLeft = std::max(0, secondsLeft - passed);
    stepRefresh();
    if (showButton) rebuildButton();
    // Relies on rebuildButton() having put the duration last; between rebuilds only that line
    // changes.
    if (isCounting() && !button->lines.empty()) button->lines.back() = formatDuration(secondsLeft);
    if (harvesting) stepHarvest();
    NpcCharacter::update();
}

/// The server tells what has grown, some steps after the countdown's end.
void NpcWithButton::stepRefresh() {
    constexpr int refreshDelay = 20, refresh = 2;
    // While the tree isn't full and secondsLeft stays 0, this holds on every step, so the request
    // goes out again every 20 steps until new values arrive.
    if (secondsLeft == 0 && (upgrading || beanCount < beanCapacity)) {
        upgrading = false;
        refreshPending = true;
    }
    if (!refreshPending || ++refreshTicks < refreshDelay) return;
    refreshTicks = 0;
    refreshPending = false;
    client.requests->npcButtonRefresh(refresh);
}

void NpcWithButton::rebuildButton() {
    showButton = false;
    const std::string beans = std::to_string(beanCount) + "/" + std::to_string(beanCapacity);
    std::vector<std::string> lines;
    if (isCounting() || harvesting)
        lines = {upgrading ? client.texts->text(textKey::upgrading) : beans, formatDuration(secondsLeft)};
    else if (beanCount >= beanCapacity && !upgrading)
        lines = {client.texts->text(textKey::mayHarvest), beans};
    else
        return;
    button->setLines(lines, x, y - client.smallImages->sizeOf(treeImageId).height - 20);
}

/// One bean falls on every step.
void NpcWithButton::stepHarvest() {
    constexpr int fallingBean = 98;
    button->visible = false;
    // With no beans the subtraction wraps to a huge unsigned value, so the check below fails and
    // nothing is spawned.
    const auto last = static_cast<std::size_t>(beanCount) - 1;
    if (last < std::min(beanX.size(), beanY.size())) {
        const SmallImageSource::Size tree = client.smallImages->sizeOf(treeImageId);
        // Bean positions count from the picture's top left corner, but the tree stands with its
        // bottom centre at x, y; hence half the width and the whole height come off.
        client.drawableEffects->spawnAt(fallingBean, x + beanX[last] - tree.width / 2,
                                        y + beanY[last] - tree.height, 1);
    }
    beanCount = std::max(0, beanCount - 1);
    if (isEvery(2)) client.sound->playSound20();
    // From 5 beans down to 2 this takes three steps: 4 and 3 return here, 2 ends the harvest.
    if (beanCount > beanCountAfterHarvest && beanCount > 0) return;
    button->visible = showButton = true;
    harvesting = false;
}

void NpcWithButton::paint(DrawSurface& g) {
    if (treeImageId == 0) return;
    constexpr int markWidth = 9, markHeight = 6, labelFont = 3, shadowFont = 14;
    const SmallImageSource::Size tree = client.smallImages->sizeOf(treeImageId);
    const int top = y - tree.height;
    client.smallImages->drawSmallImage(g, treeImageId, x, y, RegionTransform::none,
                                       DrawAnchors::BOTTOM_HCENTER);
    if (isFocused())
        g.drawRegion(client.monsterTemplates->monsterHpImage, 0, 0, markWidth, markHeight,
                     RegionTransform::none, x, top - 1, DrawAnchors::BOTTOM_HCENTER);
    if (!treeName.empty())
        client.fonts->font(labelFont).drawStringShadow(g, treeName, x, top - (isFocused() ? 20 : 17),
                                                       alignCentre, client.fonts->font(shadowFont));
    const auto slots = std::min(beanX.size(), beanY.size());
    // Draws no more beans than there are positions: 7 beans with 5 positions give 5. A negative
    // count is raised to 0 before the cast, which would otherwise make it huge.
    for (std::size_t i = 0; i < std::min(slots, static_cast<std::size_t>(std::max(0, beanCount))); ++i)
        g.drawImage(client.players->beanImage, x + beanX[i] - tree.width / 2, top + beanY[i], 0);
    paintTaskMarker(g);
}

NpcCharacter::HeadPlace NpcWithButton::markerPlace() const {
    return {client.smallImages->sizeOf(treeImageId).width / 2 + 5, -15};
}

void NpcWithButton::perform(int actionId, const CommandParam&) {
    if (actionId == harvestAction) client.requests->npcButtonAction(harvestAction);
}
