#pragma once

#include <cstdint>
#include <string>

class ClientInstance;
enum class Asker;

/// Runs the automatic features that are due, once a step of the world screen, in a fixed order.
class AutomationLoop {
public:
    explicit AutomationLoop(ClientInstance& instance) : client(instance) {}

    void runAutomation();
    void checkGoBack();
    void refreshCrystalliseStars();

    // automation_endings.cpp: every end of what was begun for a character
    void onOwnCharacter(int characterId, const std::string& name);  ///< another one ends all of it
    void endAll();
    void endSpending();  ///< the player has had enough
    void end(Asker who);
    void endRefused();  ///< who asked for what the server refuses in a dialog asks no more

    ClientInstance& client;
    int ownId = 0;  ///< who plays, or played last
    std::string ownName;

    // when each feature ran last, in ms
    std::int64_t lastPetInfoTime = 0;
    std::int64_t lastIntrinsicStepTime = 0;
    std::int64_t lastAutoBuyTime = 0;
    std::int64_t lastStatRaiseTime = 0;
    std::int64_t lastGoBackCheckTime = 0;
    std::int64_t lastBeanCheckTime = 0;  ///< beans of the player and of the pet
    std::int64_t lastBeanIntervalTime = 0;
    std::int64_t lastAutoChatTime = 0;
    std::int64_t lastWorldChatTime = 0;
    std::int64_t lastAutoItemTime = 0;  ///< also the refresh of the zone list
    std::int64_t lastLuckyWheelTime = 0;
    std::int64_t lastReviveTime = 0;
    std::int64_t lastBossFocusTime = 0;
    std::int64_t lastStarTime = 0;
};
