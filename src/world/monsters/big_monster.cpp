/*
 * Drives a big monster whose animation comes from a frame table sent by the server. The
 * constructor sees to it that the table is asked for; until findFrameTable() has it, update()
 * moves only the speech bubble. Then each step finds the shadow's ground, runs the method for the
 * current state and finally keeps the body off walls. Orders to move or attack merely set the
 * goal, the state and frameCursor, which the following steps work through. standX and standY are
 * the goal that these methods share.
 */
#include "world/monsters/big_monster.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "base/math_util.h"
#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "world/effects/frame_image.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster_template.h"
#include "world/people/chat_hint_box.h"
#include "world/people/ground_shadow.h"
#include "world/scene.h"

namespace {

/// Rows of the server's frame table. Attack kind k plays row k + 1.
namespace FrameRow {
// Rows 15 and 16 hold one value per attack kind: kind 3 plays row 4 and finds its hit frame and
// effect at index 2.
constexpr int stand = 0, walk = 1, dying = 13, hitFrames = 15, hitEffects = 16;
}

}  // namespace

BigMonster::BigMonster(ClientInstance& instance, int id, int atX, int atY, int kind, std::int64_t hpNow,
                       std::int64_t hpFull)
    : BigMonsterBase(instance, id, atX, atY, kind, hpNow, hpFull) {
    // Has to come first, as bodyFrames() reads what the template holds.
    loadTemplateImage();
    // Without a file of its own the server is asked already; its answer brings the sequences, too.
    const FrameImagePtr frames = bodyFrames();
    const bool hasFile = frames && !frames->frames.empty();
    // Another monster of this kind in the scene means that the request has gone out; this one is
    // still being built and can't be in the list.
    const bool isAsked = std::ranges::any_of(
        client.scene->monsters, [this](const MonsterPtr& other) { return other->templateId == templateId; });
    if (hasFile && !isAsked && !client.monsterTemplates->monsterFrameTables.contains(templateId))
        client.requests->requestMonsterTemplate(templateId);
}

FrameImagePtr BigMonster::bodyFrames() const {
    const MonsterTemplate* kind = getTemplate();
    return kind ? kind->frames : nullptr;
}

void BigMonster::bigMonsterMoveTo(int toX, int toY) {
    constexpr int keepsHeight = -1, tooFarToWalk = 101;
    // Measured before the goal changes, so the distance is to the previous one: at 100 with an old
    // goal of 250 on the same height it is 150, and he jumps.
    const bool jumps = toY != keepsHeight && MathUtil::distance(x, y, standX, standY) >= tooFarToWalk;
    standX = toX;
    if (toY != keepsHeight) standY = toY;
    state = jumps ? MonsterState::Stand : MonsterState::Move;
    if (!jumps) return;
    x = toX;
    // With lastY equal to y, keepOffWalls() sees no change of height and doesn't push the body
    // aside.
    y = lastY = toY;  // no climb
}

void BigMonster::bigMonsterAttack(std::vector<CharacterPtr> targets, const std::vector<std::int64_t>& damages,
                                  int kind, int facing) {
    startAttack(std::move(targets), damages, kind);
    frameCursor = -1;  // from its first frame on, or the hit could be skipped
    dir = facing;
    state = MonsterState::Attack;
    easeToward(standX, standY);
}

void BigMonster::startDying() {
    BigMonsterBase::startDying();
    frameCursor = -1;
}

void BigMonster::comeBack() {
    BigMonsterBase::comeBack();
    lastY = y;  // no climb
}

void BigMonster::showMonsterChat(const std::string& text) {
    // Made with the first line spoken; update() and paint() therefore test for null.
    if (!speechBubble) speechBubble = std::make_shared<ChatHintBox>(client);
    speechBubble->addChatLine(text, chatLine::atOnce);
}

std::span<const int> BigMonster::sequence(int row) const {
    // An unknown row gives an empty span, which callers must allow for. The span only views
    // frameTable and mustn't outlive a change to it.
    if (row < 0 || row >= std::ssize(frameTable)) return {};
    return frameTable[static_cast<std::size_t>(row)];
}

bool BigMonster::findFrameTable() {
    const FrameImagePtr frames = bodyFrames();
    if (!frames) return false;
    // Once the table is there, the size and the lookup are not taken again.
    if (!frameTable.empty()) return true;
    width = frames->width;
    height = frames->height;
    const auto& tables = client.monsterTemplates->monsterFrameTables;
    const auto found = tables.find(templateId);
    if (found != tables.end()) frameTable = found->second;
    return !frameTable.empty();
}

void BigMonster::update() {
    if (speechBubble) speechBubble->updateChatHintBox();
    // Past this line the template and its frames exist, which updateWalk() relies on when it reads
    // the speed.
    if (!findFrameTable() || state == MonsterState::Gone) return;
    findShadowGround();
    if (state == MonsterState::Dying) {
        updateDyingSequence();
    } else if (state == MonsterState::Stand) {
        advanceFrame(sequence(FrameRow::stand));
        easeToward(standX, standY);
    } else if (state == MonsterState::Attack) {
        updateAttackSequence();
    } else if (state == MonsterState::Move) {
        updateWalk();
    } else if (state == MonsterState::FallIn) {
        fallIn();
    } else if (state == MonsterState::Injured) {
        Monster::update();
    }
    // Comes after the state's own movement, so that it corrects the position reached in this step.
    if (!hidden && !heldBySkill && !stillImageOn) keepOffWalls();
}

void BigMonster::findShadowGround() {
    constexpr int mostSteps = 30;
    const MapBackground& map = *client.map;
    shadowX = x;
    shadowY = y;
    if (map.tileHasAllFlags(x, y, TileFlag::Ground)) return;
    for (int step = 0; step < mostSteps; ++step) {
        // Goes down tile by tile and snaps to the tile it hits. If 30 tiles bring no ground, the
        // shadow stays at the last depth tried.
        shadowY += MapBackground::tileSize;
        if (!map.tileHasAllFlags(shadowX, shadowY, TileFlag::Ground)) continue;
        shadowY = MapBackground::snapYToTile(shadowY);
        return;
    }
}

/// Plays once and stays at its last frame.
void BigMonster::updateDyingSequence() {
    const std::span<const int> frames = sequence(FrameRow::dying);
    // Without frames the upper bound below would be -1, less than the lower one, which std::clamp
    // doesn't allow.
    if (!frames.empty()) {
        frameCursor = std::clamp(frameCursor + 1, 0, static_cast<int>(frames.size()) - 1);
        frame = frames[static_cast<std::size_t>(frameCursor)];
    }
    easeToward(standX, standY);
}

void BigMonster::updateAttackSequence() {
    const std::span<const int> frames = sequence(attackKind + 1);
    // Tested before the frame moves on: with 4 frames the state changes when the cursor stands at
    // 3. An empty row ends the attack at once.
    if (frameCursor + 1 >= std::ssize(frames)) state = MonsterState::Stand;
    advanceFrame(frames);
    const auto ofThisAttack = [&](int row) {
        const std::span<const int> values = sequence(row);
        const int place = attackKind - 1;
        // -1 stands for no entry, as when the row is too short for this kind.
        return place >= 0 && place < std::ssize(values) ? values[static_cast<std::size_t>(place)] : -1;
    };
    if (frameCursor != ofThisAttack(FrameRow::hitFrames)) return;
    hitTargets(ofThisAttack(FrameRow::hitEffects));
    attackTargets.clear();  // the attack ends on its first frame again
}

void BigMonster::updateWalk() {
    advanceFrame(sequence(FrameRow::walk));
    const int gap = std::abs(x - standX);
    // Never steps past the goal: a gap of 10 at speed 4 is walked as 4, 4 and 2. A speed of 0
    // still moves by 1.
    const int step = std::min(gap, std::max(1, getTemplate()->speed));
    x += x < standX ? step : -step;
    // The height is taken over at once, not walked; keepOffWalls() notices the change.
    y = standY;
    if (x != standX) dir = facingFrom(x, standX);
    if (std::abs(x - standX) > 1) return;
    x = standX;
    state = MonsterState::Stand;
}

void BigMonster::paint(DrawSurface& g) {
    const FrameImagePtr frames = bodyFrames();
    if (!frames || hidden) return;
    // Held, it is drawn at the held place without shadow, bar or speech.
    if (heldBySkill) return paintFigure(g, frames.get(), frame, heldX, heldY, 0);
    if (showShadow) {
        if (hasGroundEdges(client.map->mapId)) clipToGround(client, g, shadowX, shadowY);
        paintBigShadow(g, shadowY - 5);
    }
    paintBody(g);
    if (hp < 1) return;
    // The bar is twice as wide as its image, and the trail is measured against that full length.
    if (hpBarImage) paintDoubleHpBar(g, followWithTrail(2 * hpBarImage->getWidth(), bigTrailStep));
    if (speechBubble) speechBubble->paintChatHintBox(g, x, y - height - 5, dir);
}

/// Its body is wider than the point that it stands on: it is put beside the wall, and aside when it climbs.
void BigMonster::keepOffWalls() {
    constexpr int halfBody = 33;
    // -1 means that no height is known yet, so the first step doesn't count as a climb or a fall.
    if (lastY == -1) lastY = y;
    if (client.map->tileHasAllFlags(x + halfBody, y, TileFlag::BlockRight)) {
        blockTileX = MapBackground::snapXToTile(x + halfBody);
        blockEdgeX = blockTileX - halfBody;
    }
    // The wall found last stays in force: with a tile edge at 240 the body stops at 207, and an x
    // from 208 to 239 is put back there.
    if (blockTileX != -1 && blockEdgeX < x && x < blockTileX) x = blockEdgeX;
    // y grows downwards, so going from 300 up to 276 shifts the body 33 to the right, and coming
    // down shifts it 33 to the left.
    if (y != lastY) x += y < lastY ? halfBody : -halfBody;
    lastY = y;
}
