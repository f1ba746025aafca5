/*
 * Flies a vehicle down to the ground, lets it stand and sends it back into the sky, while its
 * passenger either gets out or is taken along. updateAircraft runs descend until stand switches
 * over to depart, and timer counts first the standing and then the wait before take-off.
 * AircraftList creates the animations, shares their pictures and drops an animation when leave
 * asks for it. The passenger is looked up again at each use, since the character may have left the
 * scene meanwhile.
 */
#include "world/map/aircraft_animation.h"

#include <algorithm>
#include <cstdlib>
#include <string>

#include "base/game_sound.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "net/message_hold.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/effect_animation.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int largeShipClosed = 3, largeShipOpen = 4;
// The index is also the place in AircraftList::images, so both must keep the same order.
constexpr const char* aircraftPictures[] = {"1", "2", "3", "4a", "4b"};
constexpr int aboveTheMap = -80;

/// The window in which the passenger's head is seen.
struct AircraftWindow {
    int dx, dy;
};
// Indexed by kind, so only kinds 0 to 2 have a window; paintAircraft keeps the large ship away
// from this table. dx counts for facing right and is negated otherwise: kind 0 shows the head at x
// + 15 or x - 15.
constexpr AircraftWindow aircraftWindows[] = {{15, -40}, {7, -55}, {18, -52}};

}  // namespace

AircraftAnimation::AircraftAnimation(ClientInstance& instance, int startX, int startY, int head,
                                     int passengerFacing, AircraftTrip trip, bool localPlayer,
                                     int vehicleKind)
    : client(instance),
      x(startX),
      headPart(head),
      mode(trip),
      carriesLocalPlayer(localPlayer),
      facing(passengerFacing),
      kind(std::max(0, vehicleKind)) {
    // Reads kind through isLargeShip, so kind must be set by now. The result, landY, also decides
    // about the engine sound below.
    findLandingPlace(startY);
    client.aircraft->loadImages(kind);
    const int cameraX = client.scene->camera.x;
    const bool isSeen = x > cameraX && x < cameraX + client.display->screenWidth;
    engineSound = isSeen && landY > 100 && !client.sound->isMusicPlaying();
    if (engineSound) client.sound->playAirshipSound();
}

void AircraftAnimation::findLandingPlace(int startY) {
    constexpr int step = 12, shipSinksIn = 4;
    const MapBackground& map = *client.map;
    landY = startY;
    bool isGround = false;
    // The row moves before it is tested, so the search begins at startY + 12. A start at or below
    // the bottom of the map skips the loop and lands at mapHeightPx.
    while (!isGround && landY < map.mapHeightPx) {
        landY += step;
        isGround = map.tileHasAllFlags(x, landY, TileFlag::Ground);
    }
    // Where there is no ground at all, the passenger still has to get out.
    landY = isGround ? MapBackground::snapYToTile(landY) : map.mapHeightPx;
    if (isLargeShip()) landY += shipSinksIn;
}

CharacterPtr AircraftAnimation::passenger() const {
    if (carriesLocalPlayer) return client.players->getMyCharacter();
    const CharacterPtr rider = client.scene->findCharById(passengerId);
    // fetch marks a fetched character with inVehicle. One that has the same id without the mark
    // has entered the map anew, and the departing vehicle must neither move nor remove it.
    const bool hasComeBack = mode == AircraftTrip::departure && rider && !rider->inVehicle;
    return hasComeBack ? nullptr : rider;
}

void AircraftAnimation::updateAircraft() {
    // Exhaust comes from the place before this step's move, dust is judged by the place after it.
    if (isLargeShip()) blowExhaust();
    if (descending)
        descend();
    else if (departing)
        depart();
    if (!isLargeShip()) raiseDust();
}

void AircraftAnimation::blowExhaust() {
    constexpr int exhaustStrip = 1, below = 16;
    // leave parks the large ship at exactly aboveTheMap, and there it must not go on blowing while
    // it waits.
    if (!moving || y == aboveTheMap || client.stepClock->stepCounter % 3 != 0) return;
    if (descending && timer == 0)
        client.drawableEffects->spawnAtWithFlags(exhaustStrip, x, y, 1, RegionTransform::none);
    else if (departing)
        client.drawableEffects->spawnAtWithFlags(exhaustStrip, x, y + below, 1, RegionTransform::flipped);
}

void AircraftAnimation::raiseDust() {
    constexpr int dustEffect = 19, nearGround = 50, below = 20;
    if (!moving || std::abs(y - landY) > nearGround || client.stepClock->stepCounter % 5 != 0) return;
    client.effectAnimations->addEffect(
        std::make_shared<EffectAnimation>(client, dustEffect, x, landY + below, 2, 1, -1));
}

void AircraftAnimation::descend() {
    const bool arrives = mode == AircraftTrip::arrival;
    moving = true;
    showPassenger = arrives;
    // The passenger is placed from the new y, so the vehicle sinks first. stand comes last because
    // on arrival it takes back the showPassenger set above.
    sink();
    if (arrives) carryPassenger();
    constexpr int nearGround = 49;
    const bool isDown =
        y >= landY || (landY - y <= nearGround && client.map->tileHasAllFlags(x, y, TileFlag::Ground));
    if (isDown) stand();
}

void AircraftAnimation::sink() {
    const int left = landY - y;
    if (!isLargeShip()) {
        // An eighth of the distance left, but at least 1 so that it reaches the ground: 80 left
        // gives a step of 10, 8 and less give 1.
        y += left <= 7 ? 1 : left >> 3;
        if (left <= 7) moving = false;
        return;
    }
    // The large ship gains speed on every second step instead. The step is cut to the distance
    // left, so it stops at landY.
    if (client.stepClock->stepCounter % 2 == 0) ++fallSpeed;
    if (left < fallSpeed) moving = false;
    y += std::min(left, fallSpeed);
}

void AircraftAnimation::carryPassenger() {
    constexpr int aboveBottom = 30;
    const CharacterPtr rider = passenger();
    // After the landing stand clears away.inTransport; a passenger who is out must not be pulled
    // back to the vehicle while it stands.
    if (!rider || !rider->inTransport()) return;
    rider->x = x;
    rider->y = y - aboveBottom;
    if (rider->isDown()) {  // lies down where the ship lands
        rider->status = CharStatus::DeadFly;
        rider->stateTargetX = x;
        rider->stateTargetY = landY;
    } else {
        rider->status = CharStatus::Fall;
    }
    if (!carriesLocalPlayer) return;
    followWithCamera();
    client.noticeMain->enabled = false;
}

void AircraftAnimation::followWithCamera() {
    client.scene->camera.targetX = x - client.scene->view.halfWidth;
    client.scene->camera.targetY = y - client.scene->view.twoThirdsHeight;
}

void AircraftAnimation::stand() {
    constexpr int standTime = 11, shipStandTime = 31;
    landed = true;
    if (isLargeShip())
        touchDown();
    else
        y = MapBackground::snapYToTile(y);
    // descend calls this on each step that finds the vehicle down. The 11th call, or the 31st for
    // the large ship, starts the departure, and timer returns to 0 because depart counts with it
    // too.
    if (++timer == (isLargeShip() ? shipStandTime : standTime)) {
        timer = 0;
        departing = true;
        descending = moving = false;
    }
    if (mode != AircraftTrip::arrival) return;
    if (const CharacterPtr rider = passenger()) rider->away.inTransport = false;
    showPassenger = false;
}

void AircraftAnimation::touchDown() {
    constexpr int impactStrip = 92, shakes = 10;
    y = landY;
    // stand comes here on each step of the wait, but the impact and the shaking belong to the
    // first one only.
    if (touchdownDone) return;
    touchdownDone = true;
    client.drawableEffects->spawnAtWithFlags(impactStrip, x + 4, landY + 14, 1, RegionTransform::none);
    client.scene->shakeTime = shakes;
}

void AircraftAnimation::depart() {
    constexpr int waitTime = 30, fastestRise = 30, farFromGround = 248;
    const bool fetches = mode == AircraftTrip::departure;
    if (++timer > waitTime) {
        moving = true;
        // Without the added tile the distance on the ground would be 0 and the vehicle would not
        // lift. A value of 80 gives a step of 10; 247 gives 30, the same as the fixed step from
        // 248 on.
        const int risen = landY - y + MapBackground::tileSize;
        y -= risen < farFromGround ? risen >> 3 : fastestRise;
    } else if (fetches) {
        takePassengerIn();
    }
    if (carriesLocalPlayer) {
        if (fetches)
            followWithCamera();
        else
            client.noticeMain->enabled = true;
    }
    if (y <= aboveTheMap) leave();
}

/// The passenger jumps up and is inside a moment later.
void AircraftAnimation::takePassengerIn() {
    // The passenger jumps during the first 12 steps and is inside from the 13th. From then on
    // another character is kept at the vehicle's place, while the local player's position is left
    // alone.
    constexpr int boardingTime = 13, jumpSpeed = -3;
    showPassenger = timer >= boardingTime;
    const CharacterPtr rider = passenger();
    if (!rider) return;
    rider->away.inTransport = showPassenger;
    if (!rider->isDown()) rider->status = CharStatus::Jump;
    rider->vy = jumpSpeed;
    if (!showPassenger || carriesLocalPlayer) return;
    rider->x = x;
    rider->y = y;
}

void AircraftAnimation::leave() {
    constexpr int shipWait = 81;
    // depart calls this on each step that the large ship waits at the top. topWait is 0 only the
    // first time, so the passenger is handed over once. The 81st call removes the ship; a personal
    // vehicle goes at the first.
    const bool hasJustLeft = topWait == 0;
    if (mode == AircraftTrip::departure && hasJustLeft) {
        if (carriesLocalPlayer) {
            client.messageHold->release();
            client.players->awaitArrival();
        } else if (const CharacterPtr rider = passenger()) {
            client.scene->removeCharacter(rider);
        }
    }
    if (isLargeShip()) {
        y = aboveTheMap;
        if (++topWait < shipWait) return;
    }
    client.aircraft->remove(this);
}

void AircraftAnimation::paintAircraftGroundMark(DrawSurface& g) {
    constexpr int below = 20;
    // landed stays set after take-off, so the hole remains until the ship is removed.
    if (isLargeShip() && landed)
        g.drawImage(client.aircraft->holeImage, x, landY + below, DrawAnchors::BOTTOM_HCENTER);
}

void AircraftAnimation::paintAircraft(DrawSurface& g) {
    const int cameraX = client.scene->camera.x;
    if (client.players->mapLoading || x < cameraX || x > cameraX + client.display->screenWidth) return;
    // Painted first, so that the vehicle's picture lies over the head.
    if (showPassenger && !isLargeShip()) paintPassenger(g);
    const bool facesRight = facing == 1;
    // The door opens at count 11 of the standing time. The count restarts at 0 for the departure,
    // and the door stays open up to 19 and is shut from 20, before the ship lifts at 31.
    const bool isDoorOpen = isLargeShip() && (descending ? timer >= 11 : timer <= 19);
    const int picture = isDoorOpen ? largeShipOpen : isLargeShip() ? largeShipClosed : kind;
    const ImagePtr& image = client.aircraft->images.at(static_cast<std::size_t>(picture));
    if (!image) return;
    const int doorShift = !isDoorOpen ? 0 : facesRight ? -11 : 11;
    // Vehicle pictures are mirrored to face right, while the heads in paintPassenger are mirrored
    // to face left.
    g.drawRegion(image, 0, 0, image->getWidth(), image->getHeight(),
                 facesRight ? RegionTransform::mirrored : RegionTransform::none, x + doorShift,
                 y + (isDoorOpen ? 2 : 0), DrawAnchors::BOTTOM_HCENTER);
}

void AircraftAnimation::paintPassenger(DrawSurface& g) const {
    const PartTemplate* head = client.gameData->partTemplates.find(headPart);
    const auto frame = static_cast<std::size_t>(Character::partFrames[0][Character::slotHead].frame);
    if (!head || frame >= head->frames.size()) return;
    const AircraftWindow& window = aircraftWindows[kind];
    const bool facesRight = facing == 1;
    client.smallImages->drawSmallImage(
        g, head->frames[frame].imageId, x + (facesRight ? window.dx : -window.dx), y + window.dy,
        facesRight ? RegionTransform::none : RegionTransform::mirrored, DrawAnchors::TOP_HCENTER);
}

bool AircraftList::start(const Character& who, AircraftTrip trip, int vehicle) {
    const int kind = vehicle == arrival::ownVehicle ? who.race : vehicle;
    const auto animation = std::make_shared<AircraftAnimation>(client, who.x, who.y, who.headId, who.dir,
                                                               trip, who.isLocalPlayer, kind);
    // passenger finds the local player without an id, so only other characters need it.
    if (!who.isLocalPlayer) animation->passengerId = who.charId;
    return addAircraft(animation);
}

void AircraftList::bring(Character& who, int arrivalKind) {
    constexpr int skyRow = 10;
    // The values 0 and 2 mean something else here and 1 stands for the vehicle of the race, so a
    // personal kind cannot be asked for by its number. inTransport takes the result of start: with
    // a full list nobody is left waiting for a vehicle that does not come.
    if (arrivalKind == arrival::endsShield) return who.endVanish();
    if (arrivalKind == arrival::plain || who.y > skyRow) return;
    who.away.inTransport = start(who, AircraftTrip::arrival, arrivalKind);
}

void AircraftList::fetch(Character& who, int vehicle) {
    // Marked only when the vehicle was really added, since passenger goes by this mark.
    if (start(who, AircraftTrip::departure, vehicle) && !who.isLocalPlayer) who.inVehicle = true;
}

void AircraftList::loadImages(int kind) {
    const auto load = [this](ImagePtr& image, const std::string& name) {
        // A picture that is already there is kept, so later vehicles of the same kind share it.
        if (!image) image = client.pictures->loadScaledImage("/mainImage/" + name + ".png");
    };
    const auto loadVehicle = [&](int picture) {
        load(images.at(static_cast<std::size_t>(picture)),
             std::string("myTexture2dmaybay") + aircraftPictures[picture]);
    };
    if (kind < largeShipClosed) return loadVehicle(kind);
    loadVehicle(largeShipClosed);
    loadVehicle(largeShipOpen);
    load(holeImage, "hole");
}

void AircraftList::remove(const AircraftAnimation* animation) {
    std::erase_if(aircraftList, [animation](const AircraftPtr& entry) { return entry.get() == animation; });
}
