/*
 * Drives the team battle shown over the map. The outer handler passes messages whose first byte is
 * 0 on to a table of numbered rows. The start row builds a zone object and hands it to the scene;
 * scores, marks and timer then update that object, and the end row drops it and plays a closing
 * effect. Updates that come while the scene holds no zone are read and ignored.
 */
#include <memory>
#include <string>

#include "base/byte_reader.h"
#include "base/step_clock.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "world/map/battle_zone_info.h"
#include "world/scene.h"
#include "world/skills/skill_effect_list.h"

namespace {

void onBattleZoneStart(ClientInstance& client, ByteReader& in) {
    const int map = in.readShort();
    const std::string left = in.readUTF();
    const std::string right = in.readUTF();
    const int maximum = in.readInt();
    const int seconds = in.readShort();
    const auto zone =
        std::make_shared<BattleZoneInfo>(map, left, right, maximum, seconds, client.stepClock->frameTime);
    // The life count follows the constructor's values in the message, and is filled in before the
    // scene gets to see the zone.
    zone->lifeCount = in.readByte();
    client.scene->battleZone = zone;
}

void onBattleZoneScores(ClientInstance& client, ByteReader& in) {
    const int left = in.readInt();
    const int right = in.readInt();
    if (BattleZoneInfo* zone = client.scene->battleZone.get()) zone->setZoneScores(0, left, right);
}

void onBattleZoneEnd(ClientInstance& client, ByteReader& in) {
    const int result = in.readByte();
    // Results 1 and 2 are used as the effect number as they are; any other result, such as 3,
    // becomes effect 0.
    const int effect = result == 1 || result == 2 ? result : 0;
    client.scene->battleZone = nullptr;
    client.skillEffects->addServerEffect(effect, -1, 0, client.display->halfWidth, client.display->halfHeight,
                                         0, 0, -1, {});
}

void onBattleZoneMarks(ClientInstance& client, ByteReader& in) {
    const int left = in.readByte();
    const int right = in.readByte();
    if (BattleZoneInfo* zone = client.scene->battleZone.get()) zone->setZoneMarks(0, left, right);
}

void onBattleZoneTimer(ClientInstance& client, ByteReader& in) {
    const int seconds = in.readShort();
    if (BattleZoneInfo* zone = client.scene->battleZone.get())
        zone->setZoneTimer(0, seconds, client.stepClock->frameTime);
}

constexpr MessageRow battleZoneMessages[] = {
    {0, "BATTLE_ZONE_START", onBattleZoneStart}, {1, "BATTLE_ZONE_SCORES", onBattleZoneScores},
    {2, "BATTLE_ZONE_END", onBattleZoneEnd},     {4, "BATTLE_ZONE_MARKS", onBattleZoneMarks},
    {5, "BATTLE_ZONE_TIMER", onBattleZoneTimer},
};

void handleBattleZoneMessage(ClientInstance& client, ByteReader& in) {
    // With another first byte the row number is not even read.
    if (in.readByte() == 0) runRow(battleZoneMessages, in.readUnsignedByte(), client, in);
}

constexpr MessageRow battleZoneTable[] = {
    {Cmd::battleZone, "BATTLE_ZONE", handleBattleZoneMessage},
};

}  // namespace

const TopicRows battleZoneRows = battleZoneTable;
