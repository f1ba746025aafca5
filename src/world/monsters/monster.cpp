/*
 * Builds a monster from the server's record, connects it with its template's pictures and frame
 * tables, and keeps its HP bar in step with its hit points. Built-in tables are chosen at
 * construction and can be replaced later, once the server's own tables have arrived. The finders
 * at the end search the scene's list by the monster's actual class.
 */
#include "world/monsters/monster.h"

#include "base/percent.h"
#include "gfx/hud_images.h"
#include "host/client_instance.h"
#include "world/effects/frame_image.h"
#include "world/monsters/big_monster.h"
#include "world/monsters/effect_mob.h"
#include "world/monsters/monster_frame_set.h"
#include "world/monsters/monster_template.h"
#include "world/monsters/sprite_boss.h"
#include "world/scene.h"

namespace {

constexpr int effectMobTemplate = 70;  // its frames are effect data

template <class Kind>
std::shared_ptr<Kind> findMonsterOfKind(ClientInstance& client) {
    // The first match in list order wins; null means the scene has none of that kind.
    for (const MonsterPtr& monster : client.scene->monsters)
        if (const auto found = std::dynamic_pointer_cast<Kind>(monster)) return found;
    return nullptr;
}

}  // namespace

Monster::Monster(ClientInstance& instance, const MonsterSetup& setup) : client(instance) {
    monsterId = setup.monsterId;
    templateId = setup.templateId;
    kindByte = setup.kindByte;
    serverFlagA = setup.serverFlagA;
    rooted = setup.rooted;
    serverFlagC = setup.serverFlagC;
    frozen = setup.frozen;
    halted = setup.halted;
    state = setup.state;
    x = homeX = groundX = setup.x;
    y = homeY = groundY = setup.y;
    client.monsterTemplates->mapTemplateIds.insert(templateId);
    // For the excluded template neither the purge nor the load runs, so width and height are not
    // set here.
    if (templateId != effectMobTemplate) {
        client.monsterTemplates->purgeTemplateFrames();
        loadTemplateImage();
    }
    hp = setup.hp;
    hpMax = setup.hpMax;
    level = setup.level;
    refreshHpBar();
    // Needed because refreshHpBar raises the shown value only at full HP; a monster arriving at 40
    // percent would otherwise begin with a trail from 100.
    shownHpPercent = hpPercent;
    chooseFrameTables();
}

void Monster::chooseFrameTables() {
    switch (monsterFrameSet(templateId)) {
        // Keeps the tables that the member initialisers provide.
        case MonsterFrameSet::usual: break;
        case MonsterFrameSet::sixteen:
            walkFramesBig = {2, 2, 3, 3, 2, 2, 4, 4, 2, 2, 3, 3, 2, 2, 4, 4};
            walkFramesSmall = {2, 2, 3, 3, 2, 2, 4, 4};
            meleeFrames = {5, 6, 7, 8, 9, 10, 11, 12};
            rangedFrames = {5, 12, 13, 14};
            break;
        case MonsterFrameSet::slow:
            // Each walking frame fills four entries here, against two in the set above, so the
            // step lasts twice as long.
            walkFramesBig = {1, 1, 1, 1, 2, 2, 2, 2, 1, 1, 1, 1, 3, 3, 3, 3};
            walkFramesSmall = {1, 1, 2, 2, 1, 1, 3, 3};
            meleeFrames = {4, 4, 4, 5, 5, 5, 6, 6, 6, 6, 6};
            rangedFrames = {7, 7, 7, 8, 8, 8, 9, 9, 9, 9, 9};
            break;
        case MonsterFrameSet::six:
            standFrames = {0, 0, 0, 0, 0, 1, 1, 1, 1, 1, 2, 2, 2, 2, 2, 2, 2};
            // This set has no walking frames of its own and moves with the standing ones; both
            // kinds of attack share a table, too.
            walkFramesBig = walkFramesSmall = standFrames;
            meleeFrames = rangedFrames = {3, 3, 3, 3, 4, 4, 4, 4, 5, 5, 5, 5};
            break;
    }
}

void Monster::stopMoving() {
    if (state != MonsterState::Move) return;
    state = MonsterState::Stand;
    // Makes it stand for 50 ticks before it walks again.
    standHold = 50;
    // These double as counters for standing and attacking, so leftover speed would be misread in
    // the next state.
    vy = vx = ranged = 0;
}

void Monster::releaseLinks() {
    targetChar = lastAttacker = nullptr;
    blow = nullptr;
    targetMonster = nullptr;
}

MonsterTemplate* Monster::getTemplate() const {
    return client.monsterTemplates->find(templateId);
}

void Monster::loadTemplateImage() {
    MonsterTemplate* kind = getTemplate();
    if (!kind) return;
    if (isPet) client.monsterTemplates->mapTemplateIds.insert(templateId);
    // Frames are loaded once per template and shared by all monsters of it.
    if (!kind->frames) client.monsterTemplates->loadFrames(*kind);
    if (kind->frames->frames.empty()) return;  // the server's answer brings the size, too
    width = kind->frames->width;
    height = kind->frames->height;
}

bool Monster::usesServerFrames() const {
    constexpr int framesByTheServer = 2;
    const MonsterTemplate* kind = getTemplate();
    return kind && kind->frames && kind->frames->kind == framesByTheServer;
}

void Monster::applyServerFrameTables() {
    if (!frameTablesPending || !usesServerFrames()) return;
    const auto& all = client.monsterTemplates->monsterFrameTables;
    const auto found = all.find(templateId);
    // The order must match the server's rows: row 0 is standing, row 5 hurt.
    std::vector<int>* const tables[] = {&standFrames, &walkFramesBig, &walkFramesSmall,
                                        &meleeFrames, &rangedFrames,  &hurtFrames};
    // With no entry or fewer than six rows nothing is copied and the flag stays set, so a later
    // call can try again. Rows past the sixth are ignored.
    if (found == all.end() || found->second.size() < std::size(tables)) return;
    for (std::size_t i = 0; i < std::size(tables); ++i) *tables[i] = found->second[i];
    frameTablesPending = false;
}

bool Monster::isReady() const {
    const MonsterTemplate* kind = getTemplate();
    // A dying monster still counts as ready; only Gone is ruled out.
    return kind && kind->frames && state != MonsterState::Gone;
}

void Monster::refreshHpBar() {
    const HudImages& images = *client.hudImages;
    hpPercent = percentOf(hp, hpMax);
    // At 45 percent a bar 24 wide becomes 24 * 45 / 100 = 10 pixels and takes the yellow image.
    // Exactly 30 is already yellow and exactly 60 blue.
    hpBarWidth = hpBarFullWidth * hpPercent / 100;
    hpTrailStep = 0;
    // Below full HP the shown value is left behind on purpose, since it marks the end of the white
    // trail.
    if (hpPercent >= 100) shownHpPercent = hpPercent;
    hpBarImage = hpPercent < 30   ? images.imgMarkRed
                 : hpPercent < 60 ? images.imgMarkYellow
                                  : images.imgMarkBlue;
}

bool Monster::isBigMonster(const Monster* monster) {
    // Tests for the common base, so EffectMob counts as well as BigMonster; a null pointer gives
    // false.
    return dynamic_cast<const BigMonsterBase*>(monster) != nullptr;
}

std::shared_ptr<EffectMob> Monster::findEffectMob(ClientInstance& client) {
    return findMonsterOfKind<EffectMob>(client);
}

std::shared_ptr<SpriteBossA> Monster::findSpriteBossA(ClientInstance& client) {
    return findMonsterOfKind<SpriteBossA>(client);
}

std::shared_ptr<SpriteBossB> Monster::findSpriteBossB(ClientInstance& client) {
    return findMonsterOfKind<SpriteBossB>(client);
}

std::shared_ptr<BigMonster> Monster::getBigMonsterAt(ClientInstance& client, int index) {
    // Null also when the monster at that index is of another class.
    return std::dynamic_pointer_cast<BigMonster>(client.scene->getMonsterAt(index));
}
