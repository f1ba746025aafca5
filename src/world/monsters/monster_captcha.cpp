/*
 * Steers and draws the captcha creature in camera-relative coordinates. While `monster` is set,
 * each update picks a target from the player's place on screen and then eases the mark towards it.
 * Painting changes none of this and draws the position, direction and frame that the last update
 * left. Closing clears `monster`, which stops the updates until it is set again.
 */
#include "world/monsters/monster_captcha.h"

#include "base/math_util.h"
#include "base/step_clock.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/picture_unpacker.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"
#include "ui/popup_box.h"
#include "world/effects/effect_animation.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

void MonsterCaptcha::loadCaptchaImage() {
    client.unpacker->loadScaled("/mainImage/myTexture2dmobCapcha.png", markImage);
}

void MonsterCaptcha::close() {
    const Camera& camera = client.scene->camera;
    // The mark is kept relative to the camera, so the camera is added back to place the effect on
    // the map: markX 50 with camera.x 300 gives 350.
    client.effectAnimations->addEffect(
        std::make_shared<EffectAnimation>(client, 18, markX + camera.x, markY + camera.y, 2, 10, -1));
    monster = nullptr;
    targetX = -camera.x;
    targetY = -camera.y;
}

void MonsterCaptcha::updateCaptchaMark() {
    if (!monster) return;
    const Character& player = *client.players->getMyCharacter();
    const Camera& camera = client.scene->camera;
    chooseTarget(player, player.x - camera.x, player.y - camera.y);
    markDir = player.x - camera.x < markX ? -1 : 1;
    stepCaptchaMark();
}

void MonsterCaptcha::paintCaptchaMark(DrawSurface& g) const {
    constexpr int side = 40, codeFont = 10;
    const int bob = client.stepClock->stepCounter % 10 > 5 ? 1 : 0;
    g.drawImage(image, markX, markY - 40, DrawAnchors::CENTER);
    paintPopupBox(client, g, markX - 25, markY - 70, 50, 20, 0xFFFFFF, BoxStyle::flat);
    client.fonts->font(codeFont).drawString(g, text, markX, markY - 65, alignCentre);
    g.drawRegion(markImage, 0, animFrame * side, side, side,
                 markDir == 1 ? RegionTransform::none : RegionTransform::mirrored, markX, markY + 3 + bob,
                 DrawAnchors::CENTER);
}

/// Behind the player and above its head, or the player itself for some steps.
void MonsterCaptcha::chooseTarget(const Character& player, int playerX, int playerY) {
    constexpr int jumpSteps = 5, behind = 20, above = 40;
    if (jumpMode) {
        targetX = playerX;
        targetY = playerY;
        // The fifth step still aims at the player, then ends the jump.
        if (++jumpCount < jumpSteps) return;
        jumpMode = false;
        jumpCount = 0;
        return;
    }
    // X follows on every third step while Y follows on each; for a player facing right at screen x
    // 100 the target is 80.
    if (client.stepClock->stepCounter % 3 == 0) targetX = playerX - player.dir * behind;
    targetY = playerY - above;
}

void MonsterCaptcha::stepCaptchaMark() {
    constexpr int stepsPerFrame = 5, frames = 3;
    easeToward(targetY, markY, fracY);
    easeToward(targetX, markX, fracX);
    if (++animTick < stepsPerFrame) return;
    // Each frame lasts five steps, so the loop of three takes 15.
    animTick = 0;
    animFrame = (animFrame + 1) % frames;
}
