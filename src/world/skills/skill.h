#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "world/entities.h"

class ClientInstance;
class DrawSurface;

/// How `kiCost` is meant: an amount, a part of the maximum, or all but one.
namespace KiCostType {
inline constexpr int percent = 1, allButOne = 2;
}

/// Skills of any other kind can't be used.
namespace SkillKind {
inline constexpr int attack = 1, support = 2, self = 3, special = 4;
}

/// One skill of a character class.
struct SkillTemplate {
    int templateId = 0;
    std::string name;
    int maxLevel = 0;
    int kiCostType = 0;
    int kind = 0;
    int iconId = 0;
    std::vector<std::string> descriptionLines;
    std::vector<std::weak_ptr<Skill>> skillsByLevel;  ///< index 0 is level 1; the class owns them
    std::string effectText;                           ///< "#" stands for a level's effectValue

    SkillPtr skillAt(int index) const {
        return index >= 0 && index < int(skillsByLevel.size()) ? skillsByLevel[index].lock() : nullptr;
    }
    bool isAttack() const { return kind == SkillKind::attack; }
    bool isSupport() const { return kind == SkillKind::support; }
    bool isForSelf() const { return kind == SkillKind::self; }
    bool isSpecial() const { return kind == SkillKind::special; }
};

/// A character class: all its skills.
struct ClassTemplate {
    int id = 0;
    std::string name;
    std::vector<std::shared_ptr<SkillTemplate>> skillTemplates;
    std::vector<SkillPtr> skills;  ///< every level of each, also where another class has one of the same id
};

struct SkillOptionTemplate {
    int id = 0;
    std::string text;  ///< "#" stands for the value
};

struct SkillOption {
    int value = 0;
    std::shared_ptr<const SkillOptionTemplate> optionTemplate;
    std::string text;  ///< kept by the first optionText

    const std::string& optionText();
};

/// One level of a skill.
class Skill {
public:
    std::shared_ptr<SkillTemplate> skillTemplate;  ///< none for a locked slot, which shows infoText
    int skillId = 0;                               ///< also the index of its pose
    int level = 0;
    std::int64_t potentialCost = 0;
    int cooldownMs = 0;
    std::int64_t lastUseTime = 0;
    int rangeX = 0, rangeY = 0;
    int kiCost = 0;
    int effectValue = 0;
    int mastery = 0;        ///< tenths of a percent
    bool notReady = false;  ///< a use was refused while the cooldown ran: the icon blinks
    std::string infoText;
    std::vector<SkillOption> options;
    int spareByte = 0, spareShort = 0;

    bool isCoolingDown(std::int64_t now) const { return now - lastUseTime < cooldownMs; }
    /// Once the cooldown is over. A clock set back counts as no time passed.
    void endRefusal(std::int64_t now) {
        if (std::max<std::int64_t>(0, now - lastUseTime) >= cooldownMs) notReady = false;
    }
    std::string percentText() const;
    std::string cooldownSecondsText() const;
    void paintSkillIcon(ClientInstance& client, int x, int y, DrawSurface& g) const;
    static void paintCooldownSeconds(ClientInstance& client, DrawSurface& g, int x, int y,
                                     std::int64_t remainingMs);
    static std::string cooldownText(std::int64_t remainingMs);
};
