#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "gfx/image_ptr.h"
#include "ui/command_ptr.h"
#include "world/entities.h"
#include "world/focusable.h"
#include "world/people/blow.h"
#include "world/skills/holds.h"

class ChatHintBox;
class ClientInstance;
class Dart;
class DrawSurface;
class EffectState;
class PosedFigure;
class SkillObject;
struct ArrowShot;
struct ClassTemplate;
struct InfoRecordSmall;
struct PartTemplate;
struct PointRect;
struct SkillAnimation;
struct SkillAnimationFrame;
struct SkillFrameStrip;
struct TaskRecord;
struct TextNumRecord;

/// Whom a character fights. Two people agree on a duel or a practice fight.
namespace PkType {
inline constexpr int peaceful = 0, duel = 3, practice = 4, everyone = 5;
}

/// What `Character::status` holds.
namespace CharStatus {
inline constexpr int Stand = 1, Run = 2, Jump = 3, Fall = 4;
inline constexpr int DeadFly = 5;  ///< the body flies to where it will lie
inline constexpr int Waiting = 6;  ///< between two path steps of another character
inline constexpr int PathHop = 9, Fly = 10, SlowFall = 12;
inline constexpr int DeadLying = 14;
inline constexpr int Invisible = 15;  ///< neither painted nor focusable
inline constexpr int FlyTo = 16;
}  // namespace CharStatus

/// What the server is told of skills that are more than an attack.
namespace SkillPhase {
inline constexpr int flash = 0, recoveryOn = 1, recoverySecond = 2, recoveryOff = 3;
inline constexpr int chargeStarts = 4, transform = 6, chargeReleased = 8;
inline constexpr int ofSkill14 = 7, ofSkill19 = 9, ofSkill21 = 10;
}  // namespace SkillPhase

/// One target of an attack, from the hit until its strip has played once. It has a monster, a character or
/// none.
struct AttackTarget {
    MonsterPtr monster;
    CharacterPtr character;
    std::shared_ptr<const SkillFrameStrip> strip;
    int frameIndex = 0;
    bool applied = false;

    int currentImageId() const;
};

/// One blow for each; none for who isn't on the map.
std::vector<BlowPtr> expectBlows(const std::vector<CharacterPtr>& struck,
                                 const std::vector<std::int64_t>& losses);

/// In place of the id of who is hunted or duelled.
inline constexpr int nobodyId = -9999;

/// A person of the game world: the local player, its pets, other players, casters of skill effects; the base
/// of NPCs and of the boss.
class Character : public Focusable, public std::enable_shared_from_this<Character> {
public:
    explicit Character(ClientInstance& instance) : client(instance) {}

    ClientInstance& client;

    // identity and account
    int charId = 0;
    std::string name;
    int race = 0;    ///< 0..2
    int clanId = 0;  ///< -100 marks the boss
    std::shared_ptr<TextNumRecord> clan;
    int clanRole = 0;  ///< 0 leader, 1 deputy, 2 member
    std::shared_ptr<ClassTemplate> skillTree;
    std::int64_t power = 0;
    int topRank = 0;
    int avatarId = -1;
    int portraitId = 0;       ///< picture in talk popups
    int masterHintStage = 0;  ///< at 9 and 10 the class master carries a marker
    int petStatus = 0;
    int deathKind = 0;
    bool serverDead = false;
    bool listFlagA = false, listFlagB = false;  ///< as the server sends them
    bool hasDisciple = false, hasSecondDisciple = false;
    int counterH = 0, counterI = 0;  ///< as the server sends them

    // money
    std::int64_t gold = 0;
    std::int64_t gems = 0, bonusGems = 0;
    std::int64_t pendingGold = 0;  ///< won, not yet paid out
    std::string goldText, gemsText, bonusGemsText;
    int tokenItemCount = 0;

    // level
    int levelIndex = 0;
    std::int64_t levelPercent = 0;  ///< hundredths of a percent, 0..10000
    std::vector<std::string> levelNames;
    std::string levelTextFromServer;  ///< pets only

    // position and motion
    int x = 24, y = 24;  ///< world pixels, the feet
    int vx = 0, vy = 0;
    int dir = 1;  ///< -1 left, 1 right
    int status = CharStatus::Waiting;
    int stateTicks = 0;  ///< ticks of the current status
    int stateTargetX = 0, stateTargetY = 0;
    int statusTicks = 0;
    int speed = 4;      ///< pixels a tick when running
    int moveParam = 0;  ///< row where a flight began; landings above it don't count
    int hitWidth = 22;
    int height = 32;  ///< set by every paintParts; names and bubbles stand on it
    int probeHalfWidth = 11, probeHeight = 16;
    int frame = 0;        ///< row of `partFrames`
    int noMoveTicks = 0;  ///< hover pause before falling
    int climbTicks = 0;
    int bodyLift = 0;
    bool bobUp = false;
    int bobTicks = 0;
    int groundX = 0, groundY = 0;
    bool risingUp = false;  ///< rises until it is 240 px above the map's bottom
    /// Who has taken the character off its place. Each gives back only what it took, for two may hold it at
    /// once: a ship picks up whom a skill holds. The next map gives back everything.
    struct Away {
        bool inTransport = false;       ///< a vehicle carries it
        bool vanished = false;          ///< the server has sent it off
        bool paintAtEffectPos = false;  ///< a skill effect holds the body at effectPosX, effectPosY
        bool insideEffect = false;      ///< and hides it
        bool swallowed = false;         ///< inside the boss
    };
    Away away;
    bool inVehicle = false;      ///< leaves in one: removed only when it is gone
    bool moveLocked = false;     ///< the local player can turn, not walk
    bool pastIntroTasks = true;  ///< may fly, which costs KI
    bool footstepSound = true;
    bool active = true;
    int trailX = 0, trailY = 0, trailTicks = 0;  ///< after-image of a jump
    int lastSentX = 0, lastSentY = 0;

    // path
    std::deque<std::shared_ptr<PointRect>> moveQueue;
    int moveKind = 0;  ///< status at the first queued step
    bool pathFlag = false;
    /// On its way to the next step of the queue, or the local player to where he was sent.
    struct Walk {
        std::shared_ptr<PointRect> moveStep;  ///< none: it isn't
        CommandPtr arrivalCommand;
        struct Linger {
            int x = 0, y = 0, steps = 0;
            int ledOnX = -1, ledOnY = -1;  ///< where an arrival has last sent him on
        } linger;                          ///< since when the local player hasn't left this tile
    };
    Walk walk;

    struct PendingTeleport {
        int ticks = 0, x = 0, y = 0;
    };
    std::optional<PendingTeleport> pendingTeleport;  ///< a skill's jump, after ten ticks of flashing
    bool teleportPending = false;                    ///< the server's move, done by the next update
    int teleportX = 0, teleportY = 0, teleportKind = 0;

    // life and combat values
    std::int64_t hp = 0, hpMax = 0, mp = 0, mpMax = 0;
    std::int64_t hpShown = 0;  ///< follows `hp`, falling by halves
    int hpRegen = 0, mpRegen = 0;
    std::int64_t damage = 0;
    int armor = 0, critPercent = 0;
    int stamina = 0, staminaMax = 0;
    std::int64_t potential = 0, activity = 0;
    std::int64_t baseDamage = 0, baseHp = 0, baseMp = 0;
    int baseArmor = 0, baseCrit = 0;
    int hpPerPoint = 0, mpPerPoint = 0, damagePerPoint = 0, damageCostFactor = 0;
    std::vector<BlowPtr> blows;  ///< on their way to it
    BlowPtr thrownBlow;          ///< goes with the dart of the pose
    bool dieOnNextHit = false;   ///< the blow that kills is on its way
    struct PendingDeath {
        int x = 0, y = 0;
        std::int64_t due = 0;  ///< the first update from then on carries it out
    };
    std::optional<PendingDeath> pendingDeath;

    // percentages of the status panel, valid once extraStatsKnown
    bool extraStatsKnown = false;
    int damageReduction = 0, critDamage = 0, finalDamage = 0, damageReflect = 0, dodge = 0;
    int hpDrain = 0, kiDrain = 0;
    int reviveTimeCutPercent = 0, reviveTimeCutSeconds = 0;  ///< shorten a blinding
    bool reviveResist = false, freezeResist = false, invisible = false, teleport = false;

    // looks; the order is always head, body (torso), leg
    int headId = 0, bodyId = 0, legId = 0;
    int bagId = 0;  ///< -1 none
    int extraPart = 0;
    int savedHead = -1, savedBody = -1, savedLeg = -1, savedBag = -1;
    bool partsOverridden = false;  ///< transformed by the server
    bool hidden = false;           ///< neither painted nor focusable
    int sizePercent = 100;         ///< no size: KI that the info box shows for another player
    int flagId = 0;                ///< 0 and -1 none, 8 hostile to every flag
    int flagImageId = 0;
    int hatId = -1;  ///< also the id of a banner that the server shows
    struct HatPictures {
        int hatId = -1;
        ImageRegionPtr back, front, backFromSide, frontFromSide;
    };
    HatPictures hatPictures;
    std::string auraFrontImageName, auraBackImageName;
    std::shared_ptr<const PartTemplate> headRecord, bodyRecord, legRecord;
    int shownPose = 0;  ///< the last one whose pictures were all there
    int bodyTop = -32;  ///< from the feet on
    int bagFrame = 0;
    int headAnimTicks = 0;
    int eyeFrameIndex = 0;
    std::int64_t eyeFrameTime = 0;
    std::span<const int> eyeSeqCurrent = eyeSeqStart;

    // name plate and bars
    bool showNameFlag = true;
    bool nameColourCyan = false, nameColourOrange = false;
    int hpBarWidth = 24, hpBarFullWidth = 24;
    ImagePtr hpBarImage;
    int taskTargetX = 0, taskTargetY = 0;  ///< 0 none

    struct HeadMessage {
        std::string text;
        int kind = 0, param = 0, seconds = 0;
        std::int64_t start = 0, time = 0;
    };
    HeadMessage headMessage;  ///< the HUD's extra bar: caption, value, maximum, seconds left

    bool hasMount = false;  ///< flying costs no KI then
    struct Mount {
        int namedId = -1;  ///< 30000 + picture number, -1 none
        bool variant = false, dragon = false, monster = false;
        bool arriving = false, riding = false, leaving = false;
        int x = 0, y = 0, offsetX = 0, offsetY = 0;
        int startX = 0, moveTicks = 0, speed = 0;
        int transform = 0, style = 0, ownerId = 0;
        int seqIndex = 0, ticks = 0, frameIndex = 0, imageFrame = 0;
    };
    Mount mount;

    // skills
    std::vector<SkillPtr> skills, hotkeySkills;
    std::vector<SkillPtr> petSkills;
    SkillPtr selectedSkill;
    int selectedSkillId = 0;  ///< template id, chosen again when the skills arrive anew
    std::int64_t skillUseTime = 0;
    bool skillLocked = false;  ///< a skill has started: no move requests
    bool skillSent = false;    ///< one attack request a pose

    // running pose
    struct PoseLayer {
        std::shared_ptr<const SkillFrameStrip> strip;
        int frame = 0, dx = 0, dy = 0;
    };
    struct Posing {
        std::shared_ptr<const SkillAnimation> skillPose;      ///< asked for
        std::shared_ptr<const SkillAnimation> skillPoseNext;  ///< played: a variant of it
        int poseSide = 0;                                     ///< 0 ground frames, else air frames
        int poseTick = 0;
        bool poseBegun = false;  ///< its first frame has had its step
        PoseLayer poseFront, poseBack, poseGround;
    };
    Posing posing;
    int skillPoseIndex = 0;
    int poseState = 0;  ///< transformation form, 0 none
    std::shared_ptr<ArrowShot> arrow;
    std::shared_ptr<Dart> dart;
    std::vector<AttackTarget> attackTargets;
    std::vector<MonsterPtr> attackMonsters;  ///< from the server, for another character's attack
    std::vector<CharacterPtr> attackChars;

    // marker strip above the head (task marker of NPCs)
    int markerFrame = -1;
    std::shared_ptr<const SkillFrameStrip> markerStrip;

    // charged skills and recovery
    struct Charge {
        bool chargeOn = false, chargeBeamOn = false, beamOn = false, beamHold = false;
        int chargeTicks = 0;
        int specialTimeLeft = 0;  ///< ms
    };
    Charge charge;
    int chargePhase = 0;  ///< steps of a charge or a transformation
    bool recovering = false;
    std::int64_t specialStartTime = 0;  ///< of a charge or a recovery
    bool transformed = false;           ///< the transformation is being played

    struct BigSkill {
        bool on = false, flag = false;
        int kind = 0, templateId = 0, paramA = 0, paramB = 0;
        int phase = 0, step = 0;
        int duration = 0;  ///< as the message has it, not a length of time
        std::int64_t endTime = 0, phaseEnd = 0;
        std::vector<int> seqA, seqB, frames;
        std::shared_ptr<SkillObject> object;
    };
    BigSkill bigSkill;

    // Focus: mostly one of the four. Beside a monster, which goes first, there may be a thing that is picked
    // up in passing, or somebody who begins a duel: with whom is only told afterwards.
    MonsterPtr focusMonster;
    NpcPtr focusNpc;
    CharacterPtr focusChar;
    ItemMapPtr focusItem;
    std::vector<FocusablePtr> focusCandidates;
    int autoFocusDelay = 0;    ///< above 0 he has struck lately
    MonsterPtr attackMonster;  ///< the companion monster
    int attackMonsterTicks = 0;

    // fighting mode
    int pkType = 0;
    int duelCharId = nobodyId;
    int opponentId = nobodyId;  ///< asked for a fight, or agreed with, until both fight

    /// By other fighters, and whom it locks on itself.
    struct Holds {
        CharacterPtr lockOnChar = nullptr;
        MonsterPtr lockOnMonster = nullptr;
        HeldBy by;
        bool lockedOn = false;  ///< this character locks on another
        bool holdByEffect = false;
        EffectAnimationPtr holdEffect = nullptr;
    };
    Holds holds;
    EffectAnimationPtr holdEffectB;  ///< the banner that the server shows over it
    bool bound = false;              ///< fusion
    int boundTicks = 0;
    struct Blinding {
        bool eyesClosed = false;
        int eyesClosedTime = 0;  ///< seconds
        std::int64_t eyesClosedTickTime = 0;
    };
    Blinding blinding;
    int paintAtEffectTicks = 0, effectPosX = 0, effectPosY = 0;

    // effects
    struct LastingEffect {
        int kind;
        int amount;  ///< for each 780 ms
    };
    std::vector<LastingEffect> lastingEffects;
    std::vector<EffectAnimationPtr> charEffects;
    std::shared_ptr<EffectState> attachedEffect;  ///< picture that follows the character
    std::shared_ptr<ChatHintBox> chatBubble;
    bool periodicEffectFlag = false;
    int hurtTicks = 0, hitTicks = 0;
    bool hitReaction = false;

    // possessions
    std::vector<ItemPtr> bag, box, equipment;  ///< a slot may be empty

    // task and commands
    std::shared_ptr<TaskRecord> task;
    std::vector<std::shared_ptr<InfoRecordSmall>> taskItems;
    CommandPtr pendingCommand;  ///< the "Menu" button over a focused player

    bool isOwnSingleton = false;  ///< the camera follows; off while the view is dragged
    bool isLocalPlayer = false;

    int getX() const override { return x; }
    int getY() const override { return y; }
    int getWidth() const override { return 24; }
    int getHeight() const override { return 32; }
    void stopMoving() override {}
    bool isDead() const override { return false; }
    bool isHidden() const { return hidden || status == CharStatus::Invisible; }  ///< by the server
    virtual void update();
    virtual void paint(DrawSurface& g);

    // character.cpp: the record itself: level, parts, possessions, exits
    virtual void releaseLinks();  ///< entities that point at each other would keep each other alive
    void leaveMap();              ///< ends what was under way there: nobody on the next map could end it
    void updateLevelFromPower();
    std::string levelText();
    int getHeadAvatarId() const;
    int avatarIdForHead(int head) const;
    void setHeadMessage(const std::string& text, int kind, int param, int seconds);
    void sayChat(const std::string& text, int kind = 0);
    bool isBagFull() const;
    void sortBox();
    SkillPtr findOwnSkill(int templateId) const;
    MapWaypointPtr findMapExitHere() const;
    MapWaypointPtr findMapExitHereAlt() const;
    void setDefaultBodyLeg();
    void clearExtraPartForClass0();
    void setDefaultBody();
    void setDefaultLeg();
    bool useFirstType6Item();
    bool isOnPeacefulMap() const;
    void saveParts();
    void saveWornParts();                                     ///< all but the bag's
    void setParts(int head, int body, int leg, int bagPart);  ///< -1 keeps a part
    void restoreSavedParts();
    std::int64_t getTotalStatPair() const { return gems + bonusGems; }  ///< both kinds of gems
    bool hasCostumeItem(int templateId) const;
    bool isDown() const { return status == CharStatus::DeadFly || status == CharStatus::DeadLying; }
    bool needsRevival() const { return hp < 1 || isDown(); }
    /// Who sees nothing or takes another shape doesn't even talk.
    bool isHelpless() const { return needsRevival() || blinding.eyesClosed || transformed; }
    bool canAct() const;       ///< strike or use a skill
    bool isStillRecovering();  ///< for the automatic fights, which end it when nothing is left to regain
    bool isHeldByFoe() const { return holds.by.any(); }
    int groundSide() const { return isOnGround() ? 0 : 1; }  ///< of a pose that begins: 1 in the air
    bool inTransport() const { return away.inTransport; }
    bool vanished() const { return away.vanished || away.insideEffect; }  ///< not painted at all
    bool swallowed() const { return away.swallowed; }
    bool paintAtEffectPos() const { return away.paintAtEffectPos; }
    /// Its place is empty.
    bool isTakenAway() const { return vanished() || swallowed() || paintAtEffectPos(); }

    // character_update.cpp: the order of a tick, timers, effects, map exits
    bool isEvery(int steps) const;
    EffectAnimationPtr playEffect(int effectId, int atX, int atY, int layer, int loops, int playsALoop);
    void playStripOnSelf(int stripNumber, int loops);
    void endBlinding();
    void stayInView();        ///< except in an exit
    bool leaveThroughExit();  ///< true when the player stood in an exit
    void bobInAir();
    void aimCamera() const;
    bool isAtMapExit() const;
    bool isMeleePose() const;
    void playMotionSounds();
    void followAttackMonster();
    void performArrivalCommand();
    void updateCharEffects();
    void updateEyeFrames();
    void updateHeadAnimTicks();

    // character_motion.cpp: one step of each status, ground and wall probes
    bool isGroundAt(int atX, int atY) const;
    bool isOnGround() const { return isGroundAt(x, y); }
    bool isWallAhead(int atY) const;
    void breathe();
    void updateStand();
    void updateRun();
    void updateJump();
    void updateFall();
    void updateDeadFly();
    void updateFly();
    void updateSlowFall();
    void startFlyFromJump();
    void findGroundBelow();
    void checkLongFall();
    float runStepVolume() const;
    void spawnFootDust(int kind);
    void markSteppedTiles();

    // character_mount.cpp: the mount flies in, carries and leaves
    void updateMountRide();
    bool detectMount();
    void takeMount(int id);  ///< as items and messages name it
    void startMountArrival(int kind, int side, int riderRace);
    void updateMount();

    // character_path.cpp: steps sent by the server, the automatic walk
    void enqueueMove(int toX, int toY, int mode);  ///< mode 1 places the character at once
    void placeAt(int toX, int toY);
    void jumpTo(int toX, int toY);
    void setTrail(int atX, int atY, int ticks);
    void checkNameOverlap();
    void takeNextStep();
    void updateWaiting();
    void updatePathHop();
    void updateFlyTo();
    /// The local player walks there. What waited for the end of another way is forgotten.
    void setOut(int toX, int toY, CommandPtr onArrival = nullptr);
    void walkToMoveStep();

    // character_skill.cpp: using a skill, the running pose, targets and hits
    using PosePtr = std::shared_ptr<const SkillAnimation>;
    void useSkill(PosePtr pose, int side);
    void useSelectedSkill();
    void startSkillPose(PosePtr pose, int side);
    const std::vector<SkillAnimationFrame>* getSkillPoseFrames() const;
    bool isPosing() const;  ///< the running pose has a frame to show
    void stepSkillPose();
    void stepHitTargets();
    void buildAttackTargets();
    bool canAttackMonster(const Monster* monster) const;
    bool canAttackCharacter(const Character* target) const;
    bool isEnemyByFlag(const Character& other) const;
    bool isFightingPkMode() const { return pkType == PkType::duel || pkType == PkType::practice; }
    bool isSupportSkill() const;
    bool isSelfSkill() const;
    bool isSpecialSkill() const;
    int selectedTemplateId() const;  ///< -1 without a skill
    enum class KiCheck { byHand, automatic };
    std::int64_t kiNeededFor(const Skill& skill, KiCheck check) const;
    void lockOnCharacter(CharacterPtr target);
    void lockOnMonsterTarget(MonsterPtr target);
    void clearLockOn();
    void sendSkillAim(int templateId);

    // character_charge.cpp: skills that gather before they strike, transformation
    bool isChargeSkillActive() const;
    void startCharge(bool chargeUp);
    void startChargeSkillIfReady();
    void cancelChargeStates();

    // character_big_skill.cpp: skills of several phases
    void startBigSkill(int templateId, bool flag, int kind, int paramA, int facing, int duration, int paramB,
                       int extra);
    void startBigSkillPhase(int phase, int templateId, std::shared_ptr<SkillObject> target, int duration,
                            int param, int paramA, const std::vector<std::shared_ptr<SkillObject>>& objects,
                            int paramB, int extra);
    void updateBigSkill();
    CharacterPtr cloneCaster() const;

    // character_focus.cpp: choice of the target
    void dropFocus();
    void setFocus(const FocusablePtr& object);
    void cycleFocus();
    void stepAutoFocus();
    void keepFocusKind(int kind);  ///< 0 monster, 1 NPC, 2 character, 3 item
    void keepFoesInFocus();        ///< people and companions
    void clearNpcFocus();
    void focusNearestItem();
    bool isOnScreen() const;
    bool hasAttackableFocus() const;

    // character_state.cpp: damage, death, revival, holds
    void takeDamage(std::int64_t hpLoss, std::int64_t kiLoss, bool critical, bool shown);
    BlowPtr expectBlow(Blow blow);
    void landBlow(BlowPtr blow);         ///< unless it has landed
    void landBlows();                    ///< what the server says next of HP and KI contains them
    void takeToldHp(std::int64_t told);  ///< what the server says that is left
    void playHitReaction();
    void die(int targetX, int targetY);
    void scheduleDeath(int targetX, int targetY);
    void reviveFull();
    void getUp();
    void standOrFall();  ///< wherever something has let go of the character
    void startVanish();
    void endVanish();
    void clearHoldEffect();
    void scheduleTeleport(int toX, int toY, int kind);
    void startBindState(int kind);
    void endBindState();
    EffectAnimationPtr findCharEffect(int effectId) const;
    void addCharEffect(EffectAnimationPtr effect);
    void removeCharEffect(int mode, int effectId);  ///< mode -1 removes all

    // character_paint.cpp: the layers of one character, name, bars, shadow, pose
    void paintBody(DrawSurface& g);
    void paintShadow(DrawSurface& g);
    void paintSkillPoseEffects(DrawSurface& g);
    void paintHpBar(DrawSurface& g, int atX, int atY);
    void paintNamePlate(DrawSurface& g);
    void paintAuraLayer(DrawSurface& g, const std::string& imageName);
    void paintAttackMarkers(DrawSurface& g);
    void paintTaskPointer(DrawSurface& g);
    bool isOutsideViewX() const;
    bool shouldPaint() const;
    static std::string auraCardUnderImage(int cardId);  ///< empty: no layer
    static std::string auraCardOverImage(int cardId);
    void setAuraCards(int cardId);

    // character_paint_parts.cpp: head, body, leg, bag, hat, eyes, mount
    void paintParts(DrawSurface& g, int atX, int atY, int facing, int pose, bool withBag);
    void paintBag(DrawSurface& g, const std::vector<int>& images, int atX, int atY, int facing, bool animate);
    void paintHeadIcon(DrawSurface& g, int atX, int atY, int transform);
    void paintHeadIconAt(DrawSurface& g, int atX, int atY, bool mirrored);
    void paintHatBack(DrawSurface& g, const PosedFigure& figure, int pose, int atY);
    void paintHatFront(DrawSurface& g, const PosedFigure& figure, int pose, int atY);
    void paintRedEyes(DrawSurface& g, int headX, int headY, int transform, int anchor);
    void paintFlagIcon(DrawSurface& g);
    void paintMount(DrawSurface& g);
    void paintMountBack(DrawSurface& g);
    int resolveAnimatedHead(int partId) const;
    bool isAnimatedHead(int partId) const;
    void loadMonsterMountTemplate();
    bool isUnpacked(int pose) const;
    void paintOwnBag(DrawSurface& g, int atX, int atY, int facing, bool isShown);
    void paintLyingBody(DrawSurface& g, const PosedFigure& figure, int bodyY);
    void measureHead(const PosedFigure& figure);
    bool blinksNow(int pose) const;
    void paintHat(DrawSurface& g, const std::string& prefix, ImageRegionPtr& front, ImageRegionPtr& side,
                  const PosedFigure& figure, int pose, int atY);
    bool isMountShown() const;
    void paintNamedMount(DrawSurface& g, const char* layer);
    void paintMonsterMount(DrawSurface& g);
    void paintMountFrame(DrawSurface& g, const ImagePtr& sheet, int frameWidth, int frameHeight);

    // character_tables.cpp: pose and eye tables
    struct PartPlace {
        int frame, dx, dy;
    };
    enum PartSlot { slotHead, slotLeg, slotBody };
    static const std::array<std::array<PartPlace, 3>, 33> partFrames;  ///< head, leg, body of every pose
    static const std::array<std::array<int, 2>, 32> hatOffsets;
    static const std::array<int, 30> eyeSeqStart;
    static const std::array<int, 34> eyeSeqA;
    static const std::array<int, 23> eyeSeqB;
    static constexpr std::array<int, 8> mountFrameSeq{0, 0, 1, 1, 2, 2, 1, 1};
    static constexpr std::array<int, 15> mountFrameList{1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3, 2, 2, 2};
    static constexpr int mountIdBase = 30000, noMount = -1;
    static constexpr int redEyedHead = 934;  ///< it blinks

protected:
    virtual bool diesWithoutHp() const { return !isLocalPlayer && clanId != -100; }
    virtual void stepStatus();

private:
    // character.cpp
    MapWaypointPtr findExitHere(bool altKind) const;

    // character_update.cpp
    void countPoseTick();
    void landLostBlows();
    void stayAlive();
    void carryOutDeath();
    bool stepHeldBody();
    void stepCompanion();
    void stepShownHp();
    void stepHeadMessage();
    void stepBigSkill();
    void stepHoldEffects();
    void stepBannerEffect();
    void landTeleport();
    void stepBlinded();
    bool stepAttachments();
    void updateMenuButton();
    bool canOfferMenu() const;
    void stepLockOn();
    void regenerate();
    void applyLastingEffect(const LastingEffect& effect);
    bool stepOwnPlayer();
    void reportPlace() const;
    void stepMotion();
    void stepSkillJump();
    void stepRecovery();
    void stepRising();

    // character_motion.cpp
    int frontX() const;
    void stopAtWall();
    void stopAtWallInAir();
    bool isUnderCeiling() const;
    void halt();
    void waitForNextStep();
    void limitSpeedToStep();
    bool isHigherThanStep() const;
    bool isLowerThanStep() const;
    void raiseLandingDust();
    void endRecovery();
    void leadFirstPlayer();
    int formSpeed() const;
    void slowDown();
    void runOffEdge();
    void leaveTracks();
    void bumpHead();
    void reportFlight();
    void land();
    void poseOwnFlight();
    bool driftAlong();
    void hoverAlong();
    bool stepArcToTarget();

    // character_mount.cpp
    void advanceMonsterMountFrame(std::span<const int> list);
    void bringMount();
    void rideMount();
    void sendMountAway();
    void parkMount();

    // character_path.cpp
    bool leaveStep();
    void easeToStep(const PointRect& step);
    void startStep();
    bool isGettingOn();
    void endWalk();
    void walkOnGround(const PointRect& step);
    void flyToStep(const PointRect& step);

    // character_skill.cpp
    bool isSkillOfKind(int kind) const;
    bool canStartSkill();
    bool isCoolingDown();
    void payForSkill();
    PosePtr preparePose(const PosePtr& pose);
    void leapOntoTarget();
    void endSkillPose();
    bool isAttackDue() const;
    void launch(const SkillAnimationFrame& step);
    void launchDart(const SkillAnimationFrame& step, int kind);
    void turnToTarget();
    void attackFocus(const std::shared_ptr<const SkillFrameStrip>& hitStrip);
    void strike(const AttackTarget& target);

    // character_charge.cpp
    bool isChargeOverdue();
    void stepTransformation();
    bool isChargeComplete();
    void stepBeamHold();
    void showCharge();
    void releaseBeamHold(int side);
    void stepBeamRise();

    // character_big_skill.cpp
    void holdBigSkill();

    // character_focus.cpp
    bool isFocusInView() const;
    void chooseFocus();

    // character_state.cpp
    void showDamage(std::int64_t hpLoss, bool critical);

    // character_paint.cpp
    void paintLockOnLine(DrawSurface& g);
    void paintCharEffects(DrawSurface& g, int layer);
    void paintAfterimage(DrawSurface& g);
    void paintShadowyBody(DrawSurface& g);
    void takeNameColour();
    void paintName(DrawSurface& g, int lift, bool isFocused);
};
