/*
 * Moves and paints the two skills that reach from a caster to a point: a beam that stretches, and
 * a volley of fragments that fly one after another. The beam reads the caster copy in each step,
 * while the volley fixes its start and goals once in createVolley. The beam closes when its time
 * is over and ends after its closing frames. The volley ends when all fragments have played their
 * hit picture, so it can outlast its duration.
 */
#include <algorithm>
#include <cstdlib>

#include "base/game_sound.h"
#include "base/math_util.h"
#include "base/require.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/image_region.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"
#include "world/people/character.h"
#include "world/scene.h"
#include "world/skills/skill_effect.h"
#include "world/skills/skill_effect_list.h"

namespace {

constexpr std::uint8_t beamFrames[] = {0, 0, 0, 1, 1, 1};
constexpr std::uint8_t beamEndFrames[] = {2, 2, 2, 3, 3, 3};

constexpr int volleyPieces = 15;

}  // namespace

void SkillEffect::createBeam() {
    const ImageRegion& head = *images.at(0);
    // Starts one head wide; distance is the full reach, fixed here, and updateBeam never lets
    // length pass it.
    beam = {.length = head.frameWidth,
            .height = head.frameHeight,
            .distance = std::abs(x - require(target, "a beam has no point to reach").x)};
    sequence = beamFrames;
    client.sound->playSoundAt(soundId::specialA1, 0.5F);
}

void SkillEffect::updateBeam() {
    constexpr int growth = 20, ahead = 10, aboveFeet = 3;
    const Character& shooter = require(caster);
    beam.length = std::min(beam.distance, beam.length + growth);
    // x is the left edge for both facings. Facing -1 with the caster at 200 and a length of 60 it
    // is 130, so the right edge stays at 190 while the beam grows to the left.
    x = facing == -1 ? shooter.x - beam.length - ahead : shooter.x + ahead;
    y = shooter.y - aboveFeet;
    // The ending flag lets this happen once; otherwise tick would go back to 0 in each step and
    // the closing frames would never finish.
    if (!beam.ending && isTimeOver()) {
        tick = 0;
        sequence = beamEndFrames;
        beam.ending = true;
    }
    if (tick < std::ssize(sequence)) return;
    tick = 0;
    ended = beam.ending;
}

/// The whole way is painted, and the clip shows the part that the beam has reached.
void SkillEffect::paintBeam(DrawSurface& g) {
    const int frame = sequence[static_cast<std::size_t>(tick)];
    g.setClip(x, y - beam.height / 2, beam.length, beam.height);
    paintBeamBody(g, frame);
    client.scene->setWorldOrigin(g);
    ImageRegion& head = *images.at(0);
    // paintBeamBody puts the mirrored head at the far end of the whole way, outside the clip while
    // the beam is still growing. So it is painted again at the end of the reached length, next to
    // the caster.
    if (facing == -1)
        head.paintFrame(frame, x + beam.length - head.frameWidth, y - head.frameHeight / 2 - 1,
                        RegionTransform::mirrored, 0, g);
}

void SkillEffect::paintBeamBody(DrawSurface& g, int frame) {
    ImageRegion &head = *images.at(0), &tile = *images.at(1), &tail = *images.at(2);
    const auto paintPart = [&](ImageRegion& part, int atX) {
        part.paintFrame(frame, atX, y - part.frameHeight / 2, transform, 0, g);
    };
    const bool isMirrored = facing == -1;
    const int end = x + beam.distance;
    const int tilesFrom = x + (isMirrored ? tail : head).frameWidth;
    const int tilesTo = end - (isMirrored ? head : tail).frameWidth;
    // A width of 0 would never move atX on. The last unmirrored tile is pulled back to end at
    // tilesTo: from 100 to 150 with a width of 20, tiles start at 100, 120 and 130. A mirrored one
    // may run on under the head, which is painted later.
    if (tile.frameWidth > 0)
        for (int atX = tilesFrom; atX < tilesTo; atX += tile.frameWidth)
            paintPart(tile, isMirrored ? atX : std::min(atX, tilesTo - tile.frameWidth));
    paintPart(head, isMirrored ? end - head.frameWidth : x);
    paintPart(tail, isMirrored ? x : end - tail.frameWidth - 1);
}

void SkillEffect::createVolley() {
    constexpr int ahead = 20, slowest = 9, fastest = 11;
    x = require(caster).x + ahead * facing;
    // 3000 ms give a fragment each 200 ms, the last one at 2800. A duration under 15 gives 0 and
    // all start together.
    interval = duration / volleyPieces;
    if (!target) {
        ended = true;
        return;
    }
    const auto scatter = [this] { return spread >= 1 ? client.math->randomSigned(0, spread) : 0; };
    for (int i = 0; i < volleyPieces; ++i) {
        // The last fragment has its own pictures, flies at the slowest speed and hits the exact
        // point; the others may scatter round it.
        const bool isLast = i == volleyPieces - 1;
        const auto piece = std::make_shared<SkillObject>(client);
        piece->image = images.at(isLast ? 1 : 0);
        piece->image2 = images.at(isLast ? 3 : 2);
        piece->x = x;
        piece->y = y;
        piece->targetX = target->x + (isLast ? 0 : scatter());
        piece->targetY = target->y + (isLast ? 0 : scatter());
        piece->aimAt(isLast ? slowest : client.math->randomRange(slowest, fastest + 1));
        pieces.push_back(piece);
    }
}

void SkillEffect::updateVolley() {
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        SkillObject& piece = *pieces[i];
        // Launches go by passed time, not by steps, so a slow step can start several fragments at
        // once.
        if (!piece.started && passedMs() >= static_cast<int>(i) * interval)
            launch(piece, i + 1 == pieces.size());
        if (piece.started && !piece.done) fly(piece);
    }
    ended = std::ranges::all_of(pieces, &SkillObject::done);
}

void SkillEffect::launch(SkillObject& piece, bool isLast) {
    constexpr int aboveFeet = 3;
    piece.started = true;
    client.skillEffects->addServerEffectWithKind(SkillEffectType::volleyFlash, 0, look, caster->x,
                                                 caster->y - aboveFeet, SkillEffectDepth::middle, transform,
                                                 -1, {}, grade);
    client.sound->playSoundAt(isLast ? soundId::destroy1 : soundId::destroy0, 0.5F);
}

void SkillEffect::fly(SkillObject& piece) const {
    ++piece.tick;
    if (!piece.arrived) {
        piece.moveToward(piece.targetX, piece.targetY);
        // moveToward sets x exactly on the goal once less than a step is left, so this equality is
        // sure to be met.
        if (piece.x != piece.targetX) return;
        piece.arrived = true;
        piece.tick = 0;
    }
    // tick starts again at arrival and now counts the hit picture: five frames at a framePeriod of
    // 4 last 20 steps, and paintVolley's tick / framePeriod stays below the frame count.
    piece.done = piece.tick >= framePeriod * piece.image2->frameCount;
}

void SkillEffect::paintVolley(DrawSurface& g) {
    for (const SkillObjectPtr& piece : pieces) {
        if (!piece->started || piece->done) continue;
        if (piece->arrived)
            piece->image2->paintFrame(piece->tick / framePeriod, piece->x, piece->y, transform,
                                      DrawAnchors::CENTER, g);
        else
            piece->paintDirectional(g, piece->image, DrawAnchors::CENTER, false);
    }
}
