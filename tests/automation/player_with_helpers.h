/*
 * Gives the automation tests a player on a map with short ways to add items, monsters and skills,
 * and to read what went out. runFor drives the automation and plays the server's part through
 * answer(), while newRequests and lastNotice empty what they read, so a second call tells only
 * what is new.
 */
#pragma once

#include <string>
#include <vector>

#include "automation/automation_loop.h"
#include "gfx/game_font.h"
#include "requests/awaited.h"
#include "requests/command_codes.h"
#include "tests/world/player_on_map.h"
#include "world/data/item.h"
#include "world/monsters/monster.h"
#include "world/people/notice_controller.h"
#include "world/scene.h"
#include "world/skills/skill.h"

/// The automation works for a player on a map; the world around it stands still.
class PlayerWithHelpers : public PlayerOnMap {
protected:
    PlayerWithHelpers() { client.fonts->createFonts(); }

    // In each round the automation runs first, then its requests are answered, and only then do 20
    // ms pass. Set isServerSilent to leave the requests open.
    void runFor(int ms) {
        for (const std::int64_t end = client.now() + ms; client.now() < end; host.pass(20)) {
            client.automationLoop->runAutomation();
            if (!isServerSilent) answer();
        }
    }
    /// All that was asked, without a change in the world.
    void answer() {
        for (const int command : {Cmd::mapEnter, Cmd::myStats, Cmd::timedIcon})
            client.awaited->onMessage(Message(command));
    }
    bool isServerSilent = false;
    /// The commands that went out since the last time it was asked.
    std::vector<int> newRequests() {
        std::vector<int> commands;
        for (const auto& message : sent.messages) commands.push_back(message->command);
        sent.messages.clear();
        return commands;
    }
    /// The last that the player was told since it was last asked.
    std::string lastNotice() {
        // A copy, as the notices are cleared before the last one is read from it.
        const auto queue = client.noticeMain->box.queue;
        client.noticeMain->clearNotice();
        return queue.empty() ? "" : queue.back()->text;
    }

    ItemPtr addToBag(int templateId, int index, int quantity = 1) {
        const auto item = std::make_shared<Item>();
        ItemTemplate kind;
        kind.id = templateId;
        kind.iconId = 1000 + templateId;
        kind.name = "Món " + std::to_string(templateId);
        item->itemTemplate = std::make_shared<const ItemTemplate>(kind);
        // The index is the item's own field and has nothing to do with its place in the vector,
        // where it is added at the end.
        item->index = index;
        item->quantity = quantity;
        me->bag.push_back(item);
        return item;
    }
    MonsterPtr addMonster(int templateId, int x) {
        const auto monster = std::make_shared<Monster>(client);
        // Taken before the push, so the id equals the monster's place in the scene as long as none
        // is removed. The height comes from the player, so place him first.
        monster->monsterId = static_cast<int>(client.scene->monsters.size());
        monster->templateId = templateId;
        monster->x = monster->homeX = x;
        monster->y = monster->homeY = me->y;
        monster->hp = monster->hpMax = 100;
        monster->state = MonsterState::Stand;
        client.scene->monsters.push_back(monster);
        return monster;
    }
    // Adds the skill without selecting it, and a second call with the same id adds another. Only
    // rangeX is set; a test that depends on rangeY must set it.
    SkillPtr learn(int templateId, int cooldownMs, int kind = 1) {
        const auto skill = std::make_shared<Skill>();
        skill->skillTemplate = std::make_shared<SkillTemplate>();
        skill->skillTemplate->templateId = templateId;
        skill->skillTemplate->kind = kind;
        skill->cooldownMs = cooldownMs;
        skill->rangeX = 40;
        me->skills.push_back(skill);
        return skill;
    }
};
