#include "gfx/game_font.h"

#include "base/not_built.h"

const char* GameFont::face() const {
    NOT_BUILT();
}

int GameFont::getFontSize() const {
    NOT_BUILT();
}

int GameFont::getHeight() {
    NOT_BUILT();
}

int GameFont::measureWidth(const std::string&) const {
    NOT_BUILT();
}

int GameFont::estimateWidth(const std::string&) const {
    NOT_BUILT();
}

std::vector<std::string> GameFont::wrapLines(const std::string&, int) const {
    NOT_BUILT();
}

std::vector<std::string> GameFont::splitAtBlanks(const std::string&, int) const {
    NOT_BUILT();
}

void GameFont::drawStringColored(DrawSurface&, const std::string&, int, int, int, int) {
    NOT_BUILT();
}

void GameFont::drawStringShadow(DrawSurface&, const std::string&, int, int, int, const GameFont&) {
    NOT_BUILT();
}

void GameFont::paintText(DrawSurface&, const std::string&, int, int, int, const Color&) const {
    NOT_BUILT();
}

std::string abbreviateName(const std::string&) {
    NOT_BUILT();
}

bool containsChar(const std::string&, const std::string&) {
    NOT_BUILT();
}

std::vector<std::string> splitBy(const std::string&, const std::string&) {
    NOT_BUILT();
}

void FontSet::createFonts() {
    NOT_BUILT();
}
