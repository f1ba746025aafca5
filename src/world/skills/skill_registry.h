#pragma once

#include <unordered_map>
#include <utility>

#include "world/skills/skill.h"

/// Every skill level that the server has described, by its id.
class SkillRegistry {
public:
    explicit SkillRegistry(ClientInstance&) {}

    std::unordered_map<int, SkillPtr> skills;

    void putSkill(const SkillPtr& skill) { skills[skill->skillId] = skill; }
    SkillPtr getSkill(int id) const {
        const auto found = skills.find(id);
        return found == skills.end() ? nullptr : found->second;
    }
    /// Cooldowns and mastery are one character's.
    void belongTo(int charId) {
        if (std::exchange(ownerId, charId) == charId) return;
        for (const auto& [id, skill] : skills) {
            skill->lastUseTime = skill->mastery = 0;
            skill->notReady = false;
        }
    }
    int count() const { return int(skills.size()); }

private:
    int ownerId = 0;
};
