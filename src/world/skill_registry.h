#pragma once

#include <unordered_map>

#include "world/skill.h"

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
    int count() const { return int(skills.size()); }
};
