/*
 * Loads the picture of the captcha mark into markImage; painting and stepping the mark hold
 * NOT_BUILT() alone.
 */
#include "world/monster_captcha.h"

#include "base/not_built.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"

void MonsterCaptcha::loadCaptchaImage() {
    markImage = client.canvas->loadScaledImage("/mainImage/myTexture2dmobCapcha.png");
}

void MonsterCaptcha::paintCaptchaMark(DrawSurface&, int, int) {
    NOT_BUILT();
}

void MonsterCaptcha::stepCaptchaMark() {
    NOT_BUILT();
}
