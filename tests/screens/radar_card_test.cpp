/*
 * Builds a card by hand and compares the whole text of describe, so that headings, marks and order
 * are pinned down together.
 */
#include "screens/radar_card.h"

#include <gtest/gtest.h>

#include "gfx/text_table.h"
#include "tests/support/headless_client.h"

TEST(RadarCard, DescribesItsOptionsLevelByLevel) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    client.texts->texts[9] = "Dùng";
    client.texts->texts[10] = "Mở";
    RadarCard card(client);
    card.description = "Quái";
    EXPECT_EQ(card.describe(), "\n|6|Quái\n--");

    const auto optionTemplate = std::make_shared<ItemOptionTemplate>(ItemOptionTemplate{1, "HP+#", 0});
    // The levels come unsorted, and the value tells them apart: HP+10 belongs to level 0, HP+11 to
    // level 1. Level 3 doesn't appear below.
    for (const int level : {1, 0, 1, 3}) {
        ItemOption option;
        option.value = 10 + level;
        option.optionLevel = level;
        option.optionTemplate = optionTemplate;
        card.options.push_back(option);
    }
    card.level = 1;
    EXPECT_EQ(card.describe(),
              "\n|6|Quái\n--\n|6|2|--Mở--\n|1|1|HP+10\n|6|2|--Dùng Lv.1--\n|2|1|HP+11\n|2|1|HP+11");
    card.inUse = true;
    EXPECT_NE(card.describe().find("\n|1|1|HP+11"), std::string::npos);
}
