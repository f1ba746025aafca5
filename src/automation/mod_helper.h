#pragma once

#include <memory>
#include <string>

#include "world/entities.h"

class ClientInstance;
class Focusable;
struct BossNotice;

/// Movement, NPC and name look-ups of the automation.
class ModHelper {
public:
    explicit ModHelper(ClientInstance& instance) : client(instance) {}

    void moveSelfTo(int x, int y);
    void walkToNpc(int templateId);
    void enterDoorHere();
    void goHomeFromDeath();
    int mapIdOfName(const std::string& name) const;  ///< -1 when no map has the name
    std::string raceLabel(const Character& character) const;
    static bool isBossLike(const Character& character);  ///< fights everyone, and is no guard
    void selectObject(const std::shared_ptr<Focusable>& object);
    void showBossNoticeMenu(const std::shared_ptr<BossNotice>& notice);

    ClientInstance& client;
};
