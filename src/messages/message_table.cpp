/*
 * Maps the numbers of incoming messages to a name and a handler, in constant tables with no logic
 * of their own. One table holds commands; the others hold sub-commands or skill phases, whose
 * numbers start afresh in each table, so 4 is MONEY_AND_HEALTH in one and IMAGE_FLIP in another.
 * Other code reaches the rows through the spans at the end, because the arrays are local to this
 * file. findRow walks a span from the top and takes the first match, so the order of rows matters
 * only where a number stands twice.
 */
#include "messages/message_table.h"

#include "messages/map_entry.h"
#include "messages/message_handlers.h"
#include "requests/command_codes.h"

namespace {

// The three parts of a row are independent of each other. The text need not follow the constant:
// huntMe is listed as CUU_SAT_ME and zoneList as OPEN_UIZONE. When a row is copied, change all
// three parts, since a handler left over from the old row has the same type and still compiles. No
// row sets the fourth field, so answeredBy stays AnsweredBy::dispatcher. findRow compares plain
// ints, so the caller must pass a command in the same signed or unsigned form that Cmd uses.
constexpr MessageRow dispatcherRows[] = {
    // families with sub-commands of their own
    {Cmd::ownCharacter, "OWN_CHARACTER", handleCharacterMessage},
    {Cmd::beforeLogin, "BEFORE_LOGIN", handleClientControlMessage},
    {Cmd::dataMessage, "DATA_MESSAGE", handleDataMessage},
    {Cmd::characterList, "CHARACTER_LIST", handleCharacterList},
    {Cmd::battleZone, "BATTLE_ZONE", handleBattleZoneMessage},
    {Cmd::banner, "BANNER", handleExtraMessage},
    {Cmd::namedImage, "NAMED_IMAGE", handleNamedImage},
    {Cmd::equippedItemOptions, "EQUIPPED_ITEM_OPTIONS", handleItemOptions},

    // the own character
    {Cmd::meDie, "ME_DIE", onMeDie},
    {Cmd::meRevive, "ME_REVIVE", onMeRevive},
    {Cmd::mePowerGain, "ME_POWER_GAIN", onMePowerGain},
    {Cmd::pendingGoldGain, "PENDING_GOLD_GAIN", onPendingGoldGain},
    {Cmd::pendingGoldToGold, "PENDING_GOLD_TO_GOLD", onPendingGoldToGold},
    {Cmd::meCounters, "ME_COUNTERS", onMeCounters},
    {Cmd::meGoldGain, "ME_GOLD_GAIN", onMeGoldGain},
    {Cmd::objectiveAdd, "OBJECTIVE_ADD", onObjectiveAdd},
    {Cmd::objectiveProgress, "OBJECTIVE_PROGRESS", onObjectiveProgress},
    {Cmd::myStats, "MY_STATS", onMyStats},
    {Cmd::levelCaptions, "LEVEL_CAPTIONS", onLevelCaptions},
    {Cmd::activityPoints, "ACTIVITY_POINTS", onActivityPoints},
    {Cmd::skillCooldowns, "SKILL_COOLDOWNS", onSkillCooldowns},
    {Cmd::appearanceOverride, "APPEARANCE_OVERRIDE", onAppearanceOverride},
    {Cmd::viewedCharPower, "VIEWED_CHAR_POWER", onViewedCharPower},
    {Cmd::taskGet, "TASK_GET", onTaskGet},
    {Cmd::taskNext, "TASK_NEXT", onTaskNext},
    {Cmd::taskUpdate, "TASK_UPDATE", onTaskUpdate},

    // monsters
    {Cmd::monsterAttackFlag, "MONSTER_ATTACK_FLAG", onMonsterAttackFlag},
    {Cmd::monsterRevive, "MONSTER_REVIVE", onMonsterRevive},
    {Cmd::monsterDie, "MONSTER_DIE", onMonsterDie},
    {Cmd::monsterAttackMe, "MONSTER_ATTACK_ME", onMonsterAttackMe},
    {Cmd::monsterAttackPlayer, "MONSTER_ATTACK_PLAYER", onMonsterAttackPlayer},
    {Cmd::monsterHp, "MONSTER_HP", onMonsterHp},
    {Cmd::monsterHpMiss, "MONSTER_HP_MISS", onMonsterHpMiss},
    {Cmd::monsterDropItem, "MONSTER_DROP_ITEM", onMonsterDropItem},
    {Cmd::mobImageSwap, "MOB_IMAGE_SWAP", onMobImageSwap},
    {Cmd::monsterMaxHp, "MONSTER_MAX_HP", onMonsterMaxHp},
    {Cmd::monsterTemplate, "MONSTER_TEMPLATE", onMonsterTemplate},
    {Cmd::mapTimedEffect, "MAP_TIMED_EFFECT", onMapTimedEffect},
    {Cmd::itemMapAdd, "ITEM_MAP_ADD", onItemMapAdd},
    {Cmd::monsterStatusA, "MONSTER_STATUS_A", onMonsterStatusA},
    {Cmd::monsterRooted, "MONSTER_ROOTED", onMonsterRooted},
    {Cmd::monsterStatusC, "MONSTER_STATUS_C", onMonsterStatusC},
    {Cmd::monsterFrozen, "MONSTER_FROZEN", onMonsterFrozen},
    {Cmd::monsterHeld, "MONSTER_HELD", onMonsterHeld},
    {Cmd::companionMonster, "COMPANION_MONSTER", onCompanionMonster},

    // other characters
    {Cmd::npcVisibility, "NPC_VISIBILITY", onNpcVisibility},
    {Cmd::playerDie, "PLAYER_DIE", onPlayerDie},
    {Cmd::playerMove, "PLAYER_MOVE", onPlayerMove},
    {Cmd::playerRemove, "PLAYER_REMOVE", onPlayerRemove},
    {Cmd::playerAdd, "PLAYER_ADD", onPlayerAdd},
    {Cmd::playersPosition, "PLAYERS_POSITION", onPlayersPosition},
    {Cmd::charChat, "CHAR_CHAT", onCharChat},
    {Cmd::vehicle, "VEHICLE", onVehicle},
    {Cmd::playerAttackPlayer, "PLAYER_ATTACK_PLAYER", onPlayerAttackPlayer},
    {Cmd::pvpInvite, "PVP_INVITE", onPvpInvite},
    {Cmd::playerAttackNP, "PLAYER_ATTACK_N_P", onPlayerAttackNP},
    {Cmd::resetPoint, "RESET_POINT", onResetPoint},
    {Cmd::playerAttackMonster, "PLAYER_ATTACK_MONSTER", onPlayerAttackMonster},
    {Cmd::playerDamaged, "PLAYER_DAMAGED", onPlayerDamaged},
    {Cmd::moveFast, "MOVE_FAST", onMoveFast},
    {Cmd::huntMe, "CUU_SAT_ME", onHuntMe},
    {Cmd::huntTarget, "CUU_SAT_TARGET", onHuntTarget},
    {Cmd::clearHunt, "CLEAR_CUU_SAT", onClearHunt},
    {Cmd::companionAttackMonster, "COMPANION_ATTACK_MONSTER", onCompanionAttackMonster},
    {Cmd::playerRevive, "PLAYER_REVIVE", onPlayerRevive},
    {Cmd::skillPhase, "SKILL_PHASE", onSkillPhase},

    // the map
    {Cmd::mapEnter, "MAP_ENTER", onMapEnter},
    {Cmd::mapChangeStart, "MAP_CHANGE_START", onMapChangeStart},
    {Cmd::groundItemGone, "GROUND_ITEM_GONE", onGroundItemGone},
    {Cmd::groundItemPickedByMe, "GROUND_ITEM_PICKED_BY_ME", onGroundItemPickedByMe},
    {Cmd::groundItemPickedByOther, "GROUND_ITEM_PICKED_BY_OTHER", onGroundItemPickedByOther},
    {Cmd::groundItemDroppedByMe, "GROUND_ITEM_DROPPED_BY_ME", onGroundItemDroppedByMe},
    {Cmd::groundItemDroppedByOther, "GROUND_ITEM_DROPPED_BY_OTHER", onGroundItemDroppedByOther},
    {Cmd::pickList, "PICK_LIST", onPickList},
    {Cmd::summonEvent, "SUMMON_EVENT", onSummonEvent},
    {Cmd::tileTypes, "TILE_TYPES", onTileTypes},
    {Cmd::magicTree, "MAGIC_TREE", onMagicTree},
    {Cmd::bgItemImage, "BG_ITEM_IMAGE", onBgItemImage},
    {Cmd::bgItemTemplates, "BG_ITEM_TEMPLATES", onBgItemTemplates},

    // items
    {Cmd::useItemQuestion, "USE_ITEM_QUESTION", onUseItemQuestion},
    {Cmd::myEquipment, "MY_EQUIPMENT", onMyEquipment},
    {Cmd::myBag, "MY_BAG", onMyBag},
    {Cmd::myChest, "MY_CHEST", onMyChest},
    {Cmd::shop, "SHOP", onShop},
    {Cmd::trade, "TRADE", onTrade},
    {Cmd::combine, "COMBINE", onCombine},

    // the two disciples
    {Cmd::discipleBaseStats, "DISCIPLE_BASE_STATS", onDiscipleBaseStats},
    {Cmd::discipleInfo, "DISCIPLE_INFO", onDiscipleInfo},
    {Cmd::secondDiscipleInfo, "SECOND_DISCIPLE_INFO", onSecondDiscipleInfo},

    // other people, money and panels
    {Cmd::enemyList, "ENEMY_LIST", onEnemyList},
    {Cmd::topList, "TOP_LIST", onTopList},
    {Cmd::friendList, "FRIEND_LIST", onFriendList},
    {Cmd::clanId, "CLAN_ID", onClanId},
    {Cmd::clanInvite, "CLAN_INVITE", onClanInvite},
    {Cmd::clanInfo, "CLAN_INFO", onClanInfo},
    {Cmd::clanMember, "CLAN_MEMBER", onClanMember},
    {Cmd::clanMessage, "CLAN_MESSAGE", onClanMessage},
    {Cmd::clanMembers, "CLAN_MEMBERS", onClanMembers},
    {Cmd::clanSearch, "CLAN_SEARCH", onClanSearch},
    {Cmd::clanCreateOrEdit, "CLAN_CREATE_OR_EDIT", onClanCreateOrEdit},
    {Cmd::achievements, "ACHIEVEMENTS", onAchievements},
    {Cmd::npcPopup, "NPC_POPUP", onNpcPopup},
    {Cmd::maxStamina, "MAX_STAMINA", onMaxStamina},
    {Cmd::stamina, "STAMINA", onStamina},
    {Cmd::moneyUpdate, "MONEY_UPDATE", onMoneyUpdate},
    {Cmd::zoneList, "OPEN_UIZONE", onZoneList},
    {Cmd::stepMark, "STEP_MARK", onStepMark},
    {Cmd::resetCommands, "RESET_COMMANDS", onResetCommands},
    {Cmd::noticeList, "NOTICE_LIST", onNoticeList},
    {Cmd::deleteAccountEntry, "DELETE_ACCOUNT_ENTRY", onDeleteAccountEntry},
    {Cmd::chatMessage, "CHAT_MESSAGE", onChatMessage},
    {Cmd::serverHint, "SERVER_HINT", onServerHint},
    {Cmd::intrinsic, "INTRINSIC", onIntrinsic},

    // questions, menus and texts
    {Cmd::serverQuestion, "SERVER_QUESTION", onServerQuestion},
    {Cmd::backToStartMenu, "BACK_TO_START_MENU", onBackToStartMenu},
    {Cmd::captcha, "CAPTCHA", onCaptcha},
    {Cmd::serverMessage, "SERVER_MESSAGE", onServerMessage},
    {Cmd::serverNoticeLine, "SERVER_NOTICE_LINE", onServerNoticeLine},
    {Cmd::registerResult, "REGISTER_RESULT", onRegisterResult},
    {Cmd::showCreateCharacter, "SHOW_CREATE_CHARACTER", onShowCreateCharacter},
    {Cmd::sellConfirm, "SELL_CONFIRM", onSellConfirm},
    {Cmd::serverMenu, "SERVER_MENU", onServerMenu},
    {Cmd::npcMenuDialog, "NPC_MENU_DIALOG", onNpcMenuDialog},
    {Cmd::openUiMenu, "OPEN_UI_MENU", onOpenUiMenu},
    {Cmd::npcTalk, "NPC_TALK", onNpcTalk},
    {Cmd::singleOptionMenu, "SINGLE_OPTION_MENU", onSingleOptionMenu},
    {Cmd::inputPrompt, "INPUT_PROMPT", onInputPrompt},

    // data and pictures
    {Cmd::bgImageCheckBytes, "BG_IMAGE_CHECK_BYTES", onBgImageCheckBytes},
    {Cmd::clientType, "CLIENT_TYPE", onClientType},
    {Cmd::resourceData, "RESOURCE_DATA", onResourceData},
    {Cmd::smallImageCheckBytes, "SMALL_IMAGE_CHECK_BYTES", onSmallImageCheckBytes},
    {Cmd::resource, "RESOURCE", onResource},
    {Cmd::smallImage, "SMALL_IMAGE", onSmallImage},
    {Cmd::effectData, "EFFECT_DATA", onEffectData},
    {Cmd::bag, "BAG", onBag},
    {Cmd::bagFrames, "BAG_FRAMES", onBagFrames},
    {Cmd::recordFrames, "RECORD_FRAMES", onRecordFrames},
};

// The numbers have gaps (3, 16 to 18, 20, 22, 24 to 34, 36 to 60), so the place of a row is not
// its number: MONEY_AND_HEALTH has number 4 but index 3. Look rows up by number, not by index. For
// sub-command 3, findRow compares all 22 rows and returns nullptr, and runRow then calls nothing.
// The highest number is 63, so a byte read as signed or as unsigned finds the same row.
constexpr MessageRow ownCharacterRows[] = {
    {0, "OWN_CHARACTER_LOAD", onOwnCharacterLoad},
    {1, "OWN_CLASS", onOwnClass},
    {2, "SKILL_LIST", onSkillList},
    {4, "MONEY_AND_HEALTH", onMoneyAndHealth},
    {5, "OWN_HP", onOwnHp},
    {6, "OWN_MP", onOwnMp},
    {7, "CHARACTER_RECORD", onCharacterRecord},
    {8, "CHARACTER_SPEED", onCharacterSpeed},
    {9, "CHARACTER_HP", onCharacterHp},
    {10, "CHARACTER_HEADWEAR", onCharacterHeadwear},
    {11, "CHARACTER_BODY", onCharacterBody},
    {12, "CHARACTER_LEG", onCharacterLeg},
    {13, "CHARACTER_VITALS", onCharacterVitals},
    {14, "CHARACTER_HP_EFFECT", onCharacterHpEffect},
    {15, "CHARACTER_REVIVED", onCharacterRevived},
    {19, "BOX_SORTED", onBoxSorted},
    {21, "HELD_GOLD_KEPT", onHeldGoldKept},
    {23, "SKILL_LEARNED", onSkillLearned},
    {35, "PK_TYPE", onPkType},
    {61, "STORED_SKILL_BAR", onStoredSkillBar},
    {62, "SKILL_UPDATE", updateLearnedSkill},
    {63, "PLAYER_COMMANDS", onPlayerCommands},
};

// Starts at 2 and runs to 6 without a gap; 0, 1 and 7 find no row and are skipped by runRow. Two
// rows share a line here, so look at both columns before adding a number.
constexpr MessageRow beforeLoginRows[] = {
    {2, "SERVER_LIST", onServerList},         {3, "AUTH_CHALLENGE", onAuthChallenge},
    {4, "IMAGE_FLIP", onImageFlip},           {5, "REGISTER_CAPTCHA", onRegisterCaptcha},
    {6, "REGISTER_ANSWER", onRegisterAnswer},
};

// When runRow finds no row, for 5 or 9 say, it leaves the reader untouched, so the bytes after the
// sub-command stay unread. The number 35 is DATA_NOTICE here but PK_TYPE among the own character's
// rows; a lookup in the wrong span would run a handler that expects another message.
constexpr MessageRow dataRows[] = {
    {4, "VERSION_ANSWER", onVersionAnswer},        {6, "MAP_TEMPLATES", onMapTemplates},
    {7, "SKILL_TEMPLATES", onSkillTemplates},      {8, "ITEM_TEMPLATES", onItemTemplates},
    {10, "MAP_TILE_DATA", onMapTileData},          {16, "OPEN_CARD_TOP_UP", onOpenCardTopUp},
    {17, "TASK_DROPPED", onTaskDropped},           {18, "RENAME_PROMPT", onRenamePrompt},
    {20, "AGGRESSIVE_POINTS", onAggressivePoints}, {35, "DATA_NOTICE", onDataNotice},
};

// The number 3 has no row: a lookup passes 0, 1, 2, 4 and 5 and ends with nullptr.
// message_topics.h declares a global battleZoneRows too. The unnamed namespace makes this array a
// separate object, but including that header here would make the plain name ambiguous where the
// span below uses it. The same holds for ownCharacterRows, companionRows, intrinsicRows,
// captchaRows and skillPhaseRows.
constexpr MessageRow battleZoneRows[] = {
    {0, "BATTLE_ZONE_START", onBattleZoneStart}, {1, "BATTLE_ZONE_SCORES", onBattleZoneScores},
    {2, "BATTLE_ZONE_END", onBattleZoneEnd},     {4, "BATTLE_ZONE_MARKS", onBattleZoneMarks},
    {5, "BATTLE_ZONE_TIMER", onBattleZoneTimer},
};

// The number 1 has no row, so PLAYER_BANNER with number 2 stands at index 1.
constexpr MessageRow extraRows[] = {
    {0, "HAT_ID", onHatId},
    {2, "PLAYER_BANNER", onPlayerBanner},
    {3, "AMBIENT_PICTURE", onAmbientPicture},
    {4, "RUNNING_NOTICE", onRunningNotice},
};

// A handler receives the client and the reader but not the number that led to it. Each number
// therefore has a function of its own; one function shared by 2 and 3 could not tell whether a
// character or a monster was hit.
constexpr MessageRow companionRows[] = {
    {0, "COMPANION_OUT", onCompanionOut},
    {1, "COMPANION_ATTACKS", onCompanionAttacks},
    {2, "COMPANION_HITS_CHARACTER", onCompanionHitsCharacter},
    {3, "COMPANION_HITS_MONSTER", onCompanionHitsMonster},
    {4, "COMPANION_VANISH_EFFECT", onCompanionVanishEffect},
    {5, "COMPANION_OWNER_STRIKES", onCompanionOwnerStrikes},
    {6, "COMPANION_DIES", onCompanionDies},
    {7, "COMPANION_GONE", onCompanionGone},
};

// The sub-command is matched as a number and not as a yes or no: 1 ends the summoning, while 2
// finds no row and does nothing.
constexpr MessageRow summonRows[] = {
    {0, "SUMMON_START", onSummonStart},
    {1, "SUMMON_END", onSummonEnd},
};

// The handler starts reading where the caller left the reader, so the sub-command byte must
// already be consumed before runRow is called with one of these rows.
constexpr MessageRow treeRows[] = {
    {0, "TREE_STATE", onTreeState},
    {1, "TREE_MENU", onTreeMenu},
    {2, "TREE_HARVEST", onTreeHarvest},
};

// The numbers 3 to 5 have no row. A 5 is compared with 0, 1, 2, 6 and 7, then findRow returns
// nullptr and the trade stays as it is.
constexpr MessageRow tradeRows[] = {
    {0, "TRADE_INVITE", onTradeInvite},
    {1, "TRADE_OPEN", onTradeOpen},
    {2, "TRADE_ITEM_WITHDRAWN", onTradeItemWithdrawn},
    {6, "TRADE_PARTNER_OFFER", onTradePartnerOffer},
    {7, "TRADE_END", onTradeEnd},
};

// The number 1 has no row, so a message with it changes nothing here.
constexpr MessageRow friendRows[] = {
    {0, "FRIENDS", onFriends},
    {2, "FRIEND_REMOVED", onFriendRemoved},
    {3, "FRIEND_ONLINE", onFriendOnline},
};

// Joining, leaving and changing are separate rows, so a new kind of change to a member needs a
// number that is still free, from 3 upwards; a second row with number 2 would compile but findRow
// would not reach it.
constexpr MessageRow clanMemberRows[] = {
    {0, "CLAN_MEMBER_JOINED", onClanMemberJoined},
    {1, "CLAN_MEMBER_LEFT", onClanMemberLeft},
    {2, "CLAN_MEMBER_CHANGED", onClanMemberChanged},
};

// This array is a different object from the intrinsicRows declared in message_topics.h, which
// holds the rows of a whole topic.
constexpr MessageRow intrinsicRows[] = {
    {0, "INTRINSIC_TEXT", onIntrinsicText},
    {1, "INTRINSIC_LIST", onIntrinsicList},
};

// Each row is looked up by itself: the table does not require CAPTCHA_START before a miss or the
// end, so a handler cannot rely on the table for that order.
constexpr MessageRow captchaRows[] = {
    {0, "CAPTCHA_START", onCaptchaStart},
    {1, "CAPTCHA_MISS", onCaptchaMiss},
    {2, "CAPTCHA_DONE", onCaptchaDone},
};

// BEGIN, PART and END are steps of one transfer, yet the table keeps no state between them. A PART
// that arrives without a BEGIN still reaches onResourcePart, so progress has to be tracked by the
// handlers.
constexpr MessageRow resourceRows[] = {
    {0, "RESOURCE_VERSION", onResourceVersion},
    {1, "RESOURCE_BEGIN", onResourceBegin},
    {2, "RESOURCE_PART", onResourcePart},
    {3, "RESOURCE_END", onResourceEnd},
    {4, "MUSIC_FILE", onMusicFile},
    {5, "MUSIC_DONE", onMusicDone},
};

// These rows have a type of their own because their handlers take a third argument, the
// SkillPhaseStart. findRow and runRow accept MessageRow spans and cannot search this table; the
// caller has to find the phase, read the common start and pass it on. The numbers 2 and 9 to 19
// have no row, so that caller also needs an answer for a phase that is not found.
constexpr SkillPhaseRow skillPhaseRows[] = {
    {0, "SKILL_USE", onSkillUse},
    {1, "STANCE_ON", onStanceOn},
    {3, "STANCE_OFF", onStanceOff},
    {4, "CHARGE_START", onChargeStart},
    {5, "CHARGE_CANCEL", onChargeCancel},
    {6, "SKILL_POSE", onSkillPose},
    {7, "CHARGE_UP_START", onChargeUpStart},
    {8, "OTHER_SKILL_POSE", onOtherSkillPose},
    {20, "BIG_SKILL_START", onBigSkillStart},
    {21, "BIG_SKILL_PHASE", onBigSkillPhase},
};

}  // namespace

// A const at namespace scope is normally visible in its own source alone; the extern declaration
// in message_table.h, included above, makes these spans visible to others. A span holds a pointer
// and a length and copies no rows. The arrays have static storage, so the pointers stay valid for
// the whole run. The length comes from the array type, so a new row needs no change here.
const std::span<const MessageRow> dispatcherMessages = dispatcherRows;
const std::span<const MessageRow> ownCharacterMessages = ownCharacterRows;
// Both the arrays and the spans are constant expressions, so they are ready before any start-up
// code that runs in other sources.
const std::span<const MessageRow> beforeLoginMessages = beforeLoginRows;
const std::span<const MessageRow> dataMessages = dataRows;
const std::span<const MessageRow> battleZoneMessages = battleZoneRows;
const std::span<const MessageRow> extraMessages = extraRows;
const std::span<const MessageRow> companionMessages = companionRows;
const std::span<const MessageRow> summonMessages = summonRows;
const std::span<const MessageRow> treeMessages = treeRows;
const std::span<const MessageRow> tradeMessages = tradeRows;
const std::span<const MessageRow> friendMessages = friendRows;
const std::span<const MessageRow> clanMemberMessages = clanMemberRows;
const std::span<const MessageRow> intrinsicMessages = intrinsicRows;
const std::span<const MessageRow> captchaMessages = captchaRows;
const std::span<const MessageRow> resourceMessages = resourceRows;
// The element type differs from the spans above, so the compiler rejects passing skill phases
// where message rows are expected.
const std::span<const SkillPhaseRow> skillPhases = skillPhaseRows;
