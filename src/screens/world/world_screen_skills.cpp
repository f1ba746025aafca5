/*
 * Fills the player's two rows of skill slots, one for the screen and one for the keys, from lists
 * of template ids, and turns a chosen skill into the selected one. Ids are looked up in the
 * character's hotkeySkills, so that list has to be filled before the load functions run. An empty
 * id list falls back to the first entries of hotkeySkills, and that fallback is sent out at once.
 * The choosing functions hand the id to Players, reset the commands, store the skill and then
 * either use it on the spot or go on to doFire.
 */
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "base/logger.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/menu.h"
#include "ui/world_actions.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

// Gives null for an unknown id, which callers store as an empty slot. Entries of hotkeySkills and
// their templates are followed unchecked, so neither may be null.
SkillPtr findHotkeySkill(const Character& player, int templateId) {
    const auto skill = std::ranges::find_if(player.hotkeySkills, [&](const SkillPtr& one) {
        return one->skillTemplate->templateId == templateId;
    });
    return skill == player.hotkeySkills.end() ? nullptr : *skill;
}

WorldScreen::SkillSlots slotsFrom(const Character& player, const Bytes& templateIds) {
    WorldScreen::SkillSlots slots;
    // The shorter side ends the loop: three ids fill slots 0 to 2 and leave the others null, while
    // surplus ids are ignored.
    for (std::size_t i = 0; i < std::min(slots.size(), templateIds.size()); ++i)
        slots[i] = findHotkeySkill(player, toSignedByte(templateIds[i]));
    return slots;
}

std::vector<int> templateIdsOf(const WorldScreen::SkillSlots& slots) {
    constexpr int emptySlot = -1;
    std::vector<int> ids;
    // Empty slots are written as -1 and not skipped, because the position in the list is the slot
    // number.
    for (const SkillPtr& skill : slots)
        ids.push_back(skill && skill->skillTemplate ? skill->skillTemplate->templateId : emptySlot);
    return ids;
}

WorldScreen::SkillSlots firstSkills(const Character& player) {
    WorldScreen::SkillSlots slots;
    // Takes hotkeySkills in its present order, so a call to sortSkillsById beforehand changes
    // which skills become the defaults.
    std::copy_n(player.hotkeySkills.begin(), std::min(slots.size(), player.hotkeySkills.size()),
                slots.begin());
    return slots;
}

/// On two maps only fighters change their skill.
bool isWatchingArena(const ClientInstance& client, const Character& player) {
    const int map = client.map->mapId;
    return (map == 112 || map == 113) && player.pkType == PkType::peaceful;
}

}  // namespace

void WorldScreen::loadScreenSkills(const Bytes& templateIds) {
    client.logger->debugLog("GET onScreenSkill!");
    // A list that did arrive is stored without being sent back. Ids the player has no skill for
    // leave their slot empty.
    if (templateIds.empty()) return loadDefaultScreenSkills();
    skills.screenSkills = slotsFrom(*client.players->getMyCharacter(), templateIds);
}

void WorldScreen::loadKeySkills(const Bytes& templateIds) {
    client.logger->debugLog("GET KEYSKILL!");
    if (templateIds.empty()) return loadDefaultKeySkills();
    skills.keySkills = slotsFrom(*client.players->getMyCharacter(), templateIds);
}

void WorldScreen::loadCurrentSkill(const Bytes& templateIds) {
    client.logger->debugLog("GET CURRENTSKILL!");
    Character& player = *client.players->getMyCharacter();
    // Just the first byte counts. An id that matches no skill keeps the earlier selection, which
    // is then selected again below.
    if (!templateIds.empty()) {
        if (const SkillPtr skill = findHotkeySkill(player, toSignedByte(templateIds[0])))
            player.selectedSkill = skill;
    } else if (!player.hotkeySkills.empty()) {
        player.selectedSkill = player.hotkeySkills.front();
    }
    if (player.selectedSkill) client.players->selectSkill(player.selectedSkill->skillTemplate->templateId);
}

void WorldScreen::loadDefaultScreenSkills() {
    client.logger->debugLog("LOAD DEFAULT ONmScreen SKILL");
    skills.screenSkills = firstSkills(*client.players->getMyCharacter());
    // Sending reads the slots back from skills.screenSkills, so they must be assigned first.
    sendScreenSkills();
}

void WorldScreen::loadDefaultKeySkills() {
    client.logger->debugLog("LOAD DEFAULT KEY SKILL");
    skills.keySkills = firstSkills(*client.players->getMyCharacter());
    sendKeySkills();
}

void WorldScreen::sendScreenSkills() {
    client.requests->sendSkillBar(templateIdsOf(skills.screenSkills));
}

void WorldScreen::sendKeySkills() {
    client.requests->sendSkillBar(templateIdsOf(skills.keySkills));
}

void WorldScreen::showKeySlotMenu(const SkillTemplate& skillTemplate) {
    const SkillPtr skill = client.players->getMyCharacter()->findOwnSkill(skillTemplate.templateId);
    std::vector<CommandPtr> entries;
    // The text list needs at least skillSlotCount entries, since at() throws beyond its end.
    for (int slot = 0; slot < skillSlotCount; ++slot)
        entries.push_back(std::make_shared<Command>(
            client, client.texts->list(textKey::keySlots).at(static_cast<std::size_t>(slot)),
            worldAction::putIntoKeySlot, SkillSlotChoice{skill, slot}));
    client.menu->showMenu(entries);
}

void WorldScreen::showSkillBarSlotMenu(const SkillTemplate& skillTemplate) {
    const SkillPtr skill = client.players->getMyCharacter()->findOwnSkill(skillTemplate.templateId);
    std::vector<CommandPtr> entries;
    for (int slot = 0; slot < skillSlotCount; ++slot) {
        // The label counts from 1 and the choice from 0, so the entry that ends in 1 carries slot
        // 0.
        const auto entry = std::make_shared<Command>(
            client, client.texts->text(textKey::intoSlot) + std::to_string(slot + 1),
            worldAction::putIntoScreenSlot, SkillSlotChoice{skill, slot});
        // A mark shows that the slot already holds a skill, which the choice would replace.
        entry->marked = skills.screenSkills[static_cast<std::size_t>(slot)] != nullptr;
        entries.push_back(entry);
    }
    client.menu->showMenu(entries);
}

void WorldScreen::chooseSkill(const SkillPtr& skill) {
    Character& player = *client.players->getMyCharacter();
    if (isWatchingArena(client, player) || !checkSkillUsable()) return;
    // Cleared before the null check, so that choosing an empty slot still takes the highlight off
    // the old one.
    skillBar.selectedSlot = -1;
    if (!skill) return;
    client.players->selectSkill(skill->skillTemplate->templateId);
    resetCommands();
    player.selectedSkill = skills.lastChosenSkill = skill;
    player.useSelectedSkill();
    client.players->repeatedFire = {};
}

// Unlike chooseSkill, this path ends in an attack and does not ask checkSkillUsable itself; it
// does so only when it hands over to chooseSkill.
void WorldScreen::chooseSkillAndFire(const SkillPtr& skill) {
    Character& player = *client.players->getMyCharacter();
    if (isWatchingArena(client, player)) return;
    if (player.isSelfSkill()) return chooseSkill(skill);
    skillBar.selectedSlot = -1;
    if (!skill) return;
    client.players->selectSkill(skill->skillTemplate->templateId);
    resetCommands();
    player.selectedSkill = skills.lastChosenSkill = skill;
    doFire(true);
}

void WorldScreen::sortSkillsById() {
    // Being stable, the sort keeps skills with equal ids in the order they had.
    std::ranges::stable_sort(client.players->getMyCharacter()->hotkeySkills, {},
                             [](const SkillPtr& skill) { return skill->skillTemplate->templateId; });
}
