/*
 * Paints a text field in layers: the frame from a picture shared by the whole instance, then the
 * text or the placeholder, then the caret and the clear icon. paintField narrows the clip before
 * each inner layer, so the frame has to come before the first narrowing. Caret and underline are
 * placed by measuring the shown text, and so must use the font it is drawn in.
 */
#include "ui/text_field.h"

#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/painted_on.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "host/client_instance.h"

void TextFieldShared::loadFrame() {
    frame = client.pictures->loadScaledImage("/mainImage/myTexture2dtf.png");
}

void TextField::paintFrame(DrawSurface& g) const {
    constexpr int sliceWidth = 29;
    constexpr int sliceHeight = 27;
    enum Slice { leftCap, middle, rightCap };
    const ImagePtr& picture = client.textFieldShared->frame;
    const auto paintSlice = [&](Slice slice, int left) {
        // The focused slices lie three rows below the others: the focused right cap is row 2 + 3 =
        // 5, cut from 5 * 27 = 135 down.
        const int row = focused ? slice + 3 : slice;
        g.drawRegion(picture, 0, row * sliceHeight, sliceWidth, sliceHeight, RegionTransform::none, left,
                     y - 1, 0);
    };
    paintSlice(leftCap, x);
    paintSlice(rightCap, x + width - sliceWidth);
    const int inner = width - 2 * sliceWidth;
    // One middle slice is set flush against the right cap, so that the loop may stop short of it.
    // With a width of 100, inner is 42: this slice covers 42 to 71, where the cap begins, and the
    // loop adds one at 29 that overlaps it. Below a width of 87 the loop adds none.
    paintSlice(middle, x + inner);
    for (int offset = sliceWidth; offset <= inner; offset += sliceWidth) paintSlice(middle, x + offset);
}

void TextField::paintField(DrawSurface& g) {
    constexpr int caretColour = 0x7A1125;
    constexpr int inset = 5;
    GameFont& font = client.fonts->font(19);
    const std::string shown = shownText();
    const int textX = x + scrollX + inset;
    const int textY = y + (height - font.getHeight()) / 2 + 2;

    g.setClip(0, 0, client.display->screenWidth, client.display->screenHeight);
    paintFrame(g);
    g.setClip(x + 3, y + 1, width - 4, height + 5);
    const PaintedOn frameInside(g, focused ? Ground::light : Ground::any);
    if (!shown.empty()) {
        font.drawString(g, shown, textX, textY, alignLeft);
        if (const std::string word = wordUnderWay(); !word.empty()) {
            const int wordWidth = font.measureWidth(word);
            g.setColor(caretColour);
            // The word under way is taken to be the tail of the shown text, so the underline is
            // measured back from the end.
            g.fillRect(textX + font.measureWidth(shown) - wordWidth, y + height - 5, wordWidth, 1);
        }
    } else {
        constexpr int besideCaret = 2;
        client.fonts->font(focused ? 8 : 9)
            .drawStringWithin(g, placeholder, textX + besideCaret, textY, alignLeft,
                              width - 2 * inset - besideCaret);
    }

    // The clear icon hangs on this condition too: where drawCaret is cleared, neither is painted.
    if (focused && drawCaret && updated) {
        g.setClip(x + 3, y + 1, width - 4, height - 2);
        // Past the hold, the caret shows for 5 ticks of every 20: at 0 to 4, then again at 20 to
        // 24.
        if (caretHold > 0 || tick / 5 % 4 == 0) {
            const int caretHeight = client.textFieldShared->caretHeight();
            g.setColor(caretColour);
            g.fillRect(textX - 1 + font.measureWidth(shown), y + (height - caretHeight) / 2 + 5, 1,
                       caretHeight);
        }
        g.resetOrigin();
        if (showsClearIcon())
            g.drawImage(client.pictures->keyboardImage, x + width - 13, y + height / 2 + 3,
                        DrawAnchors::CENTER);
    }
}
