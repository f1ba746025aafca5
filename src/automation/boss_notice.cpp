/*
 * Cuts an announcement into the names of boss and map, and later paints them with the time since
 * it was read.
 */
#include "automation/boss_notice.h"

#include <algorithm>
#include <vector>

#include "automation/mod_helper.h"
#include "base/text.h"
#include "base/text_util.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"

std::shared_ptr<BossNotice> BossNotice::parseBossNotice(ClientInstance& client, const std::string& text) {
    constexpr int openingLength = 5;
    if (textLength(text) < openingLength) return nullptr;
    // The first five characters count as a mark whatever they are. "BOSS Kuku vừa xuất hiện tại
    // Aru khu vực 3" becomes "|Kuku| Aru| 3", so piece 0 is empty, 1 is the boss and 2 the map;
    // the zone is dropped.
    std::string marked = text;
    for (const std::string& mark :
         {textStart(text, openingLength), std::string(" vừa xuất hiện tại"), std::string(" khu vực")})
        marked = replace(marked, mark, "|");
    const std::vector<std::string> pieces = splitAll(marked, "|");
    if (pieces.size() < 3) return nullptr;
    const auto notice = std::make_shared<BossNotice>();
    notice->bossName = trimmed(pieces[1]);
    notice->mapName = trimmed(pieces[2]);
    notice->mapId = client.modHelper->mapIdOfName(notice->mapName);
    notice->seenAt = client.now();
    return notice;
}

void BossNotice::paintBossNotice(ClientInstance& client, DrawSurface& g, int x, int y) {
    const std::int64_t seconds = std::max<std::int64_t>(0, (client.now() - seenAt) / 1000);
    // Minutes are not turned into hours: 125 s reads "2m 5s" and 3700 s reads "61m 40s".
    const std::string inLastMinute = std::to_string(seconds % 60) + "s";
    const std::string elapsed =
        seconds < 60 ? inLastMinute : std::to_string(seconds / 60) + "m " + inLastMinute;
    const std::string line = bossName + " - " + mapName + " - " + elapsed;
    const GameFont& font = client.fonts->font(20);
    paintedWidth = font.measureWidth(line);
    font.drawStringEdged(g, line, x, y, alignRight);
}
