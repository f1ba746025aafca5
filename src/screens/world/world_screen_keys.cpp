/*
 * Turns the keys of one step into what the player's character and the screen do. updateKey enters
 * through readKeys, which drops input while something else holds the screen, then serves repeated
 * fire, soft keys, quick keys, taps and the typed key, and leaves movement to KeyMotion, which
 * goes by the character's status. Handlers share keysPressed and take a press by clearing it,
 * while keysHeld tells what is down. Order matters, since an early handler can use up a press
 * before a later one looks. A skill pose ends the step before the final clearing, so presses wait
 * for its end.
 */
#include <cstdlib>
#include <utility>

#include "base/among.h"
#include "base/game_sound.h"
#include "base/logger.h"
#include "base/step_clock.h"
#include "base/text.h"
#include "gfx/game_display.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "net/message_hold.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/automation_base.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/info_panel.h"
#include "ui/info_popup.h"
#include "ui/key_map.h"
#include "ui/menu.h"
#include "ui/panel_base.h"
#include "ui/screen.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/data/game_data.h"
#include "world/effects/drawable_effect.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_captcha.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

// These digits also jump to the side.
constexpr int jumpLeftKey = 1;
constexpr int jumpRightKey = 3;
// Negative is upward; both ways into CharStatus::Jump start with this speed.
constexpr int leapSpeed = -10;
constexpr int chatKey = 'r';
constexpr int stopKey = 'q';

/// The keys of one step, as they move the player.
class KeyMotion {
public:
    // Built anew for each step. It keeps bare references, so the character must outlive it;
    // readKeys holds a pointer to him meanwhile.
    explicit KeyMotion(WorldScreen& screen)
        : client(screen.client),
          world(screen),
          player(*client.players->getMyCharacter()),
          diagonal(!client.monsterCaptcha->monster) {}

    void move();

private:
    struct Side {
        int arrow, digit, dir;
    };
    // Left stands first, so it wins when both sides are held: the loops over this table stop at
    // the first match.
    static constexpr Side sides[] = {{keyState::left, jumpLeftKey, -1}, {keyState::right, jumpRightKey, 1}};

    bool isHeld(int key) const { return client.controls->keysHeld[static_cast<std::size_t>(key)]; }
    bool isSideHeld(const Side& side) const { return isHeld(side.arrow) || (diagonal && isHeld(side.digit)); }
    // Takes the press by clearing it, so one press cannot fire twice.
    bool takeFire() { return std::exchange(client.controls->keysPressed[keyState::fire], false); }
    bool mayFly() const { return player.pastIntroTasks && player.mp > 0; }
    // Sets the direction in any case and returns true if that changed it.
    bool turnTo(int dir) { return std::exchange(player.dir, dir) != dir; }
    template <class Steer>
    void steer(Steer run);

    void fromStand();
    void fromRun();
    void fromJump();
    void fromFall();
    void fromFlight();
    void flyUp();

    ClientInstance& client;
    WorldScreen& world;
    Character& player;
    const bool diagonal;  ///< the digits are not typed into a captcha
};

/// A press has ended the walk by now. A key that is only held waits for the walk's end: he would begin a jump
/// in every step, and tell the server of each.
void KeyMotion::move() {
    if (player.walk.moveStep || player.needsRevival()) return;
    const bool isLeaving = isHeld(keyState::left) || isHeld(keyState::right) || isHeld(keyState::up);
    // Must come before the switch, so that the lock is gone when the step's movement is worked
    // out.
    if (player.holds.lockedOn && isLeaving) player.clearLockOn();
    switch (player.status) {
        case CharStatus::Stand:
            // A skill press has used this step already. updateKey resets the flag once the keys
            // are read.
            if (!client.players->firedBySkillPress) fromStand();
            break;
        case CharStatus::Run: fromRun(); break;
        case CharStatus::Jump: fromJump(); break;
        case CharStatus::Fall: fromFall(); break;
        case CharStatus::Fly: fromFlight(); break;
        default: break;  // dead, or moved by the server
    }
    // Down cuts short the pause that fireSelectedSkill sets with noMoveTicks, whatever the status.
    if (std::exchange(client.controls->keysPressed[keyState::down], false)) player.noMoveTicks = 0;
}

/// The first press of the other direction only turns the player round.
template <class Steer>
void KeyMotion::steer(Steer run) {
    // With dir at 1 and left held, the first step sets dir to -1 and calls nothing; the next step,
    // with the key still down, calls run(-1).
    for (const Side& side : sides) {
        if (!isHeld(side.arrow)) continue;
        client.players->autoFight.on = false;
        if (!turnTo(side.dir)) run(side.dir);
        return;
    }
}

void KeyMotion::flyUp() {
    client.players->autoFight.on = false;
    // In the air small drifts go unreported: 96 across or 24 down is still silent, 97 or 25
    // reports. The report precedes the change of speed and status.
    if (std::abs(player.x - player.lastSentX) > 96 || std::abs(player.y - player.lastSentY) > 24)
        client.players->reportMove();
    player.vy = leapSpeed;
    player.status = CharStatus::Jump;
    // fromJump counts its extra rises here, so each new leap gets the full number again.
    player.stateTicks = 0;
}

void KeyMotion::fromStand() {
    // Passing false lets fire enter a map exit here; the moving states pass true and skip that.
    if (takeFire()) return world.doFire(false);
    if (isHeld(keyState::up)) {
        // A locked player does not jump, but up still ends the step, so he does not turn either.
        if (!player.moveLocked) world.jumpWithSpeed(0);
        return;
    }
    if (diagonal && (isHeld(jumpLeftKey) || isHeld(keyState::fire))) return;
    steer([this](int dir) {
        // The turn has been made by now, so a locked player can still face the other way.
        if (player.moveLocked) return;
        if (player.x != player.lastSentX) client.players->reportMove();
        player.status = CharStatus::Run;
        player.vx = dir * player.speed;
    });
}

void KeyMotion::fromRun() {
    constexpr int sideSpeed = 4;
    if (takeFire()) return world.doFire(true);
    if (isHeld(keyState::up)) return world.jumpWithSpeed(player.vx);
    for (const Side& side : sides) {
        // A held digit jumps at a fixed side speed, whatever the player's own: 1 gives dir -1 and
        // vx -4. While a captcha is up the digits belong to it.
        if (!diagonal || !isHeld(side.digit)) continue;
        player.dir = side.dir;
        return world.jumpWithSpeed(side.dir * sideSpeed);
    }
    steer([this](int dir) { player.vx = dir * player.speed; });
}

void KeyMotion::fromJump() {
    constexpr int moreRises = 8;
    client.players->autoFight.on = false;
    // No return here, unlike on the ground: doFire may zero the speed, and the side keys below can
    // set it again in the same step.
    if (takeFire()) world.doFire(true);
    for (const Side& side : sides) {
        if (!isSideHeld(side)) continue;
        if (!turnTo(side.dir)) player.vx = side.dir * player.speed;
        break;
    }
    const bool goesUp = isHeld(keyState::up) || (diagonal && (isHeld(jumpLeftKey) || isHeld(jumpRightKey)));
    // Holding the key prolongs the jump. The leap starts at -10, so nothing is added until vy has
    // slackened to -3 or more; then it is put back to -7. stateTicks counts these boosts, and 0 to
    // 7 pass, which makes eight.
    if (!goesUp || !mayFly() || player.stateTicks >= moreRises || player.vy < -3) return;
    ++player.stateTicks;
    player.vy = -7;
}

void KeyMotion::fromFall() {
    if (takeFire()) world.doFire(true);
    // flyUp changes the status to Jump and zeroes stateTicks, yet steer below still runs. Its
    // count then reaches just 1, so the new leap is not turned into flight at once.
    if (isHeld(keyState::up) && mayFly()) flyUp();
    steer([this](int dir) {
        player.vx = dir * player.speed;
        // Counts the steps in which he is steered the way he faces. With stateTicks at 5 and vy at
        // 7 the count becomes 6 and flight begins; at vy 6 he goes on falling, but the count is
        // kept.
        if (++player.stateTicks <= 5 || player.vy <= 6) return;
        player.status = CharStatus::Fly;
        player.stateTicks = 0;
        player.vy = 0;
    });
}

void KeyMotion::fromFlight() {
    // Without the right to fly, or with no mp left, the keys do nothing in this state.
    if (!mayFly()) return;
    if (isHeld(keyState::up)) return flyUp();
    steer([this](int dir) { player.vx = dir * (player.speed + 1); });
}

}  // namespace

/// What spends money ends at once, though the server's menus and the panel of upgrades take the other keys.
void WorldScreen::keyPress(int key) {
    // While something is typed into, the letter belongs to the text and must not act as a command.
    if (key == stopKey && !isTyping()) client.automation->takeKey(key);
}

// A captcha counts as typing too. The panels may be absent or have no prompt, hence the tests
// before showing is read.
bool WorldScreen::isTyping() const {
    const auto isTypedInto = [](const auto& panel) {
        return panel && panel->textPrompt && panel->textPrompt->showing;
    };
    return client.textPrompt->showing || client.monsterCaptcha->monster ||
           isTypedInto(client.dialogs->panel) || isTypedInto(client.dialogs->panel2);
}

void WorldScreen::updateKey() {
    readKeys();
    // Done out here because readKeys has many early returns, and the flag must not outlast the
    // step on any of them.
    client.players->firedBySkillPress = false;
}

void WorldScreen::readKeys() {
    const CharacterPtr player = client.players->getMyCharacter();
    const TextPrompt& prompt = *client.textPrompt;
    if (client.messageHold->holdMessages() || player->inTransport() || player->bigSkill.on ||
        client.topHint->sticky)
        return client.controls->clearKeyPressed();  // what is pressed meanwhile is not for later
    if (client.display->isTouch && !prompt.showing && !client.menu->showing) updateTouchControls();
    updateAutoFire();
    runSoftKeys();
    // Must precede KeyMotion, which does nothing while a walk has a step to make. It also comes
    // before the returns below, so a press ends the walk even under an open menu.
    if (isAmong(client.controls->keysPressed, true)) player->walk = {};
    // The typed key is taken only while the prompt shows; otherwise it stays for the handlers
    // below. With the prompt open but nothing typed, the step goes on and movement keys still
    // work.
    if (prompt.showing && std::exchange(client.controls->lastTypedKey, 0) != 0)
        return;  // the prompt has it already
    const bool isLocked = client.players->isInputLocked();
    if (isLocked) client.controls->takeRelease();  // no tap for later
    if (client.menu->showing || isLocked) return;

    // Star and space both eat a bean, then drop the other presses so that the step does nothing
    // more with them.
    if (std::exchange(client.controls->keysPressed[keyState::star], false)) {
        eatBean();
        client.controls->clearKeyPressed();
    }
    if (client.controls->lastTypedKey == ' ') {
        // Zeroed here, or the space would become a hot key further down.
        client.controls->lastTypedKey = 0;
        eatBean();
        client.controls->clearKeyPressed();
    }
    if (client.controls->lastTypedKey == 'y' && !client.monsterCaptcha->monster) answerByKey();
    updateDragPan();
    updateWorldTap();
    if (const CommandPtr button = player->pendingCommand; button && button->isPointerIn()) button->perform();
    // A newly typed key replaces one still waiting in hotKey; a step without typing leaves the
    // waiting one alone.
    if (const int typed = std::exchange(client.controls->lastTypedKey, 0); typed != 0) hotKey = typed;
    // Hot keys wait for the end of a blow, but not the chat: the letters of its line would be hot keys.
    if (hotKey != 0 && (hotKey == chatKey || !player->posing.skillPose))
        takeTypedKey(std::exchange(hotKey, 0));
    // Leaves keysPressed uncleared on purpose: a fire press made during the blow is acted on when
    // the pose ends.
    if (player->posing.skillPose) return;
    KeyMotion(*this).move();
    client.controls->clearKeyPressed();
}

/// An open talk takes its keys itself.
void WorldScreen::runSoftKeys() {
    ScreenShared& keys = *client.screenShared;
    const TextPrompt& prompt = *client.textPrompt;
    // A popup keeps the soft keys from the screen, and an open prompt puts its own commands in
    // place of the screen's.
    if (client.infoPopups->currentPopup) return;
    if (prompt.showing) {
        keys.runSoftKey(keyState::leftSoft, prompt.okCommand);
        keys.runSoftKey(keyState::rightSoft, prompt.rightCommand);
        return;
    }
    if (left) keys.runSoftKey(keyState::leftSoft, left);
    if (right) keys.runSoftKey(keyState::rightSoft, right);
    if (centre) keys.runSoftKey(keyState::fire, centre);
}

/// "y" agrees to a question, or answers who spoke last.
void WorldScreen::answerByKey() {
    const ChatEntryPtr& line = client.noticeSecond->box.current;
    if (const auto question = client.dialogs->infoPanel) {
        // A question not yet read to its end is not accepted, but the key is used up all the same.
        if (question->sight.isRead) question->acceptCommand->perform();
    } else if (line && line->speaker) {
        client.dialogs->panel->openMessages();
        client.dialogs->panel->show();
    } else {
        // Nothing to answer: the letter stays in lastTypedKey, and readKeys passes it on as a hot
        // key.
        return;
    }
    client.controls->lastTypedKey = 0;
    client.controls->clearKeyPressed();
}

void WorldScreen::takeTypedKey(int typed) {
    // Slots follow the keyboard's row, so slot 0 is on digit 1 and slot 9 on digit 0. keySkills
    // must not be longer than this table.
    constexpr int digits[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 0};
    if (client.monsterCaptcha->monster) {
        // Control characters such as Enter are no part of a captcha and are neither shown nor
        // sent.
        if (typed < ' ') return;
        typeCaptcha(std::string(1, static_cast<char>(typed)));
        client.requests->sendCaptchaKey(typed);
        return;
    }
    for (std::size_t slot = 0; slot < skills.keySkills.size(); ++slot) {
        // Goes by the pressed digit, not by the typed character. The first one found ends the
        // search even if its slot is empty, so it does not reach the automation.
        if (!client.controls->keysPressed[static_cast<std::size_t>(digits[slot])]) continue;
        if (skills.keySkills[slot]) pressSkill(skills.keySkills[slot]);
        return;
    }
    if (typed == chatKey) {
        openChat();
    } else {
        client.automation->takeKey(typed);
    }
}

void WorldScreen::openChat() {
    client.textPrompt->returnToChat();
    client.textPrompt->open(this, "");
}

void WorldScreen::updateAutoFire() {
    Players& players = *client.players;
    constexpr std::int64_t doublePressMs = 799;
    auto& pressed = client.controls->keysPressed;
    const Character& player = *players.getMyCharacter();
    for (const int key : {keyState::up, keyState::left, keyState::right, jumpLeftKey, jumpRightKey})
        if (pressed[static_cast<std::size_t>(key)]) players.stopFighting();
    // A press can stay in keysPressed for many steps during a pose. firePressCounted marks it as
    // seen, or it would pass for a double press by itself.
    const bool isNewPress = pressed[keyState::fire] && !firePressCounted;  // one waits for the end of a pose
    if (isNewPress) {
        const std::int64_t now = client.now();
        if (players.repeatedFire.isOn) {
            // A new press while repeating switches it off and forgets the foe. That press is left
            // in place, so it still fires once.
            players.repeatedFire = {};
            pressed[keyState::left] = pressed[keyState::right] = false;
        } else if (now - lastFirePress <= doublePressMs && player.canAct() && isSkillUsable() &&
                   player.hasAttackableFocus()) {
            client.logger->debugLog("toi day");
            players.repeatFire();
            pressed[keyState::fire] = false;
        }
        // Presses at 1000 and 1799 ms lie 799 apart and start repeated fire; at 1800 the second
        // merely counts as a new first press.
        lastFirePress = now;
    }
    firePressCounted = pressed[keyState::fire];
    // Repeats are tried at every fifth step, and not during a walk.
    if (client.stepClock->stepCounter % 5 != 0 || !players.repeatedFire.isOn || player.walk.moveStep) return;
    const SkillPtr& skill = player.selectedSkill;
    const bool atMonster = player.focusMonster && !player.focusMonster->isDead();
    // A person must still be the foe the repeating began with; a monster need only be in focus and
    // alive.
    const bool atPerson =
        player.focusChar == players.repeatedFire.foe && player.canAttackCharacter(player.focusChar.get());
    if (skill && !skill->isCoolingDown(client.now()) && !player.isSelfSkill() && (atMonster || atPerson))
        doFire(true);
}

void WorldScreen::eatBean() {
    constexpr std::int64_t pauseMs = 9999;
    const CharacterPtr player = client.players->getMyCharacter();
    const bool isHeld = HeldBy(player->holds.by).reset(holdSkill::dazing).any();  // who is dazed can eat
    if (isHeld || player->needsRevival()) return;
    // A bean eaten at 5000 ms blocks the next one up to 14999; at 15000 it can be eaten.
    if (client.now() - beanUseTime <= pauseMs) return;
    if (!player->useFirstType6Item()) {
        client.noticeMain->answer(client.texts->text(textKey::noBeansLeft));
        return;
    }
    // Set after a success alone, so a try with no beans left starts no pause.
    beanUseTime = client.now();
    client.sound->playSound12();
    client.drawableEffects->spawnStrengthening(player);
}

void WorldScreen::doFire(bool forceAttack) {
    const CharacterPtr player = client.players->getMyCharacter();
    if (player->isHelpless()) return;
    // A focused monster with a non-zero templateId comes before the exit, so fire strikes it
    // instead of leaving the map.
    if (!forceAttack && !(player->focusMonster && player->focusMonster->templateId != 0)) {
        MapWaypointPtr exit = player->findMapExitHereAlt();
        if (!exit) exit = player->findMapExitHere();
        if (const CommandPtr enter = exit && exit->label ? exit->label->command : nullptr)
            return enter->perform();
    }
    if (client.map->mapId == mapNumber::crowd && player->focusNpc) return;
    if (player->hasAttackableFocus() && !player->canAct()) return;  // who is held can talk and take things
    // Stops him before he acts; callers in the air may steer again afterwards.
    player->vx = player->vy = 0;
    if (player->isSelfSkill() && player->hasAttackableFocus()) {
        if (checkSkillUsable()) player->useSelectedSkill();
    } else if (actOnFocus()) {
        fireSelectedSkill();
    }
    // Ends repeated fire even if the skill was not used this time, though not on the early returns
    // above.
    if (player->isSupportSkill()) client.players->repeatedFire = {};
}

void WorldScreen::fireSelectedSkill() {
    const CharacterPtr player = client.players->getMyCharacter();
    if (player->isChargeSkillActive() && player->hasAttackableFocus()) {
        // A charge is either started or given up here; it does not go on to the plain use below.
        checkSkillUsable() ? player->startChargeSkillIfReady() : player->cancelChargeStates();
        return;
    }
    if (!player->selectedSkill) return;
    const int side = player->groundSide();
    // Side 0 sets a pause of 20 ticks, which a press of down ends.
    if (side == 0) player->noMoveTicks = 20;
    player->useSkill(client.gameData->skillAnimations.get(player->selectedSkill->skillId), side);
}

void WorldScreen::jumpWithSpeed(int dx) {
    Character& player = *client.players->getMyCharacter();
    // Any difference from the last sent position is reported, and before the jump changes speed
    // and status. flyUp allows some drift instead.
    if (player.x != player.lastSentX || player.y != player.lastSentY) client.players->reportMove();
    player.vx = dx;
    player.vy = leapSpeed;
    player.status = CharStatus::Jump;
    player.stateTicks = 0;
}

/// The box shows the last characters typed.
void WorldScreen::typeCaptcha(const std::string& character) {
    const bool isEmpty = character.empty() || character == "\n";
    std::string& text = client.monsterCaptcha->text;
    // Drops the first character and appends one, so the length stays the same: "--A" and "b" give
    // "-AB". An empty character or a line break appends a dash.
    text = textPart(text, 1, textLength(text)) + (isEmpty ? "-" : upperCase(character));
}
