/*
 * Floats one bubble of queued lines on the screen, beside the player's character for notices and
 * in the upper right corner for speech. updateNotice runs one step: easeStep moves the shown place
 * toward the target, follow picks a new target, and ageSpeech or ageNotice counts the line's time
 * and drops it when that is over. The last notice glides off above the screen while finished is
 * set, and a new line clears that flag. Positions are on the screen, so paintNotice resets the
 * origin before it draws.
 */
#include "world/people/notice_controller.h"

#include <algorithm>
#include <utility>

#include "base/math_util.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "ui/automation_base.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/panel_base.h"
#include "ui/screen.h"
#include "world/monsters/monster_captcha.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int aboveScreen = -40;
constexpr int timeBarHeight = 10;  // below speech, with its gap
constexpr int besideCharacter = 20;
constexpr int beyondCaptcha = 110;
constexpr int glideSteps = 20;
constexpr std::size_t mostWaiting = 10;
constexpr int droppedAtOnce = 5;

}  // namespace

void NoticeController::addChatHint(const std::string& text, int kind) {
    const std::string line = client.automation->onNotice(text);
    // A new text is compared with the shown line if it is said at once, else with the last in the
    // queue. The same text isn't queued again; if it stands alone, its time begins anew, even
    // while it glides away.
    const ChatEntryPtr before = kind == chatLine::atOnce || box.isIdle() ? box.current : box.queue.back();
    if (before && before->text == line) {
        if (box.queue.size() == 1) box.restartLine();
        finished = false;
        return;
    }
    if (box.queue.size() > mostWaiting) box.dropOldest(droppedAtOnce);
    box.addChatLine(line, kind);
    finished = false;
    if (box.queue.size() > 1) return;
    // Comes after addChatLine because besideX needs the width of the line just laid out. A bubble
    // that still shows another line isn't moved.
    shownX = besideX();
    shownY = 0;
}

void NoticeController::standAtPlayer() {
    if (finished) return;
    const Character& player = *client.players->getMyCharacter();
    shownX = player.x - client.scene->camera.x;
    shownY = player.y - client.scene->camera.y;
}

void NoticeController::addSpeech(const std::string& text, const CharacterPtr& speaker, bool isToAll) {
    box.addChatLine(text, chatLine::speech, speaker, isToAll);
    placeReply();
    finished = false;
}

int NoticeController::besideX() const {
    const Character& player = *client.players->getMyCharacter();
    // The captcha's creature floats behind him, too: what it shows must be read.
    const int behind = client.monsterCaptcha->monster ? -beyondCaptcha : besideCharacter;
    // With dir 1 the bubble goes 20 to the left of him; the negative distance for the captcha puts
    // it 110 to his right, in front.
    const int x = player.x - client.scene->camera.x - player.dir * behind;
    const int reach = box.width / 2 + 2;
    const PanelBase* second = client.dialogs->panel2;
    const int screenWidth = client.display->screenWidth, left = client.dialogs->panel->coveredWidth(),
              right = screenWidth - (second ? second->coveredWidth() : 0);
    // The screen's edges win over those of the panels. A width of 100 gives a reach of 52; on a
    // screen of 300 with 200 covered on the left, the first clamp gives 252 and the second 248.
    const int besidePanels = std::max(left + reach, std::min(x, right - reach));
    return std::max(reach, std::min(besidePanels, screenWidth - reach));  // a long text covers them
}

void NoticeController::updateNotice() {
    if (!enabled || box.isIdle() || (role == NoticeRole::speech && client.dialogs->infoPanel)) return;
    easeStep();
    if (!finished) follow();
    if (box.current->countdownTotal > 0) {
        placeReply();
        // Asked before ageSpeech, which can drop the line and take the button away.
        if (replyCommand && box.canReply() && !isHidden() && replyCommand->isPointerIn())
            replyCommand->perform();
        ageSpeech();
    } else {
        ageNotice();
    }
}

void NoticeController::easeStep() {
    constexpr int iconFrameSteps = 5;
    easeToward(targetY, shownY, fractionY);
    easeToward(targetX, shownX, fractionX);
    if (++iconTick < iconFrameSteps) return;
    iconTick = 0;
    iconFrame = 1 - iconFrame;
}

void NoticeController::follow() {
    const Character& player = *client.players->getMyCharacter();
    const int playerX = player.x - client.scene->camera.x;
    if (client.stepClock->stepCounter % 3 == 0) {
        if (box.current->speaker) {
            aimAtCorner();
        } else {
            aimBesidePlayer(player.y - client.scene->camera.y);
        }
    }
    side = playerX < shownX ? -1 : 1;
}

void NoticeController::aimBesidePlayer(int playerY) {
    targetX = besideX();
    constexpr int iconHalf = 12;  // the player may stand below the view, as while the wheel turns
    // The upper limit of the view is applied last and wins: two lines need at least 46, which puts
    // the box's top at -1.
    targetY = std::max(std::min(playerY - 40, client.display->screenHeight - iconHalf),
                       12 * static_cast<int>(box.shownLines.size()) + 22);
}

void NoticeController::aimAtCorner() {
    const int middle = client.display->screenWidth - box.boxWidth / 2;
    const bool roomForHud = box.boxWidth + 155 < client.display->screenWidth - 50;
    const bool landscape =
        client.display->screenHeight < client.display->screenWidth || client.display->screenWidth <= 219;
    targetX = middle - (roomForHud ? 60 : 20);
    // The bottom of a speech box lies 5 above its anchor, so its top comes to rest at 10, or at 40
    // with the larger distance, however many lines it has.
    targetY = box.boxHeight + (roomForHud || landscape ? 15 : 45);
}

void NoticeController::placeReply() {
    if (!replyCommand) return;
    replyCommand->x = shownX + box.boxX + (box.boxWidth - replyCommand->width) / 2;
    replyCommand->y = shownY + box.boxY + box.boxHeight + timeBarHeight;
}

int NoticeController::bubbleTop() const {
    return box.isVisible() && !isHidden() ? shownY + box.boxY : client.display->screenHeight;
}

int NoticeController::speechEnd() const {
    if (!box.isVisible() || isHidden()) return 0;
    const int end = shownY + box.boxY + box.boxHeight + timeBarHeight;
    return replyCommand && box.canReply() ? end + replyCommand->height : end;
}

void NoticeController::ageSpeech() {
    const bool isOver = box.countTime();
    ChatEntry& line = *box.current;
    // After 2000 of 8000 ms, 80 counts have become 60. The line is written to before dropFirst,
    // which puts another one, or none, in current.
    line.countdown = line.countdownTotal - line.countdownTotal * box.shownMs / line.showMs;
    if (!isOver) return;
    box.dropFirst();
    if (!box.isIdle()) return;
    finished = true;
    replyCommand = nullptr;
}

void NoticeController::ageNotice() {
    // Nobody has read it yet. Whoever comes back to a hidden game wants its last word, not all of them.
    if (isHidden() && (client.isActive() || box.queue.size() == 1)) return;
    if (!finished && !box.countTime()) return;
    // A line that waits takes over at once. Without one, the exchange lets the goal above the
    // screen be set a single time, and the bubble glides for 20 steps, the last of which empties
    // the box.
    if (box.queue.size() > 1) return box.dropFirst();
    if (!std::exchange(finished, true)) {
        glidedSteps = 0;
        targetX = besideX();
        targetY = aboveScreen;
    }
    if (++glidedSteps >= glideSteps) box.dropFirst();
}

bool NoticeController::isHidden() const {
    const Screen* screen = client.dialogs->currentScreen;
    if (!client.isActive() || !screen || !screen->showsNotices()) return true;
    if (!enabled || client.infoPopups->npcTextPopup || client.players->nextMap.isAsked()) return true;
    if (role == NoticeRole::notices) return client.infoPopups->isGuideTalking();  // who has the same face
    return role == NoticeRole::speech &&
           (client.scene->isFightingMap() || client.dialogs->infoPanel || client.dialogs->panel->isShown);
}

void NoticeController::paintNotice(DrawSurface& g) {
    if (!box.isVisible() || isHidden()) return;
    g.resetOrigin();
    box.paintChatHintBox(g, shownX, shownY, side);
    if (replyCommand && box.canReply()) {
        replyCommand->paint(g);
    } else if (!box.current->speaker) {
        // Plain lines alone get the icon, as a speech plate brings the speaker's own picture. at
        // throws for a race outside the table's three rows.
        const auto race = static_cast<std::size_t>(client.players->getMyCharacter()->race);
        const int bob = client.stepClock->stepCounter % 10 > 5 ? 1 : 0;
        client.smallImages->drawSmallImage(
            g, iconSlots.at(race)[static_cast<std::size_t>(iconFrame)], shownX, shownY + 3 + bob,
            side == -1 ? RegionTransform::mirrored : RegionTransform::none, DrawAnchors::CENTER);
    }
    g.resetOrigin();
}
