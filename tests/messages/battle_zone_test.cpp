/*
 * Plays the messages of a battle zone in the order a client may get them and checks the zone that
 * results.
 */
#include "requests/command_codes.h"
#include "tests/messages/message_fixture.h"
#include "world/map/battle_zone_info.h"
#include "world/scene.h"

using BattleZone = MessageTest;

TEST_F(BattleZone, FollowsItsStart) {
    const auto receiveZone = [&](int sub, const std::function<void(ByteWriter&)>& rest) {
        receive(client, Cmd::battleZone,
                [&](ByteWriter& out) { out.writeByte(0), out.writeByte(sub), rest(out); });
    };
    const auto scores = [](ByteWriter& out) { out.writeInt(3), out.writeInt(4); };
    // Scores that arrive before the start have no zone to go to and must not create one.
    receiveZone(1, scores);
    EXPECT_FALSE(client.scene->battleZone);
    receiveZone(0, [](ByteWriter& out) {
        out.writeShort(21);
        out.writeUTF("Tre");
        out.writeUTF("Gió");
        out.writeInt(0);
        out.writeShort(90);
        out.writeByte(3);
    });
    receiveZone(1, scores);
    receiveZone(5, [](ByteWriter& out) { out.writeShort(60); });
    // The int in the start message is 0, yet maxScore is 1, so a zero is not kept as the highest
    // score. The duration is the 60 of the last message.
    const BattleZoneInfo& zone = *client.scene->battleZone;
    EXPECT_EQ((std::vector{zone.mapId, zone.maxScore, zone.lifeCount, zone.leftScore, zone.rightScore,
                           zone.durationSeconds}),
              (std::vector{21, 1, 3, 3, 4, 60}));
}
