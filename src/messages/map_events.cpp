#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "automation/travel_hooks.h"
#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "base/step_clock.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "screens/travel_screen.h"
#include "screens/world/world_screen.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "world/effects/effect_animation.h"
#include "world/effects/timed_effect.h"
#include "world/map/battle_zone_info.h"
#include "world/map/sky_events.h"
#include "world/people/bean_tree.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill_effect_list.h"

namespace {

struct PickListRow {
    std::string line, detail;
};

void restartTreeClock(NpcWithButton& tree, int seconds) {
    tree.secondsLeft = seconds;
    tree.lastSecondTime = tree.nowTime = tree.client.now();
    tree.showButton = true;
}

void onBattleZoneStart(ClientInstance& client, ByteReader& in) {
    const int map = in.readShort();
    const std::string left = in.readUTF();
    const std::string right = in.readUTF();
    const int maximum = in.readInt();
    const int seconds = in.readShort();
    const auto zone =
        std::make_shared<BattleZoneInfo>(map, left, right, maximum, seconds, client.stepClock->frameTime);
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
    if (in.readByte() == 0) runRow(battleZoneMessages, in.readUnsignedByte(), client, in);
}

void onPickList(ClientInstance& client, ByteReader& in) {
    constexpr int leastRowBytes = 4;
    const std::vector<PickListRow> rows = readList(in, in.readByte(), leastRowBytes, [&](int) {
        return PickListRow{.line = in.readUTF(), .detail = in.readUTF()};
    });
    client.panel->pickListLines.clear();
    client.panel->pickListDetails.clear();
    for (const PickListRow& row : rows) {
        client.panel->pickListLines.push_back(row.line);
        client.panel->pickListDetails.push_back(row.detail);
    }
    client.xmapHooks->onCapsuleListReceived();
}

void onSummonStart(ClientInstance& client, ByteReader& in) {
    constexpr int alternativeKind = 1, leastZoomForDarkness = 2;
    const int mapId = in.readShort();
    in.readShort();
    const int zoneId = in.readByte();
    const int playerId = in.readInt();
    in.readUTF();
    const int x = in.readShort();
    const int y = in.readShort();
    const bool isAlternative = in.readByte() == alternativeKind;

    Summon& summon = client.sky->summon;
    summon.altKind = isAlternative;
    summon.x = x;
    summon.y = y;
    summon.map = mapId;
    summon.zone = zoneId;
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

void onTreeState(ClientInstance& client, ByteReader& in) {
    const std::shared_ptr<NpcWithButton> tree = client.scene->beanTree;
    if (!tree) return;
    client.logger->debugLog("toi duoc day");
    const int imageId = in.readShort();
    const std::string name = in.readUTF();
    const int spareA = in.readShort();
    const int spareB = in.readShort();
    const int level = in.readByte();
    const int beans = in.readShort();
    const int capacity = in.readShort();
    const std::string info = in.readUTF();
    const int seconds = in.readInt();
    const auto places = readList(in, in.readByte(), 2, [&](int) {
        return std::pair{in.readByte(), in.readByte()};
    });
    const bool isUpgrading = in.readBoolean();

    tree->treeImageId = imageId;
    tree->treeName = name;
    tree->spareA = spareA;
    tree->spareB = spareB;
    tree->treeLevel = level;
    tree->beanCount = beans;
    tree->beanCapacity = capacity;
    tree->treeInfoText = info;
    tree->growSecondsTotal = seconds;
    tree->upgrading = isUpgrading;
    tree->beanX.clear();
    tree->beanY.clear();
    for (const auto& [x, y] : places) {
        tree->beanX.push_back(x);
        tree->beanY.push_back(y);
    }
    client.logger->debugLog("curr Peas= " + std::to_string(beans));
    restartTreeClock(*tree, seconds);
}

void onTreeMenu(ClientInstance& client, ByteReader& in) {
    client.menu->showMenu(readCaptions(client, in, "Loi MAGIC_TREE ", canvasAction::fixedNpcEntry));
}

void onTreeHarvest(ClientInstance& client, ByteReader& in) {
    const int beansLeft = in.readShort();
    const int seconds = in.readInt();
    const std::shared_ptr<NpcWithButton> tree = client.scene->beanTree;
    if (!tree) return;
    tree->beanCountAfterHarvest = beansLeft;
    restartTreeClock(*tree, seconds);
    tree->harvesting = true;
}

constexpr MessageRow treeMessages[] = {
    {0, "TREE_STATE", onTreeState},
    {1, "TREE_MENU", onTreeMenu},
    {2, "TREE_HARVEST", onTreeHarvest},
};

void onMagicTree(ClientInstance& client, ByteReader& in) {
    const int action = in.readByte();
    client.logger->debugLog("act= " + std::to_string(action));
    runRow(treeMessages, action, client, in);
}

void onTransport(ClientInstance& client, ByteReader& in) {
    const int seconds = in.readShort();
    client.travelScreen->open(seconds, in.readByte());
}

void onWorldState(ClientInstance& client, ByteReader& in) {
    constexpr int eventIsFull = 100;
    constexpr int npcSequence = 101;
    const int state = in.readByte();
    client.world->eventBarPercent = state;
    client.sky->eventBlastTicks = 0;
    if (state == eventIsFull) client.sky->eventBlast = true;
    if (state == npcSequence) client.players->sequenceOn = true;
}

void onNpcCountdown(ClientInstance& client, ByteReader& in) {
    const int templateId = in.readShort();
    std::vector<int> images(static_cast<std::size_t>(in.checkedCount(in.readByte(), 2)));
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
    const int x = readShortOr(in, 0);
    const int y = readShortOr(in, 0);
    client.effectAnimations->addEffect(
        std::make_shared<EffectAnimation>(client, effect, x, y, layer, loops, readShortOr(in, onePlay)));
}

constexpr MessageRow mapEventTable[] = {
    {Cmd::battleZone, "BATTLE_ZONE", handleBattleZoneMessage},
    {Cmd::mapTimedEffect, "MAP_TIMED_EFFECT", onMapTimedEffect},
    {Cmd::pickList, "PICK_LIST", onPickList},
    {Cmd::summonEvent, "SUMMON_EVENT", onSummonEvent},
    {Cmd::magicTree, "MAGIC_TREE", onMagicTree},
    {Cmd::transport, "TRANSPORT", onTransport, AnsweredBy::controller2},
    {Cmd::worldState, "WORLD_STATE", onWorldState, AnsweredBy::controller2},
    {Cmd::npcCountdown, "NPC_COUNTDOWN", onNpcCountdown, AnsweredBy::controller2},
    {Cmd::mapAnimation, "MAP_ANIMATION", onMapAnimation, AnsweredBy::controller2},
};

}  // namespace

const TopicRows mapEventRows = mapEventTable;
