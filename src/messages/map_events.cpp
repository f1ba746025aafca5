/*
 * Handles messages about things that happen on or around the current map: pick lists, summons,
 * timed texts, transport, event state, NPC countdowns, animations and zones. The handlers decode
 * their fields and hand them to the scene, the sky, the screens or the hooks, which keep the
 * state. mapEventTable ties them to commands, and onSummonEvent picks a second handler by the
 * message's first byte.
 */
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "automation/travel_hooks.h"
#include "base/byte_reader.h"
#include "base/read_list.h"
#include "gfx/draw_surface.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "screens/travel_screen.h"
#include "screens/world/world_screen.h"
#include "world/effects/effect_animation.h"
#include "world/effects/timed_effect.h"
#include "world/map/sky_events.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

struct PickListRow {
    std::string line, detail;
};

void onPickList(ClientInstance& client, ByteReader& in) {
    constexpr int leastRowBytes = 4;
    const std::vector<PickListRow> rows = readList(in, in.readCount(), leastRowBytes, [&](int) {
        return PickListRow{.line = in.readUTF(), .detail = in.readUTF()};
    });
    // The hook takes two parallel lists, so the rows are split: lines[i] and details[i] belong
    // together.
    std::vector<std::string> lines, details;
    for (const PickListRow& row : rows) {
        lines.push_back(row.line);
        details.push_back(row.detail);
    }
    client.xmapHooks->onCapsuleList(lines, details);
}

void onSummonStart(ClientInstance& client, ByteReader& in) {
    constexpr int alternativeKind = 1, leastZoomForDarkness = 2;
    const int mapId = in.readShort();
    in.readShort();
    const int zoneId = in.readPlace();
    const int playerId = in.readInt();
    in.readUTF();
    const int x = in.readShort();
    const int y = in.readShort();
    const bool isAlternative = in.readByte() == alternativeKind;

    // Filled in before the branches below, so that isSummonHere and beginSummon find the new
    // summon and not the last one.
    Summon& summon = client.sky->summon;
    summon.altKind = isAlternative;
    summon.x = x;
    summon.y = y;
    summon.map = mapId;
    summon.zone = zoneId;
    // The player's own summon begins wherever the map and zone say it is, after the panel is
    // closed. Another's begins if it is here. For one elsewhere the sky just darkens, and at zoom
    // 1 not even that; the summon's data is stored in all three cases.
    if (isOwnCharacter(client, playerId)) {
        client.panel->closeNow();
        client.sky->beginSummon(true);
    } else if (client.sky->isSummonHere()) {
        client.sky->beginSummon(false);
    } else if (client.surface->zoom >= leastZoomForDarkness) {
        client.sky->startDarkSky();
    }
}

void onSummonEnd(ClientInstance& client, ByteReader&) {
    // A summon here is ended by beginDismiss, and the flags below are left alone. They are cleared
    // directly only when the summon is elsewhere.
    if (client.sky->isSummonHere()) return client.sky->beginDismiss();
    client.sky->darkSky = client.sky->summon.altKind = false;
    client.sky->summon.viewHeld = client.sky->summon.pending = false;  // by one that had begun here before
}

constexpr MessageRow summonMessages[] = {
    {0, "SUMMON_START", onSummonStart},
    {1, "SUMMON_END", onSummonEnd},
};

void onSummonEvent(ClientInstance& client, ByteReader& in) {
    runRow(summonMessages, in.readByte(), client, in);
}

void onMapTimedEffect(ClientInstance& client, ByteReader& in) {
    const int id = in.readByte();
    const std::string text = in.readUTF();
    const int seconds = in.readShort();
    std::shared_ptr<TimedEffect> effect = findMapEffect(client, id);
    // Zero seconds for a known id takes the effect away. Any other time rewrites the same object,
    // so one id does not pile up several texts.
    if (effect && seconds == 0) {
        std::erase(client.scene->timedEffects, effect);
        return;
    }
    if (!effect) {
        effect = std::make_shared<TimedEffect>(client);
        client.scene->timedEffects.push_back(effect);
    }
    effect->setMapText(id, text, seconds);
}

void onTransport(ClientInstance& client, ByteReader& in) {
    const int seconds = in.readShort();
    client.travelScreen->open(seconds, in.readByte());
}

void onWorldState(ClientInstance& client, ByteReader& in) {
    constexpr int eventIsFull = 100;
    constexpr int npcSequence = 101;
    const int state = in.readByte();
    // One byte serves as percentage and as signal: 40 just sets the bar, 100 also starts the
    // blast, and 101 turns the NPC sequence on. The flags are only set here; a lower value does
    // not clear them.
    client.world->eventBarPercent = state;
    client.sky->eventBlastTicks = 0;
    if (state == eventIsFull) client.sky->eventBlast = true;
    if (state == npcSequence) client.players->sequenceOn = true;
}

void onNpcCountdown(ClientInstance& client, ByteReader& in) {
    const int templateId = in.readShort();
    std::vector<int> images(static_cast<std::size_t>(in.checkedCount(in.readCount(), 2)));
    // The images are read before the NPC is looked up, because kind and seconds stand behind them.
    // If no NPC has this template, the whole message is dropped.
    for (int& image : images) image = in.readShort();
    const int kind = in.readByte();
    const int seconds = in.readInt();
    const NpcPtr npc = client.scene->findNpcByTemplate(templateId);
    if (!npc) return;
    npc->frameImages = std::move(images);
    npc->setNpcCountdown(kind, seconds);
}

void onMapAnimation(ClientInstance& client, ByteReader& in) {
    constexpr int onePlay = -1;
    const int loops = in.readByte();
    const int layer = in.readByte();
    const int effect = in.readUnsignedByte();
    // The last three shorts may be missing. With two bytes left x is read, y becomes 0 and the
    // last argument -1.
    const int x = readShortOr(in, 0);
    const int y = readShortOr(in, 0);
    client.effectAnimations->addEffect(
        std::make_shared<EffectAnimation>(client, effect, x, y, layer, loops, readShortOr(in, onePlay)));
}

void onZoneList(ClientInstance& client, ByteReader& in) {
    client.world->readZoneList(in);
}

// Rows marked controller2 are run by MessageController2::handleMessage, which declines the others.
constexpr MessageRow mapEventTable[] = {
    {Cmd::mapTimedEffect, "MAP_TIMED_EFFECT", onMapTimedEffect},
    {Cmd::pickList, "PICK_LIST", onPickList},
    {Cmd::summonEvent, "SUMMON_EVENT", onSummonEvent},
    {Cmd::transport, "TRANSPORT", onTransport, AnsweredBy::controller2},
    {Cmd::worldState, "WORLD_STATE", onWorldState, AnsweredBy::controller2},
    {Cmd::npcCountdown, "NPC_COUNTDOWN", onNpcCountdown, AnsweredBy::controller2},
    {Cmd::mapAnimation, "MAP_ANIMATION", onMapAnimation, AnsweredBy::controller2},
    {Cmd::zoneList, "OPEN_UIZONE", onZoneList},
};

}  // namespace

const TopicRows mapEventRows = mapEventTable;
