#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "gfx/image_ptr.h"
#include "world/entities.h"
#include "world/focusable.h"
#include "world/people/blow.h"
#include "world/skills/holds.h"

class BigMonster;
class ClientInstance;
class DrawSurface;
class EffectMob;
class SpriteBossA;
class SpriteBossB;
struct MonsterTemplate;

/// What `Monster::state` holds.
namespace MonsterState {
inline constexpr int Gone = 0, Dying = 1, Stand = 2, Attack = 3, Rest = 4, Move = 5, FallIn = 6, Injured = 7;
}

/// What the server says of a monster when a map is loaded.
struct MonsterSetup {
    int monsterId = 0;
    bool serverFlagA = false, rooted = false, serverFlagC = false, frozen = false, halted = false;
    int templateId = 0;
    int kindByte = 0;
    std::int64_t hp = 0, hpMax = 0;
    int x = 0, y = 0;
    int state = 0;
    int level = 0;
};

/// One monster of the map: the server decides whom it attacks and how hard, it plays the motion.
class Monster : public Focusable, public std::enable_shared_from_this<Monster> {
public:
    explicit Monster(ClientInstance& instance) : client(instance) {}
    Monster(ClientInstance& instance, const MonsterSetup& setup);

    ClientInstance& client;

    int monsterId = 0;  ///< its place in the map's list, as the server counts
    int templateId = 0;
    int kindByte = 0;
    int level = 0;       ///< above 0 its projectiles are strong ones
    bool isPet = false;  ///< belongs to a character
    std::int64_t hp = 0, hpMax = 0;

    int x = 0, y = 0;           ///< world pixels, the feet
    int homeX = 0, homeY = 0;   ///< spawn point, centre of its roaming
    int width = 0, height = 0;  ///< of the template's first frame
    int dir = 1;                ///< 1 right, -1 left
    int vdir = 1;               ///< 1 down, -1 up
    int state = MonsterState::Gone;
    int vy = 0;      ///< also counts the ticks of standing and marks a delivered hit
    int vx = 0;      ///< also counts the frames of an attack
    int ranged = 0;  ///< attack: 1 fires an arrow; dying: ticks left after the first landing
    int injuredTimer = 0;
    int standHold = 0;       ///< ticks to stand before walking
    bool knockAway = false;  ///< killed by a hit, thrown away when it next moves
    bool deathDone = false;

    // attack
    CharacterPtr targetChar;
    MonsterPtr targetMonster;
    std::int64_t hitDamage = 0;
    int hitDamage2 = 0;
    BlowPtr blow;            ///< at `targetChar`
    bool hitPending = true;  ///< the hit of the current attack is not delivered yet
    CharacterPtr lastAttacker;

    // held still, by the server or by skills
    bool serverFlagA = false, serverFlagC = false;
    bool rooted = false;  ///< doesn't walk, doesn't close in vertically
    bool frozen = false;  ///< doesn't move at all
    bool halted = false;  ///< doesn't walk
    HeldBy heldBy;
    bool timedHold = false;
    int holdSeconds = 0;
    std::int64_t holdTick = 0, holdStart = 0;
    bool heldBySkill = false;  ///< a skill effect moves it and has it drawn at heldX, heldY
    int heldX = 0, heldY = 0;
    bool bobUp = false;
    int bobStep = 0, bobOffset = 0;

    // looks
    bool hidden = false;
    bool stillImageOn = false;  ///< a small image in place of the template's frames
    int stillImageId = 0;
    int groundX = 0, groundY = 0;  ///< where the shadow lies
    bool snapToGround = true;
    int tableIndex = 0, curFrame = 0;
    std::vector<int> standFrames{0, 0, 0, 0, 0, 0, 0, 0, 1, 1, 1, 1};
    std::vector<int> walkFramesBig{1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3, 2, 2, 2};  ///< 31 px wide or more
    std::vector<int> walkFramesSmall{1, 1, 2, 2, 3, 3, 2};
    std::vector<int> meleeFrames{4, 5, 6};
    std::vector<int> rangedFrames{7, 8, 9};
    std::vector<int> hurtFrames{0};
    bool frameTablesPending = true;  ///< the server's tables for the template are not applied yet

    // HP bar
    int hpBarWidth = 24, hpBarFullWidth = 24;
    int hpPercent = 100;
    int shownHpPercent = 100;  ///< end of the white trail
    int hpTrailStep = 0;
    ImagePtr hpBarImage;

    // time-based roaming of two templates
    std::int64_t roamLastTick = 0, roamFrameTick = 0;
    std::int64_t roamRemainder = 0;

    bool hintTarget = false;        ///< the task hint points at it
    std::int64_t autoSeenTime = 0;  ///< kept by the automation
    int autoSeenCount = 0;

    int getX() const override { return x; }
    int getY() const override { return y; }
    int getWidth() const override { return width; }
    int getHeight() const override { return height; }
    void stopMoving() override;
    bool isDead() const override { return state < MonsterState::Stand; }
    virtual void setStillImage(int id) {
        stillImageOn = true;
        stillImageId = id;
    }
    virtual void clearStillImage() { stillImageOn = false; }
    virtual void update();
    virtual void paint(DrawSurface& g);
    virtual void setInjured();

    // monster.cpp: template, frames, HP, finders
    virtual void releaseLinks();  ///< entities that point at each other would keep each other alive
    void loadTemplateImage();
    MonsterTemplate* getTemplate() const;
    bool usesServerFrames() const;
    void applyServerFrameTables();
    bool isReady() const;
    void refreshHpBar();
    void releaseAllHolds() { heldBy.reset(), timedHold = false; }
    static bool isBigMonster(const Monster* monster);
    static std::shared_ptr<EffectMob> findEffectMob(ClientInstance& client);
    static std::shared_ptr<SpriteBossA> findSpriteBossA(ClientInstance& client);
    static std::shared_ptr<SpriteBossB> findSpriteBossB(ClientInstance& client);
    static std::shared_ptr<BigMonster> getBigMonsterAt(ClientInstance& client, int index);

    // monster_update.cpp: states, roaming, hits, death
    void attackCharacter(CharacterPtr target);
    void attackMonster(MonsterPtr target);
    virtual void startDying();
    virtual void comeBack();  ///< to its home
    void nextFrame(const std::vector<int>& table);
    void findGround();
    void updateDying();
    void updateStand();
    void updateAttack();
    void updateMove();
    void roamByTime(int range, std::int64_t now);
    void updateInjured();
    void fireBeamAnswers();
    bool isHeld() const { return heldBy.any() || timedHold; }

    // monster_paint.cpp: shadow, body, HP bar
    bool isVisibleInView() const;
    void paintShadow(DrawSurface& g);

protected:
    void fallIn();
    /// The still image, or a frame; the still image is lifted by so much.
    void paintFigure(DrawSurface& g, const FrameImage* frames, int shownFrame, int atX, int atY,
                     int stillLift);
    int followWithTrail(int barWidth, int& trailStep);  ///< length of the white trail

private:
    // monster.cpp
    void chooseFrameTables();

    // monster_update.cpp
    void updateHolds();
    void deliverPendingHit();
    void deliverHit();
    void shootAtTarget();
    void bob();
    void walk(const MonsterTemplate& kind);
    void keepClearOfPlayer(int range);
    void fly(const MonsterTemplate& kind);
    void flyAndLand(const MonsterTemplate& kind);
    void turnAtHome(int range);
    void stepWalkFrame() { nextFrame(width < 31 ? walkFramesSmall : walkFramesBig); }
    bool playHurtTable();  ///< false for a template that has a pair of hurt frames instead
    void startFall(int speedX, int speedY);
    void turnToAttack(int targetX, int targetY);
    void leaveAfterDeath();
    void showFrameByTick(const std::vector<int>& table);

    // monster_paint.cpp
    void paintFocusHpBar(DrawSurface& g);
};
