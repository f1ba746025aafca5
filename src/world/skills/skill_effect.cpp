/*
 * Runs the life of one skill effect: picking its pictures, stepping it and painting it until it
 * ends. A table maps ranges of types to families, each with a create, an update and a paint
 * method, and the public update and paint go through that table. Constructors set position and
 * facing first and then call create, which loads the images and runs the family's set-up. The
 * family calls go through client.guard, and a failure there sets ended, after which update and
 * paint do nothing. Banner, flash, aura and burst are defined here and share tick, images and the
 * rule in endWithFrames.
 */
#include "world/skills/skill_effect.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>
#include <string>

#include "base/game_sound.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/game_display.h"
#include "gfx/image_region.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"
#include "world/people/character.h"
#include "world/skills/skill_effect_list.h"

namespace {

// Both ends of the type range are inclusive. The ranges must not overlap, because familyOf takes
// the first match.
struct SkillEffectFamily {
    int firstType, lastType;
    void (SkillEffect::*create)();
    void (SkillEffect::*update)();
    void (SkillEffect::*paint)(DrawSurface& g);
};
constexpr SkillEffectFamily skillEffectFamilies[] = {
    {SkillEffectType::firstBanner, SkillEffectType::lastBanner, &SkillEffect::createBanner,
     &SkillEffect::updateBanner, &SkillEffect::paintBanner},
    {SkillEffectType::ballFlash, SkillEffectType::volleyFlash, &SkillEffect::createFlash,
     &SkillEffect::updateFlash, &SkillEffect::paintFlash},
    {SkillEffectType::beamAura, SkillEffectType::ballAura, &SkillEffect::createAura, &SkillEffect::updateAura,
     &SkillEffect::paintAura},
    {SkillEffectType::beamBurst, SkillEffectType::ballBurst, &SkillEffect::createBurst,
     &SkillEffect::updateBurst, &SkillEffect::paintBurst},
    {SkillEffectType::beam, SkillEffectType::beam, &SkillEffect::createBeam, &SkillEffect::updateBeam,
     &SkillEffect::paintBeam},
    {SkillEffectType::volley, SkillEffectType::volley, &SkillEffect::createVolley, &SkillEffect::updateVolley,
     &SkillEffect::paintVolley},
    {SkillEffectType::ball, SkillEffectType::ball, &SkillEffect::createBall, &SkillEffect::updateBall,
     &SkillEffect::paintBall},
};

const SkillEffectFamily& familyOf(int type) {
    for (const SkillEffectFamily& family : skillEffectFamilies)
        if (type >= family.firstType && type <= family.lastType) return family;
    // The callers look the family up inside client.guard, so an unknown type ends that one effect.
    throw std::out_of_range("no skill effect is of type " + std::to_string(type));
}

/// Under this costume the effects stand a little away from the caster.
constexpr int shiftingCostume = 1265;
// Auras shift 15 pixels backwards, bursts 10 forwards and the other types 15 forwards, before the
// caller multiplies by the facing.
int costumeShift(int type) {
    if (type >= SkillEffectType::beamAura && type <= SkillEffectType::ballAura) return -15;
    return type >= SkillEffectType::beamBurst && type <= SkillEffectType::ballBurst ? 10 : 15;
}

/// Where a burst stands, seen from a caster who faces right.
struct BurstPlace {
    // ahead is multiplied by the caster's direction, dy is not.
    int ahead, dy, sound;
};
// Indexed by type minus beamBurst, so the rows must follow the order of the burst types, one row
// for each.
constexpr BurstPlace burstPlaces[] = {
    {-3, 0, soundId::specialA0}, {20, -4, soundId::destroy2}, {0, -50, soundId::specialB2}};

// One entry per tick: repeating a frame three times holds it for three ticks.
constexpr std::uint8_t firstAuraFrames[] = {0, 0, 0, 1, 1, 1, 2, 2, 2};
constexpr std::uint8_t secondAuraFrames[] = {3, 3, 3, 4, 4, 4, 5, 5, 5, 6, 6, 6};

}  // namespace

SkillEffect::SkillEffect(ClientInstance& instance, int effectType, int kindVariant, int casterLook,
                         const CharacterPtr& casterCopy, const SkillObjectPtr& skillPoint, int listDepth,
                         int durationMs, int scatter, int skillGrade)
    : client(instance),
      type(effectType),
      variant(kindVariant),
      look(casterLook),
      grade(skillGrade),
      spread(scatter),
      depth(listDepth),
      duration(durationMs),
      createdAt(instance.now()),
      caster(casterCopy),
      target(skillPoint) {
    if (caster) {
        facing = caster->dir;
        // Written into the caster object itself, so updateAura and placeBurst, which read it again
        // each tick, keep the shift. An aura on a caster at x 100 who faces right goes to 85, and
        // facing left to 115.
        if (caster->hasCostumeItem(shiftingCostume)) caster->x += costumeShift(type) * facing;
        x = caster->x;
        y = caster->y;
    }
    // Must come last: the family's set-up reads position, facing and target.
    create();
}

SkillEffect::SkillEffect(ClientInstance& instance, int effectType, int kindVariant, int casterLook,
                         int startX, int startY, int listDepth, int facingValue, int durationMs,
                         const std::vector<SkillObjectPtr>& skillTargets, int skillGrade)
    : client(instance),
      type(effectType),
      variant(kindVariant),
      look(casterLook),
      grade(skillGrade),
      x(startX),
      y(startY),
      facing(facingValue),
      depth(listDepth),
      duration(durationMs),
      createdAt(instance.now()),
      targets(skillTargets) {
    create();
}

// Called once by each constructor. Images are loaded before the family's create method, since
// createFlash already measures the first one.
void SkillEffect::create() {
    transform = facing == -1 ? RegionTransform::mirrored : RegionTransform::none;
    const bool isSound = client.guard("ERR create_Effect: ", [this] {
        loadImages();
        (this->*familyOf(type).create)();
    });
    // The object still exists after a failed set-up, but it is over from the start.
    if (!isSound) ended = true;
}

// Order matters, because the painters pick images by position: rows of the table first, then for a
// ball its ground picture and the ball itself.
void SkillEffect::loadImages() {
    // A row with variant -1 serves all variants of its type.
    for (const SkillEffectImage& row : skillEffectImages)
        if (row.type == type && (row.variant == -1 || row.variant == variant)) addImage(row);
    if (type != SkillEffectType::ball) return;
    const auto ground = std::ranges::find(ballGroundImages, variant, &SkillEffectImage::variant);
    // A variant without a ground picture of its own gets the last one in the table.
    addImage(ground == std::end(ballGroundImages) ? *std::prev(ground) : *ground);
    addImage(ballImage);
}

void SkillEffect::addImage(const SkillEffectImage& row) {
    // The name joins skill template, caster look and number: 24, 3 and 1 make "Skills_24_3_1".
    ImageRegionPtr image =
        client.pictures->loadTiledImage("Skills_" + std::to_string(row.skillTemplate) + "_" +
                                        std::to_string(look) + "_" + std::to_string(row.number));
    // A look without its own picture falls back to a general effect strip.
    if (!image) image = client.skillEffects->loadEffectStrip(row.fallbackId);
    // Added even if the fallback gave nothing, so that later images keep their positions.
    images.push_back(std::move(image));
}

void SkillEffect::update() {
    if (ended) return;  // its set-up failed: there is nothing to go on with
    // Counted before the family's update, so tests against tick include the current one.
    ++tick;
    if (!client.guard("ERR update: ", [this] { (this->*familyOf(type).update)(); })) ended = true;
}

void SkillEffect::paint(DrawSurface& g) {
    if (ended) return;
    if (!client.guard("", [&] { (this->*familyOf(type).paint)(g); })) ended = true;
}

// Loops through the strip: at tick 7 with 3 ticks a frame and 4 frames it gives frame 2. The lower
// bound of 1 avoids dividing by zero for a strip without frames; ticksPerFrame itself must not be
// zero.
int SkillEffect::frameOf(const ImageRegion& region, int ticksPerFrame) const {
    return tick / ticksPerFrame % std::max(1, region.frameCount);
}

// Uses the step clock's frameTime, whereas createdAt comes from client.now(), so the result can be
// below zero if frameTime was taken earlier.
std::int64_t SkillEffect::passedMs() const {
    return client.stepClock->frameTime - createdAt;
}

void SkillEffect::endWithFrames(int ticksPerFrame) {
    // A duration of 1 or more decides alone. Otherwise the first image plays once: 4 frames of 3
    // ticks end at tick 12. at() throws when no image was loaded, which the guard around update
    // turns into an end.
    ended = duration >= 1 ? isTimeOver() : tick >= images.at(0)->frameCount * ticksPerFrame;
}

void SkillEffect::createBanner() {
    constexpr int firstBannerPicture = 4;
    // Strips are numbered by type, starting from 4.
    picture = client.skillEffects->loadEffectStrip(firstBannerPicture + type);
    // Comes to rest 10 pixels below a third of the screen height: at 90 for a height of 240.
    banner = {.dropSpeed = 10, .stopY = client.display->screenHeight / 3 + 10};
}

void SkillEffect::updateBanner() {
    constexpr int lifetime = 100, fastest = 15;
    x = client.display->halfWidth;
    // Takes the drop position from before this tick's fall, so the banner is painted one step
    // behind dropY.
    y = banner.dropY;
    ended = tick > lifetime;
    // Falls faster by one pixel each tick, from 11 in the first update to 15 in the fifth, then
    // evenly until stopY holds it.
    banner.dropSpeed = std::min(banner.dropSpeed + 1, fastest);
    banner.dropY = std::min(banner.dropY + banner.dropSpeed, banner.stopY);
}

void SkillEffect::paintBanner(DrawSurface& g) {
    picture->paintFrame(frameOf(*picture, 5), x, y, RegionTransform::none, DrawAnchors::BOTTOM_HCENTER, g);
}

void SkillEffect::createFlash() {
    // For a flash, facing holds an image transform, so the test asks whether the picture is
    // transformed at all. If so, it starts one frame width further left.
    if (type == SkillEffectType::volleyFlash && facing != 0) x -= images.at(0)->frameWidth;
}

void SkillEffect::updateFlash() {
    endWithFrames(framePeriod);
}

void SkillEffect::paintFlash(DrawSurface& g) {
    // A ball flash of variant 0 stands on its point, other variants are centred on it, and the
    // remaining flashes are centred in height only.
    const int anchor = type != SkillEffectType::ballFlash ? DrawAnchors::VCENTER
                       : variant == 0                     ? DrawAnchors::BOTTOM_HCENTER
                                                          : DrawAnchors::CENTER;
    // Whoever starts a flash hands it the transform as its facing.
    images.at(0)->paintFrame(frameOf(*images.at(0), framePeriod), x, y, facing, anchor, g);
}

void SkillEffect::createAura() {
    framePeriod = 3;
    // Other auras leave the sequence empty and loop through their strip with frameOf.
    if (type != SkillEffectType::beamAura) return;
    if (variant == 0)
        sequence = firstAuraFrames;
    else
        sequence = secondAuraFrames;
}

void SkillEffect::updateAura() {
    constexpr int belowFeet = 13;
    // Follows the caster each tick; without one the aura stays where the constructor put it.
    if (caster) {
        x = caster->x;
        y = caster->y + belowFeet;
    }
    // With no duration the sequence runs once: 9 entries end at tick 10.
    if (duration < 1 && !sequence.empty())
        ended = tick > std::ssize(sequence);
    else
        endWithFrames(framePeriod);
}

void SkillEffect::paintAura(DrawSurface& g) {
    // Wraps round, so an aura with a duration repeats its sequence: with 12 entries, tick 12 shows
    // the first entry, frame 3, again.
    const int frame = sequence.empty() ? frameOf(*images.at(0), framePeriod)
                                       : sequence[static_cast<std::size_t>(tick) % sequence.size()];
    images.at(0)->paintFrame(frame, x, y, transform, DrawAnchors::BOTTOM_HCENTER, g);
}

// Needs a caster and a burst type, or the index leaves the table. In the second row, a caster at x
// 100 who faces left puts the burst at 80.
void SkillEffect::placeBurst() {
    const BurstPlace& place = burstPlaces[type - SkillEffectType::beamBurst];
    x = caster->x + place.ahead * caster->dir;
    y = caster->y + place.dy;
}

void SkillEffect::createBurst() {
    // Without a caster the burst keeps its start position and makes no sound.
    if (!caster) return;
    placeBurst();
    client.sound->playSoundAt(burstPlaces[type - SkillEffectType::beamBurst].sound, 0.5F);
}

void SkillEffect::updateBurst() {
    // Placed anew each tick so that the burst moves and turns with its caster.
    if (caster) placeBurst();
    endWithFrames(framePeriod);
}

void SkillEffect::paintBurst(DrawSurface& g) {
    images.at(0)->paintFrame(frameOf(*images.at(0), framePeriod), x, y, transform, DrawAnchors::CENTER, g);
}
