/*
 * Carries out the commands that menus, dialogs and soft keys name by number, and handles typed
 * text, questions to the player, zone lists and flags. A command reaches perform with its id and
 * parameter; perform finds the id in a table and calls the handler with an ActionCall, which
 * bundles the client, the screen, the parameter and the focused character. The question methods
 * close the circle: they build commands whose ids lead back into the same table, with the other
 * person as the parameter. Time may pass between showing a choice and taking it, so several
 * handlers check again that the person, the skill or the need is still there.
 */
#include <algorithm>
#include <utility>

#include "base/byte_reader.h"
#include "base/read_list.h"
#include "base/text.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/automation_base.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "ui/panel_base.h"
#include "ui/question_pair.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "ui/world_actions.h"
#include "world/effects/drawable_effect.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/people/flag_image.h"
#include "world/people/notice_controller.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill.h"

namespace {

/// One performed command.
struct ActionCall {
    ClientInstance& client;
    WorldScreen& world;
    // Only a reference to the caller's parameter, so an ActionCall must not be kept beyond the
    // call.
    const CommandParam& param;
    CharacterPtr focused;  ///< by the player; may be none

    template <class Kind>
    Kind as() const {
        // A parameter of another type yields an empty value instead of an error. Handlers
        // therefore need only one test, for null, whether the parameter is missing or of the wrong
        // type.
        const Kind* value = std::get_if<Kind>(&param);
        return value ? *value : Kind{};
    }
    CharacterPtr person() const { return as<CharacterPtr>(); }
    // Gives -1 when the command carries no person, which is also what the requests use for nobody.
    int personId() const { return person() ? person()->charId : -1; }
    void closeDialog() const { client.dialogs->closeDialog(); }
    void waitForServer() const { client.topHint->showDefaultTopHint(); }
};

/// Somebody may have revived him while his menu was open.
bool isDown(const ActionCall& call) {
    return call.client.players->getMyCharacter()->needsRevival();
}

void closeMenu(const ActionCall& call) {
    call.client.menu->showing = false;
}

void closeWorldDialog(const ActionCall& call) {
    call.closeDialog();
}

// Accepting uses this as well as refusing, since the question has to go away either way.
void dropQuestion(const ActionCall& call) {
    call.client.dialogs->infoPanel = nullptr;
}

/// He asks for it, or agrees. The server won't say with whom it has begun.
void seekFight(const ActionCall& call, int step, int kind) {
    // Step 0 offers and step 1 accepts. The opponent is noted before the request goes out, and
    // without a person both get -1.
    call.client.players->getMyCharacter()->opponentId = call.personId();
    call.client.requests->pvpAction(step, kind, call.personId());
}

void acceptDuel(const ActionCall& call) {
    dropQuestion(call);
    seekFight(call, 1, PkType::duel);
    if (call.person()) call.client.players->reportMove();
}

void offerDuel(const ActionCall& call) {
    call.closeDialog();
    // The dialog is closed even if there is nobody to challenge; only the hint and the request
    // depend on the person.
    if (!call.person()) return;
    call.client.topHint->showDefaultTopHint();
    seekFight(call, 0, PkType::duel);
}

void offerPractice(const ActionCall& call) {
    call.closeDialog();
    if (call.person()) seekFight(call, 0, PkType::practice);
}

void acceptPractice(const ActionCall& call) {
    dropQuestion(call);
    seekFight(call, 1, PkType::practice);
}

/// Whom the player set off for may be gone, and the focus on somebody else.
bool isStillInFocus(const ActionCall& call) {
    const Character& player = *call.client.players->getMyCharacter();
    // The type of each focus selects what the parameter is read as, so a monster is compared only
    // with a monster. An empty focus is turned down first, because a parameter of another type
    // also reads as null and the two would look equal.
    const auto isAim = [&](const auto& focus) {
        return focus && call.as<std::decay_t<decltype(focus)>>() == focus;
    };
    // The NPC is converted since people travel in the parameter as CharacterPtr; as an NpcPtr it
    // would not be matched against that entry.
    return isAim(player.focusMonster) || isAim(CharacterPtr(player.focusNpc)) || isAim(player.focusChar) ||
           isAim(player.focusItem);
}

void fireOnArrival(const ActionCall& call) {
    if (!isStillInFocus(call)) return;
    // Forced, so that the player attacks or acts on the target and does not take a map exit he
    // happens to stand at.
    call.world.doFire(true);
}

void chooseNpcEntry(const ActionCall& call) {
    const auto npc = std::dynamic_pointer_cast<NpcCharacter>(call.person());
    // The index of the chosen line, in the order in which showNpcMenu received the texts.
    const int entry = call.client.menu->selected;
    // Happens before the test for the NPC, so the effects end even when the parameter holds none.
    call.client.drawableEffects->mainEffectList.clear();
    if (!npc) return;
    // An NPC that carries something is picked up by its first entry, and its other entries send
    // nothing. Only the ordinary menu below sends the index and shows the waiting hint.
    if (npc->carriedValue != 0) {
        if (entry == 0) call.client.requests->pickItem(npc->carriedValue);
    } else if (npc->npcTemplate) {
        call.client.requests->confirmNpcMenu(npc->npcTemplate->id, entry);
        call.client.topHint->showDefaultTopHint();
    }
}

void openPlayerMenu(const ActionCall& call) {
    // Works on the focus and not on the parameter, so the command can be given without one.
    if (!call.focused) return;
    PanelBase& panel = *call.client.dialogs->panel;
    call.waitForServer();
    panel.openPlayerCommands(call.focused);
    // The panel must already be open for this person, and the layout comes after the commands it
    // has to place.
    call.world.buildPlayerCommands();
    panel.layoutPlayerCommands();
    panel.show();
    // Asked for once the panel is up, so it appears without waiting for the two answers.
    call.client.requests->requestPlayerInfo(call.focused->charId);
    call.client.requests->requestPlayerDetails(call.focused->charId);
}

void addFriend(const ActionCall& call) {
    if (call.person()) call.client.requests->friendAction(1, call.personId());
}

void offerTrade(const ActionCall& call) {
    if (call.person()) call.client.requests->tradeAction(tradeStep::invite, call.personId());
}

void acceptTrade(const ActionCall& call) {
    dropQuestion(call);
    if (call.person()) call.client.requests->tradeAction(tradeStep::accept, call.personId());
}

void askPlayerDetail(const ActionCall& call) {
    const auto choice = call.as<PersonChoice>();
    if (!choice.person) return;
    call.client.topHint->showDefaultTopHint();
    call.client.requests->sendFocusAction(choice.person->charId, choice.code);
}

/// The focus may have moved on while the menu was open.
void useSupportSkill(const ActionCall& call) {
    const auto choice = call.as<PersonChoice>();
    // The choice keeps the person's object alive even after he has left, so a pointer that isn't
    // null proves nothing. The search by id tells whether he is still on the map.
    if (!choice.person || !call.client.scene->findCharById(choice.person->charId)) return;
    // The focus has to be back on him before firing, as the skill goes to whoever is in focus.
    call.client.players->getMyCharacter()->setFocus(choice.person);
    call.world.chooseSkillAndFire(choice.skill);
}

/// A skill stands in one slot of a bar at most. It may have reached its next level while the menu was open.
void putIntoSlot(const ActionCall& call, WorldScreen::SkillSlots& slots) {
    const auto choice = call.as<SkillSlotChoice>();
    // Slots run from 0 to 9. An empty parameter has no skill and ends here too.
    if (choice.slot < 0 || choice.slot >= WorldScreen::skillSlotCount || !choice.skill) return;
    // Looked up by template, so the slot gets the object the player owns now and not the one the
    // menu was built with.
    const SkillPtr skill =
        call.client.players->getMyCharacter()->findOwnSkill(choice.skill->skillTemplate->templateId);
    if (!skill) return;
    // The old place is emptied before the new one is filled; the other way round would wipe the
    // new entry as well. With A and B in slots 0 and 1, putting A into slot 1 leaves slot 0 empty
    // and drops B from the bar.
    std::ranges::replace(slots, skill, nullptr);
    slots[static_cast<std::size_t>(choice.slot)] = skill;
}

void putIntoScreenSlot(const ActionCall& call) {
    putIntoSlot(call, call.world.skills.screenSkills);
    // Sent in either case; after a refused choice the server simply gets the same slots again.
    call.world.sendScreenSkills();
}

void putIntoKeySlot(const ActionCall& call) {
    putIntoSlot(call, call.world.skills.keySkills);
    call.world.sendKeySkills();
}

// The same request serves invitation and answer. inviteToClan sends 0 with the person's id and -1
// for the two values; here 1 means yes and 2 no, with -1 for the person and the two values that
// came with the question.
void answerClanQuestion(const ActionCall& call, int answer) {
    const auto pair = call.as<std::shared_ptr<QuestionPair>>();
    if (pair) call.client.requests->clanInvite(answer, -1, pair->first, pair->second);
    dropQuestion(call);
}

void inviteToClan(const ActionCall& call) {
    if (call.person()) call.client.requests->clanInvite(0, call.personId(), -1, -1);
}

struct WorldActionRow {
    int id;
    // A plain function pointer, so a lambda in the table must not capture; whatever it needs comes
    // through the ActionCall.
    void (*act)(const ActionCall& call);
};

// An id without a row does nothing in perform. That is the case for reviveWait, the choice to stay
// down. A new action needs its row here, and each id should stand only once because the first
// match wins.
constexpr WorldActionRow actionRows[] = {
    {worldAction::closeMenu, closeMenu},
    {worldAction::acceptDuel, acceptDuel},
    {worldAction::refuseDisciple, closeWorldDialog},
    {worldAction::offerDuel, offerDuel},
    {worldAction::offerPractice, offerPractice},
    {worldAction::acceptPractice, acceptPractice},
    {worldAction::dropQuestion, dropQuestion},
    {worldAction::fireOnArrival, fireOnArrival},
    {worldAction::openGameMenu, [](const ActionCall& call) { call.world.openGameMenu(); }},
    {worldAction::showReviveMenu, [](const ActionCall& call) { call.world.showReviveMenu(); }},
    {worldAction::chooseNpcEntry, chooseNpcEntry},
    {worldAction::openPlayerMenu, openPlayerMenu},
    {worldAction::addFriend, addFriend},
    {worldAction::offerTrade, offerTrade},
    {worldAction::acceptTrade, acceptTrade},
    {worldAction::playerDetail, askPlayerDetail},
    {worldAction::putIntoScreenSlot, putIntoScreenSlot},
    {worldAction::putIntoKeySlot, putIntoKeySlot},
    {worldAction::answerYes, [](const ActionCall& call) { answerClanQuestion(call, 1); }},
    {worldAction::answerNo, [](const ActionCall& call) { answerClanQuestion(call, 2); }},
    {worldAction::useSupportSkill, useSupportSkill},
    {worldAction::reviveAtHome,
     [](const ActionCall& call) {
         if (isDown(call)) call.client.requests->returnTownFromDead();
     }},
    {worldAction::reviveNow,
     [](const ActionCall& call) {
         if (isDown(call)) call.client.requests->wakeUpFromDead();
     }},
    {worldAction::inviteToClan, inviteToClan},
    {worldAction::fuseDisciple,
     [](const ActionCall& call) {
         call.client.requests->petStatus(5);
         call.closeDialog();
     }},
    {worldAction::fuseSecondDisciple,
     [](const ActionCall& call) {
         call.client.requests->petStatusAlt(5);
         call.closeDialog();
     }},
};

// The reads must keep this order, as each takes the next bytes of the message.
ZoneRow readZone(ByteReader& in) {
    ZoneRow zone;
    zone.id = in.readPlace();
    zone.state = in.readByte();
    zone.players = in.readCount();
    zone.capacity = in.readCount();
    // The names and ranks follow only after a 1. Otherwise they stay empty and 0, and the next
    // zone begins right here.
    if (in.readByte() != 1) return zone;
    zone.topNameA = in.readUTF();
    zone.topRankA = in.readInt();
    zone.topNameB = in.readUTF();
    zone.topRankB = in.readInt();
    return zone;
}

}  // namespace

void WorldScreen::perform(int actionId, const CommandParam& param) {
    const auto row = std::ranges::find(actionRows, actionId, &WorldActionRow::id);
    if (row == std::end(actionRows)) return;
    // The focused character is copied into the call, so he stays alive and the same for the
    // handler even if it changes the focus.
    row->act({client, *this, param, client.players->getMyCharacter()->focusChar});
}

void WorldScreen::submit(const std::string& text, const std::string& tag) {
    // From here on only this form is used: a typed "  Hello " goes out as "hello".
    const std::string entered = trimmed(lowerCase(text));
    TextPrompt& prompt = *client.textPrompt;
    // Closed before the text is looked at, so an empty entry also closes the prompt.
    prompt.showing = false;
    if (entered.empty()) return;
    // The tag is compared with the translated caption, so whoever opens the prompt must pass that
    // very text. The line then goes to the speaker of the second notice and not to the public
    // chat.
    if (tag == client.texts->text(textKey::chatWithPlayer))
        return client.requests->chatPlayer(entered, client.noticeSecond->speakerId);
    // The prompt's title tells the automation which of its questions is being answered. Only then
    // does the prompt turn back into the chat line.
    if (client.automation->takeAnswer(prompt.title, entered)) return prompt.returnToChat();
    // Stays false unless the automation claims the line, and an unclaimed line is sent as chat.
    bool isCommand = false;
    client.guard("ERR chat command: ", [&] { isCommand = client.automation->takeCommand(entered); });
    if (!isCommand) client.requests->chat(entered);
}

void WorldScreen::openGameMenu() {
    client.dialogs->panel->openMainPanel();
    client.dialogs->panel->show();
}

void WorldScreen::showReviveMenu() {
    // Caption 0 of the same list is the revive key itself, so the choices start at 1. reviveWait
    // has to stay first, because endRevival recognises the menu by it.
    constexpr std::pair<std::size_t, worldAction::Id> choices[] = {
        {1, worldAction::reviveWait}, {2, worldAction::reviveAtHome}, {3, worldAction::reviveNow}};
    std::vector<CommandPtr> entries;
    for (const auto& [caption, action] : choices)
        entries.push_back(
            std::make_shared<Command>(client, client.texts->list(textKey::downChoices).at(caption), action));
    client.menu->showMenu(entries);
}

void WorldScreen::showInviteQuestion(int charId, int /*otherId*/, const std::string& text, int kind) {
    const CharacterPtr inviting = client.scene->findCharById(charId);
    // Without the inviting person on the map, or for another kind of fight, no question appears.
    if (!inviting || (kind != PkType::duel && kind != PkType::practice)) return;
    const worldAction::Id accept =
        kind == PkType::duel ? worldAction::acceptDuel : worldAction::acceptPractice;
    // Both answers carry the person himself, from whom the accepting handler takes the id for its
    // reply.
    client.dialogs->showInfoPanel(
        text, std::make_shared<Command>(client, client.texts->text(textKey::ok), accept, inviting),
        std::make_shared<Command>(client, client.texts->text(textKey::close), worldAction::dropQuestion,
                                  inviting));
}

void WorldScreen::showTradeQuestion(int charId) {
    const CharacterPtr partner = client.scene->findCharById(charId);
    // The question needs his name and the answer his id, so nothing is shown once he has gone.
    if (!partner) return;
    client.dialogs->showInfoPanel(partner->name + client.texts->text(textKey::wantsToTrade),
                                  std::make_shared<Command>(client, client.texts->text(textKey::yes),
                                                            worldAction::acceptTrade, partner),
                                  std::make_shared<Command>(client, client.texts->text(textKey::no),
                                                            worldAction::dropQuestion, partner));
}

void WorldScreen::readZoneList(ByteReader& in) {
    // A zone without names still takes five reads of at least one byte each: id, state, players,
    // capacity and the flag.
    constexpr int leastZoneBytes = 5;
    client.guard("Loi ham OPEN UIZONE ", [&] {
        // The count comes first in the message. The old list is replaced only when the new one has
        // been read to its end.
        zones = readList(in, in.readCount(), leastZoneBytes, [&](int) { return readZone(in); });
    });
    // Takes the wish to open the panel and clears it in one step, so one request opens it once. A
    // list that arrives without it just renews the zones.
    if (!std::exchange(client.dialogs->panel->openZonePanelOnList, false)) return;
    client.dialogs->panel->openZoneList();
    client.dialogs->panel->show();
}

/// The server is asked for the pictures of flags that are not known yet.
void WorldScreen::setCharAction(int charId, int flag) {
    const CharacterPtr player = client.players->getMyCharacter();
    const CharacterPtr target = charId == player->charId ? player : client.scene->findCharById(charId);
    // Without a target only an empty picture list goes on, and that can end only in the request
    // below.
    if (!target && !pairList.empty()) return;
    // Searched from the back, so of several pictures for one flag the latest added is used.
    const auto known = std::find_if(pairList.rbegin(), pairList.rend(),
                                    [flag](const auto& image) { return image && image->cflag == flag; });
    if (known == pairList.rend()) {
        // The character keeps his present picture for now; nothing here sets it again when the
        // answer comes.
        client.requests->flagAction(2, flag);
    } else {
        // The target can't be null here: a picture was found, so the list isn't empty, and that
        // case without a target has returned above.
        target->flagImageId = (*known)->IDimageFlag;
    }
}
