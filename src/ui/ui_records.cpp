/*
 * Moves a point toward its target by halves, and plays a named clip when the instance is active
 * and sound is on.
 */
#include "ui/ui_records.h"

#include "base/game_sound.h"
#include "base/math_util.h"
#include "host/client_instance.h"
#include "platform/audio.h"
#include "platform/folder.h"
#include "platform/platform.h"

int IntPair::stepToward() {
    if (x == targetX && y == targetY) return -1;
    const int dx = (targetX - x) / 2;
    const int dy = (targetY - y) / 2;
    // Halves are cut to whole numbers, so at a distance of 1 the point would stand still; it jumps
    // instead. From 0 to 10 it goes 5, 7, 10.
    if (std::abs(dx) <= 1 && std::abs(dy) <= 1) {
        x = targetX;
        y = targetY;
        return 0;
    }
    x += dx;
    y += dy;
    return span / 5 < MathUtil::distance(x, y, targetX, targetY) ? 1 : 2;
}

NamedSound::NamedSound(ClientInstance& instance, const std::string& clipName)
    : client(instance), name(clipName) {
    if (auto file = client.platform().resources->read(clipName))
        clip = client.platform().audio->load(std::move(*file));
}

void NamedSound::play() {
    if (clip && client.isActive() && client.sound->soundOn) client.platform().audio->play(clip, 1);
    // Noted even when nothing was sounded.
    lastPlayed = client.now();
}
