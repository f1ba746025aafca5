#include "platform/glyph_source.h"

#include <SDL2/SDL_ttf.h>

#include <algorithm>
#include <utility>

#include "platform/start_failure.h"

namespace platform {

constexpr int smallestFitted = 12;  ///< pixels from which a face's own hints serve it well

struct GlyphSource::Face {
    Face(FontFilePtr fontFile, int pixelSize) : file(std::move(fontFile)) {
        if (TTF_Init() != 0) throw StartFailure(std::string("Không vẽ được chữ (") + TTF_GetError() + ").");
        font = TTF_OpenFontRW(SDL_RWFromConstMem(file->bytes.data(), static_cast<int>(file->bytes.size())), 1,
                              std::max(pixelSize, 1));
        if (!font) {
            TTF_Quit();
            throw StartFailure("Không đọc được phông chữ " + file->name + ". Hãy cài lại trò chơi.");
        }
        TTF_SetFontKerning(font, 0);
        // Small accents keep their shape only where letters are fitted to the rows of pixels, not to the
        // columns.
        if (pixelSize < smallestFitted) TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
    }
    ~Face() {
        TTF_CloseFont(font);
        TTF_Quit();
    }
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;

    const FontFilePtr file;  // the font reads from it as long as it is open
    TTF_Font* font = nullptr;
};

GlyphSource::GlyphSource(FontFilePtr fontFile, int pixelSize)
    : face(std::make_unique<Face>(std::move(fontFile), pixelSize)) {}

GlyphSource::~GlyphSource() = default;

int GlyphSource::lineHeight() const {
    return TTF_FontHeight(face->font);
}

int GlyphSource::ascent() const {
    return TTF_FontAscent(face->font);
}

bool GlyphSource::has(char32_t character) const {
    return TTF_GlyphIsProvided32(face->font, character) != 0;
}

int GlyphSource::advance(char32_t character) const {
    int advance = 0;
    TTF_GlyphMetrics32(face->font, character, nullptr, nullptr, nullptr, nullptr, &advance);
    return advance;
}

Glyph GlyphSource::glyph(char32_t character) const {
    int left = 0, right = 0, bottom = 0, top = 0;
    Glyph glyph;
    if (TTF_GlyphMetrics32(face->font, character, &left, &right, &bottom, &top, &glyph.advance) != 0)
        return glyph;
    glyph.left = left;
    glyph.top = ascent() - top;

    SDL_Surface* surface = TTF_RenderGlyph32_Blended(face->font, character, {255, 255, 255, 255});
    if (!surface) return glyph;
    // The surface holds the whole line; it starts further left or higher where the character does.
    const int fromX = std::max(glyph.left, 0), fromY = std::max(glyph.top, 0);
    glyph.width = std::clamp(right - left, 0, std::max(surface->w - fromX, 0));
    glyph.height = std::clamp(top - bottom, 0, std::max(surface->h - fromY, 0));
    glyph.coverage.reserve(static_cast<std::size_t>(glyph.width) * static_cast<std::size_t>(glyph.height));
    for (int y = 0; y < glyph.height; ++y) {
        const auto* row = reinterpret_cast<const std::uint32_t*>(
            static_cast<const std::uint8_t*>(surface->pixels) + (fromY + y) * surface->pitch);
        for (int x = 0; x < glyph.width; ++x)
            glyph.coverage.push_back(static_cast<std::uint8_t>(row[fromX + x] >> 24));
    }
    SDL_FreeSurface(surface);
    return glyph;
}

}  // namespace platform
