/*
 * Checks that filling the text table leaves no entry out and no placeholder unreplaced, and that a
 * second fill picks up a changed client type.
 */
#include "gfx/text_table.h"

#include <gtest/gtest.h>

#include "base/system_util.h"
#include "tests/support/headless_client.h"

TEST(TextTable, EveryEntryIsFilledAndEveryNameInserted) {
    HeadlessApp host;
    TextTable& table = *host.client().texts;
    table.fillTexts();
    for (std::size_t key = 0; key < TextTable::size; ++key) {
        // Adds up which of the three kinds hold something: a key must be a text, a list or a
        // group, never two at once, and 409 alone stays empty.
        const int kinds = !table.texts[key].empty() + !table.lists[key].empty() + !table.groups[key].empty();
        EXPECT_EQ(kinds, key == 409 ? 0 : 1) << key;
        EXPECT_EQ(table.texts[key].find_first_of("{}"), std::string::npos) << table.texts[key];
    }
    EXPECT_EQ(table.text(3), "Tới Vân Hạc (Đỉnh Tháp Mây) để học tuyệt kỹ");
    EXPECT_EQ(table.text(54), " từ trước ?");
    EXPECT_EQ(table.list(113).size(), 10u);

    // Read before the second fill, as that one overwrites the table. The client type takes effect
    // only when fillTexts runs again.
    const auto races = table.list(106);
    const auto names = table.listOfLists(396);
    host.client().system->clientType = 7;
    table.fillTexts();
    EXPECT_EQ(table.list(106)[2], "Rồng đỏ");
    EXPECT_NE(table.listOfLists(396), names);
    EXPECT_EQ(table.text(219), "Dành cho " + races[0] + "\n") << "the rest stays";
}
