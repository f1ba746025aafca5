#pragma once

/// What the game panel does for the commands of its menus and questions.
namespace panelAction {
enum Id : int {
    // Items: the item
    takeFromChest = 1000,
    putIntoChest = 1001,
    putWornIntoChest = 1002,
    back = 1003,
    wearItem = 2000,
    useItem = 2001,
    takeOff = 2002,
    dropItem = 2003,
    confirmUse = 2004,  ///< ItemImageRecord
    giveToDisciple = 2005,
    takeFromDisciple = 2006,
    giveToSecondDisciple = 2007,
    takeFromSecondDisciple = 2008,
    useFromChest = 2010,
    dropFromChest = 2011,

    // Shop and consignment: the item
    buyForGold = 3000,
    buyForGems = 3001,
    sell = 3002,
    confirmSell = 3003,  ///< ItemImageRecord
    learn = 3004,
    buyForTickets = 3005,
    buyRepeatedly = 3006,
    buyMany = 3007,
    takeFromBox = 30001,
    deleteFromBox = 30002,
    takeAllFromBox = 30003,
    consignForGold = 10012,
    consignForGems = 10013,
    cancelConsignment = 10014,
    collectConsignment = 10015,
    buyConsignedForGold = 10016,
    buyConsignedForGems = 10017,
    moveConsignmentUp = 10018,
    confirmConsignment = 11000,
    confirmConsignedStack = 11001,
    refuseConsignment = 11002,

    // Clan: the clan, from `makeLeader` on the member
    joinClan = 4000,
    showClanMembers = 4001,
    answerClanMessage = 4006,  ///< ItemImageRecord
    makeLeader = 5001,
    makeDeputy = 5002,
    makeMember = 5003,
    expelMember = 5004,

    // Combine and trade: the item
    addToCombine = 6000,
    takeFromCombine = 6001,
    addToTrade = 7000,
    takeFromTrade = 7001,
    confirmTrade = 7002,

    // Other players: the entry, or a character's id
    chatWithPlayer = 8001,
    removeFriend = 8002,
    addFriend = 8003,
    teleportToPlayer = 8004,
    closeRankMenu = 9988,
    challenge = 9999,
    revenge = 10000,
    removeEnemy = 10001,

    // Skills and potential
    raiseOnce = 9000,     ///< the stat's row, as the others
    upgradeSkill = 9002,  ///< its next level
    putIntoSlot = 9003,   ///< the template
    learnSkill = 9004,    ///< its first level
    raiseTenTimes = 9006,
    raiseHundredTimes = 9007,

    // What the automation asks for
    askStarCount = 8010,
    askOptionValue = 8011,  ///< the option's text

    // Dialogs, account, flags
    closeDialog = 4005,
    closeDialogToo = 4007,
    closeMenu = 8000,  ///< does nothing more
    changeAccount = 10019,
    keepAccount = 10020,
    changeFlag = 10030,  ///< its row
    closeFlagMenu = 10031,
    changeScreenSize = 170391,
};
}  // namespace panelAction
