#pragma once

#include <functional>
#include <string>
#include <vector>

class ByteReader;

namespace practice {

class Session;
struct Person;
struct Player;
struct Visitor;

/// Does what the client asks for, by one table of requests. What stands in none of its rows is logged.
void answerRequest(Session& session, int command, ByteReader& in);

// login_requests.cpp: who is there
void onClientInfo(Session& session, ByteReader& in);
void onAuthTag(Session& session, ByteReader& in);
void onLogin(Session& session, ByteReader& in);
void onGuestRequest(Session& session, ByteReader& in);
void onCaptchaRequest(Session& session, ByteReader& in);
void onPhoneCard(Session& session, ByteReader& in);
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
void onSmallPictureRequest(Session& session, ByteReader& in);  ///< all there are came with the client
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
void onSkillBar(Session& session, ByteReader& in);
void onSkillPhase(Session& session, ByteReader& in);
void onLevelNamesRequest(Session& session, ByteReader& in);

// item_requests.cpp: what players do with what they have
void refresh(Session& session);  ///< all HP and KI
void onUseItem(Session& session, ByteReader& in);
void learnUltimate(Session& session);
void onMoveItem(Session& session, ByteReader& in);
void onBuy(Session& session, ByteReader& in);
void onInput(Session& session, ByteReader& in);  ///< how many of them
void onSell(Session& session, ByteReader& in);
void onCombine(Session& session, ByteReader& in);
void onRaise(Session& session, ByteReader& in);
void onProtectionCode(Session& session, ByteReader& in);

// flags.cpp: whose side a player is on
void onFlag(Session& session, ByteReader& in);

// intrinsics.cpp: the gift that each player is born with
void onIntrinsic(Session& session, ByteReader& in);
void sendIntrinsic(Session& session);
void onIntrinsicChoice(Session& session, int chosen);
void ask(Session& session, const std::string& question, const std::vector<std::string>& choices);
struct Choice {
    std::string caption;
    std::function<void(Session&)> action = {};
};
/// An NPC offers something.
void letChoose(Session& session, int npc, const std::string& question, const std::vector<Choice>& choices);
/// Before what can't be undone.
void askFirst(Session& session, const std::string& question, std::function<void(Session&)> agreement);

// npc_requests.cpp: menus, shops, the bean tree, the wheel
void onTalk(Session& session, ByteReader& in);
void onNpcChoice(Session& session, ByteReader& in);
void onTree(Session& session, ByteReader& in);
void onWheel(Session& session, ByteReader& in);
void openWheel(Session& session);

// tower.cpp: a wheel that fills a chest of its own
void openTower(Session& session);
bool hasRoomForPrizes(const Player& player, int count);
void fetchPrizes(Session& session, int action, int place);

// stars.cpp
void openStarMaking(Session& session);
void askForStar(Session& session, ByteReader& in);
void chooseForCombining(Session& session, const std::vector<int>& places);  ///< places of the bag

// finery.cpp: hats, backpacks and mounts that others see
void showFinery(Session& session);
void onNamedPicture(Session& session, ByteReader& in);
void onBackpackFrames(Session& session, ByteReader& in);

// summoning.cpp
void summon(Session& session);
void endSummon(Session& session);

// captcha.cpp
void sendCaptcha(Session& session);
void onCaptchaKey(Session& session, ByteReader& in);

// voyages.cpp
void sail(Session& session, int map);
void onVoyageEnd(Session& session, ByteReader& in);
void sendToNeighbour(Session& session);  ///< the other world

// market.cpp: players sell to each other
void openMarket(Session& session);
void onMarket(Session& session, ByteReader& in);

// exchange.cpp: from hand to hand
void onTrade(Session& session, ByteReader& in);
void endExchange(Session& session);  ///< also the partner's

// capsules.cpp: a list of places, and the way there
void openCapsule(Session& session, int itemId);  ///< one that is used up goes with the journey
void onDestination(Session& session, ByteReader& in);

// story.cpp
void onAchievementClaim(Session& session, ByteReader& in);
void onCollection(Session& session, ByteReader& in);

// people_requests.cpp: other players, and those who live here
void onRanking(Session& session, ByteReader& in);
void onFriends(Session& session, ByteReader& in);
void onEnemies(Session& session, ByteReader& in);
void onWhisper(Session& session, ByteReader& in);
void onWorldChat(Session& session, ByteReader& in);
void onInformation(Session& session, ByteReader& in);
void onCommandsRequest(Session& session, ByteReader& in);
void onGesture(Session& session, ByteReader& in);
void sendRanking(Session& session);
/// Whom the player may ask for a deal or a fight. None: he has been told why.
Person* partnerFor(Session& session, int id);

// duels.cpp
void onVisit(Session& session, ByteReader& in);
void onDuel(Session& session, ByteReader& in);
void onChallenge(Session& session, ByteReader& in);
void challengeFromAfar(Session& session, int id);
void challengeSoughtOut(Session& session);  ///< when the way there has ended

// disciple_requests.cpp
void onDisciple(Session& session, ByteReader& in);
void onDiscipleOrder(Session& session, ByteReader& in);
void onFusion(Session& session, ByteReader& in);
void sendDisciple(Session& session);
void onSecondDisciple(Session& session, ByteReader& in);
void sendSecondDisciple(Session& session);

// clan_requests.cpp
void onClanSearch(Session& session, ByteReader& in);
void onClanEdit(Session& session, ByteReader& in);
void onClanMembers(Session& session, ByteReader& in);
void onClanNote(Session& session, ByteReader& in);
void onClanLeave(Session& session, ByteReader& in);
void onClanIcon(Session& session, ByteReader& in);
void onClanInvitation(Session& session, ByteReader& in);
void onClanBeans(Session& session, ByteReader& in);       ///< given to who has asked for them
void onClanJoinAnswer(Session& session, ByteReader& in);  ///< of the leader
void onClanRole(Session& session, ByteReader& in);
void sendOwnClan(Session& session);

}  // namespace practice
