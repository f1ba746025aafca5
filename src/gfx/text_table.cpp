/*
 * Switches the language of the table and turns amounts into short texts. The names of the larger
 * units come from the table itself, so they appear in a formatted amount once the texts are
 * filled. numberWithin tries the exact text first and then shorter forms.
 */
#include "gfx/text_table.h"

#include "base/text_util.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "host/client_instance.h"

void TextTable::setLanguage(int index) {
    languageIndex = index;
    fillTexts();
    // Set last, so the flag stays down if fillTexts throws.
    client.texts->textsLoaded = true;
}

std::string TextTable::replacePlaceholder(const std::string& text, const std::string& value) {
    return replace(text, "#", value);
}

std::string TextTable::formatMoneyShort(std::int64_t value) const {
    // What lies below a tenth of the unit is taken off first, so formatInUnits gets at most one
    // decimal to show: 1'580'000 goes in as 1'500'000.
    if (value >= billion)
        return formatInUnits(value - value % (billion / 10), billion, text(textKey::billion));
    if (value >= million)
        return formatInUnits(value - value % (million / 10), million, text(textKey::million));
    return std::to_string(value);
}

std::string TextTable::numberWithin(const GameFont& font, std::int64_t value, const std::string& exact,
                                    int width) const {
    if (font.measureWidth(exact) <= width) return exact;
    const std::string rounded = formatShortNumber(value);
    const std::size_t comma = rounded.find(',');
    // Without a comma there are no decimals to cut, so the text is returned even if it is too
    // wide.
    if (comma == std::string::npos || font.measureWidth(rounded) <= width) return rounded;
    // Joins the digits before the comma to the unit that follows the decimals: "25,43k" gives "25"
    // and "k". This last form is not measured again.
    return rounded.substr(0, comma) + rounded.substr(rounded.find_first_not_of("0123456789", comma + 1));
}

std::string TextTable::formatShortNumber(std::int64_t value) const {
    if (value >= billion) return formatInUnits(value, billion, text(textKey::billion));
    if (value >= million) return formatInUnits(value, million, text(textKey::million));
    if (value >= 10'000) return formatInUnits(value, 1000, "k");
    return std::to_string(value);
}
