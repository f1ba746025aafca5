/*
 * Answers three questions for the fighting tick: whom to strike, with which skill, and where to
 * walk. Target choice narrows from isListed to isTargetable to nearestTargetable, and
 * fallbackTarget names a monster to wait for when none can be struck. Skill choice compares
 * candidates two at a time through isSkillReady, which also changes the skill's own mark. walkTo
 * sends the player off and may first aim at high ground found column by column.
 */
#include <algorithm>
#include <cstdlib>

#include "automation/auto_kill_pick.h"
#include "automation/mass_kill_settings.h"
#include "host/client_instance.h"
#include "screens/world/world_screen.h"
#include "world/effects/timed_effect.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill.h"

namespace {

// A monster without a template counts as below, so the rules for strong ones in fallbackTarget
// pass it by. A template with exactly the given hp isn't below.
bool isBelow(std::int64_t hp, const Monster& monster) {
    const MonsterTemplate* kind = monster.getTemplate();
    return !kind || kind->hp < hp;
}

/// Its tenth death in a row: a super monster comes back in its place.
bool comesBackSuper(const MonsterPtr& monster) {
    return monster->autoSeenCount == MassKillSettings::deathsUntilSuper && monster->isDead();
}

}  // namespace

bool AutoKillPick::isTraining() const {
    constexpr int trainingEffect = 4387;
    return playerHasEffect(client, trainingEffect);
}

// An empty kill list stands for every kind; pets are refused even then.
bool AutoKillPick::isListed(const Monster& monster) const {
    const std::vector<int>& kinds = client.massKill->killList;
    return !monster.isPet && (kinds.empty() || std::ranges::count(kinds, monster.templateId));
}

// Both the dead state and hp are asked, so a monster with no hp left is refused even if it isn't
// marked dead. The training effect lifts the avoidance of monsters with a level other than 0.
bool AutoKillPick::isTargetable(const Monster& monster) const {
    const bool isAvoided = client.massKill->avoidSuperMonsters && monster.level != 0 && !isTraining();
    return !monster.isDead() && monster.hp >= 1 && !isAvoided && isListed(monster);
}

MonsterPtr AutoKillPick::nearestTargetable() const {
    const Character& player = *client.players->getMyCharacter();
    MonsterPtr nearest;
    std::int64_t least = 0;
    for (const MonsterPtr& monster : client.scene->monsters) {
        if (!isTargetable(*monster)) continue;
        const std::int64_t dx = monster->homeX - player.x, dy = monster->homeY - player.y;
        // Squares are enough to compare, so no root is taken: 30 across and 40 down give 2500. Of
        // two equally far monsters the earlier in the list stays.
        const std::int64_t distance = dx * dx + dy * dy;
        if (nearest && distance >= least) continue;
        nearest = monster;
        least = distance;
    }
    return nearest;
}

// Looks for the listed monster with the oldest autoSeenTime. With now at 9000 and times 5000, 4000
// and 6000, the bound falls to 5000, then 4000, and the second is returned. The result is null
// when no time lies before now.
MonsterPtr AutoKillPick::fallbackTarget() const {
    constexpr std::int64_t strongHp = 3000;
    const std::vector<MonsterPtr>& monsters = client.scene->monsters;
    const bool avoidsSuper = client.massKill->avoidSuperMonsters && !isTraining();
    const auto nextSuper = std::ranges::find_if(monsters, comesBackSuper);
    MonsterPtr longestGone;
    std::int64_t since = client.now();
    for (const MonsterPtr& monster : monsters) {
        if (!isListed(*monster)) continue;
        std::int64_t seen = monster->autoSeenTime;
        if (avoidsSuper && !isBelow(strongHp, *monster)) {
            if (monster->level == 0 && comesBackSuper(monster)) continue;
            // A strong monster that is super already is ranked by the time of the first one in the
            // scene that comes back super. Without such a one it is no candidate.
            if (monster->level != 0) {
                if (nextSuper == monsters.end()) continue;
                seen = (*nextSuper)->autoSeenTime;
            }
        }
        if (seen >= since) continue;
        longestGone = monster;
        since = seen;
    }
    return longestGone;
}

// Searches from the back of the scene's list, so the latest entry that may be attacked wins; null
// when there is none.
CharacterPtr AutoKillPick::lastAttackableCharacter() const {
    const Character& player = *client.players->getMyCharacter();
    const auto& others = client.scene->characters;
    const auto found = std::find_if(others.rbegin(), others.rend(), [&](const CharacterPtr& other) {
        return player.canAttackCharacter(other.get());
    });
    return found == others.rend() ? nullptr : *found;
}

// The result may be a skill that isn't ready, since the first candidate is taken unchecked.
// Callers have to ask isSkillReady again, as findReadySkill does.
SkillPtr AutoKillPick::chooseSkill() {
    constexpr int leftOut[] = {10, 11, 14, 23};
    SkillPtr best;
    const auto consider = [&](const SkillPtr& skill) {
        if (isBetterSkill(skill, best)) best = skill;
    };
    if (client.isPrimary() && !client.massKill->fastSkill) {
        const Character& player = *client.players->getMyCharacter();
        for (const int id : MassKillSettings::skillIds) consider(player.findOwnSkill(id));
        return best;
    }
    for (const SkillPtr& skill : client.world->skills.keySkills) {
        if (!skill || !skill->skillTemplate) continue;
        const SkillTemplate& kind = *skill->skillTemplate;
        const bool strikes = kind.isAttack() || kind.isForSelf();
        if (strikes && !std::ranges::count(leftOut, kind.templateId)) consider(skill);
    }
    return best;
}

// The order of the tests matters: null loses to everything, then an unready skill loses to a ready
// one, and only then do ids and cooldowns count. Between two ready skills a cooldown of 1000 beats
// one of 500, but a 9 replaces a 0 and a 17 a 2 whatever their cooldowns.
bool AutoKillPick::isBetterSkill(const SkillPtr& a, const SkillPtr& b) {
    if (!a) return false;
    if (!b) return true;
    if (!isSkillReady(a)) return false;
    if (!isSkillReady(b)) return true;
    const int idA = a->skillTemplate->templateId, idB = b->skillTemplate->templateId;
    return (idA == 9 && idB == 0) || (idA == 17 && idB == 2) || a->cooldownMs > b->cooldownMs;
}

// The mark holds a skill back, not the clock alone: an unmarked skill needs only enough ki. A
// skill marked at 1000 with a cooldown of 500 is free again once the time is past 1525.
bool AutoKillPick::isSkillReady(const SkillPtr& skill) {
    constexpr int marginMs = 25;
    if (client.now() - skill->lastUseTime > skill->cooldownMs + marginMs)
        skill->notReady = false;
    else if (skill->notReady)
        return false;
    const Character& player = *client.players->getMyCharacter();
    return player.mp >= player.kiNeededFor(*skill, Character::KiCheck::automatic);
}

void AutoKillPick::attackMonster(const MonsterPtr& monster) {
    constexpr int monstersFirst = 1;
    client.players->sendAttack({monster}, {}, monstersFirst);
}

// Both fields belong together: with an old lastUseTime, isSkillReady would clear the fresh mark at
// its next call.
void AutoKillPick::markSkillUsed(const SkillPtr& skill) {
    skill->notReady = true;
    skill->lastUseTime = client.now();
}

void AutoKillPick::walkTo(int x, int y) {
    const CharacterPtr player = client.players->getMyCharacter();
    GroundPoint goal{.x = x, .y = y};
    if (client.massKill->crossTerrain) {
        const GroundPoint top = highestGroundBetween(player->x, x);
        const bool isOnGround = player->status == CharStatus::Stand || player->status == CharStatus::Run;
        // Smaller y is higher up. For a target at 400 and a top at 300, a player standing at 360
        // makes for the top first; standing at 300 he goes straight to the target. In the air he
        // still makes for the top.
        if (top.y < y && !(isOnGround && top.y >= player->y)) goal = top;
    }
    player->setOut(goal.x, goal.y);
}

AutoKillPick::GroundPoint AutoKillPick::highestGroundBetween(int fromX, int toX) const {
    constexpr int tile = MapBackground::tileSize;
    GroundPoint highest{.x = -1, .y = client.map->mapHeightPx};
    const int step = toX < fromX ? tile : -tile;
    // Runs from the target back towards the player and stops before fromX. With equal x there is
    // no column to test, and the returned y is the map's height.
    for (int x = toX; toX < fromX ? x < fromX : x > fromX; x += step) {
        const int y = nearestGroundY(x);
        if (y < highest.y) highest = {.x = x, .y = y};
    }
    return highest;
}

// Picks the ground closest to the player's height, not the topmost: with the player at 300, ground
// at 240 and 336 gives 336. On a tie the upper one stays, as the scan runs downwards; -1 means
// that the column has no ground.
int AutoKillPick::nearestGroundY(int x) const {
    constexpr int tile = MapBackground::tileSize;
    const int playerY = client.players->getMyCharacter()->y;
    int nearest = -1;
    for (int y = tile; y < client.map->mapHeightPx; y += tile) {
        if (!client.map->tileHasAllFlags(x, y, TileFlag::Ground)) continue;
        if (nearest == -1 || std::abs(y - playerY) < std::abs(nearest - playerY)) nearest = y;
    }
    return nearest;
}
