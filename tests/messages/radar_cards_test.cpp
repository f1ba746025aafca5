/*
 * Sends the radar two cards and then raises the level of one, checking the count of collected
 * cards and that the rest of the card is kept.
 */
#include "practice/server/place_messages.h"
#include "requests/command_codes.h"
#include "screens/radar_card.h"
#include "screens/radar_screen.h"
#include "tests/messages/message_fixture.h"

using practice::writeBytes, practice::writeShorts;

using RadarCards = MessageTest;

TEST_F(RadarCards, CardsOfTheRadarGrow) {
    receive(client, Cmd::radar, [](ByteWriter& out) {
        out.writeByte(0);
        out.writeShort(2);
        for (const int id : {5, 6}) {
            writeShorts(out, {id, 40});
            writeBytes(out, {1, 150, 200, 1});
            writeShorts(out, {0, 0, 0, -1});
            out.writeUTF("Thẻ");
            out.writeUTF("Mô tả");
            // The first byte is 1 for card 5 only, so one card counts as collected at first. The
            // closing 2 is the option's level, compared at the end.
            writeBytes(out, {id == 5, 0, 1, 6, 0, 10, 2});
        }
    });
    ASSERT_EQ(client.radarScreen->entries.size(), 2u);
    EXPECT_EQ(client.radarScreen->collectedCount, 1);
    // Card 6 rises to level 3 and is counted as collected; card 7 is not in the list and must
    // change nothing.
    for (const int id : {6, 7})
        receive(client, Cmd::radar,
                [=](ByteWriter& out) { out.writeByte(2), out.writeShort(id), out.writeByte(3); });
    EXPECT_EQ(client.radarScreen->collectedCount, 2);
    const RadarCard& card = *client.radarScreen->entries[1];
    EXPECT_EQ((std::array{card.level, card.progress, card.maxProgress, card.options[0].optionLevel}),
              (std::array{3, 150, 200, 2}));
}
