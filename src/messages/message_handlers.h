/*
 * Declares the functions that take server messages apart, so that row tables in other files can
 * name them. A function taking only the client and a reader fits a MessageRow; the dispatcher
 * finds the row by command and calls it with the message's reader. Some are reached through an
 * outer handler that reads a further byte, as onRadar does for the card handlers. The reader is
 * shared along that path: bytes an outer function has read are gone for the inner one, and fields
 * must be taken in the order sent.
 */
#pragma once

#include <vector>

#include "world/entities.h"

// Naming these two classes is enough here, since they are passed by reference only. A source file
// that uses their members must include their own headers.
class ByteReader;
class ClientInstance;

// What the server tells about other characters' state.

/// Appearance and state of another player. Throws, and changes nothing, when the record is not whole.
void readCharacterInfo(ClientInstance& client, Character& who, ByteReader& in);

// Unlike readCharacterInfo, which is given the character as an argument, these have the plain row
// signature, so the character has to be found from the message or from the client.
void onCharacterRecord(ClientInstance& client, ByteReader& in);
void onCharacterSpeed(ClientInstance& client, ByteReader& in);
void onCharacterHp(ClientInstance& client, ByteReader& in);
void onCharacterHeadwear(ClientInstance& client, ByteReader& in);
void onCharacterBody(ClientInstance& client, ByteReader& in);
void onCharacterLeg(ClientInstance& client, ByteReader& in);
void onCharacterVitals(ClientInstance& client, ByteReader& in);
void onCharacterHpEffect(ClientInstance& client, ByteReader& in);
void onCharacterRevived(ClientInstance& client, ByteReader& in);
void onPkType(ClientInstance& client, ByteReader& in);

// Data messages: versions, template updates, small notices.

void handleDataMessage(ClientInstance& client, ByteReader& in);

/// Begins the exchange that makes the stored data equal to the server's: what is up to date is loaded, the
/// rest is asked for.
void onVersionAnswer(ClientInstance& client, ByteReader& in);
void onMapTemplates(ClientInstance& client, ByteReader& in);
void onSkillTemplates(ClientInstance& client, ByteReader& in);
// onItemUpdate looks its template up by id and leaves the slot alone when there is none, so a
// template has to be known before an update that names it can take effect.
void onItemTemplates(ClientInstance& client, ByteReader& in);
void onOpenCardTopUp(ClientInstance& client, ByteReader& in);
void onTaskDropped(ClientInstance& client, ByteReader& in);
void onRenamePrompt(ClientInstance& client, ByteReader& in);
void onAggressivePoints(ClientInstance& client, ByteReader& in);
void onDataNotice(ClientInstance& client, ByteReader& in);

/// The packed game data files; stored block by block.
bool readDataBlocks(ClientInstance& client, ByteReader& in);  ///< false when the disk refuses them

/// Loads the darts, strips, arrows and skill poses from their records.
void loadDataFiles(ClientInstance& client);
/// When nothing is out of date any more: loads the data files and tells the server that the client is ready.
void checkDataReady(ClientInstance& client);

// The account's characters, and the server's control of the client itself.

void handleCharacterList(ClientInstance& client, ByteReader& in);
void handleClientControlMessage(ClientInstance& client, ByteReader& in);

void onServerList(ClientInstance& client, ByteReader& in);
void onAuthChallenge(ClientInstance& client, ByteReader& in);
void onImageFlip(ClientInstance& client, ByteReader& in);
void onRegisterCaptcha(ClientInstance& client, ByteReader& in);
void onRegisterAnswer(ClientInstance& client, ByteReader& in);

// Clan messages, options of a worn item, named pictures, the battle zone, small extras.

/// Position 0 puts a new message first, -1 appends it.
void handleClanMessage(ClientInstance& client, ByteReader& in, int position);
// Takes no reader and a const client: asking does not move the position in a message, so it may be
// called between two reads.
bool isClanTabOpen(const ClientInstance& client);
void handleItemOptions(ClientInstance& client, ByteReader& in);
void handleNamedImage(ClientInstance& client, ByteReader& in);
void handleBattleZoneMessage(ClientInstance& client, ByteReader& in);
void handleExtraMessage(ClientInstance& client, ByteReader& in);

void onBattleZoneStart(ClientInstance& client, ByteReader& in);
void onBattleZoneScores(ClientInstance& client, ByteReader& in);
void onBattleZoneEnd(ClientInstance& client, ByteReader& in);
void onBattleZoneMarks(ClientInstance& client, ByteReader& in);
void onBattleZoneTimer(ClientInstance& client, ByteReader& in);

void onHatId(ClientInstance& client, ByteReader& in);
void onPlayerBanner(ClientInstance& client, ByteReader& in);
void onAmbientPicture(ClientInstance& client, ByteReader& in);
void onRunningNotice(ClientInstance& client, ByteReader& in);

// The player's own character: the whole load, and what changes later.

void handleCharacterMessage(ClientInstance& client, ByteReader& in);

void onOwnCharacterLoad(ClientInstance& client, ByteReader& in);
void onOwnClass(ClientInstance& client, ByteReader& in);
void onSkillList(ClientInstance& client, ByteReader& in);
void onMoneyAndHealth(ClientInstance& client, ByteReader& in);
void onOwnHp(ClientInstance& client, ByteReader& in);
void onOwnMp(ClientInstance& client, ByteReader& in);
void onBoxSorted(ClientInstance& client, ByteReader& in);
void onHeldGoldKept(ClientInstance& client, ByteReader& in);
void onSkillLearned(ClientInstance& client, ByteReader& in);
void onStoredSkillBar(ClientInstance& client, ByteReader& in);
// Reads from the message itself, so the reader must stand at the skill's fields when this is
// called.
void updateLearnedSkill(ClientInstance& client, ByteReader& in);
void onPlayerCommands(ClientInstance& client, ByteReader& in);

// Takes a finished skill and no reader, so it cannot stand in a row. Whoever calls it has to build
// the skill first.
void addLearnedSkill(ClientInstance& client, const SkillPtr& skill);

// Messages about questions, menus and texts.

// questions and the captcha
void onServerQuestion(ClientInstance& client, ByteReader& in);
void onBackToStartMenu(ClientInstance& client, ByteReader& in);
void onCaptcha(ClientInstance& client, ByteReader& in);

void onCaptchaStart(ClientInstance& client, ByteReader& in);
void onCaptchaMiss(ClientInstance& client, ByteReader& in);
void onCaptchaDone(ClientInstance& client, ByteReader& in);

// replies to the login
void onServerMessage(ClientInstance& client, ByteReader& in);
void onServerNoticeLine(ClientInstance& client, ByteReader& in);
void onRegisterResult(ClientInstance& client, ByteReader& in);
void onShowCreateCharacter(ClientInstance& client, ByteReader& in);

// what an NPC says and offers
void onSellConfirm(ClientInstance& client, ByteReader& in);
void onServerMenu(ClientInstance& client, ByteReader& in);
void onNpcMenuDialog(ClientInstance& client, ByteReader& in);
void onOpenUiMenu(ClientInstance& client, ByteReader& in);
void onNpcTalk(ClientInstance& client, ByteReader& in);
void onSingleOptionMenu(ClientInstance& client, ByteReader& in);
void onInputPrompt(ClientInstance& client, ByteReader& in);

// Messages about the two disciples.

void onDiscipleBaseStats(ClientInstance& client, ByteReader& in);
void onDiscipleInfo(ClientInstance& client, ByteReader& in);
// Nothing in the signatures tells the two disciples apart; which one is meant follows from the
// function that is called.
void onSecondDiscipleInfo(ClientInstance& client, ByteReader& in);

// Messages about items.

// bag, chest, worn items
void onUseItemQuestion(ClientInstance& client, ByteReader& in);
void onMyEquipment(ClientInstance& client, ByteReader& in);
// onItemUpdate changes single slots of the bag and the equipment and drops an index at or past
// their size, so those lists need their size before such an update. With 20 slots, index 19 is
// taken and index 20 is dropped.
void onMyBag(ClientInstance& client, ByteReader& in);
// Cmd::myChest with first byte 1 is one of the dispatcher's panelOpeners: during a trade such a
// message is dropped before a handler runs. Other first bytes are not held back by that rule.
void onMyChest(ClientInstance& client, ByteReader& in);

// shops, trade, combining
void onShop(ClientInstance& client, ByteReader& in);
// While the panel is trading, the dispatcher drops messages that would put another panel in its
// place. A handler that newly opens a panel on the player's request therefore also needs an entry
// in panelOpeners, or its message would end the trade.
void onTrade(ClientInstance& client, ByteReader& in);
// Cmd::combine is dropped during a trade when its first byte is 0, the value listed in
// panelOpeners.
void onCombine(ClientInstance& client, ByteReader& in);

void onTradeInvite(ClientInstance& client, ByteReader& in);
void onTradeOpen(ClientInstance& client, ByteReader& in);
void onTradeItemWithdrawn(ClientInstance& client, ByteReader& in);
void onTradePartnerOffer(ClientInstance& client, ByteReader& in);
void onTradeEnd(ClientInstance& client, ByteReader& in);

// Messages about the map.

// entering
void onMapEnter(ClientInstance& client, ByteReader& in);
// The dispatcher sets the loading countdown to 15 before it passes a message on. A handler may set
// another value, but the next message to arrive puts it back to 15.
void onMapChangeStart(ClientInstance& client, ByteReader& in);

// items on the ground
void onGroundItemGone(ClientInstance& client, ByteReader& in);
void onGroundItemPickedByMe(ClientInstance& client, ByteReader& in);
void onGroundItemPickedByOther(ClientInstance& client, ByteReader& in);
void onGroundItemDroppedByMe(ClientInstance& client, ByteReader& in);
void onGroundItemDroppedByOther(ClientInstance& client, ByteReader& in);

// tiles, summoning, the list of destinations
void onPickList(ClientInstance& client, ByteReader& in);
void onSummonEvent(ClientInstance& client, ByteReader& in);
void onTileTypes(ClientInstance& client, ByteReader& in);

void onSummonStart(ClientInstance& client, ByteReader& in);
void onSummonEnd(ClientInstance& client, ByteReader& in);

// the magic tree
void onMagicTree(ClientInstance& client, ByteReader& in);

void onTreeState(ClientInstance& client, ByteReader& in);
void onTreeMenu(ClientInstance& client, ByteReader& in);
void onTreeHarvest(ClientInstance& client, ByteReader& in);

// pictures of the background
void onBgItemImage(ClientInstance& client, ByteReader& in);
void onBgItemTemplates(ClientInstance& client, ByteReader& in);

// Messages about monsters.

// life, hits and drops
void onMonsterAttackFlag(ClientInstance& client, ByteReader& in);
void onMonsterRevive(ClientInstance& client, ByteReader& in);
void onMonsterDie(ClientInstance& client, ByteReader& in);
void onMonsterAttackMe(ClientInstance& client, ByteReader& in);
void onMonsterAttackPlayer(ClientInstance& client, ByteReader& in);
void onMonsterHp(ClientInstance& client, ByteReader& in);
void onMonsterHpMiss(ClientInstance& client, ByteReader& in);
void onMonsterDropItem(ClientInstance& client, ByteReader& in);

// looks and highest HP
void onMobImageSwap(ClientInstance& client, ByteReader& in);
void onMonsterMaxHp(ClientInstance& client, ByteReader& in);

// templates, states, things on the map
void onMonsterTemplate(ClientInstance& client, ByteReader& in);
void onMapTimedEffect(ClientInstance& client, ByteReader& in);
void onItemMapAdd(ClientInstance& client, ByteReader& in);
void onMonsterStatusA(ClientInstance& client, ByteReader& in);
void onMonsterRooted(ClientInstance& client, ByteReader& in);
void onMonsterStatusC(ClientInstance& client, ByteReader& in);
void onMonsterFrozen(ClientInstance& client, ByteReader& in);
void onMonsterHeld(ClientInstance& client, ByteReader& in);

// companions
void onCompanionMonster(ClientInstance& client, ByteReader& in);

void onCompanionOut(ClientInstance& client, ByteReader& in);
void onCompanionAttacks(ClientInstance& client, ByteReader& in);
void onCompanionHitsCharacter(ClientInstance& client, ByteReader& in);
void onCompanionHitsMonster(ClientInstance& client, ByteReader& in);
void onCompanionVanishEffect(ClientInstance& client, ByteReader& in);
void onCompanionOwnerStrikes(ClientInstance& client, ByteReader& in);
void onCompanionDies(ClientInstance& client, ByteReader& in);
void onCompanionGone(ClientInstance& client, ByteReader& in);

// Messages about other characters.

// who comes, moves, speaks and goes
void onNpcVisibility(ClientInstance& client, ByteReader& in);
void onPlayerDie(ClientInstance& client, ByteReader& in);
void onPlayerMove(ClientInstance& client, ByteReader& in);
// Handlers that look a character up by id must allow for one who is not there: onAuraCard reads
// its fields to the end and then does nothing when findCharacter has no result.
void onPlayerRemove(ClientInstance& client, ByteReader& in);
void onPlayerAdd(ClientInstance& client, ByteReader& in);
void onPlayersPosition(ClientInstance& client, ByteReader& in);
void onCharChat(ClientInstance& client, ByteReader& in);

// fights between players, arrivals
void onVehicle(ClientInstance& client, ByteReader& in);
void onPlayerAttackPlayer(ClientInstance& client, ByteReader& in);
void onPvpInvite(ClientInstance& client, ByteReader& in);

// attacks, fast moves and hunts
void onPlayerAttackNP(ClientInstance& client, ByteReader& in);
void onResetPoint(ClientInstance& client, ByteReader& in);
void onPlayerAttackMonster(ClientInstance& client, ByteReader& in);
void onPlayerDamaged(ClientInstance& client, ByteReader& in);
void onMoveFast(ClientInstance& client, ByteReader& in);
void onHuntMe(ClientInstance& client, ByteReader& in);
void onHuntTarget(ClientInstance& client, ByteReader& in);
void onClearHunt(ClientInstance& client, ByteReader& in);
void onCompanionAttackMonster(ClientInstance& client, ByteReader& in);
void onPlayerRevive(ClientInstance& client, ByteReader& in);

// the phases of a skill
void onSkillPhase(ClientInstance& client, ByteReader& in);

/// What every phase of a skill begins with.
struct SkillPhaseStart {
    // The struct is an aggregate, so braces fill it in this order. C++ evaluates a braced list
    // from left to right, so reads placed there happen as written, which is not promised for
    // function arguments.
    int phase = 0;
    // An int, like the character id that onAuraCard looks up.
    int charId = 0;
    int skillId = 0;  ///< entry of the table of skill poses
};

// The phase handlers take a third argument and so do not fit a MessageRow; their caller must have
// filled the start. They take the phase and both ids from it and must not read these again, or the
// fields behind would be shifted. The start is passed by reference, so copy what has to outlast
// the call.
void onSkillUse(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onStanceOn(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onStanceOff(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onChargeStart(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onChargeCancel(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onSkillPose(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onChargeUpStart(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onOtherSkillPose(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onBigSkillStart(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onBigSkillPhase(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);

// Messages about data and pictures.

// versions, check bytes, client type
void onBgImageCheckBytes(ClientInstance& client, ByteReader& in);
void onClientType(ClientInstance& client, ByteReader& in);
void onResourceData(ClientInstance& client, ByteReader& in);
void onSmallImageCheckBytes(ClientInstance& client, ByteReader& in);

// downloads
void onResource(ClientInstance& client, ByteReader& in);
// Takes no reader, so it can be called while a message is being read without moving the position.
int storedResourceVersion(ClientInstance& client);  ///< of the downloaded pictures; -1: there are none

void onResourceVersion(ClientInstance& client, ByteReader& in);
void onResourceBegin(ClientInstance& client, ByteReader& in);
void onResourcePart(ClientInstance& client, ByteReader& in);
void onResourceEnd(ClientInstance& client, ByteReader& in);
void onMusicFile(ClientInstance& client, ByteReader& in);
void onMusicDone(ClientInstance& client, ByteReader& in);

// single pictures and frame lists
void onSmallImage(ClientInstance& client, ByteReader& in);
void onEffectData(ClientInstance& client, ByteReader& in);
void onBag(ClientInstance& client, ByteReader& in);
void onBagFrames(ClientInstance& client, ByteReader& in);
void onRecordFrames(ClientInstance& client, ByteReader& in);

// Messages about the own character.

// death, revival, gains, side objectives
void onMeDie(ClientInstance& client, ByteReader& in);
void onMeRevive(ClientInstance& client, ByteReader& in);
void onMePowerGain(ClientInstance& client, ByteReader& in);
void onPendingGoldGain(ClientInstance& client, ByteReader& in);
void onPendingGoldToGold(ClientInstance& client, ByteReader& in);
void onMeCounters(ClientInstance& client, ByteReader& in);
void onMeGoldGain(ClientInstance& client, ByteReader& in);
void onObjectiveAdd(ClientInstance& client, ByteReader& in);
void onObjectiveProgress(ClientInstance& client, ByteReader& in);

// its numbers
void onMyStats(ClientInstance& client, ByteReader& in);
void onLevelCaptions(ClientInstance& client, ByteReader& in);

// cooldowns, looks and power, of others too
void onActivityPoints(ClientInstance& client, ByteReader& in);
void onSkillCooldowns(ClientInstance& client, ByteReader& in);
void onAppearanceOverride(ClientInstance& client, ByteReader& in);
void onViewedCharPower(ClientInstance& client, ByteReader& in);

// its task
void onTaskGet(ClientInstance& client, ByteReader& in);
void onTaskNext(ClientInstance& client, ByteReader& in);
void onTaskUpdate(ClientInstance& client, ByteReader& in);

// Messages about other people, money and panels.

// lists
void onEnemyList(ClientInstance& client, ByteReader& in);
// Cmd::topList stands in panelOpeners without a first byte, so during a trade it is dropped
// whatever it holds.
void onTopList(ClientInstance& client, ByteReader& in);
// Cmd::friendList and Cmd::enemyList are held back during a trade only when their first byte is 0,
// so other news under the same commands still gets through.
void onFriendList(ClientInstance& client, ByteReader& in);

void onFriends(ClientInstance& client, ByteReader& in);
void onFriendRemoved(ClientInstance& client, ByteReader& in);
void onFriendOnline(ClientInstance& client, ByteReader& in);

// the clan
void onClanId(ClientInstance& client, ByteReader& in);
void onClanInvite(ClientInstance& client, ByteReader& in);
void onClanInfo(ClientInstance& client, ByteReader& in);
void onClanMember(ClientInstance& client, ByteReader& in);
// Has the plain signature that a row needs. handleClanMessage also wants a position, so it can
// only be called from code that knows where the message belongs.
void onClanMessage(ClientInstance& client, ByteReader& in);
void onClanMembers(ClientInstance& client, ByteReader& in);
void onClanSearch(ClientInstance& client, ByteReader& in);
void onClanCreateOrEdit(ClientInstance& client, ByteReader& in);

void onClanMemberJoined(ClientInstance& client, ByteReader& in);
void onClanMemberLeft(ClientInstance& client, ByteReader& in);
void onClanMemberChanged(ClientInstance& client, ByteReader& in);

// achievements, stamina, NPC texts
void onAchievements(ClientInstance& client, ByteReader& in);
void onNpcPopup(ClientInstance& client, ByteReader& in);
void onMaxStamina(ClientInstance& client, ByteReader& in);
void onStamina(ClientInstance& client, ByteReader& in);

// money, chat, what panels show
void onMoneyUpdate(ClientInstance& client, ByteReader& in);
void onZoneList(ClientInstance& client, ByteReader& in);
void onStepMark(ClientInstance& client, ByteReader& in);
void onResetCommands(ClientInstance& client, ByteReader& in);
void onNoticeList(ClientInstance& client, ByteReader& in);
void onDeleteAccountEntry(ClientInstance& client, ByteReader& in);
void onChatMessage(ClientInstance& client, ByteReader& in);
void onServerHint(ClientInstance& client, ByteReader& in);
// With first byte 1, Cmd::intrinsic counts as opening a panel and is dropped during a trade; the
// rule lets its other first bytes pass.
void onIntrinsic(ClientInstance& client, ByteReader& in);

void onIntrinsicText(ClientInstance& client, ByteReader& in);
void onIntrinsicList(ClientInstance& client, ByteReader& in);

// message_controller2.cpp: accounts, connections, timing, simple screens
void onOpenRegistration(ClientInstance& client, ByteReader& in);
// The handlers from onOpenRegistration to onLuckyNumber each have a row in controllerRows. A new
// one needs its declaration here and a row there; without the row no command leads to it.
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
// Cmd::ping and Cmd::pingAlt have separate rows. Neither handler needs to note the arrival: the
// dispatcher sets lastMessageTime for each message before it is routed.
void onPing(ClientInstance& client, ByteReader& in);
void onPingAlt(ClientInstance& client, ByteReader& in);
void onNpcCountdown(ClientInstance& client, ByteReader& in);
// Cmd::clientInput is in panelOpeners with no first byte, so no message of this kind arrives here
// from the dispatcher while a trade is open.
void onClientInput(ClientInstance& client, ByteReader& in);
void onLuckyNumber(ClientInstance& client, ByteReader& in);

// message_controller2_characters.cpp: characters and bosses
void onCharacterStrip(ClientInstance& client, ByteReader& in);
void onBossAttack(ClientInstance& client, ByteReader& in);
void onBossState(ClientInstance& client, ByteReader& in);
void onEffectMonster(ClientInstance& client, ByteReader& in);
void onBigMonster(ClientInstance& client, ByteReader& in);
// The kind comes as an argument, so the caller has already read it and the reader stands behind
// it. The extra parameter also keeps this function out of the row tables.
void handleBigMonster(ClientInstance& client, ByteReader& in, int kind);  ///< its kinds 10 to 29
void onMapAnimation(ClientInstance& client, ByteReader& in);
void onPlaceCharacter(ClientInstance& client, ByteReader& in);
void onFusion(ClientInstance& client, ByteReader& in);
// Reached by Cmd::flag. The three handlers for its kinds are listed in flagRows: 0 is
// onFlagChoices, 1 is onCharacterFlag and 2 is onFlagImage. Only kind 0 is dropped during a trade,
// as it opens a list in the panel.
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
// Behind the radar byte come a short with the number of cards and then the cards, whose length
// varies with their look, texts and options. The cards are given to the radar screen together with
// the collected and total numbers.
void onRadarCards(ClientInstance& client, ByteReader& in);
// Takes three bytes: a short with the card's id, and a byte where anything but 0 means in use.
void onRadarCardInUse(ClientInstance& client, ByteReader& in);
// Takes a short with the card's id and a byte with the new level. The collected number is worked
// out again from the cards, not sent.
void onRadarCardLevel(ClientInstance& client, ByteReader& in);
// Takes four bytes: a short with the card's id, then progress and its maximum. The collected
// number depends on levels alone, so it is not counted again.
void onRadarCardProgress(ClientInstance& client, ByteReader& in);
// Takes an int with the character's id and a short with the card's id. It stands among the radar
// rows but changes a character, not the radar screen.
void onAuraCard(ClientInstance& client, ByteReader& in);
// Reads tab, page count, page and item count, one byte each, then the items. The page replaces
// what its tab held before; other tabs keep theirs. An unknown tab changes no page, though the top
// hint has been cleared by then.
void onConsign(ClientInstance& client, ByteReader& in);
// Kind 1 brings only a list of icons; kind 0 adds a byte for the currency, an int for the price
// and a last short. With three icons that makes 1 + 1 + 6 = 8 bytes for kind 1 and 8 + 7 = 15 for
// kind 0.
void onLuckyWheel(ClientInstance& client, ByteReader& in);
// Row 0 of flagRows. Reads a count byte and then the choices, replaces the panel's whole flag list
// and opens it. A choice without an item takes two bytes and still holds its place in the list.
void onFlagChoices(ClientInstance& client, ByteReader& in);
