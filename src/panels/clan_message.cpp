#include "panels/clan_message.h"

#include <array>

#include "base/text_util.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"

namespace {

bool isServed(const PanelListEntry& entry) {
    return entry.wanted != 0 && entry.given == entry.wanted;
}

}  // namespace

int clanRoleFont(int role) {
    constexpr std::array roleFonts = {1, 7, 6};  // leader, deputy, member
    constexpr int otherRoleFont = 5;
    const auto place = static_cast<std::size_t>(role);
    return place < roleFonts.size() ? roleFonts[place] : otherRoleFont;
}

void PanelListEntry::updateAge() {
    if (time != 0) age = static_cast<int>(client.now() / 1000 - time);
}

void PanelListEntry::paintEntry(DrawSurface& g, int x, int y) {
    GameFont& nameFont = client.fonts->font(clanRoleFont(senderRole));
    const std::string ago = formatMinutes(age) + " " + client.texts->text(textKey::ago);
    const auto paintLines = [&](const std::string& first, const std::string& second, int font) {
        nameFont.drawString(g, first, x + 3, y + 1, alignLeft);
        client.fonts->font(font).drawString(g, second, x + 3, y + 11, alignLeft);
    };
    switch (kind) {
        case ClanMessageKind::chat:
            paintLines(senderName, lines.empty() ? "" : lines[0] + (lines.size() > 1 ? "..." : ""),
                       highlight ? 15 : 14);
            client.fonts->font(14).drawString(g, ago, x + client.panel->listW - 3, y + 1, alignRight);
            break;
        case ClanMessageKind::beanRequest:
            paintLines(senderName + " (" + std::to_string(given) + "/" + std::to_string(wanted) + ")",
                       client.texts->text(textKey::askForBeans) + " " + ago, 16);
            break;
        case ClanMessageKind::joinRequest:
            paintLines(senderName, client.texts->text(textKey::joinClan), 16);
            break;
    }
}

void PanelEntryList::addEntry(const PanelListEntryPtr& entry, int position, bool moveToTop) {
    for (int i = 0; i < entryList.size();) {
        const PanelListEntryPtr old = entryList.elementAt(i);
        if (old->id == entry->id) {
            entryList.removeElementAt(i);
            entryList.insertElementAt(entry, moveToTop ? 0 : i);
            return;
        }
        if (isServed(*old))
            entryList.removeElementAt(i);
        else
            ++i;
    }
    entryList.insertElementAt(entry, position == -1 ? entryList.size() : 0);
    entryList.removeElementAt(maxEntries);
}
