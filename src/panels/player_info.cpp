/*
 * Turns the player's character into one text with a value per line and opens it as a list of text
 * lines. The text is built once, when the panel is opened, so later changes of the character do
 * not reach it.
 */
#include <algorithm>
#include <cstdint>
#include <string>

#include "base/text_util.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

std::string playerInfoText(const Character& player, const TextTable& texts) {
    const auto& races = texts.list(textKey::raceNames);
    const auto ofMaximum = [](std::int64_t value, std::int64_t maximum) {
        return formatThousandsLong(value) + " / " + formatThousandsLong(maximum);
    };
    const auto yesOrNo = [&texts](bool has) { return texts.text(has ? textKey::yes : textKey::no); };
    // A race outside 0 to 2 takes the nearest end: -1 reads entry 0 and 7 reads entry 2. at()
    // still throws if the list is shorter than that.
    std::string text = "Tộc: " + races.at(static_cast<std::size_t>(std::clamp(player.race, 0, 2)));
    text += "\nHP: " + ofMaximum(player.hp, player.hpMax) + "\nKI: " + ofMaximum(player.mp, player.mpMax) +
            "\nSĐ: " + formatThousandsLong(player.damage);
    // Captions and values stand in the order shown; a critPercent of 15 becomes the line "Chí
    // mạng: 15%".
    const struct {
        const char* caption;
        int percent;
    } percents[] = {
        {"Chí mạng", player.critPercent},
        {"Sát thương chí mạng", player.critDamage},
        {"Giảm sát thương", player.damageReduction},
        {"Sát thương cuối", player.finalDamage},
        {"Phản sát thương", player.damageReflect},
        {"Né đòn", player.dodge},
        {"Hút HP", player.hpDrain},
        {"Hút KI", player.kiDrain},
        {"Giảm TDHS", player.reviveTimeCutPercent},
    };
    for (const auto& line : percents)
        text += std::string("\n") + line.caption + ": " + std::to_string(line.percent) + "%";
    // The seconds line repeats a caption from the percentages above, so its unit is what tells the
    // two apart.
    return text + "\nGiảm TDHS: " + std::to_string(player.reviveTimeCutSeconds) +
           " giây\nKháng TDHS: " + yesOrNo(player.reviveResist) +
           "\nKháng lạnh: " + yesOrNo(player.freezeResist) + "\nVô hình: " + yesOrNo(player.invisible) +
           "\nDịch chuyển: " + yesOrNo(player.teleport) + "\n";
}

}  // namespace

void GamePanel::showPlayerInfo() {
    openTextLines(*this, PanelKind::textLines,
                  playerInfoText(*client.players->getMyCharacter(), *client.texts));
}
