#pragma once

/// What the game panel does for the commands of its menus and questions.
namespace panelAction {
// Items: the item
inline constexpr int takeFromChest = 1000;
inline constexpr int putIntoChest = 1001;
inline constexpr int putWornIntoChest = 1002;
inline constexpr int back = 1003;
inline constexpr int wearItem = 2000;
inline constexpr int useItem = 2001;
inline constexpr int takeOff = 2002;
inline constexpr int dropItem = 2003;
inline constexpr int confirmUse = 2004;  ///< ItemImageRecord
inline constexpr int giveToDisciple = 2005;
inline constexpr int takeFromDisciple = 2006;
inline constexpr int giveToSecondDisciple = 2007;
inline constexpr int takeFromSecondDisciple = 2008;
inline constexpr int useFromChest = 2010;
inline constexpr int dropFromChest = 2011;

// Shop and consignment: the item
inline constexpr int buyForGold = 3000;
inline constexpr int buyForGems = 3001;
inline constexpr int sell = 3002;
inline constexpr int confirmSell = 3003;  ///< ItemImageRecord
inline constexpr int learn = 3004;
inline constexpr int buyForTickets = 3005;
inline constexpr int buyRepeatedly = 3006;
inline constexpr int buyMany = 3007;
inline constexpr int takeFromBox = 30001;
inline constexpr int deleteFromBox = 30002;
inline constexpr int takeAllFromBox = 30003;
inline constexpr int consignForGold = 10012;
inline constexpr int consignForGems = 10013;
inline constexpr int cancelConsignment = 10014;
inline constexpr int collectConsignment = 10015;
inline constexpr int buyConsignedForGold = 10016;
inline constexpr int buyConsignedForGems = 10017;
inline constexpr int moveConsignmentUp = 10018;
inline constexpr int confirmConsignment = 11000;
inline constexpr int confirmConsignedStack = 11001;
inline constexpr int refuseConsignment = 11002;

// Clan: the clan, from `makeLeader` on the member
inline constexpr int joinClan = 4000;
inline constexpr int showClanMembers = 4001;
inline constexpr int answerClanMessage = 4006;  ///< ItemImageRecord
inline constexpr int makeLeader = 5001;
inline constexpr int makeDeputy = 5002;
inline constexpr int makeMember = 5003;
inline constexpr int expelMember = 5004;

// Combine and trade: the item
inline constexpr int addToCombine = 6000;
inline constexpr int takeFromCombine = 6001;
inline constexpr int addToTrade = 7000;
inline constexpr int takeFromTrade = 7001;
inline constexpr int confirmTrade = 7002;

// Other players: the entry, or a character's id
inline constexpr int chatWithPlayer = 8001;
inline constexpr int removeFriend = 8002;
inline constexpr int addFriend = 8003;
inline constexpr int teleportToPlayer = 8004;
inline constexpr int closeRankMenu = 9988;
inline constexpr int challenge = 9999;
inline constexpr int revenge = 10000;
inline constexpr int removeEnemy = 10001;

// Skills and potential
inline constexpr int raiseOnce = 9000;     ///< the stat's row, as the others
inline constexpr int upgradeSkill = 9002;  ///< its next level
inline constexpr int putIntoSlot = 9003;   ///< the template
inline constexpr int learnSkill = 9004;    ///< its first level
inline constexpr int raiseTenTimes = 9006;
inline constexpr int raiseHundredTimes = 9007;

// What the automation asks for
inline constexpr int askStarCount = 8010;
inline constexpr int askOptionValue = 8011;  ///< the option's text

// Dialogs, account, flags
inline constexpr int closeDialog = 4005;
inline constexpr int closeDialogToo = 4007;
inline constexpr int closeMenu = 8000;  ///< does nothing more
inline constexpr int changeAccount = 10019;
inline constexpr int keepAccount = 10020;
inline constexpr int changeFlag = 10030;  ///< its row
inline constexpr int closeFlagMenu = 10031;
inline constexpr int changeScreenSize = 170391;
}  // namespace panelAction
