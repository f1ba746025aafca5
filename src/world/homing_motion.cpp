/*
 * Looks up the dart kind and sets the start and speed of a motion; the other methods consist of
 * NOT_BUILT.
 */
#include "world/homing_motion.h"

#include "base/not_built.h"
#include "host/client_instance.h"
#include "world/game_data.h"
#include "world/game_data_records.h"

// An index without a kind gives speed 0. speed reads kind, so the class must declare kind first.
HomingMotion::HomingMotion(ClientInstance& instance, int kindIndex, int startX, int startY)
    : client(instance),
      kind(instance.gameData->dartKinds.get(kindIndex)),
      x(startX),
      y(startY),
      speed(kind ? kind->speed : 0) {}

void HomingMotion::setHeading(int) {
    NOT_BUILT();
}

void HomingMotion::dropParticle() {
    NOT_BUILT();
}

void HomingMotion::steerAndMove() {
    NOT_BUILT();
}

void HomingMotion::ageTrail() {
    NOT_BUILT();
}

void HomingMotion::paint(DrawSurface&) {
    NOT_BUILT();
}
