/*
 * Paints single clan messages and keeps the list they stand in. Each kind of message supplies its
 * own texts to one common two-line layout. addEntry replaces a message that arrives again under
 * the same id and clears out requests that have been served.
 */
#include "panels/clan_message.h"

#include <array>

#include "base/text_util.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"

namespace {

// Entries that ask for nothing have wanted at 0 and so never count as served, although given
// equals wanted for them as well.
bool isServed(const PanelListEntry& entry) {
    return entry.wanted != 0 && entry.given == entry.wanted;
}

}  // namespace

int clanRoleFont(int role) {
    constexpr std::array roleFonts = {1, 7, 6};  // leader, deputy, member
    constexpr int otherRoleFont = 5;
    // A negative role becomes a huge unsigned number and thus falls to otherRoleFont, like one
    // above 2.
    const auto place = static_cast<std::size_t>(role);
    return place < roleFonts.size() ? roleFonts[place] : otherRoleFont;
}

void PanelListEntry::updateAge() {
    // A time of 0 means that none is set and leaves the age as it was. The clock is divided by
    // 1000 to bring it to the unit of `time`.
    if (time != 0) age = static_cast<int>(client.now() / 1000 - time);
}

void PanelListEntry::paintEntry(DrawSurface& g, int x, int y) {
    const std::string ago = formatMinutes(age) + " " + client.texts->text(textKey::ago);
    const int left = x + 3;
    // The text gives up the width of one button for each action.
    const int right = x + client.panel->listW - 3 - messageButtonWidth * static_cast<int>(actions.size());
    const auto paintLines = [&](const std::string& first, const std::string& atRight,
                                const LineText& second) {
        paintLine(*client.panel, g, left, right, y + 1, {clanRoleFont(senderRole), first}, {14, atRight});
        client.fonts->drawLineWithin(g, second, left, y + 11, alignLeft, right - left);
    };
    switch (kind) {
        case ClanMessageKind::chat:
            paintLines(
                senderName, ago,
                {highlight ? 15 : 14, lines.empty() ? "" : lines[0] + (lines.size() > 1 ? "..." : "")});
            break;
        case ClanMessageKind::beanRequest:
            paintLines(senderName + " (" + std::to_string(given) + "/" + std::to_string(wanted) + ")", "",
                       {16, client.texts->text(textKey::askForBeans) + " " + ago});
            break;
        case ClanMessageKind::joinRequest:
            paintLines(senderName, "", {16, client.texts->text(textKey::joinClan)});
            break;
    }
}

// Position -1 appends, any other value puts the entry in front. The index advances only when
// nothing was removed, since a removal moves the next entry into its place. Finding the id ends
// the call at once, so served entries behind it stay until a later call.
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
    if (position == -1 && isServed(*entry)) return;  // behind the last one comes none that would remove it
    entryList.insertElementAt(entry, position == -1 ? entryList.size() : 0);
    // One call adds at most one entry, so removing one keeps a full list at maxEntries. An entry
    // appended to a full list is itself the one removed.
    entryList.removeElementAt(maxEntries);
}
