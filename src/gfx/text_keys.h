/*
 * Gives names to places in the text table, so that code asks for a text by its purpose and not by
 * a bare number. The constants are grouped by where they are used, not by number, so neighbours in
 * the table often stand in different groups. No number occurs twice here, which lets each text
 * change without touching another name. The compiler cannot notice a wrong number: it would just
 * show another text. Where a place is marked as a list it holds several texts and has to be read
 * as one.
 */
#pragma once

/// The places of the texts in the table, by what the program asks them for. This is their only home.
namespace textKey {
// Buttons and answers
inline constexpr int use = 9;
inline constexpr int unlock = 10;
// Not the same place as chooseClanEmblem, which is 288.
inline constexpr int chooseEmblem = 152;
inline constexpr int choose = 94;
inline constexpr int menu = 130;
// Keep the namespace in front when using these names. On POSIX systems close, kill and times are
// also global functions, and a using directive would make the bare names ambiguous wherever both
// are visible.
inline constexpr int close = 131;
inline constexpr int erase = 135;
inline constexpr int next = 137;
inline constexpr int useItem = 139;
inline constexpr int yes = 141;
inline constexpr int no = 142;
inline constexpr int chat = 144;
inline constexpr int ok = 146;
inline constexpr int agree = 150;
inline constexpr int cancel = 151;
inline constexpr int enter = 153;
inline constexpr int talk = 238;
inline constexpr int give = 240;
inline constexpr int receive = 241;
inline constexpr int pressYToAgree = 244;  ///< the seconds and a ")" follow

// Before the game
inline constexpr int serverOff = 26;
inline constexpr int registerAccount = 38;
inline constexpr int changeAccount = 52;
inline constexpr int chooseServer = 62;
inline constexpr int noAccount = 65;  ///< a list
inline constexpr int product = 76;
inline constexpr int account = 78;
inline constexpr int server = 79;
// The three complaints about a name have places of their own, 80 to 82. The limits they speak of
// are not kept here.
inline constexpr int nameMissing = 80;
inline constexpr int nameTooShort = 81;
inline constexpr int nameTooLong = 82;
inline constexpr int characterNeedsName = 83;
inline constexpr int pleaseWait = 89;
inline constexpr int restart = 95;     ///< after an error
inline constexpr int raceNames = 106;  ///< a list
inline constexpr int askToLeave = 155;
inline constexpr int restartForNewData = 246;
inline constexpr int accountWouldBeLost = 429;
inline constexpr int fillInAll = 442;
inline constexpr int notRegistered = 443;

// Panels: their tabs and titles
inline constexpr int mainTabs = 108;  ///< lists, as all tabs
// A list apart from mainTabs, not an addition to it, so a tab's index counts within the list that
// was taken.
inline constexpr int mainTabsWithClan = 109;
inline constexpr int petTabsWithBag = 110;
inline constexpr int petTabs = 111;
// The tabs from here to zonesTab fill 203 to 209 without a gap. The plain text chest is 202, just
// before them, and is no tab.
inline constexpr int chestTab = 203;
inline constexpr int bagTab = 204;
inline constexpr int combineTab = 205;
inline constexpr int mapTab = 206;
inline constexpr int ownOfferTab = 207;
inline constexpr int partnersOfferTab = 208;
inline constexpr int zonesTab = 209;
// From here on the group holds titles and no longer tabs.
inline constexpr int chooseZone = 101;
inline constexpr int partnersOffer = 212;
inline constexpr int achievements = 401;
inline constexpr int equipment = 402;
inline constexpr int whatToDo = 403;
inline constexpr int chooseDestination = 406;
inline constexpr int consignment = 412;

// Functions, account and settings
inline constexpr int deleteAccount = 6;
inline constexpr int collection = 11;
inline constexpr int autoRevive = 17;
inline constexpr int autoFunctions = 18;
inline constexpr int disciple = 25;
inline constexpr int lowGraphics = 27;
inline constexpr int keyPad = 32;
inline constexpr int analogPad = 33;
inline constexpr int protectionCode = 35;
inline constexpr int enterProtectionCode = 36;
inline constexpr int sound = 40;
inline constexpr int changeZone = 100;
inline constexpr int friends = 178;
inline constexpr int enemies = 179;
inline constexpr int worldChat = 181;
inline constexpr int changeFlag = 182;
inline constexpr int notices = 183;
inline constexpr int luckyNumber = 184;
inline constexpr int settings = 185;
inline constexpr int serverNotices = 191;
inline constexpr int bigScreen = 193;
inline constexpr int smallScreen = 194;
inline constexpr int askToChangeWindow = 195;
inline constexpr int topUp = 427;
inline constexpr int topUpNeedsTask = 428;
// The six card texts fill 122 to 127, though they are not in that order here. Each prompt lies
// four places behind its label: cardSerial 122 and enterCardSerial 126, cardCode 123 and
// enterCardCode 127.
inline constexpr int topUpByCard = 124;
inline constexpr int topUpCard = 125;
inline constexpr int cardSerial = 122;
inline constexpr int cardCode = 123;
inline constexpr int enterCardSerial = 126;
inline constexpr int enterCardCode = 127;

// Bag, chest and item popups
inline constexpr int chest = 202;
inline constexpr int putIntoChest = 234;
inline constexpr int putWornIntoChest = 235;
inline constexpr int takeOut = 315;
inline constexpr int drop = 316;
inline constexpr int toDisciple = 317;
// The three places follow the order of the races, so the third is 219 + 2 = 221. Keep them
// together if they ever move.
inline constexpr int forFirstRace = 219, forSecondRace = 220, forThirdRace = 221;
inline constexpr int requiredPower = 223;
inline constexpr int ownPower = 224;
inline constexpr int usedSlots = 225;
inline constexpr int slots = 226;
inline constexpr int toCombine = 351;
inline constexpr int toTrade = 352;

// Shop and market
inline constexpr int askToConsign = 8;
inline constexpr int notEnough = 12;
inline constexpr int sell = 322;
inline constexpr int take = 215;
inline constexpr int takeAll = 216;
// Also the name of a C library function, as are raise and floor below, so these too need the
// namespace in front.
inline constexpr int free = 339;
inline constexpr int hello = 344;
inline constexpr int whatToBuy = 345;
inline constexpr int whatToLearn = 346;
// 348 and 349 do not directly follow whatToLearn at 346: the place between, 347, is askToTrade in
// the next group. Do not count on from one name to the next.
inline constexpr int learnFor = 348;
inline constexpr int buyFor = 349;
// In this pair and the next the gems come one place after the gold: 413 and 414, then 415 and 416.
inline constexpr int sellForGold = 413;
inline constexpr int sellForGems = 414;
inline constexpr int consignForGold = 415;
inline constexpr int consignForGems = 416;
inline constexpr int cancelConsignment = 417;
inline constexpr int collect = 418;
inline constexpr int isSelling = 419;
inline constexpr int isSold = 420;
// A different text from pullUp at 425.
inline constexpr int moveUp = 422;
inline constexpr int page = 423;
inline constexpr int pullDown = 424;
inline constexpr int pullUp = 425;
inline constexpr int nothingOnSale = 426;

// Combine and trade
inline constexpr int spell = 29;
inline constexpr int betterLuck = 30;
inline constexpr int congratulations = 31;
inline constexpr int gold = 162;
inline constexpr int gems = 163;
inline constexpr int redGems = 164;
inline constexpr int trade = 300;
inline constexpr int notLocked = 301;  ///< behind who it is
// Has a place of its own beside notLocked, which needs a name in front. The same goes for
// tradeLocked at 304 and locked at 303.
inline constexpr int tradeNotLocked = 302;
inline constexpr int locked = 303;
inline constexpr int tradeLocked = 304;
inline constexpr int lockTrade = 305;
inline constexpr int waitForPartner = 306;
inline constexpr int pressDone = 307;
inline constexpr int done = 310;
inline constexpr int opponentName = 311;
inline constexpr int you = 312;
// Apart from lockTrade, which is 305.
inline constexpr int lock = 313;
inline constexpr int tradeMoney = 314;
// Money takes 327 to 330 and quantity 331 to 333; only money has a text for too little.
inline constexpr int enterTradeMoney = 327;
inline constexpr int enterMoney = 328;
inline constexpr int wrongMoney = 329;
inline constexpr int tooLittleMoney = 330;
inline constexpr int enterTradeQuantity = 331;
inline constexpr int enterQuantity = 332;
inline constexpr int wrongQuantity = 333;
inline constexpr int alreadyOffered = 334;
inline constexpr int unlockFirst = 335;
inline constexpr int chooseItems = 342;
inline constexpr int askToTrade = 347;
inline constexpr int wantsToTrade = 355;

// People and lists
inline constexpr int messages = 66;
inline constexpr int noMessages = 68;
// Lies at 107 between raceNames and mainTabs, which are lists as well but stand in other groups.
inline constexpr int playerCommands = 107;  ///< a list
inline constexpr int revenge = 145;
inline constexpr int rank = 176;
inline constexpr int noFriends = 180;
inline constexpr int online = 247;
inline constexpr int offline = 248;
inline constexpr int befriend = 249;
inline constexpr int chatWithPlayer = 250;
// Not to be confused with chatWithPlayer, one place before it.
inline constexpr int chatWith = 251;
inline constexpr int tooFewGemsToChat = 353;
inline constexpr int enterWorldChat = 354;
inline constexpr int hideWorldChat = 407;
inline constexpr int showWorldChat = 408;
inline constexpr int noEnemies = 411;
inline constexpr int teleportToFriend = 449;
inline constexpr int pointsOfHostility = 165;
inline constexpr int huntBegins = 166;

// Quests, achievements and the map
inline constexpr int joinClassFirst = 121;
inline constexpr int kill = 159;
inline constexpr int catchAlive = 160;
inline constexpr int youReceived = 168;
inline constexpr int zone = 210;
inline constexpr int map = 211;
inline constexpr int goToBlinkingPlace = 218;
// A second text beside youReceived, which is 168.
inline constexpr int received = 259;
inline constexpr int anywhere = 343;
inline constexpr int taskPlace = 398;
inline constexpr int noTask = 399;
inline constexpr int doneForReward = 400;

// Clan
inline constexpr int messagesButton = 67;  ///< a list, as all buttons of two lines
// This button and those down to beansButton run from 266 to 273 in the order shown;
// messagesButton, at 67, lies outside that row.
inline constexpr int membersButton = 266;
inline constexpr int chatButton = 267;
inline constexpr int leaveButton = 268;
inline constexpr int foundButton = 269;
inline constexpr int searchButton = 270;
inline constexpr int sloganButton = 271;
inline constexpr int emblemButton = 272;
inline constexpr int beansButton = 273;
inline constexpr int onlyMember = 281;  ///< a list
inline constexpr int capsuleForClan = 252;
inline constexpr int ownCapsule = 253;
inline constexpr int clanCapsules = 254;
inline constexpr int beansGiven = 255;
inline constexpr int beansReceived = 256;
inline constexpr int askForBeans = 257;
inline constexpr int times = 258;
inline constexpr int joinedOn = 261;
inline constexpr int clanLeader = 262;
inline constexpr int clanDeputy = 263;
inline constexpr int pointsOfPower = 264;
inline constexpr int members = 265;
inline constexpr int level = 274;
inline constexpr int founded = 275;
inline constexpr int clanList = 276;
inline constexpr int noClan = 280;
inline constexpr int enterClanName = 282;
inline constexpr int clanName = 283;
inline constexpr int clanChat = 284;
// Separate from enterClanName at 282, so the two prompts can be worded differently.
inline constexpr int enterNewClanName = 285;
inline constexpr int enterSlogan = 286;
inline constexpr int askToJoinClan = 287;
inline constexpr int chooseClanEmblem = 288;
inline constexpr int joinClan = 289;
inline constexpr int showMembers = 290;
inline constexpr int makeDeputy = 291;
inline constexpr int makeLeader = 292;
inline constexpr int demote = 293;
inline constexpr int expel = 294;
inline constexpr int noClanFound = 297;
inline constexpr int ago = 298;
inline constexpr int searchingClans = 299;
// Lies in the middle of the skill texts, between potentialPoints at 360 and raises at 362.
inline constexpr int clanPoints = 361;

// Skills and potential
inline constexpr int learnUltimate = 3;
inline constexpr int improveUltimate = 4;
inline constexpr int mastery = 5;
inline constexpr int keySlots = 112;  ///< a list
inline constexpr int skillNotLearned = 114;
inline constexpr int tooLittleKi = 167;
inline constexpr int learned = 175;
inline constexpr int activity = 177;
inline constexpr int upgrade = 230;
inline constexpr int putIntoSlot = 232;
inline constexpr int intoSlot = 233;
inline constexpr int power = 260;
inline constexpr int base = 336;
inline constexpr int needs = 337;
inline constexpr int enough = 338;
inline constexpr int youRaised = 356;
inline constexpr int toLevel = 357;
inline constexpr int learnFromUltimateMaster = 358;
inline constexpr int learnFromMaster = 359;
inline constexpr int potentialPoints = 360;
inline constexpr int raises = 362;
inline constexpr int raise = 363;
inline constexpr int youOnlyHave = 364;
inline constexpr int trainToHave = 365;
inline constexpr int askToUse = 366;
inline constexpr int toRaise = 367;
// The questions run from 368 to 372 and the plain names from 376 to 381, but not in step. Adding 8
// leads from askHp to hp, and likewise for ki, damage and armour; from askCritical it gives 380,
// which is stamina, because critical is 381.
inline constexpr int askHp = 368;
inline constexpr int askKi = 369;
inline constexpr int askDamage = 370;
inline constexpr int askArmour = 371;
inline constexpr int askCritical = 372;
inline constexpr int whenYouHave = 373;
inline constexpr int levelIsFree = 374;
inline constexpr int orBuyBook = 375;
inline constexpr int hp = 376;
inline constexpr int ki = 377;
inline constexpr int damage = 378;
inline constexpr int armour = 379;
inline constexpr int stamina = 380;
inline constexpr int critical = 381;
inline constexpr int skillLevel = 382;
inline constexpr int kiCost = 383;
inline constexpr int cooldown = 384;
inline constexpr int topLevel = 386;
inline constexpr int nextLevelNeeds = 387;
inline constexpr int potential = 388;
// Another text than skillNotLearned, which is 114.
inline constexpr int notLearned = 390;
inline constexpr int learningNeeds = 391;
inline constexpr int learn = 392;
// Only hp, ki and damage have such a text, at 393 to 395, in the same order as their names at 376
// to 378.
inline constexpr int gainsHp = 393;
inline constexpr int gainsKi = 394;
inline constexpr int gainsDamage = 395;

// Disciples
inline constexpr int attack = 20;
inline constexpr int protect = 21;
inline constexpr int follow = 22;
// Lies among its neighbours at 20 to 24, so a loop over that range would take it in as well.
inline constexpr int petStatus = 23;
inline constexpr int goHome = 24;
inline constexpr int fuse = 445;
inline constexpr int askToFuseForGood = 446;
inline constexpr int fuseForGood = 447;

// The world
inline constexpr int floor = 15;
// Has its own place apart from luckyNumber, which is 184.
inline constexpr int luckyNumberTitle = 16;
inline constexpr int noBeansLeft = 115;
inline constexpr int alreadyThere = 116;
inline constexpr int downChoices = 118;  ///< a list
inline constexpr int upgrading = 231;
inline constexpr int miss = 239;
inline constexpr int pressTwice = 242;
inline constexpr int mayHarvest = 243;
inline constexpr int exhausted = 350;
inline constexpr int hurry = 432;
inline constexpr int askToHurry = 433;
// The highest place named here, so the table has to reach at least this far.
inline constexpr int askToPickUp = 450;

// Numbers
inline constexpr int billion = 128;  ///< behind the figure
// The larger unit comes first in the table: billion is 128 and million 129.
inline constexpr int million = 129;
}  // namespace textKey
