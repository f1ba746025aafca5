/*
 * Moves one notice at a time from the right towards the left, lets it rest and clears it. An empty
 * marqueeText means that nothing is running: move and paint then return at once, and showNext may
 * take the first notice from the queue.
 */
#include "ui/running_notice.h"

#include "base/text_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"

namespace {

constexpr int marqueeMargin = 60;
constexpr int marqueeHoldSteps = 150;

}  // namespace

void RunningNotice::showMarquee(const std::string& text) {
    marqueeText = replace(text, "\n", " ");
    marqueeSpeed = -1;
    marqueeX = client.display->screenWidth - marqueeMargin;
    marqueeHold = 0;
}

void RunningNotice::showNext() {
    if (noticeQueue.empty() || !marqueeText.empty()) return;
    const std::string notice = noticeQueue.firstElement();
    noticeQueue.removeElementAt(0);
    showMarquee(notice);
}

void RunningNotice::move(int markWidth) {
    if (marqueeText.empty()) return;
    marqueeX += 2 * marqueeSpeed;
    const int end = marqueeX + client.fonts->font(13).measureWidth(marqueeText);
    // It runs until the mark has reached the left margin and the end of the text is inside the
    // right one. From then on the speed is 0 and each call counts, up to the 151st, which clears
    // the text.
    if (marqueeX - markWidth > marqueeMargin || end > client.display->screenWidth - marqueeMargin) return;
    marqueeSpeed = 0;
    if (++marqueeHold > marqueeHoldSteps) marqueeText.clear();
}

void RunningNotice::paint(DrawSurface& g) {
    if (marqueeText.empty()) return;
    const int width = client.display->screenWidth;
    const int top = client.display->screenHeight / 4;
    g.setClip(marqueeMargin, top, width - 2 * marqueeMargin, client.fonts->font(18).getHeight() + 2);
    client.fonts->font(13).drawStringEdged(g, marqueeText, marqueeX, top, alignLeft);  // over any sky
    g.setClip(0, 0, width, client.display->screenHeight);
}

void RunningNotice::forget() {
    noticeQueue.removeAllElements();
    marqueeText.clear();
}
