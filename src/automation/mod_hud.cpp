#include "automation/mod_hud.h"

#include "base/not_built.h"

void ModHud::paintHud(DrawSurface&) {
    NOT_BUILT();
}

void ModHud::paintMainButton(DrawSurface&) {
    NOT_BUILT();
}

void ModHud::paintCrystallise(DrawSurface&) {
    NOT_BUILT();
}

void ModHud::paintCurrencies(DrawSurface&) {
    NOT_BUILT();
}

void ModHud::paintDisciple(DrawSurface&) {
    NOT_BUILT();
}

int ModHud::paintBossNotices(DrawSurface&, int) {
    NOT_BUILT();
}

void ModHud::paintPlayers(DrawSurface&, int) {
    NOT_BUILT();
}

void ModHud::paintBossLines(DrawSurface&) {
    NOT_BUILT();
}

void ModHud::paintCooldownSeconds(DrawSurface&, int, int, std::int64_t) {
    NOT_BUILT();
}

std::string ModHud::cooldownText(std::int64_t) {
    NOT_BUILT();
}

void ModHud::paintTab2Button(DrawSurface&) {
    NOT_BUILT();
}

void ModHud::addBossNotice(const std::shared_ptr<BossNotice>&) {
    NOT_BUILT();
}

void ModHud::queueTickerText(const std::string&) {
    NOT_BUILT();
}

void ModHud::scrollTicker() {
    NOT_BUILT();
}
