/*
 * Paints a character with all that hangs on him: auras, effects, name, health bar, flag, shadow
 * and pointers. paint first decides whether he is seen at all, then draws from back to front, so
 * the order of its calls is the order of the layers. The body goes through paintBody, which picks
 * the place and hands the work to paintParts; during a skill pose paintSkillPoseEffects calls it
 * instead of paint. x and y are the feet, and smaller y is higher. Blinking and picture changes
 * are mostly taken from the shared step counter, so they need no state of their own.
 */
#include <algorithm>

#include "base/among.h"
#include "base/percent.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/image_region.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "world/data/clan.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/effects/effect_animation.h"
#include "world/map/map_tiles.h"
#include "world/monsters/effect_mob.h"
#include "world/monsters/monster_template.h"
#include "world/monsters/sprite_boss.h"
#include "world/people/character.h"
#include "world/people/companion_picture.h"
#include "world/people/ground_shadow.h"
#include "world/people/players.h"
#include "world/people/posed_figure.h"
#include "world/scene.h"
#include "world/skills/arrow.h"
#include "world/skills/dart.h"

namespace {

constexpr int behindBody = 0, overBody = 1;  // layers of a character's own effects

/// Cards whose aura has one picture under the body and one over it.
constexpr int cardAuras[] = {11, 12, 13, 120, 121, 122}, cardAurasOverBody[] = {12, 13, 120, 121, 122};

// Card 12 with layer "_0" gives "card_aura_12_0".
std::string auraPicture(int cardId, const char* layer) {
    return "card_aura_" + std::to_string(cardId) + layer;
}

// side is 1 or -1 and turns the offset along with the picture: a dx of 10 lands at x - 10 when
// side is -1.
void paintStripFrame(ClientInstance& client, DrawSurface& g, const StripFrame& frame, int x, int y,
                     int side) {
    client.smallImages->drawSmallImage(g, frame.imageId, x + side * frame.dx, y + frame.dy,
                                       side == 1 ? RegionTransform::none : RegionTransform::mirrored,
                                       DrawAnchors::CENTER);
}

// How far above a monster's y its attack marker stands; with 0 the marker's lower edge is at y
// itself.
int markerHeight(const Monster& monster) {
    if (dynamic_cast<const EffectMob*>(&monster)) return 60;
    if (dynamic_cast<const SpriteBossB*>(&monster)) return 50;
    if (dynamic_cast<const SpriteBossA*>(&monster)) return 40;
    return 0;
}

/// How far above the feet the head ends.
int headTop(const Character& who) {
    // The figure is built at 0, 0, so the top of the head comes out negative and the minus sign
    // makes it a height. If no record is found for the head, the measured height serves instead.
    const PosedFigure figure(who.client, 0, 0, 1, who.frame);
    const PartTemplate* head = who.client.gameData->partTemplates.find(who.resolveAnimatedHead(who.headId));
    return head ? -figure.topOf(head, Character::slotHead) : who.height;
}

constexpr int nameFont = 3, aboveBar = 10;

}  // namespace

void Character::paint(DrawSurface& g) {
    if (vanished()) return;
    // This comes before the view test, so a body held at an effect's place is painted even when x
    // and y are out of view.
    if (paintAtEffectPos()) return paintBody(g);
    if (swallowed()) return;
    if (!shouldPaint()) return;
    if (attachedEffect) attachedEffect->paintCompanion(g);
    paintMountBack(g);
    constexpr int waterDepth = 48;
    // On a map 1000 high this holds from y 952 down; then only the attached effect and the back of
    // the mount are painted.
    const bool isUnderWater = client.map->isBottomExitMap() && y >= client.map->mapHeightPx - waterDepth;
    if (isUnderWater || inTransport()) return;
    if (holds.lockedOn && isEvery(2)) paintLockOnLine(g);
    // auraFrontImageName holds the picture that goes under the body, as setAuraCards fills it, so
    // it is painted before the body.
    paintAuraLayer(g, auraFrontImageName);
    paintCharEffects(g, behindBody);
    constexpr int lastLayeredEffect = 200;
    // Effects with ids above 200 are painted here whatever their layer and whether or not he
    // stands still.
    for (const EffectAnimationPtr& effect : charEffects)
        if (effect->effectId > lastLayeredEffect) effect->paintEffectAnimation(g);
    paintAfterimage(g);
    // The afterimage is painted before this return, so it can still be seen while a teleport is
    // counting.
    if (status == CharStatus::Invisible || (pendingTeleport && pendingTeleport->ticks > 0)) return;
    paintNamePlate(g);
    // While he poses, paintSkillPoseEffects paints the body with the frame of the pose.
    if (!isPosing()) paintBody(g);
    if (arrow) arrow->arrowPaint(g);
    if (dart) dart->paintDart(g);
    paintAttackMarkers(g);
    paintMount(g);
    paintAuraLayer(g, auraBackImageName);
    paintCharEffects(g, overBody);
    paintTaskPointer(g);
}

void Character::paintLockOnLine(DrawSurface& g) {
    constexpr int lineColour = 0xF6F900;
    g.setColor(lineColour);
    // The line runs between the middles of both figures, as y is at the feet and height is
    // measured upward.
    const int fromY = y - height / 2;
    if (holds.lockOnChar)
        g.drawLine(x, fromY, holds.lockOnChar->x, holds.lockOnChar->y - holds.lockOnChar->height / 2);
    if (holds.lockOnMonster)
        g.drawLine(x, fromY, holds.lockOnMonster->x,
                   holds.lockOnMonster->y - holds.lockOnMonster->height / 2);
}

void Character::paintCharEffects(DrawSurface& g, int layer) {
    const bool isStanding = status == CharStatus::Stand || status == CharStatus::Waiting;
    // An effect without showAlways is left out as soon as he moves, but it stays in the list and
    // is seen again when he stands.
    for (const EffectAnimationPtr& effect : charEffects)
        if (effect->layer == layer && (effect->showAlways != 0 || isStanding))
            effect->paintEffectAnimation(g);
}

/// Where a far jump began the body is seen a moment longer.
void Character::paintAfterimage(DrawSurface& g) {
    // The two poses take turns while trailTicks is above 5; in the last 5 ticks only the leaving
    // pose is left, so the image flickers out. The count is not lowered here.
    constexpr int leaving = 25, gone = 7, lastTicks = 5;
    if (trailTicks <= 0) return;
    if (isEvery(2))
        paintParts(g, trailX, trailY, dir, leaving, true);
    else if (trailTicks > lastTicks)
        paintParts(g, trailX, trailY, dir, gone, true);
}

/// With what hangs over it here, and not over its picture in a panel.
void Character::paintBody(DrawSurface& g) {
    // For a hidden character the return leaves the lambda, so neither the hold effects nor the
    // flag give away where he is.
    client.guard("Loi paint char without skill: ", [&] {
        if (paintAtEffectPos())
            paintParts(g, effectPosX, effectPosY, dir, frame, false);
        else if (hidden)
            return paintShadowyBody(g);
        else
            paintParts(g, x, y + bodyLift, dir, frame, true);
        for (const EffectAnimationPtr& effect : {holds.holdEffect, holdEffectB})
            if (effect) effect->paintEffectAnimation(g);
        paintFlagIcon(g);
    });
}

/// A hidden player sees at least himself.
void Character::paintShadowyBody(DrawSurface& g) {
    constexpr int shadowyBody = 1195, shadowyBodyBlinks = 1196;
    if (!isLocalPlayer) return;
    // In every 50 steps the second picture is shown for one step, the one with remainder 48.
    const int picture = client.stepClock->stepCounter % 50 == 48 ? shadowyBodyBlinks : shadowyBody;
    client.smallImages->drawSmallImage(g, picture, x, y - 18, RegionTransform::none, DrawAnchors::CENTER);
}

void Character::paintShadow(DrawSurface& g) {
    constexpr int headWithoutShadow = 377, bodyWithoutShadow = 471;
    if (swallowed() || inTransport() || risingUp) return;
    if (headId == headWithoutShadow || bodyId == bodyWithoutShadow) return;
    const MapBackground& map = *client.map;
    // Looks half a tile to the right and one pixel below the ground point. Only without a wall
    // there is the shadow cut to the ground, so that it doesn't hang over an edge.
    const bool isWallBeside =
        map.tileHasAllFlags(groundX + MapBackground::tileSize / 2, groundY + 1, TileFlag::BlockRight);
    if (hasGroundEdges(map.mapId) && !isWallBeside) clipToGround(client, g, groundX, groundY);
    g.drawImage(map.shadowImage, groundX, groundY, DrawAnchors::CENTER);
    // Puts the clip back to the view; without it, what is painted next would be cut to the ground
    // as well.
    clipToView(client, g);
}

void Character::paintSkillPoseEffects(DrawSurface& g) {
    if (!isPosing()) return;
    statusTicks = 0;
    // poseTick must be a valid index into the pose's frames. The frame is set before paintBody,
    // which reads it.
    frame = (*getSkillPoseFrames())[static_cast<std::size_t>(posing.poseTick)].bodyFrame;
    paintBody(g);
    const int side = dir == 1 ? 1 : -1;
    // All three layers go over the body, and a later one covers an earlier one. A layer with no
    // frame to show is skipped.
    for (const PoseLayer* layer : {&posing.poseFront, &posing.poseBack, &posing.poseGround})
        if (const StripFrame* shown = stripFrameAt(layer->strip.get(), layer->frame))
            paintStripFrame(client, g, *shown, x + side * layer->dx, y + layer->dy, side);
}

void Character::paintHpBar(DrawSurface& g, int atX, int atY) {
    constexpr int stripWidth = 9, rowHeight = 6, lastRow = 9, lowPercent = 30, middlePercent = 60;
    const int percent = std::min(100, percentOf(hp, hpMax));
    if (!isLocalPlayer) {
        // Row 0 is the full bar and row 9 the lowest. 100 percent gives 9 - 9 = 0 and 45 percent
        // gives 9 - 3 = 6; 5 percent would give 10 and is held at 9.
        const int row = std::clamp(lastRow - (percent / 10 - 1), 0, lastRow);
        g.drawRegion(client.monsterTemplates->monsterHpImage, 0, rowHeight * row, stripWidth, rowHeight,
                     RegionTransform::none, atX, atY, DrawAnchors::CENTER);
    }
    // A peaceful character who is no enemy by flag gets no coloured bar.
    if (pkType == PkType::peaceful && !client.players->getMyCharacter()->isEnemyByFlag(*this)) return;
    const HudImages& images = *client.hudImages;
    // hpBarWidth is a share of the fixed full width and decides the blinking below; the width
    // drawn is a share of the picture instead.
    hpBarWidth = hpBarFullWidth * percent / 100;
    hpBarImage = percent < lowPercent      ? images.imgMarkRed
                 : percent < middlePercent ? images.imgMarkYellow
                                           : images.imgMarkBlue;
    // The red picture gives the size for all three colours, so without it there is nothing to
    // measure by.
    if (!images.imgMarkRed) return;
    const int width = images.imgMarkRed->getWidth(), left = atX - width / 2;
    g.drawImage(images.imgMarkGrey, left, atY - 1, DrawAnchors::TOP_LEFT);
    constexpr int nearlyEmpty = 4;
    // At a width of 4 or less the coloured part shows on three steps out of six and leaves the
    // grey one bare between them.
    if (hpBarWidth > nearlyEmpty || client.stepClock->stepCounter % 6 <= 2)
        g.drawRegion(hpBarImage, 0, 0, percent * width / 100, images.imgMarkRed->getHeight(),
                     RegionTransform::none, left, atY - 1, DrawAnchors::TOP_LEFT);
}

void Character::paintNamePlate(DrawSurface& g) {
    constexpr int pitMap = 113, pitEdge = 359;
    const int lift = headTop(*this);
    const Character& me = *client.players->getMyCharacter();
    // The local player gets his bar but no name.
    if (isLocalPlayer) return paintHpBar(g, x, y - lift - 7);
    if (hidden || (client.map->mapId == pitMap && y > pitEdge)) return;
    // Must come before paintName, which needs the name without its mark and the colour already
    // chosen.
    takeNameColour();
    const bool isFocused = me.focusChar.get() == this;
    if (isFocused) paintHpBar(g, x, y - lift - 7);
    // A focused name is lifted by 10 and not 5, to make room for the bar at 7.
    paintName(g, lift + (isFocused ? aboveBar : 5), isFocused);
}

/// It flies above the name.
void Character::paintFlagIcon(DrawSurface& g) {
    if (flagId == 0 || flagId == -1) return;
    const int step = client.stepClock->stepCounter;
    // Still for 11 steps of 20, then it flutters by one pixel: steps 11 to 15 give 1, 0, 0, 1, 1.
    const int bob = step % 20 < 11 ? 0 : step % 4 / 2;
    const int bottom = y - headTop(*this) - aboveBar - client.fonts->font(nameFont).getHeight();
    client.smallImages->drawSmallImage(g, flagImageId, dir == 1 ? x - 10 : x, bottom + bob,
                                       dir == 1 ? RegionTransform::mirrored : RegionTransform::none,
                                       DrawAnchors::BOTTOM_LEFT);
}

/// The server marks some names by their first letter.
void Character::takeNameColour() {
    // The mark is cut off the stored name, so later paints don't find it again. The colour flag
    // therefore has to stay set.
    const auto take = [this](char mark, bool& colour) {
        if (!name.starts_with(mark)) return;
        name.erase(0, 1);
        colour = true;
    };
    take('$', nameColourCyan);
    take('#', nameColourOrange);
}

void Character::paintName(DrawSurface& g, int lift, bool isFocused) {
    constexpr int white = nameFont, green = 7, cyan = 11, yellow = 13, red = 15, orange = 24;
    constexpr int outlaws[] = {PkType::duel, PkType::everyone};
    const Character& me = *client.players->getMyCharacter();
    const bool isSameClan = me.clan && clanId == me.clan->clanId;
    // The first match wins, so a colour from the server goes before the player-killing mode, and
    // that before the clan.
    const int fontId = nameColourCyan               ? cyan
                       : nameColourOrange           ? orange
                       : isAmong(outlaws, pkType)   ? red
                       : pkType == PkType::practice ? yellow
                       : isSameClan                 ? green
                                                    : white;
    const GameFont& font = client.fonts->font(fontId);
    // The height of the white font is used for each colour, so a change of colour doesn't move the
    // name.
    const int nameY = y - lift - client.fonts->font(white).getHeight();
    // Strangers show a name only when flagged or in a fighting mode, focused or not. Clan mates
    // show it centred when focused; otherwise it stands a little to the left, and only while they
    // have no character in focus themselves.
    if (!isSameClan) {
        if (showNameFlag || isFightingPkMode() || pkType == PkType::everyone)
            font.drawStringEdged(g, name, x, nameY, alignCentre);
    } else if (isFocused) {
        font.drawStringEdged(g, name, x, nameY, alignCentre);
    } else if (!focusChar) {
        font.drawStringEdged(g, name, x - 10, nameY + 3, alignLeft);
    }
}

void Character::paintAuraLayer(DrawSurface& g, const std::string& imageName) {
    if (imageName.empty() || status == CharStatus::DeadLying || status == CharStatus::Invisible) return;
    const ImageRegionPtr strip = client.pictures->loadTiledImage(imageName);
    // A strip that has not come yet is skipped, and one without frames would make the remainder
    // below divide by zero.
    if (!strip || strip->frameCount < 1) return;
    strip->paintFrame(client.stepClock->stepCounter / 4 % strip->frameCount, x, y,
                      dir == 1 ? RegionTransform::none : RegionTransform::mirrored,
                      DrawAnchors::BOTTOM_HCENTER, g);
}

void Character::paintAttackMarkers(DrawSurface& g) {
    for (const AttackTarget& target : attackTargets) {
        if (!target.monster && !target.character) continue;
        // If a target has both a monster and a character, the monster gives the place.
        const int atX = target.monster ? target.monster->x : target.character->x;
        const int atY =
            target.monster ? target.monster->y - markerHeight(*target.monster) : target.character->y;
        client.smallImages->drawSmallImage(g, target.currentImageId(), atX, atY, RegionTransform::none,
                                           DrawAnchors::BOTTOM_HCENTER);
    }
    if (const StripFrame* marker = stripFrameAt(markerStrip.get(), markerFrame))
        paintStripFrame(client, g, *marker, x, y, 1);
}

void Character::paintTaskPointer(DrawSurface& g) {
    constexpr int farBelow = 150, nearX = 101, arrowWidth = 13, arrowHeight = 16;
    // A target coordinate of 0 counts as no target.
    if (bigSkill.on || taskTargetX == 0 || taskTargetY == 0 || status == CharStatus::DeadLying) return;
    if (client.stepClock->stepCounter % 10 < 5) return;
    // Within 100 sideways a hand points at the target itself, whatever the height. Farther off an
    // arrow beside him shows the way, and it points up or down only if the target is more than 150
    // above or below. From 100, 200 a target at 400, 300 gives an arrow to the right, at x 130.
    if (std::abs(x - taskTargetX) < nearX) {
        g.drawImage(client.hudImages->handCursorImage, taskTargetX - 30, taskTargetY - 55, 0);
        return;
    }
    const auto paintArrow = [&](int atX, int atY, int transform) {
        g.drawRegion(client.hudImages->taskArrowImage, 0, 0, arrowWidth, arrowHeight, transform, atX, atY,
                     DrawAnchors::CENTER);
    };
    if (std::abs(y - taskTargetY) <= farBelow) {
        const bool isLeft = taskTargetX < x;
        paintArrow(isLeft ? x - 30 : x + 30, y - 15,
                   isLeft ? RegionTransform::mirrored : RegionTransform::none);
    } else if (taskTargetY < y) {
        paintArrow(x, y - 75, RegionTransform::mirroredRot90);
    } else {
        paintArrow(x, y + 45, RegionTransform::rot90);
    }
}

bool Character::isOutsideViewX() const {
    const int cameraX = client.scene->camera.x;
    return x < cameraX || x > cameraX + client.scene->view.width;
}

bool Character::shouldPaint() const {
    const int cameraY = client.scene->camera.y;
    // The 30 below the view is for a character whose feet are already out of it while his body is
    // still seen.
    return y >= cameraY && y <= cameraY + client.scene->view.height + 30 && !isOutsideViewX() &&
           !teleportPending && !bound;
}

std::string Character::auraCardUnderImage(int cardId) {
    return isAmong(cardAuras, cardId) ? auraPicture(cardId, "_0") : "";
}

std::string Character::auraCardOverImage(int cardId) {
    // Card 11 has nothing over the body; the empty name makes paintAuraLayer skip that layer.
    return isAmong(cardAurasOverBody, cardId) ? auraPicture(cardId, "_1") : "";
}

void Character::setAuraCards(int cardId) {
    auraFrontImageName = auraCardUnderImage(cardId);
    auraBackImageName = auraCardOverImage(cardId);
}
