/*
 * Lists the zones of the world screen as coloured rows with their player counts and leaders, and
 * acts on the chosen one. Rows are matched to client.world->zones by index, from layout through
 * painting to the request. The selection code also serves the pick list, whose choice goes to
 * client.automation instead of the server.
 */
#include <array>
#include <string>

#include "base/logger.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/painted_on.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/automation_base.h"
#include "ui/dialogs.h"
#include "ui/top_hint.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr std::array zoneLoadColours = {0x00AA00, 0xE0F812, 0xD80000};  ///< by load state

void paintZone(const GamePanel& panel, DrawSurface& g, const ListRow& row, const ZoneRow& zone) {
    // A zone with id 255 shows neither number nor counts, which leaves its leaders more width.
    constexpr int busy = 1, withoutNumber = 255;
    const PaintedOn strongColour(g, Ground::any);
    FontSet& fonts = *panel.client.fonts;
    const auto load = static_cast<std::size_t>(zone.state);
    // An unknown state, negative ones included, takes the first colour.
    fillCell(g, row.x, row.y, 34, row.height, zoneLoadColours[load < zoneLoadColours.size() ? load : 0]);
    int left = row.x + 41;
    if (zone.id != withoutNumber) {
        const std::string people = std::to_string(zone.players) + "/" + std::to_string(zone.capacity);
        fonts.font(zone.state == busy ? 14 : 13)
            .drawString(g, std::to_string(zone.id), row.x + 17, row.y + 6, alignCentre);
        fonts.font(12).drawString(g, people, left, row.y + 6, alignLeft);
        left += fonts.font(12).measureWidth(people + " ");
    }
    // An empty first name skips both leaders.
    if (zone.topNameA.empty()) return;
    const auto paintLeader = [&](const std::string& name, int rank, int y) {
        const GameFont& font = fonts.font(14);
        const std::string place = "(Top " + std::to_string(rank) + ")";
        const int right = row.right() - 2;
        // The name gives way to the place: with right at 170, left at 90 and a place 40 wide, it
        // is shortened to 40.
        font.drawString(g, font.shortened(name, right - left - font.measureWidth(place)) + place, right, y,
                        alignRight);
    };
    paintLeader(zone.topNameA, zone.topRankA, row.y + 1);
    paintLeader(zone.topNameB, zone.topRankB, row.y + 11);
}

}  // namespace

void GamePanel::openZoneList() {
    openKind(PanelKind::zones);
    appearAtOnce();
}

void GamePanel::layoutZoneList() {
    layoutRows(*this, client.world->zones.size());
    scrollTargetY = scrollY = 0;
}

void GamePanel::paintZoneList(DrawSurface& g) {
    paintRows(*this, g, [&](const ListRow& row) {
        fillRow(g, row, 36);
        const auto place = static_cast<std::size_t>(row.index);
        // Rows are counted at layout, so a list shortened since then must not be read past its
        // end.
        if (place < client.world->zones.size()) paintZone(*this, g, row, client.world->zones[place]);
    });
}

void GamePanel::selectZone() {
    if (selectedRow < 0) return;
    client.logger->debugLog("FIRE ZONE");
    // The row and the kind are copied now, since closing the panel may have changed them by the
    // time this runs.
    closeFor([this, row = selectedRow, isPickList = kind == PanelKind::pickList] {
        const Character& player = *client.players->getMyCharacter();
        if (player.hp <= 0 || player.status == CharStatus::DeadLying)
            return client.dialogs->showOkDialog(client.texts->text(textKey::exhausted));
        client.topHint->showDefaultTopHint();
        // The request carries the row's index, not the zone's id.
        if (isPickList)
            client.automation->onPickListChoice(row);
        else
            client.requests->changeZone(row);
    });
}
