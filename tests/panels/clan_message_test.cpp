/*
 * Checks how the clan message list places, updates, drops and caps its entries, and how an entry
 * works out its age from the clock.
 */
#include "panels/clan_message.h"

#include <gtest/gtest.h>

#include "tests/support/headless_client.h"

TEST(ClanMessages, KeepTheirPlaceTheirNumberAndNoServedRequest) {
    HeadlessApp host;
    PanelEntryList& list = *host.client().clanMessages;
    const auto add = [&](int id, int position, bool toTop = false, int given = 0) {
        const auto entry = std::make_shared<PanelListEntry>(host.client());
        entry->id = id;
        entry->wanted = 5;
        entry->given = given;
        list.addEntry(entry, position, toTop);
    };
    const auto ids = [&] {
        std::string text;
        for (const PanelListEntryPtr& entry : list.entryList) text += std::to_string(entry->id) + " ";
        return text;
    };
    for (int id = 1; id <= 4; ++id) add(id, -1);
    add(9, 0);
    EXPECT_EQ(ids(), "9 1 2 3 4 ");
    // With 5 given of 5 wanted, entry 2 is served but still listed. The update of 3 passes and
    // removes it, and the update of 4 then does the same to 3.
    add(2, 0, false, 5);
    EXPECT_EQ(ids(), "9 1 2 3 4 ") << "an update keeps its place";
    add(3, 0, false, 5);
    EXPECT_EQ(ids(), "9 1 3 4 ") << "a served request goes when the next update passes it";
    add(4, 0, true);
    EXPECT_EQ(ids(), "4 9 1 ");
    for (int id = 10; id < 30; ++id) add(id, 0);
    EXPECT_EQ(list.entryList.size(), PanelEntryList::maxEntries);
    EXPECT_EQ(list.entryList.firstElement()->id, 29);
}

TEST(ClanMessages, GrowOld) {
    HeadlessApp host;
    PanelListEntry entry(host.client());
    entry.updateAge();
    EXPECT_EQ(entry.age, 0) << "without a time";
    // The time is in seconds and the clock in milliseconds: 30 s back plus 90 s forward make 120.
    entry.time = host.client().now() / 1000 - 30;
    host.clock->advanceMs(90'000);
    entry.updateAge();
    EXPECT_EQ(entry.age, 120);
}
