/*
 * Works on one chosen thing through the server's menu until it has the wanted stars, and uses gold
 * bars when gold runs low. crystalliseStep keeps the time; runCrystallisePhase does one phase and
 * returns the ms to wait. From the phase pass, startCrystallisePass goes on to waitForMenu or
 * sellGold, and both lead back to pass.
 */
#include "automation/auto_features.h"
#include "automation/bag_item_helper.h"
#include "automation/mod_helper.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "ui/menu.h"
#include "world/data/item.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

namespace {

constexpr int crystallisePauseMs = 400;
constexpr int crystalliseMap = 5;
constexpr int crystalliseNpc = 21;

}  // namespace

bool AutoFeatures::canCrystallise() const {
    return crystalliseItem && crystalliseTargetStars > 0 && client.map->mapId == crystalliseMap &&
           !client.panel->combineList.empty();
}

/// How many stars are wanted is said of one thing, and doesn't count for the next.
void AutoFeatures::chooseForStars(const ItemPtr& item) {
    crystalliseItem = item;
    crystalliseTargetStars = crystalliseStars = -1;
}

/// The news of the last star may come after the word that it was made.
bool AutoFeatures::hasStarsWanted() const {
    // An unknown count of -1 never suffices, as the target must be above 0. With a target of 5,
    // the answer is true from 5 stars on.
    return crystalliseItem && crystalliseTargetStars > 0 && crystalliseStars >= crystalliseTargetStars;
}

void AutoFeatures::stopCrystallising() {
    autoCrystallise = false;
    chooseForStars(nullptr);
    startCrystallise();
}

void AutoFeatures::crystalliseStep() {
    if (!autoCrystallise) {
        startCrystallise();  // when it is switched on again
    } else if (client.now() >= crystalliseJob.resumeAt) {
        crystalliseJob.resumeAt = client.now() + runCrystallisePhase();
    }
}

int AutoFeatures::runCrystallisePhase() {
    using Phase = CrystalliseJob::Phase;
    constexpr int askAgainMs = 100, goldBarMs = 200;
    switch (crystalliseJob.phase) {
        case Phase::pass: return startCrystallisePass();
        case Phase::waitForMenu:
            if (!canCrystallise() || hasStarsWanted()) break;
            if (isPlayerChoosing(crystalliseNpc)) return askAgainMs;
            // No menu yet: the request is sent and the phase stays, so the next step looks for the
            // menu again.
            if (!client.menu->showing) {
                client.panel->sendCombine();
                return askAgainMs;
            }
            chooseServerEntry(0, crystalliseNpc);
            break;
        case Phase::sellGold:
            if (canCrystallise() && client.bagItems->sellGoldStep()) return goldBarMs;
            break;
    }
    // Reached by each break, whether the phase did its work or its conditions no longer hold; the
    // next step decides afresh.
    crystalliseJob.phase = Phase::pass;
    return crystallisePauseMs;
}

/// Decides what is to be done now.
int AutoFeatures::startCrystallisePass() {
    constexpr std::int64_t leastGold = 1'000'000'000;
    crystalliseState = CrystalliseState::offMap;
    if (client.map->mapId != crystalliseMap) return crystallisePauseMs;
    if (hasStarsWanted()) {
        // Clears the thing and its target but leaves autoCrystallise on, ready for the next
        // choice.
        chooseForStars(nullptr);
        if (isServerMenuOpen(crystalliseNpc)) client.menu->menuFire();  // the question for one more
    } else if (client.players->getMyCharacter()->gold > leastGold) {
        // The walk comes before the test, so the player goes to the NPC even when nothing is
        // chosen yet.
        client.modHelper->walkToNpc(crystalliseNpc);
        if (canCrystallise()) {
            crystalliseState = CrystalliseState::crystallising;
            crystalliseJob.phase = CrystalliseJob::Phase::waitForMenu;
            return 0;
        }
    } else if (canCrystallise() && client.bagItems->bagIndexOfItem(itemNumber::goldBar) == -1) {
        // Here gold is at 1,000,000,000 or less and no bar is left, so the work can't go on.
        autoCrystallise = false;
        client.noticeMain->addChatHint("Hết thỏi vàng, đã tắt Auto Pha Lê");
    } else if (canCrystallise()) {
        crystalliseState = CrystalliseState::sellingGold;
        crystalliseJob.phase = CrystalliseJob::Phase::sellGold;
        return 0;
    }
    // Also the state when nothing is chosen or the bars have run out, not just when the stars are
    // reached.
    crystalliseState = CrystalliseState::targetReached;
    return crystallisePauseMs;
}
