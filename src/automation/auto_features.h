#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "requests/request_sender.h"
#include "world/data/item_auto.h"
#include "world/entities.h"

class ClientInstance;

/// What the crystalliser is doing, as the HUD names it.
enum class CrystalliseState { offMap = 0, crystallising = 1, targetReached = 2, sellingGold = 3 };

/// Switches, limits and work in progress of the automatic features. Nothing is reset on a map change.
class AutoFeatures {
public:
    /// The crystalliser works in steps with pauses of its own.
    struct CrystalliseJob {
        enum class Phase { pass, waitForMenu, sellGold };
        Phase phase = Phase::pass;
        std::int64_t resumeAt = 0;
    };

    explicit AutoFeatures(ClientInstance& instance) : client(instance) {}

    // auto_features.cpp: fight, focus, beans, revive, items and chats
    void autoAttackStep();
    void attackFocusedCharacter();
    void focusBoss(bool next);  ///< next also leaves a boss that is focused now
    bool isBoss(const CharacterPtr& character) const;
    void beanStep();
    bool isWeak() const;       ///< below the player's own limits
    void eatBeanWithNotice();  ///< that none is left is said once
    void petBeanStep();
    void reviveStep();
    void autoItemStep();
    bool giveUpItem();  ///< the one that was used last
    void stopUsingItems();
    void restartUsingItems() { autoItemReadyAt = 0, itemRests.clear(); }
    void toggleAutoItem(const ItemPtr& item, bool add);
    void autoChatStep();
    void worldChatStep();
    void setBeanThreshold(const std::string& text, bool isMp);
    void setBeanInterval(const std::string& text);
    void autoBuyStep();  ///< the same item many times
    void stopBuying();

    // crystallise.cpp: raises the stars of an item
    void startCrystallise() { crystalliseJob = {}; }  ///< the first pass comes at once
    void crystalliseStep();
    bool canCrystallise() const;  ///< at its place, with an item in the upgrade list and stars wanted
    void stopCrystallising();
    void chooseForStars(const ItemPtr& item);  ///< none: nothing lies there to be raised

    // lucky_wheel.cpp: spins the wheel and empties its chest
    void luckyWheelStep();
    void wheelMenuStepRun();
    void chestFullStep();
    int findWheelOption() const;
    void stopLuckyWheel();
    static constexpr int luckyWheelMap = 45;

    // stat_raise.cpp: raises a stat to a chosen value
    void statRaiseStep();
    bool isRaising() const { return statIndex != -1 && statTarget > 0; }
    void stopStatRaise() { statIndex = -1, statTarget = 0, statOwner = potentialOf::self, statTries = {}; }
    void setStatTarget(const std::string& text);

    // intrinsic_reroll.cpp: until the chosen intrinsic comes
    void chooseGift(const std::string& name);
    void setIntrinsicTarget(int percent);
    void intrinsicStep();
    void stopReroll();
    void onIntrinsicResult(const std::string& text);

    // server_menu.cpp: the server's menus, never the player's own
    static constexpr int anybody = -1;
    bool isServerMenuOpen(int npcTemplate = anybody) const;  ///< in a talk with this NPC
    /// Selects the entry, performs it and closes the menu, as a tap would. Nothing happens while no menu of
    /// the server is open.
    void chooseServerEntry(int index, int npcTemplate = anybody);
    bool isPlayerChoosing(int npcTemplate = anybody) const;  ///< another menu is open

    ClientInstance& client;

    // fight
    bool autoAttack = false;
    std::int64_t lastAttackTime = 0;
    bool bossFocus = false;
    bool bossLocate = false;
    std::string bossLocateName;
    bool autoRevive = false;

    // beans
    bool autoBean = false;
    int beanHpPercent = 20;
    int beanMpPercent = 20;
    int beanIntervalSeconds = 0;  ///< 0 off
    bool petBean = false;
    bool toldNoBeans = false;

    // items
    std::vector<ItemAuto> autoItems;
    std::int64_t autoItemReadyAt = 0;  ///< end of the start delay, 0 until it runs
    int countBeforeUse = 0;
    int usedItem = -1;                      ///< template id of the last one
    std::map<int, std::int64_t> itemRests;  ///< until then a kind of which nothing has come isn't tried again
    std::size_t autoItemTurn = 0;           ///< each kind has its turn
    static constexpr int buyRounds = 20;
    ItemPtr autoBuyItem;
    int autoBuyRemaining = buyRounds;

    // chats
    bool autoChat = false;
    std::string autoChatText;
    bool autoWorldChat = false;
    std::string autoWorldChatText;

    // crystallise
    bool autoCrystallise = false;
    ItemPtr crystalliseItem;
    int crystalliseTargetStars = -1;
    int crystalliseStars = -1;  ///< what the item has now
    CrystalliseState crystalliseState = CrystalliseState::offMap;
    CrystalliseJob crystalliseJob;

    // lucky wheel
    bool autoLuckyWheel = false;
    bool luckyChestFull = false;
    std::int64_t lastWheelStepTime = 0;
    int wheelMenuStep = 0;

    // stats and intrinsic
    struct StatTries {
        int mostPoints = 100;  ///< in one request; fewer once the server has given nothing for more
        std::int64_t lastValue = -1;
    };
    StatTries statTries;
    int statIndex = -1;  ///< 0 HP, 1 MP, 2 attack, 3 armour, 4 critical; -1 off
    std::int64_t statTarget = 0;
    int statOwner = potentialOf::self;  ///< another than those two is the third character
    int intrinsicTargetPercent = -1;    ///< -1 off
    std::string intrinsicTargetName;
    int intrinsicStepState = 0;

    bool zoneRefresh = false;  ///< ask for the zone list every second

private:
    // auto_features.cpp
    bool isUsedUp() const;  ///< one of the things that were used last

    // intrinsic_reroll.cpp
    bool isGiftMenuOpen() const;

    // lucky_wheel.cpp
    void stepPrizeMenus(const std::function<void()>& choose);

    // crystallise.cpp
    int runCrystallisePhase();  ///< ms until the next one
    int startCrystallisePass();
    bool hasStarsWanted() const;

    // stat_raise.cpp
    int pointsToAskFor(const Character& owner) const;
    std::int64_t raisedValue(const Character& owner) const;
};
