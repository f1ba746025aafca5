#pragma once

class ActionListener;
class ClientInstance;

/// What the automation does for commands, hot keys and chat words.
namespace modAction {
enum Id {

    // mass kill and pick-up
    killMenu = 10,
    massKill = 11,  ///< a number other than 0 switches it on, 0 off
    massKillPlayers = 12,
    autoAttack = 13,
    avoidSuperMonsters = 14,
    crossTerrain = 15,
    teleportToTarget = 16,
    goBack = 17,
    clearKillList = 18,
    killKind = 19,  ///< the monster
    fastSkill = 20,
    pickMenu = 30,
    autoPick = 31,
    pickAll = 32,
    pickFar = 33,
    leaveItemKind = 34,  ///< the item on the ground
    clearNoPickList = 35,

    // beans and bosses
    beanMenu = 40,
    autoBean = 41,
    askBeanHp = 42,
    askBeanMp = 43,
    askBeanInterval = 44,
    petBean = 45,
    bossMenu = 50,
    showBossNotices = 51,
    showBossLines = 52,
    bossFocus = 53,
    bossLocate = 54,
    travelToBossMap = 106,  ///< the map's number as text
    followBoss = 107,       ///< its notice
    leaveBoss = 108,

    // other functions
    functionsMenu = 60,
    zoneRefresh = 61,
    showDiscipleInfo = 62,
    showPlayersInZone = 63,
    autoChat = 64,
    autoWorldChat = 65,
    autoRevive = 66,
    autoLogin = 67,
    autoLuckyWheel = 68,
    autoCrystallise = 69,
    askStatTarget = 100,  ///< "value-owner" as text
    addAutoItem = 110,    ///< the item, as the next
    removeAutoItem = 111,
    travel = 999,  ///< which also stops one

    // settings
    othersMenu = 80,
    switchInstance = 81,
    removeSecondInstance = 82,
    askToRemoveSecond = 95,
    lowGraphics = 83,
    askGameSpeed = 84,
    askRunSpeed = 85,
    askFrameRate = 86,
    loadSkillSlots = 87,
    hideNotch = 90,
    saveSettings = 91,
    askToClearSettings = 92,
    showContact = 93,
    clearSettings = 94,
    changeServer = 109,
    graphicsMenu = 1016,

    // stored accounts
    showAccounts = 101,
    useAccount = 102,  ///< the account, as the next
    removeAccount = 103,
    askToRemoveAccount = 105,
    hideAccounts = 104,

    // music
    switchMusic = 89,
    playCurrentTrack = 891,
    nextTrack = 1013,
    pauseMusic = 1014,
    previousTrack = 1015,

    // buttons
    buttonsMenu = 88,
    switchTravelButtons = 881,
    switchAssistButtons = 882,
    buttonMenu = 883,    ///< the slot
    changeButton = 884,  ///< "slot-kind" as text
    placeButton = 885,   ///< the slot
    removeButtons = 886,
    useCapsule = 1000,
    useEarrings = 1001,
    openZoneList = 1002,
    shiftRight = 1003,
    shiftMiddle = 1004,
    shiftLeft = 1005,
    modMenu = 1006,

    // what a button of the user's own can do, in the order of its menu
    useQuickItem = 1007,  ///< the item's template id
    nextBoss = 1008,
    offerTrade = 1009,
    openDisciple = 1010,
    massKillButton = 1011,
    sayChatText = 1012,
};
ActionListener* receiver(ClientInstance& client, Id);
}  // namespace modAction
