/*
 * Defines the members of AircraftAnimation and AircraftList with NOT_BUILT() as the whole of each
 * body; only the constructor stores something first.
 */
#include "world/aircraft_animation.h"

#include "base/not_built.h"

// Members are initialised before the body, in the order in which the class declares them, whatever
// the order here. The starting height goes into landY.
AircraftAnimation::AircraftAnimation(ClientInstance& instance, int startX, int startY, int head,
                                     int passengerFacing, AircraftTrip trip, bool localPlayer,
                                     int vehicleKind)
    : client(instance),
      x(startX),
      headPart(head),
      mode(trip),
      carriesLocalPlayer(localPlayer),
      landY(startY),
      facing(passengerFacing),
      kind(vehicleKind) {
    NOT_BUILT();
}

void AircraftAnimation::updateAircraft() {
    NOT_BUILT();
}

void AircraftAnimation::paintAircraftGroundMark(DrawSurface&) {
    NOT_BUILT();
}

void AircraftAnimation::paintAircraft(DrawSurface&) {
    NOT_BUILT();
}

void AircraftAnimation::descend() {
    NOT_BUILT();
}

void AircraftAnimation::depart() {
    NOT_BUILT();
}

void AircraftAnimation::followWithCamera() {
    NOT_BUILT();
}

// Has no return statement, so control must not come out of the macro.
CharacterPtr AircraftAnimation::passenger() const {
    NOT_BUILT();
}

void AircraftList::remove(const AircraftAnimation*) {
    NOT_BUILT();
}
