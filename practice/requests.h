#pragma once

class ByteReader;

namespace practice {

class Session;
struct Player;

/// Does what the client asks for, by one table of requests. What stands in none of its rows is logged.
void answerRequest(Session& session, int command, ByteReader& in);

// login_requests.cpp: who is there
void onClientInfo(Session& session, ByteReader& in);
void onAuthTag(Session& session, ByteReader& in);
void onLogin(Session& session, ByteReader& in);
void onGuestRequest(Session& session, ByteReader& in);
void onCaptchaRequest(Session& session, ByteReader& in);
void onRegistration(Session& session, ByteReader& in);

// data_requests.cpp: what the client keeps
void onGameDataRequest(Session& session, ByteReader& in);
void onMapTemplatesRequest(Session& session, ByteReader& in);
void onSkillTemplatesRequest(Session& session, ByteReader& in);
void onItemTemplatesRequest(Session& session, ByteReader& in);
void onMapTilesRequest(Session& session, ByteReader& in);
void onMonsterPicturesRequest(Session& session, ByteReader& in);
void onDownloadStart(Session& session, ByteReader& in);
void onDownloadParts(Session& session, ByteReader& in);
void onEffectRequest(Session& session, ByteReader& in);
void onMusicRequest(Session& session, ByteReader& in);

// character_requests.cpp: up to the world's door
void onClientReady(Session& session, ByteReader& in);
void onCharacterChoice(Session& session, ByteReader& in);
void onCharacterCreation(Session& session, ByteReader& in);

// enter_world.cpp
void enterWorld(Session& session, Player& player);

// play_requests.cpp: in the world; only who is there may ask
void onMapShown(Session& session, ByteReader& in);
void onMove(Session& session, ByteReader& in);
void onExit(Session& session, ByteReader& in);
void onZoneListRequest(Session& session, ByteReader& in);
void onZoneChange(Session& session, ByteReader& in);
void onPickUp(Session& session, ByteReader& in);
void onChat(Session& session, ByteReader& in);
void onBeastAttack(Session& session, ByteReader& in);
void onPersonAttack(Session& session, ByteReader& in);
void onMixedAttack(Session& session, ByteReader& in);
void onWakeUp(Session& session, ByteReader& in);
void onReturnHome(Session& session, ByteReader& in);
void onSkillChoice(Session& session, ByteReader& in);
void onLevelNamesRequest(Session& session, ByteReader& in);
void onTalk(Session& session, ByteReader& in);

}  // namespace practice
