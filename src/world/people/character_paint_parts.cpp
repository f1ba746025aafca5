/*
 * Puts a character's picture together from head, body, legs, bag, hat and eyes, and paints the
 * mount he rides. paintParts looks up the part records first, because the checks and measurements
 * after it read them from the character. PosedFigure turns a pose into places, and each part is
 * then drawn from back to front. Painting also leaves results behind: measureHead sets the height
 * by which names and bars are placed. Several pictures are asked for at first need and are seen
 * only in a later paint.
 */
#include <algorithm>
#include <iterator>
#include <string>
#include <utility>

#include "base/among.h"
#include "base/require.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image_region.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/data/icon_records.h"
#include "world/effects/frame_image.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/people/posed_figure.h"
#include "world/scene.h"

namespace {

constexpr int mountMonster = 50;  // the monster that can be ridden

// Poses in which paintHat takes the side picture of a hat.
constexpr int sidePoses[] = {2, 3, 4, 5, 6, 9, 10, 13, 14, 15, 16, 26, 27, 28, 29};
// With these heads the lying body is painted 15 lower.
constexpr int lowHeads[] = {89, 457, 460, 461, 462, 463, 464, 465, 466};

/// Where a bag hangs: so far up from the feet, and so far back.
struct BagPlace {
    int up = 0, back = 0;
};

BagPlace bagPlace(const Character& who) {
    // A pose goes before a hurt, and a hurt before the status. A negative back moves the bag
    // forward, here by one pixel.
    if (who.isPosing()) return {17, -1};
    if (who.hurtTicks >= 1) return {18, 5};
    switch (who.status) {
        // The bag rises and sinks with the breathing: stateTicks 17 leaves 2 and gives 17 up, 20
        // leaves 5 and gives 18.
        case CharStatus::Stand: return {who.stateTicks % 15 < 5 ? 17 : 18, 8};
        case CharStatus::Run: return {who.frame < 4 ? 17 : 18, 7};
        case CharStatus::Jump:
        case CharStatus::PathHop: return {20, 5};
        case CharStatus::Fall: return {who.frame == 8 ? 16 : 20, 5};
        case CharStatus::Waiting: return {17, 8};
        case CharStatus::Fly: return who.frame == 8 ? BagPlace{23, 0} : BagPlace{22, 5};
        default: return {};
    }
}

/// Frames of a strip change every four steps.
int stripFrame(const ClientInstance& client, const ImageRegion& strip) {
    // The strip must have at least one frame, as the count is the divisor.
    return client.stepClock->stepCounter / 4 % strip.frameCount;
}

}  // namespace

void Character::paintParts(DrawSurface& g, int atX, int atY, int facing, int pose, bool withBag) {
    const auto& parts = client.gameData->partTemplates;
    headRecord = parts.get(headId);
    bodyRecord = parts.get(bodyId);
    legRecord = parts.get(legId);
    // shownPose is the last pose whose pictures were all there. If pose 7 is not ready and 1 was
    // shown before, 1 is painted again; if neither is ready, nothing is painted, not even the bag.
    if (isUnpacked(pose))
        shownPose = pose;
    else if (isUnpacked(shownPose))
        pose = shownPose;
    else
        return;
    // The bag goes first, so the body covers it. Even with withBag false the call is needed, since
    // it asks for the bag's frames.
    if (bagId >= 0 && status != CharStatus::DeadLying) paintOwnBag(g, atX, atY, facing, withBag);

    const PosedFigure figure(client, atX, atY, facing, pose);
    const int hatY = figure.topOf(bodyRecord.get(), slotBody);
    // Only the painted head changes with the animation. Eyes and height are measured on
    // headRecord, so they don't jump with it.
    const PartTemplate* shownHead =
        isAnimatedHead(headId) ? parts.find(resolveAnimatedHead(headId)) : headRecord.get();
    if (status == CharStatus::DeadLying) {
        paintLyingBody(g, figure, hatY);
        paintHatBack(g, figure, pose, hatY);
        figure.paintPart(g, shownHead, slotHead);
        paintHatFront(g, figure, pose, hatY);
    } else {
        // The body comes last and so covers the head and legs where they overlap.
        paintHatBack(g, figure, pose, hatY);
        figure.paintPart(g, shownHead, slotHead);
        figure.paintPart(g, legRecord.get(), slotLeg);
        figure.paintPart(g, bodyRecord.get(), slotBody);
    }
    paintRedEyes(g, figure.leftOf(headRecord.get(), slotHead), figure.topOf(headRecord.get(), slotHead),
                 figure.transform(), figure.anchor());
    measureHead(figure);
    if (blinksNow(pose)) {
        constexpr int eyesBelowTop = 12;  // in every head's picture
        const bool isRace1 = race == 1;
        // With the head's top at y 100 the closed eyes go to 112, or to 111 for race 1.
        const int eyesY = figure.topOf(headRecord.get(), slotHead) + eyesBelowTop - (isRace1 ? 1 : 0);
        g.drawImage(isRace1 ? client.players->blinkImageRace1 : client.players->blinkImage,
                    atX - 2 * figure.side, eyesY, figure.anchor());
    }
}

/// Else he would lack his body for a moment.
bool Character::isUnpacked(int pose) const {
    // Place and facing don't matter for this test, so the figure is built at 0, 0. The three
    // records must have been looked up before.
    const PosedFigure figure(client, 0, 0, 1, pose);
    return figure.isUnpacked(headRecord.get(), slotHead) && figure.isUnpacked(legRecord.get(), slotLeg) &&
           figure.isUnpacked(bodyRecord.get(), slotBody);
}

/// The frames of a bag are asked for once; until they come nothing hangs there.
void Character::paintOwnBag(DrawSurface& g, int atX, int atY, int facing, bool isShown) {
    auto& bags = client.idRecords->bagFrames;
    const auto known = bags.find(bagId);
    if (known == bags.end()) {
        // The empty record marks the bag as asked for, so the next paint finds it and sends no
        // second request.
        bags[bagId] = std::make_shared<IdRecord>();
        client.requests->requestPartData(bagId);
    } else if (isShown && !known->second->recordIcon.empty()) {
        paintBag(g, known->second->recordIcon, atX, atY, facing, true);
    }
}

void Character::paintLyingBody(DrawSurface& g, const PosedFigure& figure, int bodyY) {
    constexpr int bodyPicture = 834, soulPicture = 79, lowHeadDrop = 15;
    SmallImageSource& pictures = *client.smallImages;
    // The flare is left out on every fourth step, which makes it flicker.
    if (client.stepClock->stepCounter % 4 != 0)
        g.drawImage(client.pictures->flare, figure.x, figure.y - height - 11, DrawAnchors::CENTER);
    // One of the low heads brings the body to bodyY + 13, the others to bodyY - 2.
    pictures.drawSmallImage(g, bodyPicture, figure.x,
                            bodyY + (isAmong(lowHeads, headId) ? lowHeadDrop : 0) - 2, figure.transform(),
                            DrawAnchors::TOP_HCENTER);
    // height is still the one from an earlier paint here, because paintParts measures the head
    // only after this.
    pictures.drawSmallImage(g, soulPicture, figure.x, figure.y - height - 8, RegionTransform::none,
                            DrawAnchors::BOTTOM_HCENTER);
    figure.paintPart(g, headRecord.get(), slotHead);
}

/// Names, bubbles and effects stand on the head.
void Character::measureHead(const PosedFigure& figure) {
    constexpr int tallHeadDy = 22, tallHeadShift = 5, grownHeight = 60;
    // The height is taken from pose 0 and not from the pose shown, so that a name doesn't bob as
    // he runs or jumps.
    const PosedFigure standing(client, 0, 0, 1, 0);
    const bool isGrown = poseState == 1 || bound;
    height = isGrown ? grownHeight
                     : standing.places[slotHead].dy + standing.frameOf(headRecord.get(), slotHead).dy + 10;
    int headDy = figure.frameOf(headRecord.get(), slotHead).dy;
    // A head far from its usual place is brought 5 nearer: 25 becomes 20 and -30 becomes -25.
    // Between -21 and 21 it is left alone.
    if (headDy >= tallHeadDy) headDy -= tallHeadShift;
    if (headDy <= -tallHeadDy) headDy += tallHeadShift;
    bodyTop = headDy - figure.places[slotHead].dy;
}

bool Character::blinksNow(int pose) const {
    constexpr int poseWithoutEyes = 23, stepsBetween = 30;
    // The closed eyes are laid over an ordinary standing head, so whatever may change the head or
    // pose rules them out. These tests also go before eyesClosed.
    if (status != CharStatus::Stand || charId < 1 || bagId >= 0 || pose == poseWithoutEyes) return false;
    if (partsOverridden || transformed || posing.skillPose || isChargeSkillActive()) return false;
    // Adding charId keeps a crowd from blinking all at once: character 7 blinks at steps 23 and
    // 53, character 8 at 22 and 52.
    return blinding.eyesClosed || (charId + client.stepClock->stepCounter) % stepsBetween == 0;
}

void Character::paintBag(DrawSurface& g, const std::vector<int>& images, int atX, int atY, int facing,
                         bool animate) {
    const int count = static_cast<int>(images.size());
    if (count == 0) return;
    const int step = client.stepClock->stepCounter;
    bagFrame = bagFrame >= 10000 ? 0 : bagFrame + 1;
    // Each picture stays for four calls. With 3 pictures, bagFrame 9 gives 9 / 4 = 2, the last
    // one.
    int shown = bagFrame / 4 % count;
    if (!animate) {
        // In a still bag of three the last picture shows on six steps out of ten if it has an id,
        // else the middle one.
        if (count == 3) shown = images[2] >= 0 && step % 10 < 6 ? 2 : 1;
        if (count == 2) shown = 1;
    } else if (count > 1 && shown <= 1 && status != CharStatus::Stand && status != CharStatus::Waiting) {
        // On the move only the first two pictures take turns. Setting the count back keeps the
        // next call among them; if he starts to move on a later picture, the rest of the round is
        // played first.
        bagFrame = 0;
        shown = step % 10 > 5 ? 1 : 0;
    }
    const BagPlace place = bagPlace(*this);
    const bool facesRight = facing == 1;
    // back is measured against the facing: at 8 the bag hangs at atX - 8 when he faces right and
    // at atX + 8 when he faces left.
    client.smallImages->drawSmallImage(
        g, images[static_cast<std::size_t>(shown)], facesRight ? atX - place.back : atX + place.back,
        atY - place.up, facesRight ? RegionTransform::none : RegionTransform::mirrored, DrawAnchors::CENTER);
}

void Character::paintHeadIcon(DrawSurface& g, int atX, int atY, int transform) {
    // The standing pose and the head's first frame are used, so the icon stays still whatever he
    // is doing.
    const PosedFigure standing(client, 0, 0, 1, 0);
    const auto& head = client.gameData->partTemplates.get(headId);
    const PartFrame& first = require(head, "a head is missing").frames.at(0);
    client.smallImages->drawSmallImage(g, first.imageId, atX + standing.places[slotHead].dx + first.dx - 3,
                                       atY + 3, transform, DrawAnchors::BOTTOM_LEFT);
}

void Character::paintHeadIconAt(DrawSurface& g, int atX, int atY, bool mirrored) {
    const PosedFigure standing(client, 0, 0, 1, 0);
    const PartFrame& head = standing.frameOf(client.gameData->partTemplates.find(headId), slotHead);
    client.smallImages->drawSmallImage(g, head.imageId, atX, atY,
                                       mirrored ? RegionTransform::mirrored : RegionTransform::none,
                                       DrawAnchors::RIGHT | DrawAnchors::VCENTER);
}

void Character::paintHat(DrawSurface& g, const std::string& prefix, ImageRegionPtr& front,
                         ImageRegionPtr& side, const PosedFigure& figure, int pose, int atY) {
    // A new hat drops all four strips. front and side refer to those same fields, so this must
    // come before they are looked at, or the old hat would go on being painted.
    if (std::exchange(hatPictures.hatId, hatId) != hatId)
        hatPictures.back = hatPictures.front = hatPictures.backFromSide = hatPictures.frontFromSide = nullptr;
    // A pose past the end of the offset table is painted without a hat.
    if (hatId == -1 || pose >= std::ssize(hatOffsets)) return;
    const bool isSide = isAmong(sidePoses, pose);
    ImageRegionPtr& strip = isSide ? side : front;
    if (!strip) {
        // Hat 5 in pose 3 with the prefix "hat_sau_" gives "hat_sau_ngang_5". The strip is painted
        // from the next call on; if none was returned, that call asks again.
        strip = client.pictures->loadTiledImage(prefix + (isSide ? "ngang_" : "") + std::to_string(hatId));
        return;
    }
    const auto& [dx, dy] = hatOffsets[static_cast<std::size_t>(pose)];
    strip->paintFrame(stripFrame(client, *strip), figure.x + figure.side * dx, atY + dy, figure.transform(),
                      DrawAnchors::BOTTOM_HCENTER, g);
}

void Character::paintHatBack(DrawSurface& g, const PosedFigure& figure, int pose, int atY) {
    paintHat(g, "hat_sau_", hatPictures.back, hatPictures.backFromSide, figure, pose, atY);
}

void Character::paintHatFront(DrawSurface& g, const PosedFigure& figure, int pose, int atY) {
    paintHat(g, "hat_truoc_", hatPictures.front, hatPictures.frontFromSide, figure, pose, atY);
}

void Character::paintRedEyes(DrawSurface& g, int headX, int headY, int transform, int anchor) {
    constexpr int frameWidth = 14, frameHeight = 10;
    if (headId != redEyedHead || (status != CharStatus::Waiting && status != CharStatus::Stand)) return;
    // One region serves all characters, so the first who needs it makes it, and the eyes are seen
    // from the next call on.
    ImageRegionPtr& eyes = client.players->redEyeRegion;
    if (!eyes) {
        eyes = std::make_shared<ImageRegion>(client.pictures->loadScaledImage("/redeye.png"), frameWidth,
                                             frameHeight);
        return;
    }
    const auto place = static_cast<std::size_t>(eyeFrameIndex);
    // A negative index turns into a huge one in the cast, so one test covers both ends. A negative
    // entry in the sequence means no eyes for that frame.
    if (place >= eyeSeqCurrent.size() || eyeSeqCurrent[place] < 0) return;
    eyes->paintFrame(eyeSeqCurrent[place], transform == RegionTransform::mirrored ? headX - 8 : headX + 8,
                     headY + 15, transform, anchor, g);
}

bool Character::isMountShown() const {
    const int cameraX = client.scene->camera.x;
    // A parked mount stands 100 to the left of the camera and so fails this test.
    if (mount.x <= cameraX || mount.x >= cameraX + client.display->screenWidth) return false;
    return !isLocalPlayer || mount.leaving || mount.arriving || mount.riding;
}

/// Mounts with a number of their own; the server sends their pictures.
void Character::paintNamedMount(DrawSurface& g, const char* layer) {
    const ImageRegionPtr strip =
        client.pictures->loadTiledImage("mount_" + std::to_string(mount.namedId - mountIdBase) + layer);
    if (strip)
        strip->paintFrame(mount.ticks / 2 % strip->frameCount, mount.x, mount.y + bodyLift, mount.transform,
                          DrawAnchors::CENTER, g);
}

void Character::paintMountFrame(DrawSurface& g, const ImagePtr& sheet, int frameWidth, int frameHeight) {
    // The frames lie one below the other in the sheet: row 2 at a height of 40 starts at 80.
    // updateMount keeps seqIndex inside the sequence.
    const int row = mountFrameSeq.at(static_cast<std::size_t>(mount.seqIndex));
    g.drawRegion(sheet, 0, row * frameHeight, frameWidth, frameHeight, mount.transform,
                 mount.x + mount.offsetX, mount.y + mount.offsetY + bodyLift, 0);
}

void Character::paintMountBack(DrawSurface& g) {
    if (!isMountShown()) return;
    const Players::MountImages& images = client.players->mountImages;
    // The kinds are tested in the same order here and in paintMount, so both halves belong to the
    // same mount. This half goes behind the rider.
    if (mount.namedId >= mountIdBase) return paintNamedMount(g, "_0");
    if (mount.monster) return;
    if (mount.dragon) return paintMountFrame(g, images.dragonWing, 60, 60);
    // The plain mount of another player is seen only while he rides it, not as it comes or goes.
    if (!isLocalPlayer && !mount.riding) return;
    if (mount.style == 1) paintMountFrame(g, mount.variant ? images.image22 : images.image20, 50, 40);
    if (mount.style == 2) paintMountFrame(g, mount.variant ? images.image31 : images.image30, 50, 40);
}

void Character::paintMount(DrawSurface& g) {
    if (!isMountShown()) return;
    const Players::MountImages& images = client.players->mountImages;
    if (mount.namedId >= mountIdBase) return paintNamedMount(g, "_1");
    if (mount.monster) return paintMonsterMount(g);
    if (mount.dragon) return paintMountFrame(g, images.dragon, 60, 60);
    if (!isLocalPlayer && !mount.riding) return;
    // style is the rider's race, taken when the mount was called. Style 0 has only this front
    // half, style 2 only the back one, and style 1 has both.
    if (mount.style == 0) paintMountFrame(g, mount.variant ? images.image11 : images.image10, 50, 40);
    if (mount.style == 1) paintMountFrame(g, mount.variant ? images.image23 : images.image21, 50, 40);
}

void Character::paintMonsterMount(DrawSurface& g) {
    const MonsterTemplate* monster = client.monsterTemplates->find(mountMonster);
    // Without frames this call only asks for them, and the mount is painted once they are there.
    if (!monster || !monster->frames) return loadMonsterMountTemplate();
    const bool facesRight = dir == 1;
    monster->frames->paintFrameImage(g, mount.imageFrame, facesRight ? mount.x - 8 : mount.x + 8,
                                     mount.y + 35, facesRight ? 0 : 1, 0);
}

int Character::resolveAnimatedHead(int partId) const {
    for (const std::vector<int>& heads : client.players->animatedHeads)
        if (!heads.empty() && heads.front() == partId)
            return heads[static_cast<std::size_t>(headAnimTicks / 4) % heads.size()];
    return partId;
}

bool Character::isAnimatedHead(int partId) const {
    return std::ranges::any_of(client.players->animatedHeads, [partId](const std::vector<int>& heads) {
        return !heads.empty() && heads.front() == partId;
    });
}

void Character::loadMonsterMountTemplate() {
    MonsterTemplate* monster = client.monsterTemplates->find(mountMonster);
    // Frames already there are not loaded again, and an unknown template is passed over.
    if (monster && !monster->frames) client.monsterTemplates->loadFrames(*monster);
}
