/*
 * Renders every Vietnamese letter with a packaged font at several sizes and compares the pictures,
 * to find letters that are missing, faint or alike. The font is read from the system's folder, so
 * it has to be installed there. A font that cannot be read must fail in the constructor of
 * GlyphSource, with a StartFailure that names it.
 */
#include "platform/glyph_source.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>
#include <string_view>

#include "platform/folder.h"
#include "platform/start_failure.h"

using namespace platform;

namespace {

constexpr std::u32string_view vietnamese =
    U"AÀÁẢÃẠĂẰẮẲẴẶÂẦẤẨẪẬĐEÈÉẺẼẸÊỀẾỂỄỆIÌÍỈĨỊOÒÓỎÕỌÔỒỐỔỖỘƠỜỚỞỠỢUÙÚỦŨỤƯỪỨỬỮỰYỲÝỶỸỴ"
    U"aàáảãạăằắẳẵặâầấẩẫậđeèéẻẽẹêềếểễệiìíỉĩịoòóỏõọôồốổỗộơờớởỡợuùúủũụưừứửữựyỳýỷỹỵ";

FontFilePtr packagedFont() {
    const Folder fonts("/usr/share/fonts/truetype/dejavu", Links::followed);
    return std::make_shared<FontFile>(FontFile{"DejaVuSans.ttf", fonts.read("DejaVuSans.ttf").value()});
}

}  // namespace

TEST(GlyphSource, ShowsEveryVietnameseLetterWhole) {
    const FontFilePtr font = packagedFont();
    for (const int size : {8, 9, 11, 16, 44}) {
        const GlyphSource glyphs(font, size);
        // The last private-use character, taken as one that the font lacks: a letter with the same
        // picture would be missing too.
        const Glyph missing = glyphs.glyph(U'\U0010FFFD');
        std::set<Bytes> pictures;
        for (const char32_t letter : vietnamese) {
            const Glyph glyph = glyphs.glyph(letter);
            EXPECT_TRUE(glyphs.has(letter));
            EXPECT_NE(glyph.coverage, missing.coverage)
                << size << " pixels, U+" << std::hex << static_cast<int>(letter);
            EXPECT_EQ(glyph.advance, glyphs.advance(letter));
            ASSERT_EQ(glyph.coverage.size(), static_cast<std::size_t>(glyph.width * glyph.height));
            EXPECT_TRUE(std::ranges::any_of(glyph.coverage, [](int alpha) { return alpha > 100; }));
            pictures.insert(glyph.coverage);
        }
        // Equal pictures fall together in the set, so two letters that share one make this 1.
        // Below 11 pixels, up to 8 are let through.
        const std::size_t alike = vietnamese.size() - pictures.size();
        EXPECT_LE(alike, size >= 11 ? 0u : 8u) << "letters look the same at " << size << " pixels";
    }
}

TEST(GlyphSource, ADamagedFontSaysWhatToDo) {
    const auto damaged = std::make_shared<FontFile>(FontFile{"FontSys/title", {1, 2, 3}});
    try {
        GlyphSource(damaged, 9);
        FAIL();
    } catch (const StartFailure& failure) {
        EXPECT_NE(std::string_view(failure.what()).find("FontSys/title"), std::string_view::npos);
    }
}
