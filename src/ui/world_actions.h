#pragma once

/// What the world screen does for commands that have no listener of their own.
namespace worldAction {
inline constexpr int closeDialog = 1;
inline constexpr int closeMenu = 2;
inline constexpr int acceptDuel = 2000;  ///< the inviting character
inline constexpr int refuseDisciple = 2001;
inline constexpr int offerDuel = 2003;
inline constexpr int offerPractice = 2004;
inline constexpr int acceptPractice = 2005;  ///< the inviting character
inline constexpr int cancelPractice = 2006;
inline constexpr int closeDialogAndQuit = 2007;
inline constexpr int dropQuestion = 2009;
inline constexpr int fireOnArrival = 8002;
inline constexpr int openGameMenu = 11000;
inline constexpr int cycleFocus = 11001;
inline constexpr int panelBack = 11002;
inline constexpr int showReviveMenu = 11038;
inline constexpr int chooseNpcEntry = 11057;  ///< the NPC
inline constexpr int fireSelectedSlot = 11059;
inline constexpr int changeZone = 11067;
inline constexpr int openPlayerMenu = 11111;
inline constexpr int addFriend = 11112;    ///< the character
inline constexpr int offerTrade = 11113;   ///< the character
inline constexpr int acceptTrade = 11114;  ///< the character
inline constexpr int playerDetail = 11115;
inline constexpr int putIntoScreenSlot = 11120;  ///< SkillSlotChoice
inline constexpr int putIntoKeySlot = 11121;     ///< SkillSlotChoice
inline constexpr int openLink = 12000;
inline constexpr int closeDialogToo = 12001;
inline constexpr int answerYes = 12002;        ///< QuestionPair
inline constexpr int answerNo = 12003;         ///< QuestionPair
inline constexpr int useSupportSkill = 12004;  ///< the skill
inline constexpr int showServerGrid = 12005;
inline constexpr int quit = 12006;
inline constexpr int openMainPanel = 110001;
inline constexpr int closeMenuToo = 110004;
inline constexpr int reviveWait = 110381;
inline constexpr int reviveAtHome = 110382;
inline constexpr int reviveNow = 110383;
inline constexpr int inviteToClan = 110391;
inline constexpr int fuseDisciple = 888351;
inline constexpr int fuseSecondDisciple = 888352;
}  // namespace worldAction
