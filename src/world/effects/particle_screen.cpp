/*
 * Paints fireworks that burst, fall and start again after a countdown. There is no separate
 * update: painting the screen drives the countdown, and painting a particle also moves it, both
 * held back by the clock. Positions count from the right and bottom edges of the screen, so a
 * growing y means upwards. A burst fills one group with particles spread around a circle, and it
 * replaces the group before it.
 */
#include "world/effects/particle_screen.h"

#include <algorithm>
#include <cstddef>

#include "base/math_util.h"
#include "base/random_gen.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"

ScreenParticle::ScreenParticle(ClientInstance& instance, int burstX, int burstY, int stepSpeed, int degrees,
                               int dotColour)
    : client(&instance),
      screenWidth(instance.display->screenWidth),
      screenHeight(instance.display->screenHeight),
      startX(burstX),
      startY(burstY),
      speed(stepSpeed),
      angle(degrees),
      colour(dotColour),
      trailX{burstX, burstX},
      trailY{burstY, burstY} {}

void ScreenParticle::paint(DrawSurface& g) {
    // At screen width 400 an x of 80 is painted at 320. The values are turned round only here; all
    // movement uses the counted-up form.
    const auto paintDot = [&](int atX, int atY) { g.fillRect(screenWidth - atX, screenHeight - atY, 1, 2); };
    g.setColor(colour);
    paintDot(x, y);
    for (std::size_t i = 0; i < trailX.size(); ++i) paintDot(trailX[i], trailY[i]);
    if (active) move();
}

void ScreenParticle::move() {
    const std::int64_t now = client->now();
    // However often the screen is painted, a particle takes at most one step per interval, and
    // steps missed during a pause are not made up.
    if (now - lastStepTime < stepInterval) return;
    lastStepTime = now;
    ++step;
    // The new pair is built from the old values before it is assigned, so the former first dot
    // becomes the second.
    trailX = {x, trailX[0]};
    trailY = {y, trailY[0]};
    // The place is worked out from the start and the step number rather than added up, so rounding
    // does not accumulate. Speed 5 at step 4 gives a way of 20 and a drop of 8 times gravity.
    const int way = speed * step;
    const float drop = gravity * static_cast<float>(step * step) / 2;
    x = startX + way * MathUtil::cosDeg(angle) / 1024;
    y = static_cast<int>(static_cast<float>(startY + way * MathUtil::sinDeg(angle) / 1024) - drop);
}

ParticleGroup::ParticleGroup(ClientInstance& instance, int burstX, int burstY, int degreesApart,
                             int particleCount)
    : x(burstX), y(burstY), angleStep(degreesApart), count(particleCount) {
    constexpr int slowest = 3, speeds = 8;
    RandomGen& random = *instance.random;
    for (int i = 0; i < count; ++i) {
        const int speed = random.nextInt(speeds) + slowest;
        const auto colour = static_cast<std::size_t>(random.nextInt(std::ssize(fireworkColours)));
        // Particle i flies at i times the step: 72 particles 5 degrees apart cover 0 to 355, so no
        // direction is used twice.
        particles.emplace_back(instance, x, y, speed, i * angleStep, fireworkColours[colour]);
    }
}

void ParticleGroup::paint(DrawSurface& g) {
    constexpr int lowest = -200;
    for (ScreenParticle& particle : particles) particle.paint(g);
    // Drops what has fallen 200 below the bottom edge. Erasing assigns particles over one another,
    // which a reference member would rule out, so they hold the client by pointer.
    std::erase_if(particles, [](const ScreenParticle& particle) { return particle.y < lowest; });
}

void ParticleScreen::paint(DrawSurface& g) {
    constexpr int stepsBetweenBursts = 32;
    const std::int64_t now = client.now();
    if (countdownOn && now - lastCountdownTime >= countdownInterval) {
        ++countdownSteps;
        lastCountdownTime = now;
    }
    // The burst comes at the 33rd step. Switching the countdown off lets this same call reset and
    // restart it after painting the groups.
    if (countdownOn && countdownSteps > stepsBetweenBursts) {
        countdownOn = false;
        burst();
    }
    for (ParticleGroup& group : groups) group.paint(g);
    if (countdownOn) return;
    countdownSteps = 0;
    countdownOn = true;
}

void ParticleScreen::burst() {
    constexpr int fromSide = 50, belowTop = 100, particleCount = 72;
    const int width = client.display->screenWidth, height = client.display->screenHeight;
    // On a screen narrower than 100 the upper bound would fall below the lower one, so it is held
    // at 50.
    const int x = client.math->randomRange(fromSide, std::max(fromSide, width - fromSide));
    // Counted from the bottom, the topmost 100 pixels of the screen are the values from height -
    // 100 to height.
    const int y = client.math->randomRange(height - belowTop, height);
    groups = {ParticleGroup(client, x, y, 360 / particleCount, particleCount)};
}
