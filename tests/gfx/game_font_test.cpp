/*
 * Checks how the fonts measure, wrap, shorten and paint text, with the faces that GfxTest links
 * in. Wrapping is compared with a slow, plain version of the same rule; other tests compare whole
 * pictures or measured widths. Fonts belong to a zoom, so a test calls setZoom() first and takes
 * its fonts from the set afterwards.
 */
#include "gfx/game_font.h"

#include <algorithm>
#include <cmath>

#include "base/text.h"
#include "gfx/glyph_table.h"
#include "gfx/painted_on.h"
#include "gfx/text_table.h"
#include "platform/start_failure.h"
#include "tests/gfx/gfx_fixture.h"
#include "tests/support/golden_picture.h"

namespace {

using Lines = std::vector<std::string>;

/// The rule in its plain form: each character is added, and the whole line measured anew.
Lines wrappedSlowly(const GameFont& font, const std::string& text, int width) {
    Lines lines;
    std::u32string pending;
    const std::u32string characters = charactersOf(text);
    for (std::size_t i = 0; i < characters.size(); ++i) {
        // Both signs end the line even when nothing is pending, which is how empty lines come
        // about.
        if (characters[i] == '\n' || characters[i] == '\b') {
            lines.push_back(textOf(pending));
            pending.clear();
            continue;
        }
        pending += characters[i];
        if (font.measureWidth(textOf(pending)) <= width) continue;
        if (const std::size_t blank = pending.rfind(U' '); blank != std::u32string::npos) {
            // Goes back to the last blank, so that the loop goes on with the letter after it. With
            // "ab cd" overflowing at d, i moves from 4 to 2, the line is "ab" and c is read next.
            // The blank itself is lost; one at the very start gives an empty line.
            i -= pending.size() - 1 - blank;
            pending.resize(blank);
        } else if (pending.size() > 1) {
            // Without a blank, just the letter that overflowed is put back and read again. A
            // single letter that is too wide stays as a line of its own, or the loop would never
            // get past it.
            pending.pop_back();
            --i;
        }
        lines.push_back(textOf(pending));
        pending.clear();
    }
    // A rest of nothing but blanks makes no line.
    if (pending.find_first_not_of(U' ') != std::u32string::npos) lines.push_back(textOf(pending));
    return lines;
}

}  // namespace

using GameFontTest = GfxTest;

TEST_F(GameFontTest, WrapsByTheRuleAtEveryWidth) {
    const std::string texts[] = {
        "Bạn có chắc muốn kết hợp vĩnh viễn với đệ tử của mình không? Bạn sẽ mất đệ tử.",
        "  hai  dấu  cách   và\nxuống dòng\n\nnữa \b",
        "Mộttừrấtdàikhôngcódấucáchnàocảmàvẫnphảixuốngdòng rồi thôi",
        "a b c d e f g h i j k l m n o p q r s t u v   ",
    };
    for (const int zoom : {1, 2}) {
        setZoom(zoom);
        for (const int id : {5, 10, 26}) {
            for (const std::string& text : texts) {
                // Starts at width 0, where no letter fits and each has to stand alone, and goes on
                // to widths that hold several words.
                for (int room = 0; room < 130; room += 3)
                    ASSERT_EQ(client.fonts->font(id).wrapLines(text, room),
                              wrappedSlowly(client.fonts->font(id), text, room))
                        << text << " in font " << id << " at width " << room;
            }
        }
    }
}

TEST_F(GameFontTest, KeepsEmptyLinesInsideAndDropsThemAtTheEnd) {
    // A break at the end adds no line, while one at the start or a second one inside leaves an
    // empty line. Blanks after a word stay, but a text of blanks alone has no lines.
    const struct {
        std::string text;
        Lines lines;
    } cases[] = {
        {"", {}},    {"một\n", {"một"}},   {"\nmột", {"", "một"}},       {"một\n\nhai", {"một", "", "hai"}},
        {"   ", {}}, {"một  ", {"một  "}}, {"một\bhai", {"một", "hai"}},
    };
    for (const auto& c : cases) EXPECT_EQ(client.fonts->font(5).wrapLines(c.text, 100), c.lines) << c.text;
    EXPECT_EQ(client.fonts->font(5).wrapLines("WW", 1), (Lines{"W", "W"})) << "a letter wider than the line";
}

TEST_F(GameFontTest, SizesFollowTheZoom) {
    const struct {
        int zoom;
        std::array<int, 4> sizes;  ///< of fonts 5, 10, 25 and small 5
    } cases[] = {{1, {10, 9, 11, 7}}, {2, {18, 16, 22, 12}}, {3, {27, 24, 33, 18}}, {4, {36, 32, 44, 25}}};
    // Sizes are not simply multiples of the zoom: font 5 has 9 pixels per step at 18, 27 and 36,
    // but 10 at zoom 1.
    for (const auto& c : cases) {
        setZoom(c.zoom);
        FontSet& fonts = *client.fonts;
        EXPECT_EQ(c.sizes, (std::array{fonts.font(5).getFontSize(), fonts.font(10).getFontSize(),
                                       fonts.font(25).getFontSize(), fonts.smallFont(5).getFontSize()}));
    }
    // Font numbers run from 0 to 32, so 33 is the first that must be refused.
    EXPECT_THROW(GameFont(client, 33), std::out_of_range);
}

TEST_F(GameFontTest, ATextIsShortenedToWhatFits) {
    const GameFont& font = client.fonts->font(5);
    // Paints over the last text before each try, so two results are equal exactly when the same
    // letters were painted.
    const auto picture = [&](const std::string& text, int room) {
        g.setColor(0);
        g.fillRect(0, 0, width, height);
        font.drawStringWithin(g, text, 5, 5, alignLeft, room);
        return painted().rgba;
    };
    const std::string name = "Đậu thần", longer = "Đậu...", shorter = "Đậ...";
    const int whole = font.measureWidth(name), room = font.measureWidth(longer);
    // If these two looked alike, the comparisons below would prove nothing.
    EXPECT_NE(picture(longer, whole), picture(shorter, whole));
    EXPECT_EQ(picture(name, room), picture(longer, whole));
    // One unit less than "Đậu..." needs must cost another letter, not let the text run over.
    EXPECT_EQ(picture(name, room - 1), picture(shorter, whole));
    const std::string counted = "Hạ gục... (9999/10000)";
    // The count in brackets at the end stays whole and the name before it is cut; the blank before
    // the dots goes too.
    EXPECT_EQ(font.shortened("Hạ gục con nấm nhún (9999/10000)", font.measureWidth(counted)), counted);
}

TEST_F(GameFontTest, EveryTextAndNumberHasRoom) {
    // The expected short forms, such as Tỉ and the comma in 25,3k, are those of this language.
    client.texts->setLanguage(0);
    FontSet& fonts = *client.fonts;
    for (const int zoom : {1, 2}) {
        setZoom(zoom);
        // Taken after setZoom(), which creates the fonts again.
        const GameFont &font = fonts.font(5), &small = fonts.smallFont(5);
        // The room is given as the text that just fills it. With less room a number loses
        // decimals, 25300 to 25,3k to 25k, but never leading digits: 9999 stays whole in the room
        // of 99.
        const struct {
            std::int64_t value;
            std::string room, written;
        } numbers[] = {
            {9999, "9999", "9999"},          {9999, "99", "9999"},
            {25'300, "25300", "25300"},      {25'300, "25,3k", "25,3k"},
            {25'300, "25k", "25k"},          {1'234'567'890, "1,23Tỉ", "1,23Tỉ"},
            {1'234'567'890, "1Tỉ", "1Tỉ"},   {180'000'000'000, "180Tỉ", "180Tỉ"},
            {180'000'000'000, "1", "180Tỉ"},  // a part of it would be another number
        };
        for (const auto& [value, room, written] : numbers)
            EXPECT_EQ(client.texts->numberWithin(font, value, std::to_string(value), font.measureWidth(room)),
                      written)
                << "in the room of " << room;

        // One digit narrower than 100.000.000, so that number has to go to the small font.
        const int room = font.measureWidth("100.000.00");
        const struct {
            std::string text;
            const GameFont& letters;
            Lines lines;
        } boxes[] = {
            {"Nâng cấp\n25k", font, {"Nâng cấp", "25k"}},
            {"Nâng cấp\n100.000.000", small, {"Nâng cấp", "100.000.000"}},
            {"1\n2\n3", small, {"1", "2..."}},
        };
        for (const auto& [text, letters, lines] : boxes) {
            const BoxedText boxed = fonts.textInBox(5, text, room, 2);
            EXPECT_EQ(boxed.font, &letters) << text;
            EXPECT_EQ(boxed.lines, lines);
        }
    }
}

TEST_F(GameFontTest, LooksAsItShould) {
    for (const int zoom : {1, 2}) {
        setZoom(zoom);
        // Positions are in units, so at zoom 2 the right edge lies at 100 and not at 200.
        const int unitsWide = width / zoom, middle = unitsWide / 2;
        g.setColor(0x607080);
        g.fillRect(0, 0, unitsWide, height / zoom);
        g.setColor(0x708090);
        // A line down the middle lets the picture show whether centred text really is centred.
        g.fillRect(middle, 0, 1, height / zoom);
        FontSet& fonts = *client.fonts;
        fonts.font(5).drawString(g, "Đổi", 2, 5, alignLeft);
        fonts.font(3).drawString(g, "Kỹ", middle, 5, alignCentre);
        fonts.font(13).drawString(g, "Ngọc", unitsWide, 5, alignRight);
        fonts.font(26).drawString(g, "Ẩn tai thỏ", middle, 16, alignCentre);
        fonts.font(31).drawString(g, "Hủy", 3, 30, alignLeft);
        fonts.font(3).drawStringShadow(g, "Bang", middle, 31, alignCentre, fonts.font(1));
        fonts.font(3).drawStringColored(g, "Đệ", unitsWide, 31, alignRight, 7);
        // Seven units high, so the clip cuts through the letters as well as at their sides.
        g.setClip(middle, 46, 25, 7);
        fonts.font(26).drawString(g, "Bị cắt ngang", middle, 44, alignCentre);
        // Otherwise the clip would also cut the background of the next zoom.
        g.clipOn = false;
        // Each release of the font library fits small accents to the pixels in its own way.
        expectPicture(painted(), "text_zoom" + std::to_string(zoom), zoom == 1 ? 300 : 0);
    }
}

TEST_F(GameFontTest, EveryColourCanBeReadOnLightGround) {
    setZoom(2);
    const auto luminance = [](const std::uint8_t* pixel) {
        const auto linear = [](std::uint8_t part) { return std::pow(part / 255.0, 2.2); };
        // The usual weights of red, green and blue for brightness, after the gamma of 2.2 is
        // undone.
        return 0.2126 * linear(pixel[0]) + 0.7152 * linear(pixel[1]) + 0.0722 * linear(pixel[2]);
    };
    for (int id = 0; id < 25; ++id) {
        g.setColor(0xFFFFFF);
        g.fillRect(0, 0, width, height);
        {
            // Lives for this one text, so the light ground is over before the picture is read.
            const PaintedOn white(g, Ground::light);
            client.fonts->font(id).drawString(g, "HIL", 5, 5, alignLeft);
        }
        const platform::Pixels picture = painted();
        // The edges of letters are blended with the white ground, so the darkest pixel stands for
        // the colour itself.
        double darkest = 1;
        for (std::size_t at = 0; at < picture.rgba.size(); at += 4)
            darkest = std::min(darkest, luminance(&picture.rgba[at]));
        // Contrast against white, whose luminance is 1. A ratio of 4 means that the darkest pixel
        // may have at most 1.05 / 4 - 0.05 = 0.2125.
        EXPECT_GE(1.05 / (darkest + 0.05), 4) << "font " << id;
    }
}

TEST_F(GameFontTest, SignsWithoutAShapeTakeNoRoomAndTabsDo) {
    const GameFont& font = client.fonts->font(5);
    // A zero-width space, a soft hyphen, a variation selector and a joiner add nothing, while a
    // tab is as wide as four blanks.
    EXPECT_EQ(font.measureWidth("a\u200Bb\u00ADc\uFE0F\u200D"), font.measureWidth("abc"));
    EXPECT_EQ(font.measureWidth("a\tb"), font.measureWidth("a    b"));
}

TEST_F(GameFontTest, WhatAFaceLacksComesFromTheSymbols) {
    // Linked in before the first text is measured; the fixture itself provides no face for
    // symbols.
    std::filesystem::create_symlink("/usr/share/fonts/truetype/noto/NotoSansSymbols2-Regular.ttf",
                                    resources.path + "/FontSys/symbols");
    const GameFont& font = client.fonts->font(5);
    EXPECT_NE(font.measureWidth("\U0001F44D"), font.measureWidth("\U0010FFFD")) << "the missing glyph";

    GlyphTable& letters = client.fonts->glyphs(font.typeface.face, 16);
    // Compares addresses: two characters that no face has must share one glyph instead of filling
    // the table with copies.
    EXPECT_EQ(&letters.letter(0x10FFFD), &letters.letter(0x2F000)) << "one box for all that are missing";
}

TEST(Fonts, WithoutThemTheStartEnds) {
    const ScratchFolder noResources;
    HeadlessApp host("", 1024, 600, noResources.path);
    // Building the host still works without faces; it is the start that has to fail.
    EXPECT_THROW(host.start(), platform::StartFailure);
}

TEST(Names, AreAbbreviatedToTheLastWord) {
    // Initials are whole characters: Đ takes two bytes in UTF-8 and must not be split. A single
    // word stays as it is.
    EXPECT_EQ(abbreviateName("Đỗ An Bình"), "Đ-A-Bình");
    EXPECT_EQ(abbreviateName("Bình"), "Bình");
    EXPECT_EQ(abbreviateName(""), "");
}
