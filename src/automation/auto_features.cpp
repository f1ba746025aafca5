/*
 * Carries out the recurring steps of automatic play: attacking, focusing bosses, eating beans,
 * reviving, using items, chatting and buying. A step looks at the present state, acts or returns
 * at once, and leaves times and counters in the object for the next call. The switches such as
 * autoAttack and autoChat aren't tested in the steps, so the caller decides which of them run.
 * Using an item spans several calls: one sends the request and notes the count, and later ones
 * judge by that count whether it worked.
 */
#include "automation/auto_features.h"

#include <algorithm>
#include <cstdlib>

#include "automation/auto_kill_pick.h"
#include "automation/automation_loop.h"
#include "automation/map_graph.h"
#include "automation/mod_helper.h"
#include "automation/mod_hud.h"
#include "automation/mod_settings.h"
#include "base/text_util.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/awaited.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/menu.h"
#include "world/data/item.h"
#include "world/effects/timed_effect.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill.h"

namespace {

/// In all stacks.
int countOf(const std::vector<ItemPtr>& bag, int templateId) {
    int count = 0;
    for (const ItemPtr& item : bag)
        if (item && item->itemTemplate && item->itemTemplate->id == templateId) count += item->quantity;
    return count;
}

}  // namespace

void AutoFeatures::autoAttackStep() {
    constexpr int withoutTarget[] = {10, 11};  // these attacks are charged, not aimed
    constexpr int marginMs = 100, secondaryPauseMs = 501;
    const CharacterPtr player = client.players->getMyCharacter();
    if (client.players->isInputLocked() || client.players->isLeaving() || !player->canAct()) return;
    const SkillPtr skill = player->selectedSkill;
    if (!skill || !skill->skillTemplate || !skill->skillTemplate->isAttack()) return;
    if (std::ranges::count(withoutTarget, skill->skillTemplate->templateId)) return;
    AutoKillPick& fighting = *client.autoKillPick;
    if (!fighting.isSkillReady(skill)) return;
    // A primary client waits for the skill's own cooldown and a margin, so 500 ms become 600.
    // Another client keeps to one fixed pause whatever the skill.
    const int pauseMs = client.isPrimary() ? skill->cooldownMs + marginMs : secondaryPauseMs;
    if (client.now() - lastAttackTime < pauseMs) return;

    // Set before a target is chosen, so a call that finds none in reach starts the pause as well.
    // The skill itself is marked as used only after an attack.
    lastAttackTime = client.now();
    // Only the horizontal distance counts: a range of 40 reaches 79 but not 80.
    const auto isInReach = [&](int x) { return std::abs(x - player->x) < 2 * skill->rangeX; };
    const MonsterPtr monster = player->focusMonster;
    const CharacterPtr other = player->focusChar;
    // The reach test dereferences the target, so the canAttack test must come first and refuse a
    // null one. A monster goes before a character when both could be attacked.
    if (player->canAttackMonster(monster.get()) && isInReach(monster->x))
        fighting.attackMonster(monster);
    else if (player->canAttackCharacter(other.get()) && isInReach(other->x))
        attackFocusedCharacter();
    else
        return;
    fighting.markSkillUsed(skill);
}

void AutoFeatures::attackFocusedCharacter() {
    constexpr int charactersFirst = 2;
    client.players->sendAttack({}, {client.players->getMyCharacter()->focusChar}, charactersFirst);
}

void AutoFeatures::focusBoss(bool next) {
    const CharacterPtr player = client.players->getMyCharacter();
    const CharacterPtr focused = player->focusChar;
    if (!next && isBoss(focused)) return;
    // With next the focused boss is passed over, so of two bosses the other is taken. If there is
    // no other, the focus stays.
    const auto boss = std::ranges::find_if(client.scene->characters, [&](const CharacterPtr& other) {
        return isBoss(other) && !(next && focused && other->charId == focused->charId);
    });
    if (boss != client.scene->characters.end()) player->setFocus(CharacterPtr(*boss));
}

bool AutoFeatures::isBoss(const CharacterPtr& character) const {
    return character && character->charId < 0 && ModHelper::isBossLike(*character);
}

void AutoFeatures::beanStep() {
    std::int64_t& lastTime = client.automationLoop->lastBeanIntervalTime;
    // The 64-bit factor keeps long intervals from overflowing an int: 3000000 seconds are
    // 3000000000 ms.
    const bool isTime =
        beanIntervalSeconds > 0 && client.now() - lastTime > std::int64_t{1000} * beanIntervalSeconds;
    // Moved on only when the interval has run out, so a bean eaten out of weakness doesn't put off
    // the next timed one.
    if (isTime) lastTime = client.now();
    if (isTime || isWeak()) eatBeanWithNotice();
}

bool AutoFeatures::isWeak() const {
    const Character& player = *client.players->getMyCharacter();
    // With a maximum of 1000 and a limit of 20 percent, 199 is weak and 200 is not. Either value
    // is enough, but a player with dieOnNextHit set never counts as weak.
    return !player.dieOnNextHit &&
           (player.hp < player.hpMax * beanHpPercent / 100 || player.mp < player.mpMax * beanMpPercent / 100);
}

void AutoFeatures::eatBeanWithNotice() {
    const bool isLeft = findItemOfType(client.players->getMyCharacter()->bag, itemType::bean) != nullptr;
    if (isLeft) client.world->eatBean();
    if (!isLeft && !toldNoBeans) client.noticeMain->addChatHint(client.texts->text(textKey::noBeansLeft));
    // Lowered again as soon as a bean is found, so the next shortage is told anew.
    toldNoBeans = !isLeft;
}

void AutoFeatures::petBeanStep() {
    constexpr int weakPercent = 30;
    if (!client.players->getMyCharacter()->hasDisciple) {
        // The step switches itself off, otherwise the hint would come with each call.
        petBean = false;
        client.noticeMain->addChatHint("Bạn không có đệ tử");
        return;
    }
    // Else the block on the screen asks; that of an instance that isn't shown does not.
    if (!client.modHud->showDiscipleInfo || !client.isPrimary()) client.requests->requestPetInfo();
    const Character& pet = *client.players->getSecondCharacter();
    const bool isKnown = pet.hpMax > 0;  // the first answer may still be on its way
    if (!isKnown || pet.dieOnNextHit) return;
    // Stamina counts at the limit itself, the other two only below it: 30 of 100 is enough for
    // stamina but not for hp. The beans come from the player's own bag.
    if (pet.stamina <= pet.staminaMax * weakPercent / 100 || pet.hp < pet.hpMax * weakPercent / 100 ||
        pet.mp < pet.mpMax * weakPercent / 100)
        eatBeanWithNotice();
}

void AutoFeatures::reviveStep() {
    if (client.mapGraph->isDead() || client.players->getMyCharacter()->serverDead)
        client.requests->wakeUpFromDead();
}

void AutoFeatures::autoItemStep() {
    constexpr std::int64_t startDelayMs = 10000, restMs = 12000;
    // The dead use nothing: what the server refuses them is no fault of the thing.
    if (client.players->getMyCharacter()->needsRevival()) return;
    // Until the answer is settled, usedItem and countBeforeUse still describe the pending request
    // and must not be overwritten.
    if (client.awaited->isWaiting(Asker::things)) return;
    // The rest stays only if the count hasn't fallen and the request was ignored. Otherwise it is
    // lifted, and the kind may be used again as soon as its effect is gone.
    if (isUsedUp() || !client.awaited->isIgnored(Asker::things)) itemRests.erase(usedItem);
    // 0 means that the delay hasn't begun. The first call sets its end ten seconds ahead, and
    // restartUsingItems goes back to 0 to have it run again.
    if (autoItemReadyAt == 0) autoItemReadyAt = client.now() + startDelayMs;
    if (client.now() < autoItemReadyAt || client.menu->showing) return;
    const std::vector<ItemPtr>& bag = client.players->getMyCharacter()->bag;
    // Goes round the kinds once at most and takes up the turn where the last call left it: with
    // three kinds and the turn at 4 the order is 1, 2, 0. An empty list skips the loop and with it
    // the division by zero.
    for (std::size_t tried = 0; tried < autoItems.size(); ++tried) {
        const ItemAuto kind = autoItems[autoItemTurn++ % autoItems.size()];
        const ItemPtr item = findItem(bag, kind.id);
        // A kind without a rest gets a 0 from the map's operator and so is free to be tried.
        if (!item || client.awakeMs() < itemRests[kind.id] || playerHasEffect(client, kind.iconId)) continue;
        if (item->itemTemplate->type == itemType::bean && !isWeak())
            continue;  // nothing shows that one was eaten
        usedItem = kind.id;
        // Counted before the request goes out: if 7 were there, a later 6 shows that one was used.
        countBeforeUse = countOf(bag, kind.id);
        // Rests are set and compared by awakeMs, the start delay by now, so the two kinds of time
        // must not be mixed.
        itemRests[usedItem] = client.awakeMs() + restMs;
        client.awaited->askFor(Asker::things,
                               [&] { client.players->useItem(useStep::use, itemPlace::bag, item->index); });
        return;
    }
}

bool AutoFeatures::isUsedUp() const {
    return countOf(client.players->getMyCharacter()->bag, usedItem) < countBeforeUse;
}

/// The server has said something about it, which may have been no refusal.
bool AutoFeatures::giveUpItem() {
    // Only a count that hasn't fallen takes the item off the list.
    if (!isUsedUp() && !client.players->getMyCharacter()->needsRevival())
        toggleAutoItem(findItem(client.players->getMyCharacter()->bag, usedItem), false);
    return true;
}

void AutoFeatures::stopUsingItems() {
    autoItems.clear();
    itemRests.clear();
}

void AutoFeatures::toggleAutoItem(const ItemPtr& item, bool add) {
    if (!item || !item->itemTemplate) return;
    const ItemAuto kind{item->itemTemplate->iconId, item->itemTemplate->id};
    if (add) {
        autoItems.push_back(kind);
        client.noticeMain->answer("Đã thêm " + item->itemTemplate->name + " vào Auto Item");
        return;
    }
    const auto found = std::ranges::find(autoItems, kind);
    // No message for a kind that isn't listed, so an answer that comes after the player has
    // removed it stays silent.
    if (found == autoItems.end()) return;
    autoItems.erase(found);
    client.noticeMain->answer("Đã xóa " + item->itemTemplate->name + " khỏi Auto Item");
}

void AutoFeatures::autoChatStep() {
    if (!autoChatText.empty()) client.requests->chat(autoChatText);
}

void AutoFeatures::worldChatStep() {
    if (!autoWorldChatText.empty()) client.requests->chatWorld(autoWorldChatText);
}

void AutoFeatures::setBeanThreshold(const std::string& text, bool isMp) {
    // Text that isn't a number becomes 0 and is refused like 0 or 101.
    const int percent = parseInteger(text).value_or(0);
    if (percent < 1 || percent > 100) {
        client.noticeMain->answer("Chỉ nhập số từ 1 đến 100");
        return;
    }
    (isMp ? beanMpPercent : beanHpPercent) = percent;
    client.noticeMain->answer(std::string("Ăn đậu khi ") + (isMp ? "MP" : "HP") + " dưới " +
                              std::to_string(percent) + "%");
    client.modSettings->saveSettings();
}

void AutoFeatures::setBeanInterval(const std::string& text) {
    // Unreadable text becomes -1 because 0 is a valid entry, which turns the interval off.
    const int seconds = parseInteger(text).value_or(-1);
    if (seconds < 0) {
        client.noticeMain->answer("Chỉ nhập số lớn hơn 1");
        return;
    }
    beanIntervalSeconds = seconds;
    client.noticeMain->answer("Ăn đậu mỗi " + std::to_string(seconds) + " giây");
    client.modSettings->saveBeanInterval();
}

void AutoFeatures::autoBuyStep() {
    constexpr int buyKind = 3;
    const ItemPtr item = autoBuyItem;
    if (!item || !item->itemTemplate) {
        autoBuyItem = nullptr;
    } else if (autoBuyRemaining >= 1) {
        // One request for each call: twenty calls buy, and the one after them reports the end and
        // resets. The counter follows the requests sent, not their answers.
        client.requests->buyItem(buyKind, item->itemTemplate->id, 0);
        --autoBuyRemaining;
    } else {
        client.noticeMain->addChatHint("Đã tự động mua xong " + std::to_string(buyRounds) + " " +
                                       item->itemTemplate->name);
        stopBuying();
    }
}

void AutoFeatures::stopBuying() {
    autoBuyItem = nullptr;
    // Filled up again here, so the next item starts with all its rounds.
    autoBuyRemaining = buyRounds;
}
