#pragma once

class ActionListener;
class ClientInstance;

/// What the world screen does for commands.
namespace worldAction {
enum Id {
    closeMenu = 2,
    acceptDuel = 2000,  ///< the inviting character
    refuseDisciple = 2001,
    offerDuel = 2003,
    offerPractice = 2004,
    acceptPractice = 2005,  ///< the inviting character
    dropQuestion = 2009,
    fireOnArrival = 8002,
    openGameMenu = 11000,
    showReviveMenu = 11038,
    chooseNpcEntry = 11057,  ///< the NPC
    openPlayerMenu = 11111,
    addFriend = 11112,    ///< the character
    offerTrade = 11113,   ///< the character
    acceptTrade = 11114,  ///< the character
    playerDetail = 11115,
    putIntoScreenSlot = 11120,  ///< SkillSlotChoice
    putIntoKeySlot = 11121,     ///< SkillSlotChoice
    answerYes = 12002,          ///< QuestionPair
    answerNo = 12003,           ///< QuestionPair
    useSupportSkill = 12004,    ///< the skill
    reviveWait = 110381,
    reviveAtHome = 110382,
    reviveNow = 110383,
    inviteToClan = 110391,
    fuseDisciple = 888351,
    fuseSecondDisciple = 888352,
};
ActionListener* receiver(ClientInstance& client, Id);
}  // namespace worldAction
