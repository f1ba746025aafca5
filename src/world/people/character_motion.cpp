/*
 * Moves a character by one step in the state it is in: standing, running, jumping, flying, falling
 * or flung down dead. The own player has a speed that wears off, stops at walls and reports its
 * moves; other characters follow walk.moveStep and go to Waiting when they pass it or are blocked.
 * A jump leads to flight or fall, flight to fall, and fall to standing. The counters stateTicks,
 * stateTargetX, stateTargetY, moveParam and noMoveTicks change their meaning with the state, so a
 * change of status has to reset those that the next state reads. y grows downward.
 */
#include <algorithm>

#include "base/game_sound.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/world_base.h"
#include "world/effects/drawable_effect.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/chat_hint_box.h"
#include "world/people/players.h"
#include "world/point_rect.h"
#include "world/scene.h"

namespace {

constexpr int tileEdge = MapBackground::tileSize;
constexpr int longReportX = 96, longReportY = 25;  // a flight reports this often
constexpr int forgottenStep = 51;                  // ticks after which an unreached step is dropped

int towardZero(int value) {
    // 4 gives 3, -4 gives -3 and 0 stays 0; the min keeps zero from turning into 1.
    return value > 0 ? value - 1 : std::min(0, value + 1);
}

}  // namespace

bool Character::isGroundAt(int atX, int atY) const {
    return client.map->tileHasAllFlags(atX, atY, TileFlag::Ground);
}

int Character::frontX() const {
    // With a half width of 9 at x 100 this is 109 or 90. To the left it lies one further out,
    // because stopAtWall puts the body's left side on the first free column beside the wall.
    return dir == 1 ? x + probeHalfWidth : x - probeHalfWidth - 1;
}

bool Character::isWallAhead(int atY) const {
    return client.map->tileHasAllFlags(frontX(), atY, dir == 1 ? TileFlag::BlockRight : TileFlag::BlockLeft);
}

void Character::stopAtWall() {
    const int wallX = MapBackground::snapXToTile(frontX());
    vx = 0;
    x = dir == 1 ? wallX - probeHalfWidth : wallX + tileEdge + probeHalfWidth;
}

/// In the air both sides count, and only the nearer half of the wall's tile.
void Character::stopAtWallInAir() {
    const auto snap = [](int atX) { return MapBackground::snapXToTile(atX); };
    const int right = x + probeHalfWidth, left = x - probeHalfWidth;
    if (dir == 1) {
        if (!client.map->tileHasAllFlags(right, y - 1, TileFlag::BlockRight)) return;
        // Once the character's middle is past the middle of the tile, the wall no longer stops it.
        // For a tile of 24 that starts at 120, x 133 goes on, while x 120 is set back to 120 minus
        // the half width.
        if (snap(right) + tileEdge / 2 < x) return;
        x = snap(right) - probeHalfWidth;
    } else {
        if (!client.map->tileHasAllFlags(left, y - 1, TileFlag::BlockLeft)) return;
        if (x < snap(left) + tileEdge / 2) return;
        x = snap(left + tileEdge) + probeHalfWidth;
    }
    vx = 0;
}

bool Character::isUnderCeiling() const {
    return client.map->tileHasAllFlags(x, y - height + tileEdge, TileFlag::Ceiling);
}

void Character::halt() {
    // The ticks and targets go with the speed, because the next state would read them as its own
    // counters.
    vx = vy = stateTicks = stateTargetX = stateTargetY = 0;
}

void Character::waitForNextStep() {
    halt();
    status = CharStatus::Waiting;
}

/// Another character never overshoots the step that it walks to.
void Character::limitSpeedToStep() {
    if (isLocalPlayer || !walk.moveStep) return;
    const int rest = walk.moveStep->x - x;
    const bool tooFast = rest > 0 ? vx > rest || vx < 0 : vx < rest || vx > 0;
    // With 5 to go, a speed of 8 or of -2 becomes 5; with nothing to go it becomes 0. Callers move
    // first, so this limits the step after.
    if (tooFast) vx = rest;
}

bool Character::isHigherThanStep() const {
    return !isLocalPlayer && walk.moveStep && y < walk.moveStep->y;
}

bool Character::isLowerThanStep() const {
    return !isLocalPlayer && walk.moveStep && walk.moveStep->y < y;
}

void Character::raiseLandingDust() {
    client.drawableEffects->startSwipe(-1, x + 8, y);
    client.drawableEffects->startSwipe(1, x - 8, y);
}

void Character::endRecovery() {
    if (!recovering) return;
    recovering = false;
    if (isLocalPlayer) client.requests->sendSkillPhase(SkillPhase::recoveryOff);
}

bool Character::isStillRecovering() {
    // Asking also ends the recovery once both values are full, and endRecovery sends its request
    // only on that change.
    if (recovering && hp >= hpMax && mp >= mpMax) endRecovery();
    return recovering;
}

/// The shown frame of who stands: two frames, half a second each.
void Character::breathe() {
    constexpr int longestCycle = 30;
    stateTicks = stateTicks >= longestCycle ? 0 : stateTicks + 1;
    // Of every 15 ticks, five show frame 0 and ten frame 1. The counter runs from 0 through 30, so
    // frame 0 lasts one tick longer where it starts over.
    frame = stateTicks % 15 > 4 ? 1 : 0;
}

void Character::updateStand() {
    vx = vy = 0;
    breathe();
    markSteppedTiles();
    if (!isLocalPlayer) {
        // For others stateTargetY counts the standing steps: the 51st drops a step that wasn't
        // reached.
        if (++stateTargetY < forgottenStep) return;
        stateTargetY = 0;
        walk = {};
    } else {
        leadFirstPlayer();
    }
}

/// On one map the first of the other players walks to and fro around the own one.
void Character::leadFirstPlayer() {
    constexpr int playMap = 50, distance = 45, nearEnough = 10;
    if (client.map->mapId != playMap || client.scene->characters.empty()) return;
    Character& led = *client.scene->characters.front();
    const int toX = led.pathFlag ? x + distance : x - distance;
    if (led.status != CharStatus::Run && led.moveQueue.empty()) led.enqueueMove(toX, y, 0);
    if (std::abs(led.x - toX) <= nearEnough) led.pathFlag = !led.pathFlag;
    if (isEvery(100)) led.sayChat("Cắc cùm cum", chatLine::atOnce);
}

void Character::updateRun() {
    if (!isLocalPlayer && !walk.moveStep) return waitForNextStep();
    if (!isOutsideViewX()) {
        if (poseState != 0)
            client.sound->playSound24Sparse();
        else
            client.sound->playSound1Scaled(runStepVolume());
    }
    statusTicks = 0;
    endRecovery();
    // Taken before the move: if the gap is larger afterwards, the step was overshot. With 3 to go,
    // a speed of 8 ends 5 past it and the run stops; a speed of 5 ends 2 past it and the run goes
    // on.
    const int gapBefore = walk.moveStep ? std::abs(walk.moveStep->x - x) : 0;
    constexpr int framesTimesTwo = 9;
    if (++stateTicks > framesTimesTwo) stateTicks = 0;
    frame = stateTicks / 2 + 2;
    const bool isInWater = client.map->tileHasAllFlags(x, y - 1, TileFlag::Water);
    // Water halves the way. The shift rounds down, so 5 becomes 2 but -5 becomes -3.
    x += (formSpeed() * vx) >> (isInWater ? 1 : 0);
    if (isWallAhead(y - probeHeight)) {
        if (isLocalPlayer)
            stopAtWall();
        else
            waitForNextStep();
    }
    if (isLocalPlayer) slowDown();
    if (!isOnGround()) runOffEdge();
    if (!isLocalPlayer && walk.moveStep && std::abs(walk.moveStep->x - x) > gapBefore) waitForNextStep();
    leaveTracks();
}

int Character::formSpeed() const {
    return !isLocalPlayer && poseState == 1 ? 2 : 1;
}

/// The keys set the speed anew on every step while they are held.
void Character::slowDown() {
    vx = towardZero(vx);
    if (vx == 0) status = CharStatus::Stand;
}

void Character::runOffEdge() {
    if (!isLocalPlayer) return waitForNextStep();
    client.players->reportMove();
    frame = 7;
    // A leftover pause would make updateFall hover first instead of falling at once.
    noMoveTicks = 0;
    status = CharStatus::Fall;
    vx = 3 * dir;
    stateTargetX = 0;
}

void Character::leaveTracks() {
    constexpr int footprintMs = 600;
    const int behind = x - 8 * dir;
    client.drawableEffects->startSwipe(dir, behind, y);
    markSteppedTiles();
    spawnFootDust(2);
    if (!isEvery(6)) return;
    client.drawableEffects->spawnFootprint(behind, y + 16, dir == 1 ? 0 : 2, footprintMs, footstepSound);
    footstepSound = !footstepSound;
}

void Character::updateJump() {
    updateMountRide();
    statusTicks = 0;
    endRecovery();
    spawnFootDust(3);
    x += vx;
    y += vy;
    if (y < 0) y = vy = 0;
    // The speed is used before it shrinks: from -10 the character rises 10 + 9 + ... + 1 = 55, and
    // the jump ends in the step that used the last 1.
    if (vy < 0) ++vy;
    limitSpeedToStep();
    stopAtWallInAir();
    if (vy == 0) {
        if (isLocalPlayer)
            startFlyFromJump();
        else
            waitForNextStep();
    }
    if (isLocalPlayer && leaveThroughExit()) return;
    if (isUnderCeiling()) bumpHead();
    if (stateTargetY < 0) ++stateTargetY;
    frame = 7;
    if (isHigherThanStep()) waitForNextStep();
}

void Character::bumpHead() {
    status = CharStatus::Fall;
    moveParam = stateTargetX = stateTicks = noMoveTicks = 0;
    vy = 1;
    y = MapBackground::snapYToTile(y + tileEdge + 1);
    if (isLocalPlayer) client.controls->clearKeyHeld();
}

void Character::startFlyFromJump() {
    status = CharStatus::Fly;
    stateTargetX = vy = stateTicks = 0;
    // Remembers the height at which the jump ended; updateFall then lands only on ground at or
    // below it, until this is back at 0.
    moveParam = y;
    vx = 4 * dir;
    y = MapBackground::snapYToTile(y) + tileEdge / 2;
    reportFlight();
}

void Character::reportFlight() {
    if (!isLocalPlayer) return;
    if (std::abs(x - lastSentX) > longReportX || std::abs(y - lastSentY) >= longReportY)
        client.players->reportMove();
}

void Character::updateFall() {
    constexpr int fastestFall = 8, softLanding = 3;
    if (holds.lockedOn) return;
    statusTicks = 0;
    if (y + 4 >= client.map->mapHeightPx) {
        status = CharStatus::Stand;
        if (isLocalPlayer) client.sound->playSound1Soft();
        vx = vy = stateTargetY = 0;
        return;
    }
    // Already exactly on a tile's edge with ground under it. This is needed apart from the landing
    // below, which asks for a speed above 3.
    if (y % tileEdge == 0 && isOnGround()) {
        noMoveTicks = 0;
        if (!isLocalPlayer) return land();
        moveParam = 0;
        halt();
        status = CharStatus::Stand;
        return;
    }
    if (noMoveTicks > 0) {
        --noMoveTicks;
        // While the pause lasts the character hovers: of each ten ticks four go down and six up,
        // so 40 ticks end 8 higher.
        y += noMoveTicks % 10 > 5 ? 1 : -1;
        return;
    }
    frame = vy < -4 ? 7 : 12;
    x += vx;
    limitSpeedToStep();
    // From rest the speed goes from 1 to 6 and then straight to 8, where it stays.
    if (++vy >= fastestFall - 1) vy = fastestFall;
    if (!posing.skillPoseNext) y += vy;
    stopAtWallInAir();
    const int groundRow = MapBackground::snapYToTile(y + 3);
    // With moveParam at 0 any ground will do. Otherwise rows above the height where the flight
    // began are passed through.
    if (vy > softLanding && isGroundAt(x, y + 3) && (moveParam == 0 || groundRow >= moveParam)) {
        y = groundRow;
        if (isLocalPlayer) {
            moveParam = 0;
            client.sound->playSound1Soft();
        }
        return land();
    }
    frame = !isLocalPlayer && isGroundAt(x, y + 1) ? 0 : 12;
    if (isLowerThanStep()) waitForNextStep();
}

void Character::land() {
    halt();
    status = isLocalPlayer ? CharStatus::Stand : CharStatus::Waiting;
    if (!isLocalPlayer) frame = 0;
    raiseLandingDust();
    spawnFootDust(1);
}

void Character::updateFly() {
    updateMountRide();
    if (y < 0 || isUnderCeiling()) {
        y = std::max(y, height);
        vx = stateTargetX = 0;
        frame = 7;
        status = CharStatus::Fall;
        walk = {};
        return;
    }
    constexpr int longestBeat = 8;
    if (++stateTicks > longestBeat) {
        stateTicks = 0;
        // Other characters lose their speed when the beat is over; driftAlong then gives them the
        // slow one in the same step.
        if (!isLocalPlayer) vx = vy = 0;
    }
    frame = 8;
    if (isLocalPlayer)
        poseOwnFlight();
    else if (!driftAlong())
        return;
    if (isWallAhead(y - 1)) {
        stopAtWall();
        if (vy == 0) walk = {};
    }
    x += vx * formSpeed();
    y += vy * formSpeed();
    if (vy == 0 && !mount.riding) hoverAlong();
    if (isLocalPlayer) {
        vx = towardZero(vx);
        // Without new speed, level flight at 4 lasts four steps; then the fall begins, with a
        // pause if checkLongFall finds a deep drop.
        if (vx == 0 && vy == 0) {
            status = CharStatus::Fall;
            checkLongFall();
            client.players->reportMove();
        }
    }
    if (isGroundAt(x, y + 20) || isGroundAt(x, y + 40)) {
        // Near the ground, level flight drops without the pause that hoverAlong or checkLongFall
        // may have set.
        if (vy == 0) noMoveTicks = 0;
        moveParam = vx = vy = stateTicks = stateTargetX = 0;
        status = CharStatus::Fall;
        spawnFootDust(3);
    }
    reportFlight();
}

/// Lies flat in the air while it moves across, upright while it climbs or sinks.
void Character::poseOwnFlight() {
    constexpr int slow = 4, fastestSinking = 16;
    if (std::abs(vx) > slow) return;
    if (walk.moveStep) {
        const int dx = std::abs(x - walk.moveStep->x), dy = std::abs(y - walk.moveStep->y);
        // 50 across and 4 up is level, and so is 50 across and 40 up by the second test; 40 across
        // and 10 up is not.
        const bool isLevel = dy * 10 < dx || (dy > 32 && dx > 48 && dy < dx);
        frame = isLevel ? 8 : 7;
    } else {
        vy = std::clamp(vy, 0, fastestSinking);
        frame = 7;
    }
}

/// Another character that has nearly stopped; false when it falls.
bool Character::driftAlong() {
    constexpr int slow = 2, longestDrift = 32;
    if (std::abs(vx) <= 1) vx = slow * formSpeed() * dir;
    if (vy != 0) frame = 7;
    if (std::abs(vx) > slow || ++stateTargetX <= longestDrift) return true;
    vx = vy = 0;
    status = CharStatus::Fall;
    return false;
}

void Character::hoverAlong() {
    constexpr int longHover = 20, hoverPause = 10, wind = 111;
    bobInAir();
    if (statusTicks <= longHover) return;
    // updateFall uses this up first, so a long hover is followed by ten more ticks in the air.
    noMoveTicks = hoverPause;
    if (isEvery(3))
        client.drawableEffects->spawnAtWithFlags(wind, dir == 1 ? x - 17 : x + 27, y + bodyLift + 13, 1,
                                                 dir == 1 ? 0 : 2);
}

void Character::updateSlowFall() {
    constexpr int usualSinking = 3, fastestSinking = 19;
    ++stateTicks;
    statusTicks = 0;
    if (isWallAhead(y - probeHeight)) vx = 0;
    if (y > height && isUnderCeiling()) {
        if (isOnGround()) {
            y = MapBackground::snapYToTile(y);
        } else {
            status = CharStatus::Fall;
            stateTargetX = stateTicks = 0;
            vy = 1;
        }
    }
    x += vx;
    y += vy;
    if (y < 0) y = vy = 0;
    if (vy < 0) {
        // A speed of 0 stands for resting on the ground, the last branch, so the turn from rising
        // to sinking skips it.
        if (++vy == 0) vy = 1;
    } else if (vy > 0) {
        if (vy > fastestSinking)
            vy = usualSinking;
        else
            vy = std::min(usualSinking, stateTicks % 5 == 0 ? vy + 1 : vy);
        const int groundRow = MapBackground::snapYToTile(y + 3);
        // Ground counts only if its row isn't above the feet: with a row at 120, feet at 118
        // settle on it, while at 121 they sink on.
        if (isGroundAt(x, y + 3) && groundRow >= y) {
            vx = vy = 0;
            y = groundRow;
        }
    } else if (!isOnGround()) {
        status = CharStatus::Fall;
        vx = dir * (speed / 2);
        stateTicks = stateTargetX = 0;
    }
    vx = towardZero(vx);
}

/// Up in an arc, then ever slower toward the target; true once it is there.
bool Character::stepArcToTarget() {
    constexpr int riseTicks = 7, firstRise = 9, nearX = 3, nearY = 9;
    x += (stateTargetX - x) / 4;
    // The first seven ticks rise by 9, 8 and so on down to 3, together 42; after that a quarter of
    // the rest is covered each tick.
    y += stateTicks < riseTicks ? stateTicks - firstRise : (stateTargetY - y) / 4;
    ++stateTicks;
    frame = 23;
    // A rest below 4 has a quarter of 0 in whole numbers, so without this tolerance the target
    // might never be reached.
    if (std::abs(stateTargetX - x) > nearX || std::abs(stateTargetY - y) > nearY) return false;
    x = stateTargetX;
    y = stateTargetY;
    return true;
}

void Character::updateDeadFly() {
    endRecovery();
    if (!stepArcToTarget()) return;
    status = CharStatus::DeadLying;
    if (!isLocalPlayer) return;
    client.dialogs->world->onFallen();
    client.players->reportMove();
}

void Character::findGroundBelow() {
    constexpr int mostRows = 30;
    groundX = x;
    groundY = y;
    if (isOnGround()) return;
    // The character's own row was asked above. If none of the 30 rows below has ground, groundY
    // stays 30 tiles down.
    for (int row = 0; row < mostRows; ++row) {
        groundY += tileEdge;
        if (!isGroundAt(groundX, groundY)) continue;
        groundY = MapBackground::snapYToTile(groundY);
        return;
    }
}

/// Over a deep drop the fall begins with a pause.
void Character::checkLongFall() {
    constexpr int rows = 7, pause = 40;
    const int lastRowY = client.map->mapHeight * tileEdge - tileEdge;
    // Ground in the own row or the six below it, or the map's end there, means no pause.
    // updateFall spends the pause that is set otherwise.
    for (int row = 0; row < rows; ++row) {
        const int atY = y + row * tileEdge;
        if (atY > lastRowY || isGroundAt(x, atY)) return;
    }
    noMoveTicks = pause;
}

float Character::runStepVolume() const {
    constexpr int earshot = 50;
    const bool isNear = std::abs(x - client.players->getMyCharacter()->x) <= earshot;
    return isLocalPlayer || isNear ? 0.1F : 0.05F;
}

// Kind 1 is for landing, 2 for running, and 3 for moving through the air close above groundY, the
// height that findGroundBelow stores.
void Character::spawnFootDust(int kind) {
    constexpr int dustLevel = 9, nearGround = 5;
    if (client.display->lowGraphics) return;
    const auto raise = [this](int effectId, int atY) { playEffect(effectId, x - 5, atY, 2, 1, -1); };
    if (kind == 1 && levelIndex >= dustLevel) raise(19, y + 20);
    if (kind == 2 && periodicEffectFlag && isEvery(5) && !(isLocalPlayer && poseState == 1))
        raise(22, y + 35);
    if (kind == 3 && levelIndex >= dustLevel && groundY - y <= nearGround) raise(19, groundY + 20);
}

/// What gives way under the feet rises again beside them.
void Character::markSteppedTiles() {
    MapBackground& map = *client.map;
    if (client.display->lowGraphics) return;
    const auto change = [&](int atX, auto operation) {
        // Two heights are changed together; near the map's top y - 2 can be negative, hence the
        // test.
        for (const int atY : {y + 1, y - 2})
            if (atY >= 0 && map.tileHasAllFlags(atX, atY, 0)) (map.*operation)(atX, atY, TileFlag::Sunk);
    };
    if (map.tileHasAllFlags(x, y + 1, TileFlag::Sinkable)) change(x, &MapBackground::setTileFlags);
    for (const int besideX : {x - tileEdge, x + tileEdge})
        if (map.tileHasAllFlags(besideX, y + 1, TileFlag::Sunk))
            change(besideX, &MapBackground::clearTileFlags);
}
