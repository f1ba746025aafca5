/*
 * Holds lookups over the characters, NPCs and monsters of the current map, and answers where the
 * camera looks and where the task leads. The searches run through the lists in order and return
 * the first match, or null without one. The task queries use the step index of the player's task
 * to pick from lists kept per step, and findTaskNpc turns the result into an NPC on this map.
 */
#include "world/scene.h"

#include <algorithm>

#include "base/math_util.h"
#include "gfx/draw_surface.h"
#include "host/client_instance.h"
#include "world/data/task_record.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"

Scene::Scene(ClientInstance& instance) : client(instance) {}
Scene::~Scene() = default;

CharacterPtr Scene::findCharById(int charId) const {
    const auto found = std::ranges::find_if(
        characters, [charId](const CharacterPtr& character) { return character->charId == charId; });
    return found == characters.end() ? nullptr : *found;
}

// Links are released while the character is still listed; erasing alone would leave them in place.
void Scene::removeCharacter(const CharacterPtr& who) {
    who->releaseLinks();
    std::erase(characters, who);
}

NpcPtr Scene::findNpcByTemplate(int templateId) const {
    const auto found = std::ranges::find_if(npcs, [templateId](const NpcPtr& npc) {
        return npc->npcTemplate && npc->npcTemplate->id == templateId;
    });
    return found == npcs.end() ? nullptr : *found;
}

MonsterPtr Scene::getMonsterAt(int index) const {
    return index >= 0 && index < std::ssize(monsters) ? monsters[static_cast<std::size_t>(index)] : nullptr;
}

MonsterPtr Scene::findMonsterById(int monsterId) const {
    const auto found =
        std::ranges::find(monsters, monsterId, [](const MonsterPtr& monster) { return monster->monsterId; });
    return found == monsters.end() ? nullptr : *found;
}

CharacterPtr Scene::getFirstFighter() const {
    const auto found = std::ranges::find_if(
        characters, [](const CharacterPtr& one) { return one->pkType != PkType::peaceful; });
    return found == characters.end() ? nullptr : *found;
}

// The first fighter is excluded by pointer, so a lone fighter gives null here.
CharacterPtr Scene::getSecondFighter() const {
    const CharacterPtr first = getFirstFighter();
    const auto found = std::ranges::find_if(
        characters, [&](const CharacterPtr& one) { return one->pkType != PkType::peaceful && one != first; });
    return found == characters.end() ? nullptr : *found;
}

// The reset keeps translations from adding up. With the camera at 300, 100, the world point 310,
// 120 is drawn at 10, 20.
void Scene::setWorldOrigin(DrawSurface& g) {
    g.resetOrigin();
    g.translate(-camera.x, -camera.y);
}

// The area reaches 30 further down than the view, so something standing just below the edge still
// counts.
bool Scene::isPointInView(int x, int y) const {
    return MathUtil::pointInRect(camera.x, camera.y, view.width, view.height + 30, x, y);
}

// A peaceful player can be on a fighting map too: on the arena, two others who aren't peaceful are
// enough.
bool Scene::isFightingMap() const {
    if (!client.map->isMapKindA()) return false;
    return client.players->getMyCharacter()->pkType != PkType::peaceful ||
           (client.map->mapId == mapNumber::arena && getSecondFighter());
}

int Scene::getTaskMapId() const {
    const auto& task = client.players->getMyCharacter()->task;
    if (!task) return -1;
    // A negative index becomes a huge unsigned number and so fails the size check below.
    const auto step = static_cast<std::size_t>(task->stepIndex);
    return step < taskMapIds.size() ? taskMapIds[step] : -1;
}

// No task gives -1, but a step beyond the list gives 0, unlike getTaskMapId. findTaskNpc then
// searches for template 0.
int Scene::getTaskNpcTemplateId() const {
    const auto& task = client.players->getMyCharacter()->task;
    if (!task) return -1;
    const auto step = static_cast<std::size_t>(task->stepIndex);
    return step < taskNpcTemplates.size() ? taskNpcTemplates[step] : 0;
}

NpcPtr Scene::findTaskNpc() const {
    return findNpcByTemplate(getTaskNpcTemplateId());
}
