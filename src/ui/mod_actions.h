#pragma once

/// What the automation does for commands, hot keys and chat words. The world screen offers it every action of
/// a command that has no listener of its own.
namespace modAction {

// mass kill and pick-up
inline constexpr int killMenu = 10;
inline constexpr int massKill = 11;  ///< a number other than 0 switches it on, 0 off
inline constexpr int massKillPlayers = 12;
inline constexpr int autoAttack = 13;
inline constexpr int avoidSuperMonsters = 14;
inline constexpr int crossTerrain = 15;
inline constexpr int teleportToTarget = 16;
inline constexpr int goBack = 17;
inline constexpr int clearKillList = 18;
inline constexpr int killKind = 19;  ///< the monster
inline constexpr int fastSkill = 20;
inline constexpr int pickMenu = 30;
inline constexpr int autoPick = 31;
inline constexpr int pickAll = 32;
inline constexpr int pickFar = 33;
inline constexpr int leaveItemKind = 34;  ///< the item on the ground
inline constexpr int clearNoPickList = 35;

// beans and bosses
inline constexpr int beanMenu = 40;
inline constexpr int autoBean = 41;
inline constexpr int askBeanHp = 42;
inline constexpr int askBeanMp = 43;
inline constexpr int askBeanInterval = 44;
inline constexpr int petBean = 45;
inline constexpr int bossMenu = 50;
inline constexpr int showBossNotices = 51;
inline constexpr int showBossLines = 52;
inline constexpr int bossFocus = 53;
inline constexpr int bossLocate = 54;
inline constexpr int travelToBossMap = 106;  ///< the map's number as text
inline constexpr int followBoss = 107;       ///< its notice
inline constexpr int leaveBoss = 108;

// other functions
inline constexpr int functionsMenu = 60;
inline constexpr int zoneRefresh = 61;
inline constexpr int showDiscipleInfo = 62;
inline constexpr int showPlayersInZone = 63;
inline constexpr int autoChat = 64;
inline constexpr int autoWorldChat = 65;
inline constexpr int autoRevive = 66;
inline constexpr int autoLogin = 67;
inline constexpr int autoLuckyWheel = 68;
inline constexpr int autoCrystallise = 69;
inline constexpr int askStatTarget = 100;  ///< "value-owner" as text
inline constexpr int addAutoItem = 110;    ///< the item, as the next
inline constexpr int removeAutoItem = 111;
inline constexpr int travel = 999;  ///< which also stops one

// settings
inline constexpr int othersMenu = 80;
inline constexpr int switchInstance = 81;
inline constexpr int removeSecondInstance = 82;
inline constexpr int askToRemoveSecond = 95;
inline constexpr int lowGraphics = 83;
inline constexpr int askGameSpeed = 84;
inline constexpr int askRunSpeed = 85;
inline constexpr int askFrameRate = 86;
inline constexpr int loadSkillSlots = 87;
inline constexpr int hideNotch = 90;
inline constexpr int saveSettings = 91;
inline constexpr int askToClearSettings = 92;
inline constexpr int showContact = 93;
inline constexpr int clearSettings = 94;
inline constexpr int changeServer = 109;
inline constexpr int graphicsMenu = 1016;

// stored accounts
inline constexpr int showAccounts = 101;
inline constexpr int useAccount = 102;  ///< the account, as the next
inline constexpr int removeAccount = 103;
inline constexpr int hideAccounts = 104;

// music
inline constexpr int switchMusic = 89;
inline constexpr int playCurrentTrack = 891;
inline constexpr int nextTrack = 1013;
inline constexpr int pauseMusic = 1014;
inline constexpr int previousTrack = 1015;

// buttons
inline constexpr int buttonsMenu = 88;
inline constexpr int switchTravelButtons = 881;
inline constexpr int switchAssistButtons = 882;
inline constexpr int buttonMenu = 883;    ///< the slot
inline constexpr int changeButton = 884;  ///< "slot-kind" as text
inline constexpr int placeButton = 885;   ///< the slot
inline constexpr int removeButtons = 886;
inline constexpr int useCapsule = 1000;
inline constexpr int useEarrings = 1001;
inline constexpr int openZoneList = 1002;
inline constexpr int shiftRight = 1003;
inline constexpr int shiftMiddle = 1004;
inline constexpr int shiftLeft = 1005;
inline constexpr int modMenu = 1006;

// what a button of the user's own can do, in the order of its menu
inline constexpr int useQuickItem = 1007;  ///< the item's template id
inline constexpr int nextBoss = 1008;
inline constexpr int offerTrade = 1009;
inline constexpr int openDisciple = 1010;
inline constexpr int massKillButton = 1011;
inline constexpr int sayChatText = 1012;

}  // namespace modAction
