/*
 * Ties message numbers to handlers, so that a message is routed by looking up a row instead of by
 * a long switch. Each row holds a number, a name as text and a function. The first table is keyed
 * by command, the other two by a byte inside a flag or radar message. The tables stay private to
 * this file, and the spans at the end are what others use.
 */
#include "messages/message_controller2.h"

#include "messages/message_handlers.h"
#include "requests/command_codes.h"

namespace {

// A new command needs its row here and its handler declared in message_handlers.h. Cmd::radar
// leads to onRadar, which reads one more byte and goes on through radarRows.
constexpr MessageRow controllerRows[] = {
    // accounts, connections, timing, simple screens
    {Cmd::openRegistration, "OPEN_REGISTRATION", onOpenRegistration},
    {Cmd::chooseServer, "CHOOSE_SERVER", onChooseServer},
    {Cmd::noticeText, "NOTICE_TEXT", onNoticeText},
    {Cmd::tickerText, "TICKER_TEXT", onTickerText},
    {Cmd::advertCounts, "ADVERT_COUNTS", onAdvertCounts},
    {Cmd::advertId, "ADVERT_ID", onAdvertId},
    {Cmd::waitSeconds, "WAIT_SECONDS", onWaitSeconds},
    {Cmd::npcSpeech, "NPC_SPEECH", onNpcSpeech},
    {Cmd::canvasFlag, "CANVAS_FLAG", onCanvasFlag},
    {Cmd::guestAccount, "GUEST_ACCOUNT", onGuestAccount},
    {Cmd::loginFlag, "LOGIN_FLAG", onLoginFlag},
    {Cmd::transport, "TRANSPORT", onTransport},
    {Cmd::storedRecord, "STORED_RECORD", onStoredRecord},
    {Cmd::imageSource, "IMAGE_SOURCE", onImageSource},
    {Cmd::skillBar, "SKILL_BAR", onSkillBar},
    {Cmd::autoPlay, "AUTO_PLAY", onAutoPlay},
    {Cmd::worldState, "WORLD_STATE", onWorldState},
    {Cmd::ping, "PING", onPing},
    {Cmd::pingAlt, "PING_ALT", onPingAlt},
    {Cmd::npcCountdown, "NPC_COUNTDOWN", onNpcCountdown},
    {Cmd::clientInput, "CLIENT_INPUT", onClientInput},
    {Cmd::luckyNumber, "LUCKY_NUMBER", onLuckyNumber},
    // characters and bosses
    {Cmd::characterStrip, "CHARACTER_STRIP", onCharacterStrip},
    {Cmd::bossAttack, "BOSS_ATTACK", onBossAttack},
    {Cmd::bossState, "BOSS_STATE", onBossState},
    {Cmd::effectMonster, "EFFECT_MONSTER", onEffectMonster},
    {Cmd::bigMonster, "BIG_MONSTER", onBigMonster},
    {Cmd::mapAnimation, "MAP_ANIMATION", onMapAnimation},
    {Cmd::placeCharacter, "PLACE_CHARACTER", onPlaceCharacter},
    {Cmd::fusion, "FUSION", onFusion},
    {Cmd::flag, "FLAG", onFlag},
    {Cmd::timedIcon, "TIMED_ICON", onTimedIcon},
    {Cmd::noticePopup, "NOTICE_POPUP", onNoticePopup},
    {Cmd::rank, "RANK", onRank},
    {Cmd::sizePercent, "SIZE_PERCENT", onSizePercent},
    {Cmd::holdEffect, "HOLD_EFFECT", onHoldEffect},
    {Cmd::characterEffect, "CHARACTER_EFFECT", onCharacterEffect},
    // items and panels
    {Cmd::itemUpdate, "ITEM_UPDATE", onItemUpdate},
    {Cmd::radar, "RADAR", onRadar},
    {Cmd::consign, "CONSIGN", onConsign},
    {Cmd::luckyWheel, "LUCKY_WHEEL", onLuckyWheel},
};

// Row 0 opens a list in the panel, which is why the dispatcher's panelOpeners names Cmd::flag with
// first byte 0; bytes 1 and 2 are not held back during a trade.
constexpr MessageRow flagRows[] = {
    {0, "FLAG_CHOICES", onFlagChoices},
    {1, "CHARACTER_FLAG", onCharacterFlag},
    {2, "FLAG_IMAGE", onFlagImage},
};

// Byte 2, for example, leads to onRadarCardLevel.
constexpr MessageRow radarRows[] = {
    {0, "RADAR_CARDS", onRadarCards},
    {1, "RADAR_CARD_IN_USE", onRadarCardInUse},
    {2, "RADAR_CARD_LEVEL", onRadarCardLevel},
    {3, "RADAR_CARD_PROGRESS", onRadarCardProgress},
    {4, "AURA_CARD", onAuraCard},
};

}  // namespace

// The arrays have static storage, so the spans stay valid for the whole run. A const at namespace
// scope is private to its file unless declared extern first, so the header's declarations must
// come before these.
const std::span<const MessageRow> controllerMessages = controllerRows;
const std::span<const MessageRow> flagMessages = flagRows;
const std::span<const MessageRow> radarMessages = radarRows;
