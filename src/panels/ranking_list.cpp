/*
 * Opens, paints and handles a ranking whose mode is kept as two flags, pickAsksServer and
 * hideRankNumbers. Painting reads the flag for hidden numbers, while a selection combines both to
 * choose between a request to the server and a local menu with a popup. openTopList sets the flags
 * before it opens the panel, so that whatever follows already sees the right mode.
 */
#include <array>
#include <string>

#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "requests/request_sender.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

void paintRankHead(const GamePanel& panel, DrawSurface& g, const ListRow& row, const RankEntry& entry) {
    SmallImageSource& pictures = *panel.client.smallImages;
    // An icon of its own hangs from the row's top left. A head part instead stands on the row's
    // last pixel line, shifted by the frame's dx; without such a frame nothing is drawn.
    if (entry.headIconId != -1)
        pictures.drawSmallImage(g, entry.headIconId, row.x, row.y, 0, DrawAnchors::TOP_LEFT);
    else if (const PartFrame* head = standingHead(panel.client, entry.headId))
        pictures.drawSmallImage(g, head->imageId, row.x + head->dx, row.y + row.height - 1, 0,
                                DrawAnchors::BOTTOM_LEFT);
}

void paintRank(const GamePanel& panel, DrawSurface& g, const ListRow& row, const RankEntry& entry) {
    ClientInstance& client = panel.client;
    const bool isOwn = entry.playerId == client.players->getMyCharacter()->charId;
    fillPersonRow(g, row);
    paintRankHead(panel, g, row, entry);
    const int left = row.x + personTextX, right = row.right() - 5;
    client.fonts->drawLineWithin(g, {isOwn ? 1 : 7, entry.name}, left, row.y, alignLeft, right - left);
    // The number alone where its caption has no room: without it the list says nothing.
    const std::string number = std::to_string(entry.rank);
    // The two spaces keep a gap between rank and info text. With 150 pixels between the edges and
    // 60 taken, the rank has to fit into 90.
    const int taken = client.fonts->font(16).measureWidth(entry.infoText + "  ");
    const std::string rank = client.fonts->font(12).fitting(
        {client.texts->text(textKey::rank) + ": " + number, number}, right - left - taken);
    // A hidden rank is passed as an empty text, so the info text keeps its usual place on the
    // line.
    paintLine(panel, g, left, right, row.y + 11, {12, panel.ranking.hideRankNumbers ? "" : rank},
              {16, entry.infoText}, GivesWay::right);
}

/// Head, body and leg. Servers may name the leg before the body: what a part is tells which it is.
std::array<int, 3> rankedFigure(const ClientInstance& client, const RankEntry& entry) {
    constexpr int legKind = 2;
    // If the part named as body is really of the leg kind, the two ids trade places. An unknown
    // part keeps the order given.
    const PartTemplate* body = client.gameData->partTemplates.find(entry.bodyId);
    if (body && body->kind == legKind) return {entry.headId, entry.legId, entry.bodyId};
    return {entry.headId, entry.bodyId, entry.legId};
}

}  // namespace

void GamePanel::openTopList(int mode) {
    constexpr int plainRanking = 0, withoutNumbers = 3;
    // Mode 0 sets neither flag, mode 3 sets both, and any other mode asks the server but shows its
    // numbers.
    ranking.pickAsksServer = mode != plainRanking;
    ranking.hideRankNumbers = mode == withoutNumbers;
    openKind(PanelKind::ranking);
}

void GamePanel::layoutTopList() {
    layoutRows(*this, ranking.rankingList.size(), Selection::keep);
    appearAtOnce();
}

void GamePanel::selectTopEntry() {
    // The selected row may have no entry, in which case nothing happens.
    const RankEntryPtr entry = entryAt(ranking.rankingList, selectedRow);
    if (!entry) return;
    // What stays local is mode 0, and an entry of mode 3 that brings its extra text along. Mode 3
    // without that text still asks the server.
    if (ranking.pickAsksServer && (!ranking.hideRankNumbers || entry->extraText.empty())) {
        client.requests->requestTopList(ranking.rankingTitle, selectedRow);
        return;
    }
    const TextTable& texts = *client.texts;
    // With hidden numbers the menu offers closing alone; otherwise it offers a challenge, which
    // carries the entry with it.
    showRowMenu({ranking.hideRankNumbers
                     ? makeCommand(texts.text(textKey::close), panelAction::closeRankMenu)
                     : makeCommand(texts.list(textKey::playerCommands).at(0), panelAction::challenge, entry)},
                selectedRow);
    showRankEntryPopup(*entry);
}

void GamePanel::showRankEntryPopup(const RankEntry& entry) {
    const std::string rank = ranking.hideRankNumbers ? "" : "\n|1|Top " + std::to_string(entry.rank);
    showTextPopup(*this,
                  "|0|1|" + entry.name + rank + "\n|1|2|" + entry.infoText + "\n|2|2|" + entry.extraText);
    popupPicture.popupPartIds = rankedFigure(client, entry);
}

void GamePanel::paintTopList(DrawSurface& g) {
    paintRows(*this, g, [&](const ListRow& row) {
        if (const RankEntryPtr entry = entryAt(ranking.rankingList, row.index))
            paintRank(*this, g, row, *entry);
    });
}
