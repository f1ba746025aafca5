#include "world/monster_captcha.h"

#include "base/not_built.h"

void MonsterCaptcha::loadCaptchaImage() {
    NOT_BUILT();
}

void MonsterCaptcha::paintCaptchaMark(DrawSurface&, int, int) {
    NOT_BUILT();
}

void MonsterCaptcha::stepCaptchaMark() {
    NOT_BUILT();
}
