/*
 * Advances the world by one step. While a journey is under way, update hands over to the travel
 * screen and does nothing else; otherwise it runs input, automation, camera, characters, monsters,
 * effects and countdowns in a fixed order, most of them inside client.guard under one shared tag.
 * Other functions here are parts of that step, such as auto fight, the spinning digits, the move
 * report and the text ticker. They measure time either in steps, by stepCounter and their own
 * counters, or in milliseconds by client.now(). Requests left by the tap handling, such as
 * tap.pending and noticePressTicks, are used up here.
 */
#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <string>
#include <utility>

#include "base/among.h"
#include "base/math_util.h"
#include "base/step_clock.h"
#include "base/whole_seconds.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/small_image_source.h"
#include "gfx/stored_image_cache.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "net/message_hold.h"
#include "requests/request_sender.h"
#include "screens/travel_screen.h"
#include "screens/world/world_screen.h"
#include "ui/automation_base.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/info_panel.h"
#include "ui/key_map.h"
#include "ui/mod_actions.h"
#include "ui/panel_base.h"
#include "ui/question_pair.h"
#include "ui/text_prompt.h"
#include "ui/world_actions.h"
#include "world/data/item.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/effects/flying_texts.h"
#include "world/effects/timed_effect.h"
#include "world/map/aircraft_animation.h"
#include "world/map/backdrop.h"
#include "world/map/item_map.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_captcha.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill.h"
#include "world/skills/skill_effect_list.h"

namespace {

constexpr const char* updateTag = "ERR update world: ";
constexpr int shakingMap = 137;
constexpr int moveHereEffect = 134;
constexpr int barHoldSteps = 20;

/// An entry may leave the list in its own update, and take others along.
template <class Entry>
void updateEach(ClientInstance& client, const std::vector<std::shared_ptr<Entry>>& list) {
    // The index and the size are checked anew in each round, because an update may shrink the list
    // and would invalidate iterators. The copied pointer keeps the entry alive until its update
    // returns. If an entry removes itself, the one that slides into its place waits for the next
    // step.
    for (std::size_t i = 0; i < list.size(); ++i) {
        const std::shared_ptr<Entry> entry = list[i];
        client.guard(updateTag, [&] { entry->update(); });
    }
}

/// A loss shows as a bar that follows by halves, after a moment's hold; a gain shows at once.
void easeBar(std::int64_t& shown, std::int64_t value, bool& hold, int& holdSteps) {
    if (hold) {
        // The bar stands still for 20 calls; the twentieth ends the hold, and the easing starts
        // with the call after it.
        if (++holdSteps < barHoldSteps) return;
        holdSteps = 0;
        hold = false;
    } else {
        easeDown(shown, value);
    }
}

bool isFightable(const Monster& monster) {
    return !monster.isDead() && monster.hp > 0 && !monster.isPet;
}

}  // namespace

void WorldScreen::update() {
    if (client.travelScreen->isUnderway()) return client.travelScreen->update();
    const CharacterPtr player = client.players->getMyCharacter();
    // Does for a single member function what updateEach does for a list, so that both go through
    // guard with the same tag.
    const auto run = [this](auto& component, auto operation) {
        client.guard(updateTag, [&] { (component.*operation)(); });
    };
    run(*client.automation, &AutomationBase::step);
    run(*this, &WorldScreen::takeFocusKeys);
    if (client.stepClock->stepCounter % 100 == 0 && client.map->mapId == shakingMap)
        client.scene->shakeTime = 30;
    // Runs every 20 steps, and not at all while massKill is on.
    if (!client.automation->isOn(modAction::massKill) && client.players->autoFight.on &&
        client.stepClock->stepCounter % 20 == 0)
        run(*this, &WorldScreen::autoFightStep);
    run(*this, &WorldScreen::updateNumberSpin);
    run(*client.smallImages, &SmallImageSource::evictSmallImages);
    run(*this, &WorldScreen::reportMoveTime);
    client.messageHold->countTravelLock();

    run(*this, &WorldScreen::updateCamera);
    run(*client.textPrompt, &TextPrompt::update);
    updateEach(client, client.scene->characters);
    // The same precautions as in updateEach, written out because the function to call has another
    // name.
    const auto& aircraft = client.aircraft->aircraftList;
    for (std::size_t i = 0; i < aircraft.size(); ++i) {
        const AircraftPtr vehicle = aircraft[i];
        run(*vehicle, &AircraftAnimation::updateAircraft);
    }
    run(*player, &Character::update);
    if (const auto question = client.dialogs->infoPanel;
        question && client.dialogs->currentScreen == this)  // else it waits
        run(*question, &InfoPanel::layout);
    run(*client.effectAnimations, &EffectAnimationList::updateEffects);
    updateEach(client, client.scene->monsters);
    updateEach(client, client.scene->npcs);

    run(*this, &WorldScreen::parkSkillBar);
    run(*client.drawableEffects, &DrawableEffectLists::updateSwipes);
    run(*client.flyingTexts, &FlyingTexts::updateFlyingTexts);
    run(*client.mapPopups, &MapPopups::updateAll);
    run(*client.flyingTexts, &FlyingTexts::updateHitSparks);
    run(*this, &WorldScreen::updateTapMarker);
    updateEach(client, client.scene->mapItems);
    run(*client.drawableEffects, &DrawableEffectLists::updateAll);
    run(*client.ambience, &MapAmbience::updateAmbient);
    run(*client.noticeMain, &NoticeController::updateNotice);
    run(*client.noticeSecond, &NoticeController::updateNotice);
    run(*this, &WorldScreen::updateMapEntryPlayer);
    updateBars();
    run(*client.monsterCaptcha, &MonsterCaptcha::updateCaptchaMark);
    run(*client.sky, &SkyEvents::updateFlashes);
    run(*client.sky, &SkyEvents::updateWhiteFlash);
    run(*client.sky, &SkyEvents::updateEventBlast);
    run(*this, &WorldScreen::updateCountdowns);
    updateEach(client, client.players->playerEffects);
    updateEach(client, client.scene->timedEffects);
    run(*this, &WorldScreen::updateTicker);
    run(*this, &WorldScreen::purgeImageCache);
    run(*client.skillEffects, &SkillEffectLists::updateAllSkillEffects);
}

void WorldScreen::takeFocusKeys() {
    auto& pressed = client.controls->keysPressed;
    const CharacterPtr player = client.players->getMyCharacter();
    // A prompt and the screens that lie over the world have keys of their own.
    if (client.textPrompt->showing || client.dialogs->currentScreen != this) return;
    // The panel is checked first, so while it is shown the key press is left in place for it.
    if (!client.dialogs->panel->isShown && std::exchange(pressed[keyState::rightSoft], false))
        player->cycleFocus();
    // Both flags are cleared before the typing check. Otherwise a q typed into a text would still
    // be waiting afterwards and send the player to an item.
    const bool wantsNext = std::exchange(pressed[keyState::tab], false);
    const bool wantsItem = std::exchange(pressed[keyState::q], false);
    if (isTyping()) return;
    if (wantsNext) player->cycleFocus();
    if (!wantsItem) return;
    player->focusNearestItem();
    if (player->focusItem) goToFocusItem();
}

/// The server compares how long a hundred moves took.
void WorldScreen::reportMoveTime() {
    Players& players = *client.players;
    constexpr int movesInAReport = 100;
    // The start moves along until the first move is counted, so time spent standing before it is
    // not included.
    if (players.moveReportCount <= 1) players.moveReportStart = client.now();
    if (players.moveReportCount < movesInAReport) return;
    players.moveReportCount = 0;
    // Cut to whole seconds: a start at 5000 and an end at 38500 send 33.
    client.requests->sendElapsedSeconds(static_cast<int>((client.now() - players.moveReportStart) / 1000));
}

/// With a single skill there is nothing to choose: the slots leave the screen.
void WorldScreen::parkSkillBar() {
    constexpr int outside = -200;
    // Searches from the back, so gaps count as used: skills in slots 0 and 3 give 4, a skill in
    // slot 3 alone also gives 4, and no skill gives 0.
    const auto lastUsed = std::find_if(skills.keySkills.rbegin(), skills.keySkills.rend(),
                                       [](const SkillPtr& skill) { return skill != nullptr; });
    skillBar.slotsUsed = static_cast<int>(std::distance(lastUsed, skills.keySkills.rend()));
    if (skillBar.slotsUsed == 1 && client.display->isTouch) {
        skillBar.x = outside;
    } else if (skillBar.x < 0) {
        layoutSkillButtons();
    }
}

void WorldScreen::updateMapEntryPlayer() {
    const CharacterPtr earlier = mapEntryPlayer;
    // The comparison keeps the player's own character from being updated twice in one step.
    if (earlier && earlier != client.players->getMyCharacter()) earlier->update();
}

void WorldScreen::updateBars() {
    StatusBars& bars = client.players->bars;
    const Character& player = *client.players->getMyCharacter();
    easeBar(bars.shownHp, player.hp, bars.hpHold, bars.hpHoldSteps);
    easeBar(bars.shownMp, player.mp, bars.mpHold, bars.mpHoldSteps);
    for (const SkillPtr& skill : skills.keySkills)
        if (skill) skill->endRefusal(client.now());
}

void WorldScreen::updateCountdowns() {
    constexpr int aboveSummon = 100;
    if (assistCooldown > 0) --assistCooldown;
    // More than one second can have passed since the last call, so the result is held at 0: with 2
    // left and 3 passed it does not turn negative.
    if (arenaSeconds > 0) arenaSeconds = std::max(0, arenaSeconds - takeSeconds(arenaTickTime, client.now()));
    if (client.sky->summon.viewHeld)
        client.scene->camera.y =
            std::min(client.scene->camera.y, std::max(0, client.sky->summon.y - aboveSummon));
    // The decrement is reached only above 0, so the panel opens exactly once per press.
    if (noticePressTicks > 0 && --noticePressTicks == 0) {
        client.dialogs->panel->openMessages();
        client.dialogs->panel->show();
    }
}

void WorldScreen::autoFightStep() {
    constexpr int leastPercent = 20;
    const CharacterPtr player = client.players->getMyCharacter();
    // all_of is true for an empty list as well, so a map without monsters ends the step here.
    if (!client.players->autoFight.allowed || client.players->autoFight.fled || player->needsRevival() ||
        client.players->isLeaving() || player->charge.beamOn || player->isChargeSkillActive() ||
        std::ranges::all_of(client.scene->monsters, &Monster::isDead) || player->isStillRecovering())
        return;

    // This function is called every 20 steps, so both conditions meet every 300 steps and the
    // report is not repeated more often.
    if (client.stepClock->stepCounter % 150 == 0 && !findItemOfType(player->bag, itemType::bean))
        client.requests->reportNoType6Item();
    // Multiplied before dividing, so that small maxima keep their share: 99 * 20 / 100 is 19, and
    // eating starts at 19 or less.
    if (player->hp <= player->hpMax * leastPercent / 100 || player->mp <= player->mpMax * leastPercent / 100)
        eatBean();

    if (!player->canAct()) return;  // who is blinded can eat
    if (!player->focusMonster || player->focusMonster->isPet) {
        // The player is put right onto the monster, and the new place is reported after the
        // position and the focus are set.
        if (const MonsterPtr target = findAutoFightTarget()) {
            player->x = target->x;
            player->y = target->y;
            player->focusMonster = target;
            client.players->reportMove();
        }
    }
    const MonsterPtr focused = player->focusMonster;
    // A beaten monster is let go here, and the next call looks for another one.
    if (focused && !focused->isPet && !isFightable(*focused)) player->focusMonster = nullptr;
    if (!player->focusMonster) return;
    // With no skill ready nothing is fired, and the focus is kept for the next call.
    if (const SkillPtr skill = chooseAutoFightSkill()) {
        pressSkill(skill);
        focusAndFire(player->focusMonster);
    }
}

MonsterPtr WorldScreen::findAutoFightTarget() const {
    // Takes the first fightable monster in list order, not the nearest.
    const auto found = std::ranges::find_if(client.scene->monsters,
                                            [](const MonsterPtr& monster) { return isFightable(*monster); });
    return found == client.scene->monsters.end() ? nullptr : *found;
}

/// The one that takes longest to come back: the strongest.
SkillPtr WorldScreen::chooseAutoFightSkill() const {
    constexpr int neverChosen[] = {7, 10, 11, 14, 23};
    const Character& player = *client.players->getMyCharacter();
    if (player.posing.skillPose) return nullptr;
    SkillPtr best;
    for (const SkillPtr& skill : skills.keySkills) {
        if (!skill || !skill->skillTemplate || skill->isCoolingDown(client.now())) continue;
        const SkillTemplate& kind = *skill->skillTemplate;
        if (isAmong(neverChosen, kind.templateId) || kind.isSpecial()) continue;
        if (player.mp < player.kiNeededFor(*skill, Character::KiCheck::automatic)) continue;
        // Only a longer cooldown replaces the choice, so among equals the earlier slot wins: 500,
        // 3000, 3000 gives the second.
        if (!best || skill->cooldownMs > best->cooldownMs) best = skill;
    }
    return best;
}

void WorldScreen::updateNumberSpin() {
    constexpr int longestSeconds = 20;
    constexpr int slowest = 15;
    // A life of 0 means that no spin is running.
    if (spin.life == 0) return;
    const std::int64_t now = client.now();
    if (now - spin.secondStart > 1000) {
        spin.secondStart = now;
        ++spin.seconds;
    }
    const bool timeIsUp = spin.seconds > longestSeconds;
    // Past 20 seconds every digit jumps to its target. A delay of -1 marks a digit as stopped, and
    // the last loop below skips it.
    if (timeIsUp)
        for (SpinDigit& digit : spin.digits)
            digit = {.target = digit.target, .shown = digit.target, .delay = -1};

    // Once all digits stand, life counts down one per step, so the result stays readable for a
    // while before it goes to the chat.
    if (timeIsUp || spin.index >= std::ssize(spin.digits)) {
        if (--spin.life > 0) return;
        spin.text.clear();
        spin.seconds = 0;
        client.noticeMain->addChatHint(spin.result);
        return;
    }
    // Digits come to rest one after another; index names the one now slowing, and those after it
    // keep turning at their own pace.
    SpinDigit& slowing = spin.digits[static_cast<std::size_t>(spin.index)];
    if (slowing.delay != slowest) {
        // The delay grows by one every 5 steps, so from 0 it takes about 75 steps to reach 15.
        if (client.stepClock->stepCounter % 5 == 0) ++slowing.delay;
    } else if (slowing.shown == slowing.target) {
        slowing.delay = -1;
        ++spin.index;
    } else if (slowing.shown + 1 == slowing.target) {
        // One short of its target the digit lingers: with target 7 it waits 10 steps longer on the
        // 6.
        slowing.extra = 10;
    }
    for (SpinDigit& digit : spin.digits) {
        // A digit turns when tick exceeds its delay, so delay 0 turns it in every step and delay
        // 15 in every sixteenth.
        if (digit.delay == -1 || ++digit.tick <= digit.delay + digit.extra) continue;
        digit.tick = 0;
        digit.shown = digit.shown >= 9 ? 0 : digit.shown + 1;
    }
}

void WorldScreen::updateTapMarker() {
    WorldTap& tap = client.scene->tap;
    if (focusMarkerCooldown > 0) --focusMarkerCooldown;
    // Taken once, so each request draws at most one marker.
    if (!std::exchange(tap.pending, false)) return;
    const FocusablePtr there = objectAt(tap.x, tap.y);
    // On the crowd map a tap on the focused NPC is a walk, as in onTap, so he does not suppress
    // the marker as other objects do.
    const bool walksToNpc =
        client.map->mapId == mapNumber::crowd && there == client.players->getMyCharacter()->focusNpc;
    if (there && !walksToNpc) return;
    client.drawableEffects->spawnAt(moveHereEffect, tap.x, tap.y + client.backdrop->groundOffset / 2, 3);
}

void WorldScreen::updateTicker() {
    if (!ticker.on) return;
    ticker.x -= 2;
    // The text is through once its right end has left the screen. At 2 per step, a text 300 wide
    // on a screen 400 wide takes 351 steps.
    if (!ticker.texts.empty() && ticker.x < -ticker.width) {
        ticker.x = client.display->screenWidth;
        ticker.texts.erase(ticker.texts.begin());
        // The width belonged to the text just removed and has to be measured again for the next
        // one.
        if (!ticker.texts.empty()) ticker.width = client.fonts->font(4).measureWidth(ticker.texts.front());
    }
    if (ticker.texts.empty()) ticker.on = client.sky->tickerDark = false;
}

void WorldScreen::purgeImageCache() {
    constexpr int unusedMinutes = 10;
    // Falls on steps 1000, 5000, 9000 and so on.
    if (client.stepClock->stepCounter % 4000 == 1000)
        client.storedImages->dropUnused(client.storedImages->storedImages, unusedMinutes);
}

void WorldScreen::showYesNoPanel(const std::string& text, int first, int second) {
    // Both commands share this one pair, so it is the action, answerYes or answerNo, that tells
    // which button was pressed.
    const auto pair = std::make_shared<QuestionPair>(QuestionPair{first, second});
    const auto answer = [&](int caption, worldAction::Id action) {
        return std::make_shared<Command>(client, client.texts->text(caption), action, pair);
    };
    client.dialogs->showInfoPanel(text, answer(textKey::yes, worldAction::answerYes),
                                  answer(textKey::no, worldAction::answerNo));
}
