/*
 * Plays the lucky wheel unattended, one small step per call of luckyWheelStep: stand on the right
 * spot, open the wheel through the prize NPC's menus, then spin. The walks to the wheel and to the
 * chest share wheelMenuStep and lastWheelStepTime, so stopLuckyWheel clears both along with the
 * switches.
 */
#include "automation/auto_features.h"
#include "automation/automation_loop.h"
#include "automation/mod_helper.h"
#include "base/text.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "requests/request_sender.h"
#include "screens/lucky_wheel_screen.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "ui/top_hint.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

namespace {

constexpr int prizeNpc = 19;

}  // namespace

void AutoFeatures::luckyWheelStep() {
    constexpr int standX = 450, standY = 408, pauseMs = 500;
    constexpr std::int64_t leastGold = 200'000'000;
    const CharacterPtr player = client.players->getMyCharacter();
    if (client.map->mapId != luckyWheelMap) return;
    // Only x is compared, so a player at 450 counts as in place at whatever height.
    if (player->x != standX) return client.modHelper->moveSelfTo(standX, standY);
    if (client.now() - lastWheelStepTime <= pauseMs) return;
    if (luckyChestFull) {
        chestFullStep();
        luckyChestFull = false;
        return;
    }
    if (client.dialogs->currentScreen != client.luckyWheelScreen.get()) return wheelMenuStepRun();
    if (player->gold <= leastGold) {
        client.noticeMain->addChatHint("Đã tắt Auto VQMM (2)");
        autoLuckyWheel = false;
        return;
    }
    // Either one being up is enough to close both, and the spin still goes out in the same step.
    if (client.topHint->active || client.panel->isShown) {
        client.topHint->clearTopHint();
        client.panel->back();
    }
    client.requests->luckyWheel(2, 7);
}

/// Through the menus of the prize NPC, one at a time: `choose` what it has asked.
void AutoFeatures::stepPrizeMenus(const std::function<void()>& choose) {
    lastWheelStepTime = client.now();
    if (isPlayerChoosing(prizeNpc)) return;
    // A menu that has closed sends the walk back to opening it. The step runs 0, 1, 2, 0: at 0 the
    // NPC is opened, and `choose` sees 1 or 2 because the step is raised after it.
    if (!isServerMenuOpen(prizeNpc)) wheelMenuStep = 0;
    if (wheelMenuStep == 0) {
        client.requests->openNpcMenu(prizeNpc);
    } else {
        choose();
    }
    wheelMenuStep = (wheelMenuStep + 1) % 3;
}

/// To the wheel.
void AutoFeatures::wheelMenuStepRun() {
    // Step 1 picks the entry by its caption, step 2 passes entry 0.
    stepPrizeMenus([this] { chooseServerEntry(wheelMenuStep == 1 ? findWheelOption() : 0, prizeNpc); });
}

/// To the chest, which gives out all that it holds.
void AutoFeatures::chestFullStep() {
    constexpr int takeAll = 2;
    stepPrizeMenus([this] {
        chooseServerEntry(findWheelOption(), prizeNpc);
        if (wheelMenuStep == 2) client.requests->buyItem(takeAll, 0, 0);
    });
}

void AutoFeatures::stopLuckyWheel() {
    autoLuckyWheel = luckyChestFull = false;
    lastWheelStepTime = 0;
    wheelMenuStep = 0;
    client.automationLoop->lastLuckyWheelTime = 0;
}

// Gives the first entry whose caption fits. 0 also stands for no match, so callers can't tell that
// from a match on the first entry.
int AutoFeatures::findWheelOption() const {
    const std::vector<CommandPtr>& entries = client.menu->commands;
    for (std::size_t i = 0; i < entries.size(); ++i) {
        std::string caption;
        // Lines are joined with a space so that a phrase split between them is still found: "vòng"
        // and "quay" become "vòng quay".
        for (const std::string& line : entries[i]->captionLines)
            caption += (caption.empty() ? "" : " ") + line;
        caption = lowerCase(caption);
        const auto has = [&](const char* words) { return caption.find(words) != std::string::npos; };
        if ((has("rương") && has("món")) || has("quay số") || has("vòng quay") || has("may mắn"))
            return static_cast<int>(i);
    }
    return 0;
}
