#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/hashtable.h"
#include "gfx/image_ptr.h"
#include "world/entities.h"

class ClientInstance;
class InfoPopup;
class ItemMap;
struct TaskRecord;
struct TimedEffect;

/// The player's HP and MP as the bars show them: they ease down to the real values.
struct StatusBars {
    std::int64_t shownHp = 0;
    std::int64_t shownMp = 0;
    bool hpHold = false;
    int hpHoldSteps = 0;
    bool mpHold = false;
    int mpHoldSteps = 0;
};

/// The built-in fight on the nearest monster.
struct AutoFight {
    bool allowed = false;  ///< by the server
    bool on = false;
    bool fled = false;  ///< left a zone once; rests until the next map
};

/// Fire that goes on by itself: at one monster after the other, or at one person until that fight is over.
struct RepeatedFire {
    bool isOn = false;
    CharacterPtr foe = nullptr;  ///< the person: one whom the player has chosen
};

/// The server is asked for what lies behind each kind by a request of its own.
enum class ExitKind { plain, alternative };

/// The next map, from the moment when the player asks for it. Until it is there he isn't heard of. A server
/// that only says no, or nothing at all, doesn't hold him for ever.
class NextMap {
public:
    void await() {  ///< he stands still
        state = State::awaited;
        steps = 0;
    }
    void freeHands() {  ///< it may come yet
        if (tiesHands()) state = State::possible;
    }
    void doubt(std::int64_t now) {  ///< the server has said something, which may have been a no
        freeHands();
        steps = patience;
        doubtedAt = now;
    }
    /// Until he has left the exit, which else would take him again, or wants to try once more.
    void refuse() { state = State::refused; }
    void forgetRefusal() {
        if (isRefused()) end();
    }
    void end() { state = State::none; }
    bool countStep() {  ///< false: nobody waits for ever
        return !isOwed() || ++steps <= patience;
    }
    std::int64_t doubtedMs(std::int64_t now) const { return steps < patience ? 0 : now - doubtedAt; }
    bool isAsked() const { return state != State::none; }
    bool isOwed() const { return isAsked() && !isRefused(); }
    bool tiesHands() const { return state == State::awaited; }
    bool isRefused() const { return state == State::refused; }

private:
    enum class State { none, awaited, possible, refused };
    static constexpr int patience = 500;
    State state = State::none;
    int steps = 0;
    std::int64_t doubtedAt = 0;
};

/// The local player, its two pets, and what all characters of the instance share.
class Players {
public:
    explicit Players(ClientInstance& instance) : client(instance) {}

    ClientInstance& client;

    CharacterPtr myCharacter, pet1Character, pet2Character;

    bool mapLoading = false;  ///< NPCs, tiles and layers aren't painted
    NextMap nextMap;
    bool focusLocked = false;  ///< the focus was chosen by hand
    bool keepFocus = false;    ///< from the list at the right edge: automatic focus leaves it alone
    std::vector<std::shared_ptr<TimedEffect>> playerEffects;  ///< status icons of the local player

    // replaced by the server
    std::vector<int> avatarHeadIds, avatarIds;  ///< parallel: head part, its avatar
    std::vector<std::vector<int>> animatedHeads{
        {542, 543}};  ///< heads that alternate, found by the first one

    Hashtable<std::string, std::string> bannerTable;  ///< player id -> "banner id,seconds"

    // NPC of template 50
    bool sequenceOn = false;
    int sequenceTicks = 0;

    // the own player's fight
    StatusBars bars;
    AutoFight autoFight;
    RepeatedFire repeatedFire;
    bool firedBySkillPress = false;
    int beanCount = 0;  ///< beans in the bag

    int moveReportCount = 0;
    std::int64_t moveReportStart = 0;
    std::int64_t serverTimeOffset = 0;  ///< own clock minus the server's, ms

    int tutorialHudState = 1;      ///< 1: info box and battle bar shown; -1 in the first tutorial steps
    bool mapButtonEnabled = true;  ///< while the own task's id is not negative
    struct TaskHints {
        bool hintTask2Seen = false, hintTask2Done = false;  ///< the world map was open in the second task
        bool hintTask3Seen = false;
    };
    TaskHints taskHints;             ///< what the character has been shown
    bool beanButtonsAllowed = true;  ///< the first task hides the bean tree's button

    struct MountImages {
        ImagePtr image10, image11, image20, image21, image22, image23, image30, image31;
        ImagePtr dragon, dragonWing;
    };
    MountImages mountImages;
    ImagePtr blinkImage, blinkImageRace1;
    ImageRegionPtr redEyeRegion;
    ImagePtr beanImage;
    FrameImagePtr bossFramesA, bossFramesB;

    void loadImages();
    const CharacterPtr& getMyCharacter();
    const CharacterPtr& getSecondCharacter();
    const CharacterPtr& getThirdCharacter();
    void resetMyCharacter();               ///< the next getMyCharacter makes a new one
    bool isInputLocked() const;            ///< by what happens to him, or by an open talk
    bool isPlayerBusy() const;             ///< by a skill of his own, or blinded
    void leaveLying(const ItemMap& item);  ///< he has thrown it away: only his tap picks it up
    bool isThrownAway(const ItemMap& item) const;
    void forgetThrownAway(const ItemMap& item);  ///< it is gone, and another one may get its number
    void onTaskStep(bool showText);
    void clearTask();
    void clearNpcTaskMarkers();
    void repeatFire();    ///< at what is in focus now
    void followFight();   ///< for a step
    void stopFighting();  ///< he goes elsewhere

    // player_reports.cpp: what the player does, told to the server
    void reportMove();  ///< when he isn't where he was last reported
    void askForNextMap(ExitKind kind);
    void awaitArrival();    ///< the server has taken him off the map
    void waitForNextMap();  ///< for a step
    void refuseNextMap();   ///< the server does
    /// This map: until he has arrived, nothing acts for him by itself.
    bool isLeaving() const;
    void sendAttack(const std::vector<MonsterPtr>& monsters, const std::vector<CharacterPtr>& characters,
                    int kind);
    void selectSkill(int templateId);
    void useItem(int kind, int where, int index, int templateId = -1);  ///< nothing while he lies dead

private:
    std::vector<std::pair<int, int>> thrownAway;  ///< ids on the map and of the template, newest last

    void offerControls(const TaskRecord& task);
    void sayAsGuide(const std::string& text);
};
