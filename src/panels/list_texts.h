/*
 * Names places in a numbered table of texts, so that list code can ask for a text by meaning
 * instead of by number. The constants hold just the place, and the compiler can't tell whether
 * name and text match: a wrong number shows another text without any error. The groups follow the
 * subject and not the numbers, so neighbours here may be far apart in the table. As inline
 * constexpr values they can be included in many sources without a definition elsewhere.
 */
#pragma once

/// Places of those texts of the table that the lists of the game panel show.
namespace listText {
// Next to learnFromMaster, 359, in the table, though it is listed apart from it.
inline constexpr int learnFromUltimateMaster = 358;
inline constexpr int mastery = 5;

// Lists
inline constexpr int messages = 66;
inline constexpr int noMessages = 68;
inline constexpr int choose = 94;
inline constexpr int hideWorldChat = 407;
inline constexpr int showWorldChat = 408;
inline constexpr int rank = 176;
// A list's title and its empty text have no fixed distance: friends is 178 and this is 180, but
// enemies is 179 and noEnemies 411.
inline constexpr int noFriends = 180;
inline constexpr int noEnemies = 411;
inline constexpr int online = 247;
inline constexpr int offline = 248;
inline constexpr int befriend = 249;
inline constexpr int revenge = 145;
inline constexpr int teleportToFriend = 449;
inline constexpr int playerCommands = 107;  ///< a list
inline constexpr int changeFlag = 182;
inline constexpr int power = 260;
inline constexpr int level = 274;
inline constexpr int exhausted = 350;

// Quests and achievements
inline constexpr int map = 211;
inline constexpr int kill = 159;
inline constexpr int catchAlive = 160;
inline constexpr int joinClassFirst = 121;
inline constexpr int goToBlinkingPlace = 218;
inline constexpr int noTask = 399;
inline constexpr int doneForReward = 400;
inline constexpr int redGems = 164;
inline constexpr int received = 259;
inline constexpr int receive = 241;

// Clan
inline constexpr int capsuleForClan = 252;
inline constexpr int ownCapsule = 253;
inline constexpr int beansGiven = 255;
inline constexpr int beansReceived = 256;
inline constexpr int times = 258;
inline constexpr int joinedOn = 261;
inline constexpr int clanLeader = 262;
inline constexpr int clanPower = 264;
inline constexpr int members = 265;
inline constexpr int founded = 275;
inline constexpr int clanList = 276;
inline constexpr int enterClanName = 282;
inline constexpr int clanName = 283;
inline constexpr int clanChat = 284;
inline constexpr int enterNewClanName = 285;
inline constexpr int enterSlogan = 286;
inline constexpr int askToJoinClan = 287;
inline constexpr int joinClan = 289;
inline constexpr int showMembers = 290;
inline constexpr int makeDeputy = 291;
inline constexpr int makeLeader = 292;
inline constexpr int demote = 293;
inline constexpr int expel = 294;
inline constexpr int searchingClans = 299;
// Lists: the two lines of a button, and the hint for a lonely member
inline constexpr int messagesButton = 67;
// The suffix keeps these apart from plain texts of nearly the same name: messages is 66 and this
// is 67, members is 265 and membersButton 266.
inline constexpr int membersButton = 266;
inline constexpr int chatButton = 267;
inline constexpr int leaveButton = 268;
inline constexpr int foundButton = 269;
inline constexpr int searchButton = 270;
inline constexpr int sloganButton = 271;
inline constexpr int emblemButton = 272;
inline constexpr int beansButton = 273;
inline constexpr int onlyMember = 281;

// Skills
inline constexpr int use = 9;
inline constexpr int upgrade = 230;
inline constexpr int putIntoSlot = 232;
inline constexpr int base = 336;
inline constexpr int needs = 337;
inline constexpr int enough = 338;
inline constexpr int learnFromMaster = 359;
inline constexpr int raises = 362;
inline constexpr int raise = 363;
inline constexpr int youOnlyHave = 364;
inline constexpr int trainToHave = 365;
inline constexpr int askToUse = 366;
inline constexpr int toRaise = 367;
// Not a run to count through: hp + 4 is 380, which has no name here, while critical is 381.
inline constexpr int hp = 376;
inline constexpr int ki = 377;
inline constexpr int damage = 378;
inline constexpr int armour = 379;
inline constexpr int critical = 381;
inline constexpr int skillLevel = 382;
inline constexpr int kiCost = 383;
inline constexpr int cooldown = 384;
inline constexpr int topLevel = 386;
inline constexpr int nextLevelNeeds = 387;
inline constexpr int potential = 388;
inline constexpr int notLearned = 390;
inline constexpr int learningNeeds = 391;
inline constexpr int learn = 392;

// Disciples
inline constexpr int follow = 22;
inline constexpr int protect = 21;
inline constexpr int attack = 20;
inline constexpr int goHome = 24;
inline constexpr int fuse = 445;
inline constexpr int fuseForGood = 447;
// Lies between fuse and fuseForGood in the table, so fuse + 1 is this question and not the next
// command.
inline constexpr int askToFuseForGood = 446;
inline constexpr int drop = 316;

// Combine and trade
inline constexpr int spell = 29;
inline constexpr int betterLuck = 30;
inline constexpr int congratulations = 31;
inline constexpr int takeOut = 315;
inline constexpr int gold = 162;
inline constexpr int opponentName = 311;
inline constexpr int you = 312;
// Locked and unlocked forms interleave: 301 pairs with 303, and 302 with 304. A step of 2 leads to
// the other state, but a step of 1 from here to the other kind of text.
inline constexpr int notLocked = 301;  ///< behind who it is
inline constexpr int locked = 303;
inline constexpr int tradeNotLocked = 302;
inline constexpr int tradeLocked = 304;
inline constexpr int lock = 313;
inline constexpr int done = 310;
inline constexpr int tradeMoney = 314;
inline constexpr int askToTrade = 347;
// The trade's prompt stands one place before the plain one: 327 and 328 for money, 331 and 332 for
// quantity.
inline constexpr int enterTradeMoney = 327;
inline constexpr int enterMoney = 328;
inline constexpr int enterTradeQuantity = 331;
inline constexpr int enterQuantity = 332;

// Account and settings
inline constexpr int protectionCode = 35;
inline constexpr int enterProtectionCode = 36;
inline constexpr int friends = 178;
inline constexpr int enemies = 179;
inline constexpr int topUp = 427;
inline constexpr int topUpNeedsTask = 428;
inline constexpr int autoFunctions = 18;
inline constexpr int autoRevive = 17;
inline constexpr int askToChangeWindow = 195;
}  // namespace listText
