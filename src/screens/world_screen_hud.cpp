/*
 * Restores drawing to plain screen coordinates and finds the NPC that the player's current task
 * points to. The task lookup goes in two steps: the step index selects a template id, then the NPC
 * list is searched for that id. The other methods go directly to NOT_BUILT().
 */
#include "screens/world_screen.h"

#include <algorithm>

#include "base/not_built.h"
#include "gfx/draw_surface.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "world/character.h"
#include "world/character_shared.h"
#include "world/npc_character.h"
#include "world/shared_records.h"
#include "world/task_record.h"

void WorldScreen::resetToScreen(DrawSurface& g) {
    constexpr int above = 200;  // what the on-screen keyboard lifts stays visible
    const CanvasController& canvas = *client.canvas;
    // translate() adds to the current offset, so moving by its negative brings it back to zero: an
    // offset of -40 is answered with +40. This comes before the clip so that the clip is given
    // from the screen origin.
    g.translate(-g.getTranslateX(), -g.getTranslateY());
    // The extra height makes up for the raised top edge: on a screen 320 high the clip starts at
    // -200 and is 520 high, so it still ends at 320.
    g.setClip(0, -above, canvas.screenWidth, canvas.screenHeight + above);
}

void WorldScreen::paintTopInfo(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintInfoBox(DrawSurface&, const Character&) {
    NOT_BUILT();
}

void WorldScreen::paintMirroredBars(DrawSurface&, const Character&) {
    NOT_BUILT();
}

void WorldScreen::paintCompactInfo(DrawSurface&, int, int, const Character&) {
    NOT_BUILT();
}

void WorldScreen::paintTouchControls(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintActionButtons(DrawSurface&) {
    NOT_BUILT();
}

void WorldScreen::paintCaptchaKeys(DrawSurface&) {
    NOT_BUILT();
}

NpcPtr WorldScreen::findNpcByTemplate(int) const {
    NOT_BUILT();
}

MonsterPtr WorldScreen::getMonsterAt(int) const {
    NOT_BUILT();
}

MonsterPtr WorldScreen::findMonsterById(int) const {
    NOT_BUILT();
}

// Gives -1 without a task and 0 when the step has no entry in the table, so callers can tell the
// two apart. The player character itself must exist.
int WorldScreen::getTaskNpcTemplateId() const {
    const auto& task = client.characterShared->getMyCharacter()->task;
    if (!task) return -1;
    // The cast to an unsigned type turns a negative step into a huge number, so the one comparison
    // below covers both ends: with three templates, steps -1 and 3 both give 0.
    const auto step = static_cast<std::size_t>(task->stepIndex);
    return step < taskNpcTemplates.size() ? taskNpcTemplates[step] : 0;
}

// The wanted id is worked out once, in the capture, not per NPC. NPCs without a template are
// passed over, the first match in list order wins, and no match gives nullptr.
NpcPtr WorldScreen::findTaskNpc() const {
    const auto found = std::ranges::find_if(npcs, [wanted = getTaskNpcTemplateId()](const NpcPtr& npc) {
        return npc->npcTemplate && npc->npcTemplate->id == wanted;
    });
    return found == npcs.end() ? nullptr : *found;
}

CharacterPtr WorldScreen::getFirstFighter() const {
    NOT_BUILT();
}

CharacterPtr WorldScreen::getSecondFighter() const {
    NOT_BUILT();
}

bool WorldScreen::isFightingMap() const {
    NOT_BUILT();
}

bool WorldScreen::isBattleZoneWaiting() const {
    NOT_BUILT();
}

bool WorldScreen::isNarrowScreen() const {
    NOT_BUILT();
}

void WorldScreen::startArenaCountdown() {
    NOT_BUILT();
}
