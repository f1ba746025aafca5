/*
 * Shared behaviour of the large monsters: the server's orders fill the target and blow lists, and
 * subclasses pick a frame sequence on each update and call the helpers here to move, animate,
 * strike and draw. startAttack pairs each target with a blow at the same index, and hitTargets or
 * shootAtTargets later consume those pairs at a chosen frame. Painting takes its picture from
 * bodyFrames, which each concrete kind supplies, so a kind whose frames are not loaded draws
 * nothing through paintBoss.
 */
#include "world/monsters/big_monster_base.h"

#include <algorithm>
#include <string>
#include <utility>

#include "base/math_util.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/moved_origin.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/frame_image.h"
#include "world/map/backdrop.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/ground_shadow.h"

BigMonsterBase::BigMonsterBase(ClientInstance& instance, int id, int atX, int atY, int kind,
                               std::int64_t hpNow, std::int64_t hpFull)
    : Monster(instance) {
    // With atX 100, the position, home, stand point and shadow all start at 120.
    constexpr int besideItsRecord = 20;
    monsterId = id;
    templateId = kind;
    hp = hpNow;
    hpMax = hpFull;
    x = homeX = standX = shadowX = atX + besideItsRecord;
    y = homeY = standY = atY;
    // The full width must be set before refreshHpBar, which scales the bar from it and from hp and
    // hpMax.
    hpBarWidth = hpBarFullWidth = 100;
    refreshHpBar();
    state = MonsterState::Stand;
    client.monsterTemplates->mapTemplateIds.insert(templateId);
}

void BigMonsterBase::releaseLinks() {
    Monster::releaseLinks();
    // Both lists are emptied together, because they are read by the same index.
    attackTargets.clear();
    attackBlows.clear();
}

void BigMonsterBase::stopMoving() {
    if (state != MonsterState::Move) return;
    state = MonsterState::Stand;
    vx = vy = ranged = 0;
}

/// It doesn't roam there: it stands until the server has an order for it.
void BigMonsterBase::comeBack() {
    // The base call runs first, so that the state set here wins and the stand point copies the
    // position it leaves.
    Monster::comeBack();
    state = MonsterState::Stand;
    standX = x;
    standY = y;
}

// The slot keeps its frames between calls and reloads only for another id or a missing image. When
// the data can't be read the image is not set here, so a later call tries again and asks the
// server again.
void BigMonsterBase::loadEffectFrames(int effectId, FrameImagePtr& place) {
    const bool isLoaded = place && place->image && place->id == effectId;  // by the last one: it takes long
    if (!isLoaded) {
        const std::string folder = "/effectdata/" + std::to_string(effectId);
        place = std::make_shared<FrameImage>(client);
        if (place->loadFramesA("/x" + std::to_string(client.surface->zoom) + folder + "/data"))
            place->image = client.pictures->loadScaledImage(folder + "/img.png");
        else
            client.requests->requestMonsterTemplate(templateId);
        place->id = effectId;
    }
    width = place->width;
    height = place->height;
}

void BigMonsterBase::advanceFrame(std::span<const int> sequence) {
    if (sequence.empty()) return;
    // The cursor moves before it is read, so an attack that resets it to 0 shows entry 1 first. In
    // a sequence of 12, cursor 11 becomes 12 and wraps to 0.
    if (++frameCursor < 0 || frameCursor >= std::ssize(sequence)) frameCursor = 0;
    frame = sequence[static_cast<std::size_t>(frameCursor)];
}

// Integer division drops the remainder: a gap of 100 shrinks by 25, then by 18, and a gap under 4
// no longer closes.
void BigMonsterBase::easeToward(int toX, int toY) {
    x += (toX - x) / 4;
    y += (toY - y) / 4;
}

void BigMonsterBase::faceFirstTarget() {
    if (const CharacterPtr target = firstTarget()) dir = facingFrom(x, target->x);
}

void BigMonsterBase::startAttack(std::vector<CharacterPtr> targets, const std::vector<std::int64_t>& damages,
                                 int kind) {
    attackTargets = std::move(targets);
    // Read from the member, since the parameter has just been moved from.
    attackBlows = expectBlows(attackTargets, damages);
    attackKind = kind;
}

void BigMonsterBase::hitTargets(int effectId) {
    for (std::size_t i = 0; i < attackTargets.size(); ++i) {
        const CharacterPtr target = attackTargets[i];
        if (!target) continue;
        // Indexing the blows by target relies on startAttack having filled both lists.
        target->landBlow(attackBlows[i]);
        if (effectId != 0) client.drawableEffects->spawnAt(effectId, target->x, target->y, 1);
    }
}

void BigMonsterBase::shootAtTargets(int fromY) {
    constexpr int reach = 45, projectile = 24;
    for (std::size_t i = 0; i < attackTargets.size(); ++i)
        if (attackTargets[i])
            client.drawableEffects->spawnFlyingEffect(x + (dir == 1 ? reach : -reach), fromY,
                                                      std::exchange(attackBlows[i], nullptr),
                                                      attackTargets[i], projectile);
}

/// Now and then, somewhere between the two heights.
void BigMonsterBase::smoke(int halfWidth, int fromY, int toY) {
    constexpr int smokeStrip = 167;
    if (client.stepClock->stepCounter % 5 != 0) return;
    const int smokeX = client.math->randomRange(x - halfWidth, x + halfWidth);
    client.drawableEffects->spawnAt(smokeStrip, smokeX, client.math->randomRange(fromY, toY), 1);
}

void BigMonsterBase::paintBody(DrawSurface& g) {
    const MovedOrigin lowered(g, 0, client.backdrop->groundOffset);
    paintFigure(g, bodyFrames().get(), frame, x, y, 9);
}

void BigMonsterBase::paintBigShadow(DrawSurface& g, int atY) {
    g.drawImage(client.monsterTemplates->bigShadowImage, shadowX, atY, DrawAnchors::CENTER);
    clipToView(client, g);
}

void BigMonsterBase::paintDoubleHpBar(DrawSurface& g, int trailLength) {
    if (!hpBarImage) return;
    const int half = hpBarImage->getWidth(), barHeight = hpBarImage->getHeight();
    // The two halves form one bar: with an image 50 wide and 70 percent, fill is 70, so the left
    // half shows 50 and the right one 20. The percentage is capped at 100 to stay within the
    // image.
    const int fill = 2 * half * std::min(hpPercent, 100) / 100, top = y - height - 5;
    for (const int left : {x - half, x})
        g.drawImage(client.hudImages->imgMarkGrey, left, top, DrawAnchors::TOP_LEFT);
    g.setColor(0xFFFFFF);
    g.fillRect(x - half, top, trailLength, 2);
    const auto paintHalf = [&](int left, int shown) {
        g.drawRegion(hpBarImage, 0, 0, shown, barHeight, RegionTransform::none, left, top,
                     DrawAnchors::TOP_LEFT);
    };
    paintHalf(x - half, std::min(half, fill));
    if (fill > half) paintHalf(x, fill - half);
}

void BigMonsterBase::paintBoss(DrawSurface& g) {
    const FrameImagePtr frames = bodyFrames();
    if (!frames || hidden) return;
    // While a skill holds it, only the body is drawn, at the held position, without shadow or HP
    // bar.
    if (heldBySkill) return paintFigure(g, frames.get(), frame, heldX, heldY, 0);
    // The shadow uses homeY rather than y, so it stays on the ground while the body is in the air.
    if (showShadow && state != MonsterState::Gone) paintBigShadow(g, homeY);
    paintBody(g);
    paintDoubleHpBar(g, 0);
}
