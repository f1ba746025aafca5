/*
 * Defines the constructors and paint functions of screen particles, their groups and the particle
 * screen, with NOT_BUILT() as their whole body.
 */
#include "world/particle_screen.h"

#include "base/not_built.h"

ScreenParticle::ScreenParticle(ClientInstance&, int, int, int, int, int) {
    NOT_BUILT();
}

void ScreenParticle::paint(DrawSurface&) {
    NOT_BUILT();
}

ParticleGroup::ParticleGroup(ClientInstance&, int, int, int, int) {
    NOT_BUILT();
}

void ParticleGroup::paint(DrawSurface&) {
    NOT_BUILT();
}

void ParticleScreen::paint(DrawSurface&) {
    NOT_BUILT();
}
