/*
 * Plays a capsule wheel from its opening to its prizes. startWheel fills the slots and resets the
 * round, then update carries it through WheelState: capsules circle, picked ones drop, the rest
 * fly off, and landed ones turn into prizes once setPrizes has brought the icons. Keys, taps and
 * the automatic run share pickCapsule and pressSpin, so the checks on money and state sit there.
 * The automatic run is a second state machine, stepped by update ahead of the wheel, and it can
 * outlive a round to play the next one.
 */
#include "screens/lucky_wheel_screen.h"

#include <algorithm>
#include <utility>

#include "base/game_sound.h"
#include "base/math_util.h"
#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "gfx/image_region.h"
#include "gfx/picture_files.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/automation_base.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/menu.h"
#include "ui/mod_actions.h"
#include "ui/text_prompt.h"
#include "world/data/game_data.h"
#include "world/data/item.h"
#include "world/effects/effect_animation.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// Seven capsules 25 points apart fill the 175 points of the ring, which at two degrees a point
// cover 350 degrees.
constexpr int ringPoints = 175, pointsBetweenCapsules = 25, degreesAPoint = 2;
// Indexes 0 to 5 of glowFrames loop during the spin; showPrizes plays the ones after them.
constexpr int lastGlowOfSpin = 5;

/// Faster with every step. True once the target is reached.
bool accelerateTo(int target, int& place, int& speed) {
    // A fresh move starts with a step of 0, so from 0 to 10 the place goes 0, 1, 3, 6, 10 and the
    // fifth call returns true. A speed of the wrong sign is set to 0 first, and min and max keep
    // the last step from passing the target.
    if (place < target) {
        speed = std::max(speed, 0);
        place = std::min(target, place + speed++);
    } else {
        speed = std::min(speed, 0);
        place = std::max(target, place + speed--);
    }
    return place == target;
}

}  // namespace

void LuckyWheelScreen::prepare() {
    if (std::exchange(prepared, true)) return;
    const int spinX = 16, closeX = client.display->screenWidth - 40;
    buttonY = client.display->screenHeight - 41;
    // The order follows the values of WheelButton, which handleWheelTouch uses as index. A screen
    // 320 wide gives 16, 280 and 148.
    buttonX = {spinX, closeX, (spinX + closeX) / 2};
    pictures = {
        .beam = std::make_shared<ImageRegion>(client.pictures->loadScaledImage("/e/e_1.png"), 30, 30),
        .burst = std::make_shared<ImageRegion>(client.pictures->loadScaledImage("/e/e_0.png"), 68, 65),
        .closeIcon = client.pictures->loadScaledImage("/e/nut3.png"),
        .againIcon = client.pictures->loadScaledImage("/e/nut2.png")};
}

void LuckyWheelScreen::startWheel(const std::vector<int>& capsuleIcons, int currency, int price,
                                  int ticketTemplateId) {
    constexpr int standX = 470, standY = 408, atOnce = 1;
    // Without capsules nothing is touched, neither the round in progress nor the current screen.
    if (capsuleIcons.empty()) return;
    prepare();
    Character& player = *client.players->getMyCharacter();
    player.enqueueMove(standX, standY, atOnce);
    player.stayInView();
    player.y = client.map->floorAbove(player.x, player.y, 0);  // on most maps that place lies in the earth
    player.dir = -1;
    player.status = CharStatus::Stand;
    // Picked capsules land around this height. It is taken after floorAbove has settled player.y.
    landingY = player.y - 10;

    const int halfHeight = client.display->screenHeight / 2;
    Camera& camera = client.scene->camera;
    camera.x = camera.targetX = camera.maxX / 2;
    client.world->updateCamera();
    // The two cases meet without a jump: a half height of 122 gives 122 / 3 + 10 = 50, while 90
    // gives 40.
    radius = halfHeight < 123 ? halfHeight / 3 + 10 : 50;
    centreY = camera.y + halfHeight / 3 + 30;

    MathUtil& math = *client.math;
    slots.clear();
    for (const int icon : capsuleIcons) {
        // The third capsule starts at point 50; an eighth would wrap to 0 and share the place of
        // the first.
        const int point = static_cast<int>(slots.size()) * pointsBetweenCapsules % ringPoints;
        slots.push_back({.ringPoint = point,
                         .hSpeed = math.randomRange(2, 5),
                         .hDir = math.randomRange(-1, 2),
                         .icon = icon});
    }
    state = WheelState::circling;
    circleEndTime = client.stepClock->frameTime + math.randomRange(1000, 2000);
    glowOn = requestSent = false;
    highlightedButton = WheelButton::none;
    currencyKind = currency;
    pricePerCapsule = price;
    ticketItemId = ticketTemplateId;
    // Of autoSpin just the slot is reset, so a run in progress goes on with the first capsule of
    // the new wheel.
    cost = poseIndex = glowIndex = panelSpeed = autoSpin.slot = 0;
    panelY = -40;
    // Looks the ticket up by ticketItemId, so it has to come after that is set.
    countTickets();
    switchToMe();
    client.sound->playSound22();
}

// Takes effect from any state: the next update after the circling time starts fading the light,
// and showPrizes then hands out these icons.
void LuckyWheelScreen::setPrizes(const std::vector<int>& icons) {
    prizeIcons = icons;
    state = WheelState::prizesArriving;
}

void LuckyWheelScreen::switchToMe() {
    // A new wheel that opens while this screen is already current keeps its automatic run; coming
    // from another screen ends it.
    if (client.dialogs->currentScreen != this) stopAutoSpin();
    Screen::switchToMe();
    client.scene->camera.frozen = true;
    client.sky->startDarkSky();
}

void LuckyWheelScreen::onHide() {
    client.scene->camera.frozen = client.sky->darkSky = false;  // also when the server takes him elsewhere
}

void LuckyWheelScreen::countTickets() {
    const ItemPtr ticket = findItem(client.players->getMyCharacter()->bag, ticketItemId);
    tickets = ticket ? ticket->quantity : 0;
}

int LuckyWheelScreen::landedCount() const {
    return static_cast<int>(std::ranges::count_if(slots, &WheelSlot::landed));
}

// Tickets pay first, one for each landed capsule. With 3 tickets and 5 landed, 3 are used and
// paidCount is 2; with 2 landed, paidCount is 0.
int LuckyWheelScreen::ticketsUsed() const {
    return std::min(tickets, landedCount());
}

int LuckyWheelScreen::paidCount() const {
    return landedCount() - ticketsUsed();
}

// pressSpin and stepAutoSpin compare panelY with this for equality to know that the panel has
// arrived, so collectPrizes has to stop exactly here. A screen 240 high gives 40.
int LuckyWheelScreen::panelRestY() const {
    return client.display->screenHeight / 2 / 3;
}

void LuckyWheelScreen::update() {
    cost = std::int64_t{pricePerCapsule} * paidCount();
    countTickets();
    client.world->update();
    stepAutoSpin();
    // The automatic run was stepped above, so it can already mark capsules while they circle; they
    // start to drop once the state is picking.
    if (client.stepClock->frameTime < circleEndTime) return circle();
    switch (state) {
        case WheelState::circling: state = WheelState::picking; break;
        case WheelState::picking: dropPicked(); break;
        case WheelState::spinning: spin(); break;
        case WheelState::prizesArriving: showPrizes(); break;
        case WheelState::prizesShown:
            // The targets are set in this one pass, and the fall through starts the sliding in the
            // same update.
            for (WheelSlot& slot : slots) slot.targetX = client.players->getMyCharacter()->x;
            state = WheelState::panelSliding;
            [[fallthrough]];
        case WheelState::panelSliding: collectPrizes(); break;
    }
}

void LuckyWheelScreen::circle() {
    constexpr int centreX = 360, pointsAStep = 2;
    for (WheelSlot& slot : slots) {
        slot.ringPoint += pointsAStep;
        if (slot.ringPoint >= ringPoints) slot.ringPoint = 0;
        const int angle = slot.ringPoint * degreesAPoint;
        // Dividing by 1024 takes off the scale of cosDeg and sinDeg, and multiplying first keeps
        // the fraction: 50 * 512 / 1024 = 25. The sine is subtracted because y grows downwards.
        slot.x = centreX + radius * MathUtil::cosDeg(angle) / 1024;
        slot.y = centreY - radius * MathUtil::sinDeg(angle) / 1024;
    }
}

void LuckyWheelScreen::dropPicked() {
    constexpr int dust = 19, dustLayer = 2;
    for (WheelSlot& slot : slots) {
        // The order matters: accelerateTo moves the capsule as a side effect, so it may run just
        // for those picked and still in the air. The frame in which it returns true is the
        // landing, which therefore happens once.
        if (!slot.isPicked() || slot.landed || !accelerateTo(slot.targetY, slot.y, slot.vSpeed)) continue;
        slot.landed = true;
        client.effectAnimations->addEffect(
            std::make_shared<EffectAnimation>(client, dust, slot.x - 5, slot.targetY + 25, dustLayer, 1, -1));
        client.sound->playSound1Soft();
    }
}

/// What has not landed flies away, while the player calls the prizes.
void LuckyWheelScreen::spin() {
    constexpr int aboveTheMap = -10, spinWheel = 2;
    for (WheelSlot& slot : slots) {
        if (slot.landed || !slot.visible) continue;
        // A capsule caught in its fall loses its downward speed and flies off too. It was picked
        // but has not landed, so it is not paid for.
        slot.vSpeed = std::min(slot.vSpeed, 0);
        slot.x += slot.hSpeed * slot.hDir;
        slot.y += slot.vSpeed--;
        // The sideways speed soon changes sign, which bends the path: from 4 the steps are 4, 1,
        // -2, -5, each times hDir.
        slot.hSpeed -= 3;
        slot.visible = slot.y > aboveTheMap;
    }
    // The index stops at the last pose, 20. From the 21st update of the spin on, the light glows
    // and the request may go out.
    if (++poseIndex == std::ssize(poseFrames)) {
        --poseIndex;
        glowOn = true;
        client.sound->playEvery15th();
        // Two waits must both be over, the pose and requestTime; requestSent then keeps later
        // updates from asking again.
        if (!requestSent && client.stepClock->frameTime > requestTime) {
            client.requests->luckyWheel(spinWheel, landedCount());
            requestSent = true;
        }
    }
    client.players->getMyCharacter()->frame = poseFrames[static_cast<std::size_t>(poseIndex)];
    glowIndex = glowIndex >= lastGlowOfSpin ? 0 : glowIndex + 1;
}

/// The light fades, and in it the capsules turn into prizes.
void LuckyWheelScreen::showPrizes() {
    // Jumps past the looping part, so the fade plays indexes 6 to 11. The update that reaches 12
    // ends it and hands out the prizes.
    glowIndex = std::max(glowIndex, lastGlowOfSpin) + 1;
    if (glowIndex < std::ssize(glowFrames)) return;
    glowIndex = static_cast<int>(glowFrames.size()) - 1;
    glowOn = false;
    state = WheelState::prizesShown;
    auto prize = prizeIcons.begin();
    // Prizes go to the landed capsules in slot order. If there are fewer prizes than capsules, the
    // remaining ones keep their icon.
    for (WheelSlot& slot : slots)
        if (slot.landed && !slot.revealed && prize != prizeIcons.end()) {
            slot.icon = *prize++;
            slot.revealed = true;
        }
}

void LuckyWheelScreen::collectPrizes() {
    // The panel gains speed from -40 through -39, -37 and -34, and min stops it at its rest.
    panelY = std::min(panelRestY(), panelY + ++panelSpeed);
    for (WheelSlot& slot : slots)
        if (slot.visible) slot.visible = !accelerateTo(slot.targetX, slot.x, slot.hSpeed);
}

// Picking just sets targetY; dropPicked does the moving. A pick cannot be taken back, and an index
// outside the slots is ignored, so callers need not know how many there are.
void LuckyWheelScreen::pickCapsule(int index) {
    if (index < 0 || index >= std::ssize(slots)) return;
    WheelSlot& slot = slots[static_cast<std::size_t>(index)];
    if (slot.isPicked()) return;
    client.sound->playSound0();
    const Character& player = *client.players->getMyCharacter();
    const std::int64_t money = currencyKind == 0 ? player.gold : player.getTotalStatPair();
    // Counts picked capsules rather than landed ones, so those still falling are reckoned in. With
    // 2 tickets and 3 already picked, the next makes 3 + 1 - 2 = 2 to pay, and at a price of 100
    // the player needs 200. Zero or less means that tickets cover it.
    const std::int64_t toPay = std::ranges::count_if(slots, &WheelSlot::isPicked) + 1 - tickets;
    if (toPay > 0 && money < toPay * pricePerCapsule) {
        client.noticeMain->answer(client.texts->text(textKey::notEnough) + " " +
                                  client.texts->text(currencyKind == 0 ? textKey::gold : textKey::gems));
        return;
    }
    slot.targetY = landingY + client.math->randomRange(-3, 3);
}

void LuckyWheelScreen::pressWheelButton(WheelButton button) {
    if (button == WheelButton::automatic && client.automation->isOn(modAction::autoLuckyWheel)) return;
    highlightedButton = button;
    switch (button) {
        case WheelButton::none: break;
        case WheelButton::spin: pressSpin(); break;
        case WheelButton::close: close(); break;
        case WheelButton::automatic: toggleAutoSpin(); break;
    }
}

/// Once the prizes are shown it asks for a new wheel.
void LuckyWheelScreen::pressSpin() {
    constexpr int spinPose = 13, onGround = 0;
    if (state > WheelState::picking) {
        // Here the first argument is the currency, whereas spin passes its own constant 2 there.
        // Before the panel rests the press does nothing.
        if (panelY == panelRestY()) client.requests->luckyWheel(currencyKind, 0);
        return;
    }
    // A capsule still falling does not count, so the spin waits for at least one on the ground.
    if (landedCount() == 0) return;
    state = WheelState::spinning;
    client.sound->playSound23();
    client.players->getMyCharacter()->useSkill(client.gameData->skillAnimations.get(spinPose), onGround);
    requestTime = client.stepClock->frameTime + client.math->randomRange(2000, 3000);
}

void LuckyWheelScreen::stopAutoSpin() {
    if (autoSpin.running) highlightedButton = WheelButton::none;
    autoSpin = {};
}

void LuckyWheelScreen::close() {
    stopAutoSpin();
    client.automation->leaveWheel();
    client.world->switchToMe();
}

// Switching off leaves running set, so stepAutoSpin goes on until its judge step. Switching on
// again before that resumes the same cycle instead of starting afresh.
void LuckyWheelScreen::toggleAutoSpin() {
    autoSpin.on = !autoSpin.on;
    if (autoSpin.on && !autoSpin.running) autoSpin = {.on = true, .running = true};
}

void LuckyWheelScreen::stepAutoSpin() {
    constexpr int mostCapsules = 7;
    constexpr int afterPick = 300, beforeSpin = 800, afterSpin = 4000, beforeNext = 1000;
    const std::int64_t now = client.now();
    if (!autoSpin.running || now < autoSpin.wakeTime) return;
    const auto goOn = [&](AutoSpin::Step next, int pause) {
        autoSpin.step = next;
        autoSpin.wakeTime = now + pause;
    };
    highlightedButton = WheelButton::automatic;
    switch (autoSpin.step) {
        case AutoSpin::Step::pick:
            // The wheel is already past picking, so there is nothing to pick. This also makes pick
            // and judge alternate while a new wheel is awaited, until startWheel sets the state
            // back.
            if (state > WheelState::picking) return goOn(AutoSpin::Step::judge, 0);
            if (autoSpin.slot == std::min(mostCapsules, static_cast<int>(slots.size())))
                return goOn(AutoSpin::Step::spin, beforeSpin);
            pickCapsule(autoSpin.slot++);
            return goOn(AutoSpin::Step::pick, afterPick);
        case AutoSpin::Step::spin: pressSpin(); return goOn(AutoSpin::Step::judge, afterSpin);
        case AutoSpin::Step::judge:
            if (!autoSpin.on) return stopAutoSpin();
            // Clearing requestSent lets this ask for the next wheel one time, however often judge
            // comes round before it opens.
            if (panelY == panelRestY() && std::exchange(requestSent, false)) pressSpin();  // once a wheel
            return goOn(AutoSpin::Step::pick, beforeNext);
    }
}

/// What runs by itself here is ended by its key, as in the world.
void LuckyWheelScreen::keyPress(int key) {
    client.world->keyPress(key);
}

void LuckyWheelScreen::updateKey() {
    constexpr int capsuleKeys = 7;
    if (client.display->isTouch && !client.textPrompt->showing && !client.menu->showing) handleWheelTouch();
    // A copy, because the keys are cleared below before they are acted on.
    const auto pressed = client.controls->keysPressed;
    // While the automatic run is on, other keys are dropped; 0 still switches it and the right
    // soft key still closes.
    if (autoSpin.on && !pressed[0] && !pressed[keyState::rightSoft]) {
        client.controls->clearKeyHeld();
        return client.controls->clearKeyPressed();
    }
    client.controls->clearKeyPressed();
    if (pressed[0]) pressWheelButton(WheelButton::automatic);
    for (int key = 1; key <= capsuleKeys; ++key)
        if (pressed[static_cast<std::size_t>(key)]) pickCapsule(key - 1);
    if (pressed[keyState::leftSoft]) pressWheelButton(WheelButton::spin);
    if (pressed[keyState::rightSoft]) pressWheelButton(WheelButton::close);
}

void LuckyWheelScreen::handleWheelTouch() {
    constexpr int capsuleSide = 30, buttonSide = 36;
    const Camera& camera = client.scene->camera;
    if (!client.controls->isTapped()) return;
    if (state == WheelState::picking)
        for (int i = 0; i < std::ssize(slots); ++i) {
            const WheelSlot& slot = slots[static_cast<std::size_t>(i)];
            // Slots are in world pixels and the pointer in screen pixels, hence the camera: x 360
            // with the camera at 200 gives a square from 140 to 170. The buttons below are in
            // screen pixels already.
            if (client.controls->isPointerInRect(slot.x - camera.x - 20, slot.y - camera.y - 10, capsuleSide,
                                                 capsuleSide))
                pickCapsule(i);
        }
    for (const WheelButton button : {WheelButton::spin, WheelButton::close, WheelButton::automatic}) {
        const int x = buttonX.at(static_cast<std::size_t>(button));
        if (!client.controls->isPointerInRect(x, buttonY, buttonSide, buttonSide)) continue;
        // During the automatic run a tap on spin is swallowed.
        if (!autoSpin.on || button != WheelButton::spin) pressWheelButton(button);
        return;
    }
}
