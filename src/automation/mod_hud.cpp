#include "automation/mod_hud.h"

#include "automation/add_on_buttons.h"
#include "automation/mod_action_listener.h"
#include "automation/mod_button.h"
#include "automation/mod_config.h"
#include "automation/mod_images.h"
#include "base/not_built.h"
#include "host/app.h"
#include "host/client_instance.h"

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

void ModHud::paintTab2Button(DrawSurface& g) {
    if (client.isPrimary() && !client.app.modConfig->secondInstanceEntries) return;
    constexpr int openMenu = 1016;
    AddOnButtons::ButtonPtr& button = client.addOnButtons->tab2Button;
    if (!button)
        button = std::make_shared<ModButton>(client, client.modImages->modFunction, "",
                                             client.modActions.get(), openMenu, 20, 20);
    button->paint(g);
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
