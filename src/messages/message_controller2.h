#pragma once

#include <span>

#include "messages/message_row.h"

class ByteReader;
class ClientInstance;
class Message;

/// Sees every received message before the dispatcher and serves the commands of its own table.
class MessageController2 {
public:
    explicit MessageController2(ClientInstance& instance) : client(instance) {}

    ClientInstance& client;

    /// Runs the command's handler; false when the command is none of its own. What fails ends there and is
    /// logged.
    bool handleMessage(Message& message);
};

extern const std::span<const MessageRow> controllerMessages;
extern const std::span<const MessageRow> flagMessages;
extern const std::span<const MessageRow> radarMessages;

// message_controller2.cpp: accounts, connections, timing, simple screens
void onOpenRegistration(ClientInstance& client, ByteReader& in);
void onChooseServer(ClientInstance& client, ByteReader& in);
void onNoticeText(ClientInstance& client, ByteReader& in);
void onTickerText(ClientInstance& client, ByteReader& in);
void onAdvertCounts(ClientInstance& client, ByteReader& in);
void onAdvertId(ClientInstance& client, ByteReader& in);
void onWaitSeconds(ClientInstance& client, ByteReader& in);
void onNpcSpeech(ClientInstance& client, ByteReader& in);
void onCanvasFlag(ClientInstance& client, ByteReader& in);
void onGuestAccount(ClientInstance& client, ByteReader& in);
void onLoginFlag(ClientInstance& client, ByteReader& in);
void onTransport(ClientInstance& client, ByteReader& in);
void onStoredRecord(ClientInstance& client, ByteReader& in);
void onImageSource(ClientInstance& client, ByteReader& in);
void onSkillBar(ClientInstance& client, ByteReader& in);
void onAutoPlay(ClientInstance& client, ByteReader& in);
void onWorldState(ClientInstance& client, ByteReader& in);
void onPing(ClientInstance& client, ByteReader& in);
void onPingAlt(ClientInstance& client, ByteReader& in);
void onNpcCountdown(ClientInstance& client, ByteReader& in);
void onClientInput(ClientInstance& client, ByteReader& in);
void onLuckyNumber(ClientInstance& client, ByteReader& in);

// message_controller2_characters.cpp: characters and bosses
void onCharacterStrip(ClientInstance& client, ByteReader& in);
void onBossAttack(ClientInstance& client, ByteReader& in);
void onBossState(ClientInstance& client, ByteReader& in);
void onEffectMonster(ClientInstance& client, ByteReader& in);
void onBigMonster(ClientInstance& client, ByteReader& in);
void handleBigMonster(ClientInstance& client, ByteReader& in, int kind);  ///< its kinds 10 to 29
void onMapAnimation(ClientInstance& client, ByteReader& in);
void onPlaceCharacter(ClientInstance& client, ByteReader& in);
void onFusion(ClientInstance& client, ByteReader& in);
void onFlag(ClientInstance& client, ByteReader& in);
void onCharacterFlag(ClientInstance& client, ByteReader& in);
void onFlagImage(ClientInstance& client, ByteReader& in);
void onTimedIcon(ClientInstance& client, ByteReader& in);
void onNoticePopup(ClientInstance& client, ByteReader& in);
void onRank(ClientInstance& client, ByteReader& in);
void onSizePercent(ClientInstance& client, ByteReader& in);
void onHoldEffect(ClientInstance& client, ByteReader& in);
void onCharacterEffect(ClientInstance& client, ByteReader& in);

// message_controller2_panels.cpp: items and panels
void onItemUpdate(ClientInstance& client, ByteReader& in);
void onRadar(ClientInstance& client, ByteReader& in);
void onRadarCards(ClientInstance& client, ByteReader& in);
void onRadarCardInUse(ClientInstance& client, ByteReader& in);
void onRadarCardLevel(ClientInstance& client, ByteReader& in);
void onRadarCardProgress(ClientInstance& client, ByteReader& in);
void onAuraCard(ClientInstance& client, ByteReader& in);
void onConsign(ClientInstance& client, ByteReader& in);
void onLuckyWheel(ClientInstance& client, ByteReader& in);
void onFlagChoices(ClientInstance& client, ByteReader& in);
