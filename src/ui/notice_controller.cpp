/*
 * The methods here, for hints, speech, easing and painting, consist of NOT_BUILT() alone and leave
 * their parameters unnamed.
 */
#include "ui/notice_controller.h"

#include "base/not_built.h"

void NoticeController::addChatHint(const std::string&, int) {
    NOT_BUILT();
}

void NoticeController::addSpeech(const std::string&, const CharacterPtr&, bool) {
    NOT_BUILT();
}

void NoticeController::updateNotice() {
    NOT_BUILT();
}

void NoticeController::easeStep() {
    NOT_BUILT();
}

void NoticeController::paintNotice(DrawSurface&) {
    NOT_BUILT();
}
