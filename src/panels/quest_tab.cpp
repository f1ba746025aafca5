/*
 * Builds, scrolls and paints the quest tab, and sends a selection in the main panel to the handler
 * of its tab. Painting first turns the task's steps and the monster goals into wrapped lines, then
 * counts them to size the drag scroller, and draws them last under a moved origin. The update step
 * depends on that painting, because the scroller is created there and its line count limits the
 * key scrolling. Painting and hit testing of the map button share one centre point, so the picture
 * and its touch area move together.
 */
#include <algorithm>
#include <string>
#include <vector>

#include "base/game_sound.h"
#include "base/math_util.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/moved_origin.h"
#include "gfx/region_transform.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "screens/world/world_screen.h"
#include "ui/controls.h"
#include "ui/drag_scroller.h"
#include "ui/key_map.h"
#include "world/data/task_record.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

constexpr int questLinePitch = 12;

// Distance of the button's centre from the list's bottom. It also shortens the scroller's area in
// paintQuestTab, so a change here moves both.
int mapButtonLift(const GamePanel& panel) {
    return panel.client.display->screenHeight < 301 ? 15 : 20;
}

ScreenPoint mapButtonCentre(const GamePanel& panel) {
    return {panel.listX + panel.listW / 2, panel.listY + panel.listH - mapButtonLift(panel)};
}

// The flag must be set and both map tests must fail. Painting and the pointer test both ask this,
// so a hidden button cannot be pressed.
bool isMapButtonShown(ClientInstance& client) {
    return client.players->mapButtonEnabled && !client.world->isMapId53To62() &&
           !client.world->isMapIdAbove62();
}

void paintMapButton(const GamePanel& panel, DrawSurface& g) {
    ClientInstance& client = panel.client;
    const HudImages& images = *client.hudImages;
    const ScreenPoint centre = mapButtonCentre(panel);
    g.drawImage(panel.quest.mapButtonHot ? images.imgBtnlf : images.imgBtnl, centre.x, centre.y,
                DrawAnchors::CENTER);
    client.fonts->font(5).drawString(g, client.texts->text(textKey::map), centre.x, centre.y - 5,
                                     alignCentre);
}

// One painted line, already wrapped. Since each takes exactly one questLinePitch, the number of
// lines gives the height of the text.
struct QuestLine {
    std::string text;
    int font;
    // Set for the step that is due now; paintTask then moves the line sideways.
    bool shakes = false;
};

/// A long line goes on below: its count stands at the end.
void addWrapped(const GamePanel& panel, std::vector<QuestLine>& lines, const QuestLine& whole) {
    constexpr int margin = 20;
    // Each part inherits font and shaking, so a wrapped step moves as a whole.
    for (const std::string& part :
         panel.client.fonts->font(whole.font).splitToLines(whole.text, panel.listW - margin))
        lines.push_back({part, whole.font, whole.shakes});
}

/// What was said when the step began.
void addStepHint(const GamePanel& panel, std::vector<QuestLine>& lines, std::string hint) {
    constexpr int hintFont = 12;
    std::erase(hint, '#');  // the guide says it himself
    addWrapped(panel, lines, {hint, hintFont});
}

/// A step that is done or reached is followed by the one that is due now; what comes later stays a secret.
std::vector<QuestLine> questStepLines(const GamePanel& panel, const TaskRecord& task) {
    // With stepIndex 1, counts {-1, 5, 3} and a task count of 2, the lines are the first step as
    // done, the second as due with "(2/5)", and "- ..." for the third. Once the count is 5 the
    // second is reached with "(5/5)" and the third becomes due with "0/3".
    constexpr int doneFont = 14, reachedFont = 10, dueFont = 16, laterFont = 14;
    std::vector<QuestLine> lines;
    bool dueShown = false;
    for (int i = 0; i < std::ssize(task.stepTexts); ++i) {
        const auto place = static_cast<std::size_t>(i);
        // A step without an entry in stepCounts is treated like one whose count is -1.
        const int needed = place < task.stepCounts.size() ? task.stepCounts[place] : -1;
        // Counts of -1 and 1 are not written out, as "(0/1)" would tell the player nothing.
        const bool isCounted = needed != -1 && needed != 1;
        const std::string text = "- " + task.stepTexts[place];
        const auto counted = [&](int count) {
            return isCounted ? text + " (" + std::to_string(count) + "/" + std::to_string(needed) + ")"
                             : text;
        };
        // A step with count -1 never gets here by counting; it stays due until stepIndex moves on.
        const bool isReached = i == task.stepIndex && needed != -1 && task.count == needed;
        if (i < task.stepIndex) {
            addWrapped(panel, lines, {counted(needed), doneFont});
        } else if (isReached) {
            addWrapped(panel, lines, {counted(needed), reachedFont});
        } else if (dueShown) {
            // Each later step still gives a line of its own, so the player sees how many remain
            // but not what they are.
            lines.push_back({"- ...", laterFont});
        } else {
            const bool isNext = i > task.stepIndex;
            const std::string next = isCounted ? text + " 0/" + std::to_string(needed) : text;
            addWrapped(panel, lines, {isNext ? next : counted(task.count), dueFont, true});
            dueShown = true;
        }
        // The hint follows the current step whether that is due or reached. There may be fewer
        // hints than steps.
        if (i == task.stepIndex && place < task.stepHints.size())
            addStepHint(panel, lines, task.stepHints[place]);
    }
    return lines;
}

/// Monsters to kill or catch beside the task.
std::vector<QuestLine> questGoalLines(const GamePanel& panel, const Character& player) {
    ClientInstance& client = panel.client;
    constexpr int titleFont = 14, doneFont = 14, dueFont = 16, descriptionFont = 12;
    constexpr int widestLine = 150;
    std::vector<QuestLine> lines;
    for (const auto& goal : player.taskItems) {
        // Any kind other than kill is worded as catching alive.
        const int verb = goal->goalKind == InfoRecordSmall::kill ? textKey::kill : textKey::catchAlive;
        // An unknown template gives null, and the line is then written without a name.
        const MonsterTemplate* monster = client.monsterTemplates->find(goal->monsterTemplate);
        lines.push_back({goal->title, titleFont});
        addWrapped(panel, lines,
                   {client.texts->text(verb) + " " + (monster ? monster->name : "") + " (" +
                        std::to_string(goal->goalCount) + "/" + std::to_string(goal->goalTarget) + ")",
                    goal->goalCount == goal->goalTarget ? doneFont : dueFont});
        // Wrapped at a fixed 150 pixels, whereas the goal line above follows the width of the
        // list.
        for (const std::string& line :
             client.fonts->font(descriptionFont).splitToLines(goal->description, widestLine))
            lines.push_back({line, descriptionFont});
    }
    return lines;
}

/// Gives the row below its last line, as do the other texts of this tab.
int paintTask(const GamePanel& panel, DrawSurface& g, const TaskRecord& task,
              const std::vector<QuestLine>& steps) {
    ClientInstance& client = panel.client;
    const int step = client.stepClock->stepCounter;
    // Rests for steps 0 to 10 of every 20, then swings between 0 and 1 pixel: steps 12 and 13 give
    // 0, steps 14 and 15 give 1.
    const int shake = step % 20 > 10 ? step % 4 / 2 : 0;
    const int left = panel.listX + 10;
    int y = panel.listY + 9;
    for (const std::string& line : task.nameLines) {
        client.fonts->font(14).drawString(g, line, panel.listX + panel.listW / 2, y, alignCentre);
        y += questLinePitch;
    }
    y += 5;
    for (const QuestLine& line : steps) {
        client.fonts->font(line.font).drawString(g, line.text, left + (line.shakes ? shake : 0), y,
                                                 alignLeft);
        y += questLinePitch;
    }
    y += 5;
    for (const std::string& line : task.descriptionLines) {
        client.fonts->font(12).drawString(g, line, left, y, alignLeft);
        y += questLinePitch;
    }
    return y;
}

/// A newcomer without a task is told where the first one comes from.
int paintNoTask(const GamePanel& panel, DrawSurface& g, const Character& player) {
    constexpr int newcomerStage = 9;
    int y = panel.listY + 14;
    // The early return gives the starting row, so goals painted afterwards begin at the top of the
    // list.
    if (player.masterHintStage != newcomerStage || !player.skillTree || player.skillTree->id != 0) return y;
    const GameFont& font = panel.client.fonts->font(12);
    for (const std::string& line :
         font.splitToLines(panel.client.texts->text(textKey::joinClassFirst), 150)) {
        font.drawString(g, line, panel.listX + 10, y, alignLeft);
        y += questLinePitch;
    }
    return y;
}

}  // namespace

void GamePanel::openMainPanel() {
    openKind(PanelKind::main);
}

void GamePanel::selectMainTab() {
    // Indexed by tab, so the order must match that of the first three tabs. Later tabs go to the
    // clan or the function list.
    constexpr void (GamePanel::*selects[])() = {&GamePanel::openWorldMap, &GamePanel::selectBagItem,
                                                &GamePanel::selectSkillsRow};
    client.guard("Throw ex ", [this, &selects] {
        if (tab < std::ssize(selects))
            (this->*selects[tab])();
        else if (isClanTab())
            selectClanRow();
        else
            selectFunction();
    });
}

void GamePanel::updateQuestTab() {
    // The scroller is made by the first painting; until then the tab counts as having no lines.
    const int lines = dragScroller ? dragScroller->itemCount : 0;
    // 30 lines in a list 200 high give 360 - 200 + 60 = 220. The lower bound of 0 matters, because
    // std::clamp needs a range that is not reversed.
    const int lastScroll = std::max(0, lines * questLinePitch - listH + 60);
    if (client.controls->keysHeld[keyState::up]) quest.scrollY -= 5;
    if (client.controls->keysHeld[keyState::down]) quest.scrollY += 5;
    quest.scrollY = std::clamp(quest.scrollY, 0, lastScroll);
    if (dragScroller) {
        // Without touch the key position is written over the scroller's own on each update. With
        // touch the scroller keeps the position it has from dragging.
        if (!client.display->isTouch) dragScroller->shownY = quest.scrollY;
        dragScroller->updatePointer();
    }

    const ScreenPoint centre = mapButtonCentre(*this);
    // A drag that passes over the button must not light it, or releasing the drag there would open
    // the map.
    quest.mapButtonHot = isMapButtonShown(client) && !(dragScroller && dragScroller->drag.dragging) &&
                         MathUtil::pointInRect(centre.x - 35, centre.y - 15, 70, 30,
                                               client.controls->pointerX, client.controls->pointerY);
    if (!quest.mapButtonHot || !client.controls->pointerReleased()) return;
    client.sound->playSound8();
    // The handler is not called from here; the selection is left pending. Clearing the pointer
    // state next keeps this same release from being used again.
    pending.selectCountdown = 2;
    client.controls->clearPointerState();
}

void GamePanel::paintQuestTab(DrawSurface& g) {
    // Painted before the clip and the moved origin are set, so the button stays in place while the
    // text scrolls.
    if (isMapButtonShown(client)) paintMapButton(*this, g);

    const Character& player = *client.players->getMyCharacter();
    const TaskRecord* task = player.task.get();
    const std::vector<QuestLine> steps = task ? questStepLines(*this, *task) : std::vector<QuestLine>();
    const std::vector<QuestLine> goals = questGoalLines(*this, player);
    // Has to count the same lines that paintTask and the goal loop draw, or the scroll range no
    // longer fits the text.
    const int lines = static_cast<int>(steps.size() + goals.size() +
                                       (task ? task->nameLines.size() + task->descriptionLines.size() : 0));
    if (!dragScroller) dragScroller = std::make_shared<DragScroller>(client);
    if (dragScroller->itemCount != lines)  // the task goes on while its tab is open
        dragScroller->setup(lines, questLinePitch, listX, listY, listW, listH - 40 - mapButtonLift(*this),
                            true, 1);
    // The arrows fall under this clip too, but are drawn before the origin moves, so they keep to
    // the list's corners.
    g.setClip(listX, listY, listW, listH - 35);
    const int arrowX = listX + listW - 12;
    if (dragScroller->shownY > 0) paintArrow(*this, g, RegionTransform::flipped, arrowX, listY + 3);
    if (dragScroller->shownY < dragScroller->maxY)
        paintArrow(*this, g, RegionTransform::none, arrowX, listY + listH - 45);

    // From here on y values are those of the unscrolled text. The object must live until the last
    // goal is drawn.
    const MovedOrigin scrolled(g, 0, -dragScroller->shownY);
    int y = task ? paintTask(*this, g, *task, steps) : paintNoTask(*this, g, player);
    for (const QuestLine& line : goals) {
        client.fonts->font(line.font).drawString(g, line.text, listX + 10, y, alignLeft);
        y += questLinePitch;
    }
}
