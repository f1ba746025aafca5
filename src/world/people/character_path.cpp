#include <algorithm>
#include <cstdlib>
#include <utility>

#include "base/game_sound.h"
#include "base/step_clock.h"
#include "host/client_instance.h"
#include "ui/controls.h"
#include "ui/top_hint.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/point_rect.h"
#include "world/scene.h"

namespace {

/// What a step asks for; any other kind is placed directly.
namespace StepKind {
constexpr int here = 1, sameRow = 2, up = 3, down = 4;
}

constexpr int arrivalX = 16, arrivalY = 24;
constexpr int alignedX = 10;  // straight above or below
constexpr int afterimageTicks = 10;
constexpr int lingerSteps = 50;

int signOf(int value) {
    return value > 0 ? 1 : value < 0 ? -1 : 0;
}

/// Never past the goal: who runs very fast would tremble around it for ever.
int speedToward(const Character& who, int goalX) {
    return who.dir * std::min(who.speed, std::abs(goalX - who.x));
}

}  // namespace

/// The server or a skill puts the character here: another one forgets what it was walking to, and the dead
/// stay down.
void Character::placeAt(int toX, int toY) {
    x = toX;
    y = toY;
    moveParam = 0;
    if (!isLocalPlayer) {
        moveQueue.clear();
        walk = {};
    }
    if (!isDown()) return;
    stateTargetX = toX;
    stateTargetY = toY;
}

void Character::setOut(int toX, int toY, CommandPtr onArrival) {
    walk = {.moveStep = std::make_shared<PointRect>(PointRect{.x = toX, .y = toY}),
            .arrivalCommand = std::move(onArrival),
            .linger = {.x = x, .y = y}};
}

void Character::enqueueMove(int toX, int toY, int mode) {
    constexpr int farX = 100, farY = 300, atOnce = 1, longestQueue = 50;
    if (isDown() && hp < 1) return placeAt(toX, toY);
    const int dx = toX - x, dy = toY - y;
    stateTargetY = 0;
    const bool isFar = std::abs(dx) > farX || std::abs(dy) > farY || std::ssize(moveQueue) >= longestQueue;
    if (mode == atOnce || isFar) {
        setTrail(x, y, afterimageTicks);
        placeAt(toX, toY);
        walk = {};
        frame = 25;
    } else {
        const int kind = dy > 0    ? StepKind::down
                         : dy < 0  ? StepKind::up
                         : dx == 0 ? StepKind::here
                                   : StepKind::sameRow;
        moveQueue.push_back(std::make_shared<PointRect>(PointRect{toX, toY, kind, signOf(dx)}));
        if (status != CharStatus::Waiting) moveKind = status;
    }
    status = CharStatus::Waiting;
}

void Character::jumpTo(int toX, int toY) {
    client.topHint->clearTopHint();
    client.players->refuseNextMap();
    walk = {};
    lastSentX = toX;  // the server has him there
    lastSentY = toY;
    if (toY == y || isDown()) {
        placeAt(toX, toY);
        if (status == CharStatus::Stand) standOrFall();
        return;
    }
    status = CharStatus::FlyTo;
    moveParam = stateTicks = 0;
    stateTargetX = toX;
    stateTargetY = toY;
}

void Character::setTrail(int atX, int atY, int ticks) {
    trailX = atX;
    trailY = atY;
    trailTicks = ticks;
}

/// Names that would lie over each other are hidden: on one ground both, else that of who stands lower.
void Character::checkNameOverlap() {
    if (charId < 0 || !isEvery(20)) return;
    const auto hides = [this](const CharacterPtr& other) {
        if (!other || other.get() == this) return false;
        const int dx = std::abs(other->x - x), higher = y - other->y;
        return (higher == 0 && dx <= 34) || (higher >= 1 && higher <= 31 && dx <= 23);
    };
    const auto isNpcHere = [this](const NpcPtr& npc) {
        return npc && npc.get() != this && npc->y == y && std::abs(npc->x - x) <= 23;
    };
    showNameFlag = std::ranges::none_of(client.scene->characters, hides) &&
                   std::ranges::none_of(client.scene->npcs, isNpcHere);
}

void Character::takeNextStep() {
    if (status != CharStatus::Stand && status != CharStatus::Waiting) return;
    if (walk.moveStep && !leaveStep()) return;
    if (moveQueue.empty()) return;
    walk.moveStep = moveQueue.front();
    moveQueue.pop_front();
    startStep();
}

/// False while the character still eases toward its step.
bool Character::leaveStep() {
    const PointRect step = *walk.moveStep;
    if (std::abs(step.x - x) <= arrivalX && std::abs(step.y - y) <= arrivalY) {
        x = step.x;
        y = step.y;
        walk = {};
        if (isOnGround()) {
            stateTargetY = 0;
            status = CharStatus::Stand;
            raiseLandingDust();
        } else {
            status = CharStatus::Fall;
            vy = stateTicks = 0;
        }
        return true;
    }
    const bool wasFlying = moveKind == CharStatus::Fly || frame == 8;
    if (wasFlying && !moveQueue.empty()) return true;
    easeToStep(step);
    return false;
}

void Character::easeToStep(const PointRect& step) {
    constexpr int fastestFall = 16;
    x = (x + step.x) / 2;
    if (y == step.y) {
        frame = client.stepClock->stepCounter % 5 + 2;
    } else if (y < step.y) {
        frame = 12;
        vy = std::max(0, vy);
        y += vy;
        if (isOnGround()) raiseLandingDust();
        if (++vy > fastestFall) y = (y + step.y) / 2;
    } else {
        frame = 7;
        y = (y + step.y) / 2;
    }
}

void Character::startStep() {
    const PointRect step = *walk.moveStep;
    const int dx = step.x - x;
    if (dx != 0) dir = signOf(dx);
    if (step.kind == StepKind::down) {
        status = CharStatus::Fall;
        vx = dx / 9;
        vy = 0;
    } else if (step.kind == StepKind::up && isGroundAt(x, y + 23)) {
        status = CharStatus::Jump;
        raiseLandingDust();
        vx = dx / 10;
        vy = -10;
    } else if (step.kind == StepKind::sameRow && isGroundAt(x, y + 12)) {
        status = CharStatus::Run;
        vx = dir * speed;
        vy = 0;
    } else if (step.kind == StepKind::up || step.kind == StepKind::sameRow) {
        status = CharStatus::Fly;
        stateTicks = stateTargetX = 0;
        vx = dx / 10;
        vy = (step.y - y) / 10;
    } else {
        x = step.x;
        y = step.y;
        walk = {};
    }
}

void Character::updateWaiting() {
    constexpr int patience = 11, longestWait = 50, sinkSpeed = 5;
    const bool hasFloor = isGroundAt(x, y + 1);
    const bool isDropping = !hasFloor && !walk.moveStep;  // else it eases over gaps and edges
    const auto fall = [this] {
        vx = vy = 0;
        status = CharStatus::Fall;
        frame = 7;
    };
    if (hurtTicks < 1) {
        if (!walk.moveStep) frame = 0;  // else it shows how it moves toward its step
        if (isDropping) fall();
    } else if (moveKind == CharStatus::Fly) {
        x += vx;
    } else {
        if (frame <= 1) {
            frame = ++stateTicks < 7 ? 1 : 0;
            if (stateTicks > 10) stateTicks = 0;
        }
        if (frame != 7 && frame != 12 && isDropping) fall();
    }
    if (isLocalPlayer || ++stateTargetY < patience) return;
    if (hasFloor)
        frame = 0;
    else
        y += sinkSpeed;
    if (stateTargetY <= longestWait) return;
    stateTargetY = 0;
    walk = {};
}

void Character::updatePathHop() {
    endRecovery();
    x += vx * dir;
    y += climbTicks;
    frame = stateTicks != 0 ? 23 : 7;
    const int climbed = climbTicks++;
    if (climbed >= -4) frame = std::min(climbed, -1) + 12;
    if (climbed < -1) return;
    stateTargetY = stateTicks = 0;
    status = CharStatus::Waiting;
    if (!moveQueue.empty()) moveQueue.front()->kind = StepKind::down;
    vy = 1;
}

void Character::updateFlyTo() {
    client.topHint->clearTopHint();
    client.controls->clearPointerState();
    walk = {};
    if (!stepArcToTarget()) return;
    stateTargetY = 0;
    standOrFall();  // he may have been flying where the server saw him last
}

/// The local player goes where a tap has sent it: over walls and up by flying.
void Character::walkToMoveStep() {
    const PointRect step = *walk.moveStep;
    if (!isGettingOn()) return endWalk();
    if (std::abs(x - step.x) <= arrivalX && std::abs(y - step.y) <= arrivalX) {
        x = (step.x + x) / 2;
        y = step.y;
        if (isOnGround()) y = MapBackground::snapYToTile(y);  // the tap was a little below the surface
        vx = vy = 0;
        endWalk();  // from where he was sent to: in the air he then sinks to the middle of his tile
        if (isOnGround())
            status = CharStatus::Stand;
        else
            startFlyFromJump();
        return;
    }
    dir = facingFrom(x, step.x);
    moveParam = 0;
    if (isOnGround())
        walkOnGround(step);
    else
        flyToStep(step);
}

/// False when he has stayed within a tile for a second: he trembles before a wall. Who flies over a wall or
/// begins to fall stays for up to half of that.
bool Character::isGettingOn() {
    constexpr int tile = MapBackground::tileSize;
    if (std::abs(x - walk.linger.x) > tile || std::abs(y - walk.linger.y) > tile)
        walk.linger = {.x = x, .y = y};
    return ++walk.linger.steps <= lingerSteps;
}

/// Every walk that isn't broken off ends here, and what it was for is done. That may lead on, as in pursuit
/// of somebody, but not a second time from the same spot, and not for ever within one tile.
void Character::endWalk() {
    if (walk.arrivalCommand && client.topHint->sticky) return;  // something else is awaited first
    client.players->reportMove();
    walk.moveStep = nullptr;
    client.scene->tap.pending = false;
    Walk::Linger here = walk.linger;
    const bool hasLedOn = std::abs(x - here.ledOnX) <= 1 && std::abs(y - here.ledOnY) <= 1;
    here.ledOnX = x;
    here.ledOnY = y;
    performArrivalCommand();
    if (!walk.moveStep) return;
    walk.linger = here;
    if (!hasLedOn && here.steps <= lingerSteps) return;
    walk = {};
    client.players->repeatedFire = {};
}

void Character::walkOnGround(const PointRect& step) {
    constexpr int climbSpeed = -5;
    if (status == CharStatus::Fall || status == CharStatus::Fly)  // it has just come down
        y = MapBackground::snapYToTile(y);
    status = CharStatus::Run;
    vx = speedToward(*this, step.x);
    vy = 0;
    if (std::abs(x - step.x) <= alignedX) {
        const int besideX = step.x + probeHalfWidth * dir;
        const bool hasFloor =
            isGroundAt(step.x, y) || isGroundAt(besideX, y) || isGroundAt(besideX, y + probeHeight);
        if (step.y > y && hasFloor) {
            status = CharStatus::Stand;
            vx = 0;
            return endWalk();
        }
        client.sound->playSound1();
        x = step.x;
        status = CharStatus::Fly;
        vx = 0;
        vy = climbSpeed;
    }
    if (isWallAhead(y - probeHeight)) {
        status = CharStatus::Fly;
        vx = speed * dir;
        vy = climbSpeed;
    }
}

void Character::flyToStep(const PointRect& step) {
    constexpr int climbSpeed = -5, sameHeight = 10;
    const bool isBlocked = isWallAhead(y - 1), isAtTop = isBlocked && y <= getHeight();
    if (!isAtTop && std::abs(x - step.x) > arrivalX &&
        (isBlocked || isWallAhead(y + probeHeight))) {  // over the wall
        status = CharStatus::Fly;
        vx = speedToward(*this, step.x);
        vy = isBlocked ? climbSpeed : 0;
        return;
    }
    if (step.y < y + sameHeight) {
        status = CharStatus::Fly;
        vy = climbSpeed;
        if (std::abs(y - step.y) <= sameHeight) {
            vy = 0;
            y = step.y;
        }
        vx = std::abs(x - step.x) <= alignedX ? 0 : speedToward(*this, step.x);
    } else {
        if (status == CharStatus::Run || status == CharStatus::Fly) vy = 0;
        status = CharStatus::Fall;
    }
    if (isAtTop || (y < step.y && isWallAhead(y - probeHeight))) {
        vx = vy = 0;
        status = CharStatus::Fall;
        endWalk();
    }
}
