/*
 * Turns a clan role number into its display text; the signed range check comes before the array
 * access, so -1 or 3 gives "".
 */
#include "world/data/clan.h"

#include <array>

#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"

std::string ClanMember::pickText(ClientInstance& client, int role) {
    constexpr std::array roleTexts = {textKey::clanLeader, textKey::clanDeputy, textKey::members};
    return role >= 0 && role < static_cast<int>(roleTexts.size())
               ? client.texts->text(roleTexts[static_cast<std::size_t>(role)])
               : "";
}
