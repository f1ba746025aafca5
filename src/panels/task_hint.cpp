/*
 * Animates and paints the hand that shows the player where to tap. Each update picks the target,
 * then either counts through a pause or advances a tap, which moves the hand and switches its
 * glow. Pause and tap share one step counter, so it has to be zero whenever one hands over to the
 * other. Painting only reads this state.
 */
#include "panels/task_hint.h"

#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/hud_images.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "world/effects/flying_texts.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

constexpr int pauseSteps = 50;

/// What the hand does in one step of a tap.
enum class Touch { down, up, end };
// One entry of a tap table. The offsets of a table add up to zero, so a finished tap leaves the
// hand where it began, and the last entry must be Touch::end to bring the pause back.
struct TapStep {
    int step;
    Touch touch;
    int dx;  ///< turned round for the mirrored hand
    int dy;
};
constexpr TapStep singleTap[] = {{2, Touch::down, 4, -4}, {4, Touch::end, -4, 4}};
constexpr TapStep doubleTap[] = {{2, Touch::down, 4, -4},
                                 {4, Touch::up, -2, 2},
                                 {6, Touch::down, 2, -2},
                                 {8, Touch::up, -2, 2},
                                 {10, Touch::end, -2, 2}};

}  // namespace

void TaskHint::updateTaskHint() {
    chooseHintTarget();
    if (hintAnimating) {
        stepTap();
        return;
    }
    hintGlow = false;
    // The 50th quiet update resets the counter and starts the tap, whose first step follows on the
    // next update.
    if (++hintStepCount == pauseSteps) {
        hintStepCount = 0;
        hintAnimating = true;
    }
}

void TaskHint::stepTap() {
    ++hintStepCount;
    if (hintStyle == 1 && hintStepCount == 2 && client.display->isTouch)
        client.flyingTexts->addFlyingText(client.texts->text(textKey::pressTwice), hintX, hintY + 10, 0, 20,
                                          7);
    // Applies the entry for the present step, if there is one. Glow holds between entries: a
    // single tap lights up at step 2 and goes dark at step 4.
    const auto play = [this](const auto& tap) {
        for (const TapStep& move : tap) {
            if (move.step != hintStepCount) continue;
            hintX += hintMirrored ? -move.dx : move.dx;
            hintY += move.dy;
            hintGlow = move.touch == Touch::down;
            hintAnimating = move.touch != Touch::end;
        }
    };
    if (hintStyle == 1) {
        play(doubleTap);
    } else {
        play(singleTap);
        // Past step 4 singleTap has no entry left to match, so without this the tap would never
        // end.
        if (hintStepCount > 4) hintAnimating = false;  // the style changed during a double tap
    }
    if (!hintAnimating) hintStepCount = 0;
}

void TaskHint::paintTaskHint(DrawSurface& g) {
    const Character& player = *client.players->getMyCharacter();
    if (client.infoPopups->npcTextPopup || player.inTransport() || player.vanished()) return;
    // Drawn before the checks below, so the arrow stays visible while a menu, a dialog or a
    // sliding panel hides the hand.
    paintHintArrow(g);
    const bool panelSlides = client.panel->isShown && client.panel->slideX != 0;
    if (!hintHandShown || client.menu->animFrames != 0 || client.players->nextMap.isAsked() ||
        !client.dialogs->isWorldShown() || panelSlides)
        return;

    const int cameraX = hintInWorld ? client.scene->camera.x : 0;
    const int cameraY = hintInWorld ? client.scene->camera.y : 0;
    const ImagePtr& hand = client.hudImages->handCursorImage;
    // Shifts by the camera only for a target in the world; screen targets use 0. The opposite
    // shift at the end restores the surface for whatever is painted next, so no return may come
    // between them.
    g.translate(-cameraX, -cameraY);
    // The two hands lie on opposite sides of hintX: the plain one starts 15 pixels to its left,
    // the mirrored one has its right edge 15 pixels to its right.
    if (hintMirrored)
        g.drawRegion(hand, 0, 0, 14, 16, RegionTransform::mirrored, hintX + 15, hintY,
                     DrawAnchors::TOP_RIGHT);
    else
        g.drawImage(hand, hintX - 15, hintY, 0);
    if (hintGlow) g.drawImage(client.pictures->flare, hintX, hintY, DrawAnchors::CENTER);
    g.translate(cameraX, cameraY);
}
