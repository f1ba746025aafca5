/*
 * Checks the messages that the client's requests put on the wire, and when it keeps them back. A
 * client without a screen runs in HeadlessApp, and SentRequests records what goes out on the main
 * and on the second connection. One long table compares the bytes of the requests. The other tests
 * cover requests that must stay unsent, wait for the server's answer, choose a connection, or
 * report a move. Since the awaited requests are shared by the whole client, a test that repeats a
 * request first has to let it be answered or forgotten.
 */
#include "requests/request_sender.h"

#include <gtest/gtest.h>

#include <sstream>

#include "base/record_store.h"
#include "base/system_util.h"
#include "gfx/game_display.h"
#include "net/message_hold.h"
#include "panels/game_panel.h"
#include "requests/awaited.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "session/session_settings.h"
#include "tests/support/headless_client.h"
#include "tests/support/sent_requests.h"
#include "world/data/item.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

/// The bytes of a description: hexadecimal numbers, and texts in quotes.
Bytes bytesOf(const std::string& description) {
    // Words are split at spaces, so a quoted text cannot contain one. Texts are written with their
    // length in front: "02 'an'" becomes 02 0002 616E. An empty text is written as 0000 in the
    // tables.
    ByteWriter out;
    std::istringstream words(description);
    for (std::string word; words >> word;) {
        if (word.front() == '\'')
            out.writeUTF(word.substr(1, word.size() - 2));
        else
            out.writeBytes(RecordStore::hexToBytes(word));
    }
    return out.toByteArray();
}

// Gives each test a fresh client with a character of known number, position and direction. Its
// helpers make targets and possessions with only the fields that requests read.
class RequestSenderTest : public testing::Test {
protected:
    RequestSenderTest() {
        me.charId = 5;
        me.dir = -1;
        // Two different bytes, 01 and 02, so that a swapped order or a lost upper byte shows in
        // the payload.
        me.x = 0x102;
        me.y = 0x30;
    }

    // A pet is written differently in an attack on monsters alone, see the cases with the command
    // 54.
    MonsterPtr monster(int id, bool isPet = false) {
        auto made = std::make_shared<Monster>(client);
        made->monsterId = id;
        made->isPet = isPet;
        return made;
    }
    CharacterPtr character(int id) {
        auto made = std::make_shared<Character>(client);
        made->charId = id;
        return made;
    }
    static ItemPtr item(int index) {
        auto made = std::make_shared<Item>();
        made->index = index;
        return made;
    }
    // The number that is sent belongs to the template, so a skill needs one here.
    static SkillPtr skill(int templateId) {
        auto made = std::make_shared<Skill>();
        made->skillTemplate = std::make_shared<SkillTemplate>();
        made->skillTemplate->templateId = templateId;
        return made;
    }

    // Stands first because the members below are references into the client it owns, and members
    // are built in the order of their declaration.
    HeadlessApp host;
    ClientInstance& client = host.client();
    SentRequests& sent = SentRequests::of(client);
    SentRequests& second = SentRequests::of(client, ConnectionKind::second);
    RequestSender& to = *client.requests;
    Character& me = *client.players->getMyCharacter();
};

}  // namespace

// Runs each request by itself and compares command and payload with the table. Requests that go
// through players, panel or world are included, so what these choose to send is checked along with
// how it is written.
TEST_F(RequestSenderTest, EveryRequestHasItsCommandAndItsFields) {
    // Without a second connection the requests for data go out on the main one too, where the loop
    // below looks for them.
    second.connected = false;
    client.system->clientSessionText = "s";
    client.settings->versionText = "5.0.0";
    client.surface->zoom = 2;
    // Both sizes are sent as four bytes and appear in the first case as 00000200 and 0000012C.
    client.display->screenWidth = 0x200;
    client.display->screenHeight = 0x12C;
    client.display->isTouch = true;
    const Bytes record = {7, 8, 9};
    const std::vector<int> parts = {12, 7};
    // Ten places are sent, one byte each. The empty one and the seven that are not in the list
    // become FF, so the payload is 02 FF 09 and seven times FF.
    client.world->skills.screenSkills = {skill(2), nullptr, skill(9)};
    // The index 255 still fits into one byte, as FF. Sent after the action 01 and the count 02,
    // the list becomes 01 02 03 FF.
    client.panel->combineList = {item(3), item(255)};

    // The request is a function, so that it runs in the loop, after its predecessor's message has
    // been cleared away.
    struct Case {
        std::function<void()> request;
        int command;
        std::string payload;
    };
    // The arguments are chosen to show the width of a field: 258 is 0102 in two bytes and 00000102
    // in four, 70000 needs more than two, and -1 fills its field with FF. Where an action does not
    // use an argument, a value is passed all the same, to show that it is left out of the payload.
    const Case cases[] = {
        // up to the character
        {[&] { to.sendClientInfo(client.settings->clientInfo()); }, -29,
         "02 04 02 00 00000200 0000012C 01 01 0015 5063 20 706C6174666F726D 20 787878 7C 352E302E30"},
        {[&] { to.login("an", "bi", "5.0.0", LoginKind::account); }, -29, "00 'an' 'bi' '5.0.0' 00"},
        {[&] { to.login("an", "", "5.0.0", LoginKind::guest); }, -29, "00 'an' 0000 '5.0.0' 01"},
        {[&] { to.loginWithoutAccount(""); }, -101, "0000 01"},
        {[&] { to.requestRegisterCaptcha(); }, -29, "05"},
        {[&] { to.registerAccount("t", "a", "p", "c", "x"); }, -29, "06 't' 'a' 'p' 'c' 'x'"},
        {[&] { to.createCharacter("an", 1, 64); }, -28, "02 'an' 01 40"},
        {[&] { to.selectCharacterDefault(); }, -38, ""},
        {[&] { to.selectCharacter(258); }, -38, "00000102"},
        {[&] { to.sendClientText(); }, 126, "'s'"},
        {[&] { to.sendClientTextSecond(); }, 126, "'s'"},
        {[&] { to.answerPing(); }, -120, ""},
        {[&] { to.answerPingAlt(); }, -121, ""},
        {[&] { to.sendStoredRecord(1, 6, &record); }, -110, "01 00000006 0003 070809"},
        {[&] { to.sendStoredRecord(1, -1, nullptr); }, -110, "01 FFFFFFFF"},
        {[&] { to.sendStoredRecord(0, 6, &record); }, -110, "00"},

        // data and pictures
        {[&] { to.requestResourceData(); }, -87, ""},
        {[&] { to.requestMapData(); }, -28, "06"},
        {[&] { to.requestSkillData(); }, -28, "07"},
        {[&] { to.requestItemData(); }, -28, "08"},
        {[&] { to.requestMapTemplateData(); }, -28, "0D"},
        {[&] { to.requestMapTemplate(200); }, -28, "0A C8"},
        {[&] { to.requestResource(ResourceStep::start, &parts); }, -74, "01"},
        {[&] { to.requestResource(ResourceStep::sendParts); }, -74, "02"},
        {[&] { to.requestResource(ResourceStep::sendParts, &parts); }, -74, "02 0002 000C 0007"},
        {[&] { to.requestResource(ResourceStep::finished); }, -74, "03"},
        {[&] { to.requestResource(ResourceStep::music); }, -74, "04"},
        {[&] { to.requestImageSource({}); }, -111, "0000"},
        {[&] {
             // The count takes two bytes here and the texts follow it; an empty list is just the
             // count 0000.
             to.requestImageSource({"a", "bc"});
         },
         -111, "0002 'a' 'bc'"},
        {[&] { to.requestIcon(70000); }, -67, "00011170"},
        {[&] { to.requestBackgroundImage(258); }, -32, "0102"},
        {[&] { to.requestMonsterTemplate(50); }, 11, "32"},
        {[&] { to.requestEffectTemplate(258); }, -66, "0102"},
        {[&] { to.requestPartData(201); }, -63, "C9"},
        {[&] { to.requestIdRecord(8); }, -62, "08"},
        {[&] { to.requestImageByName("hat"); }, 66, "'hat'"},

        // maps
        {[&] { to.requestChangeMap(); }, -23, ""},
        {[&] { to.requestChangeMapAlt(); }, -33, ""},
        {[&] { to.finishLoadMap(); }, -39, ""},
        {[&] { to.changeZone(-1); }, 21, "FF"},
        {[&] { to.requestZoneList(); }, 29, ""},
        {[&] { to.requestMapTransport(3); }, -91, "03"},
        {[&] { to.transportNow(); }, -105, ""},
        {[&] { to.teleportToPlayer(258); }, 18, "00000102"},
        {[&] { to.returnTownFromDead(); }, -15, ""},
        {[&] { to.wakeUpFromDead(); }, -16, ""},
        {[&] { to.reportNoType6Item(); }, -114, ""},
        {[&] { to.sendElapsedSeconds(61); }, -78, "0000003D"},

        // fighting; the last byte of an attack is where the character looks
        {[&] {
             // With monsters and characters together, the last argument chooses the command: 1
             // gives -4 and 2 gives 67. The monsters come first with their count, then the
             // characters in four bytes each. A null character is not skipped but written as
             // FFFFFFFF.
             client.players->sendAttack({monster(5)}, {nullptr, character(7)}, 1);
         },
         -4, "01 05 FFFFFFFF 00000007 FF"},
        {[&] {
             // In this mixed form the pet is a single byte like any other monster.
             client.players->sendAttack({monster(5), monster(6, true)}, {character(7)}, 2);
         },
         67, "02 05 06 00000007 FF"},
        {[&] {
             // Characters alone have a command of their own and no count: only the direction
             // follows the last number.
             client.players->sendAttack({}, {character(7), character(8)}, 2);
         },
         -60, "00000007 00000008 FF"},
        {[&] {
             // Monsters alone have no count either. The pet is marked by FF and has its number in
             // four bytes, 300 being 0000012C; the ordinary monster stays one byte.
             client.players->sendAttack({monster(300, true), monster(5)}, {}, 1);
         },
         54, "FF 0000012C 05 FF"},
        {[&] { to.sendSkillPhase(8); }, -45, "08"},
        {[&] { to.sendSkillAtPoint(3, 0x102, 0x30, 1, 0x203, 0x40); }, -45, "14 03 0102 0030 01 0203 0040"},
        {[&] { client.players->selectSkill(258); }, 34, "0102"},
        {[&] { client.world->sendScreenSkills(); }, -113, "02 FF 09 FF FF FF FF FF FF FF"},
        {[&] { to.addPotentialPoints(16, 0, 100); }, -30, "10 00 0064"},
        {[&] { to.pvpAction(1, 3, 258); }, -59, "01 03 00000102"},
        {[&] { to.sendChallenge(-1); }, -118, "FFFFFFFF"},
        {[&] { to.enemyAction(0, -1); }, -99, "00 FFFFFFFF"},
        {[&] { to.fusion(4); }, 125, "04"},
        {[&] { to.flagAction(0, 9); }, -103, "00"},
        {[&] { to.flagAction(1, 9); }, -103, "01 09"},
        {[&] { to.requestLevelCaptions(2); }, -41, "02"},

        // possessions
        {[&] { to.useItem(0, 1, -1, 457); }, -43, "00 01 FF 01C9"},
        {[&] { to.useItem(0, 1, 255, 457); }, -43, "00 01 FF 01C9"},
        {[&] { to.useItem(2, 1, 4, -1); }, -43, "02 01 04"},
        {[&] { to.moveItem(3, 4); }, -40, "03 04"},
        {[&] { to.buyItem(0, 12, 1); }, 6, "00 000C"},
        {[&] { to.buyItem(0, 12, 2); }, 6, "00 000C 0002"},
        {[&] { to.saleItem(1, 2, 258); }, 7, "01 02 0102"},
        {[&] { client.panel->sendCombine(); }, -81, "01 02 03 FF"},
        {[&] { to.combine(1, {}); }, -81, "01 00"},
        {[&] {
             // The list belongs to action 1 only, so nothing of it may follow the 00.
             to.combine(0, {3, 255});
         },
         -81, "00"},
        {[&] { to.tradeAction(0, 258, 1, 2); }, -86, "00 00000102"},
        {[&] { to.tradeAction(1, 258, 1, 2); }, -86, "01 00000102"},
        {[&] { to.tradeAction(2, 258, -1, 70000); }, -86, "02 FF 00011170"},
        {[&] { to.tradeAction(3, -1, 255, -1); }, -86, "03"},
        {[&] { to.tradeAction(4, 258, 6, 2); }, -86, "04 06"},
        {[&] { to.tradeAction(7, 258, 6, 2); }, -86, "07"},
        {[&] { to.consignAction(0, 258, 2, 70000, 9); }, -100, "00 0102 02 00011170 00000009"},
        {[&] { to.consignAction(1, 258, 2, 3, 4); }, -100, "01 0102"},
        {[&] { to.consignAction(2, 258, 2, 3, 4); }, -100, "02 0102"},
        {[&] { to.consignAction(3, 258, 2, 70000, 4); }, -100, "03 0102 02 00011170"},
        {[&] { to.consignAction(4, -1, 2, 3, -1); }, -100, "04 02 03"},
        {[&] { to.consignAction(5, 258, 2, 3, 4); }, -100, "05 0102"},
        {[&] { to.consignAction(6, 258, 2, 3, 4); }, -100, "06"},
        {[&] { to.setLockInventory(123456); }, -104, "0001E240"},
        {[&] { to.pickItem(258); }, -20, "0102"},
        {[&] {
             // One byte for each index and no count, so the receiver has to go by the length of
             // the message.
             to.sendItemIndexList({3, 4});
         },
         13, "03 04"},
        {[&] { to.petStatus(3); }, -108, "03"},
        {[&] { to.petStatusAlt(3); }, 3, "01 03"},
        {[&] { to.requestPetInfo(); }, -107, ""},
        {[&] { to.requestPetInfoAlt(); }, 3, "00"},
        {[&] { to.luckyWheel(2, 7); }, -127, "02 07"},

        // menus, prompts and panels
        {[&] { to.menu(300, 1, 2); }, 22, "2C 01 02"},
        {[&] { to.openNpcMenu(258); }, 33, "0102"},
        {[&] { to.confirmNpcMenu(258, 3); }, 32, "0102 03"},
        {[&] { to.selectMenuEntry(258); }, 27, "0102"},
        {[&] { to.submitMenuInput(258, "a"); }, 88, "0102 'a'"},
        {[&] {
             // A count in one byte, then each text; the empty one keeps its place as 0000.
             to.sendClientInput({"1", ""});
         },
         -125, "02 '1' 0000"},
        {[&] { to.requestIntrinsicMenu(0); }, 112, "00"},
        {[&] { to.sendPromptText("a"); }, 53, "'a'"},
        {[&] { to.sendPromptTextAlt("a"); }, 17, "'a'"},
        {[&] { to.sendPromptValue(258); }, 76, "00000102"},
        {[&] { to.sendPromptValueAlt(258); }, 77, "00000102"},
        {[&] { to.sendDialogValue(258); }, 37, "00000102"},
        {[&] { to.sendDialogConfirm(); }, 50, ""},
        {[&] { to.sendPromptTextWithValue("a", 258); }, -28, "12 00000102 'a'"},
        {[&] { to.submitTwoTexts("a", "b"); }, -28, "10 'a' 'b'"},
        {[&] { to.submitCode(258); }, -28, "25 00000102"},
        {[&] { to.submitNumber(258); }, -28, "27 00000102"},
        {[&] { to.confirmCode(258); }, -28, "29 00000102"},
        {[&] { to.npcButtonAction(1); }, -34, "01"},
        {[&] { to.npcButtonRefresh(2); }, -34, "02"},
        {[&] { to.claimAchievementGems(3); }, -76, "03"},
        {[&] { to.requestTopList("top", 3); }, -96, "'top' 03"},
        {[&] { to.radarAction(0, -1); }, 127, "00 FFFF"},
        {[&] { to.requestDeleteAccount(); }, 69, ""},
        {[&] { to.sendCaptchaKey('a'); }, -85, "0061"},

        // other players
        {[&] { to.chat("a"); }, 44, "'a'"},
        {[&] { to.chatPlayer("a", 258); }, -72, "00000102 'a'"},
        {[&] { to.chatWorld("a"); }, -71, "'a'"},
        {[&] { to.friendAction(0, -1); }, -80, "00"},
        {[&] { to.friendAction(1, 258); }, -80, "01 00000102"},
        {[&] { to.requestPlayerInfo(258); }, -79, "00000102"},
        {[&] { to.requestPlayerDetails(258); }, -30, "3F 00000102"},
        {[&] { to.sendFocusAction(258, 3); }, -30, "40 00000102 0003"},
        {[&] { to.searchClan(""); }, -47, "0000"},
        {[&] { to.clanCreateOrEdit(1, 3, "a"); }, -46, "01"},
        {[&] { to.clanCreateOrEdit(2, 3, "a"); }, -46, "02 03 'a'"},
        {[&] { to.clanCreateOrEdit(3, 3, "a"); }, -46, "03"},
        {[&] { to.clanCreateOrEdit(4, 3, ""); }, -46, "04 03 0000"},
        {[&] { to.requestClanMembers(258); }, -50, "00000102"},
        {[&] { to.sendClanMessage(0, "a", 258); }, -51, "00 'a'"},
        {[&] { to.sendClanMessage(1, "a", 258); }, -51, "01"},
        {[&] { to.sendClanMessage(2, "a", 258); }, -51, "02 00000102"},
        {[&] { to.clanMessageReply(258); }, -54, "00000102"},
        {[&] { to.answerClanRequest(258, 1); }, -49, "00000102 01"},
        {[&] { to.setClanMemberRole(42, -1); }, -56, "0000002A FF"},
        {[&] { to.leaveClan(); }, -55, ""},
        {[&] { to.clanInvite(0, 258, 7, 9); }, -57, "00 00000102"},
        {[&] { to.clanInvite(1, -1, 7, 9); }, -57, "01 00000007 00000009"},
        {[&] { to.clanInvite(2, -1, 7, 9); }, -57, "02 00000007 00000009"},
        {[&] { to.clanInvite(3, 258, 7, 9); }, -57, "03"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(std::to_string(each.command) + ": " + each.payload);
        sent.messages.clear();
        // Some requests stand in the table several times in a row, such as useItem. Without this
        // the second would be held back until an answer to the first.
        client.awaited->forget();  // as if all had been answered
        each.request();
        // An assertion, because the next lines read the first message. It also catches a request
        // that sends two.
        ASSERT_EQ(sent.messages.size(), 1u);
        EXPECT_EQ(sent.messages[0]->command, each.command);
        EXPECT_EQ(sent.messages[0]->getData(), bytesOf(each.payload));
    }
    EXPECT_EQ(to.lastPingSent, client.now());
    // Requests that prefer the second connection must not leave anything there while it is down.
    EXPECT_TRUE(second.messages.empty());
}

// Goes through calls that have nothing to tell or are not allowed now, and expects silence on both
// connections. The last part is the exception: a record that is too long still gets an answer.
TEST_F(RequestSenderTest, SaysNothingWhenThereIsNothingToSay) {
    // No session text has been set here, unlike in the tests around this one.
    to.sendClientText();
    to.sendClientTextSecond();
    client.players->sendAttack({}, {}, 1);
    // There are targets in this call and the next, but neither 0 nor 3 is a kind of attack that is
    // sent.
    client.players->sendAttack({monster(1)}, {}, 0);
    client.players->sendAttack({monster(1)}, {character(2)}, 3);
    // The list is not empty, but it holds no item.
    client.panel->combineList = {nullptr};
    client.panel->sendCombine();
    // More than the 32,767 that a signed length of two bytes can tell. The whole message is
    // dropped, not cut off.
    to.chat(std::string(40000, 'a'));
    // Asked through players and not through the sender, because it is there that the character's
    // state is looked at.
    me.status = CharStatus::DeadLying;
    client.players->useItem(0, 1, 3, -1);
    EXPECT_TRUE(sent.messages.empty() && second.messages.empty());

    const Bytes tooLong(40000);
    // The server waits for an answer, so the record is reported as missing: the same bytes as for
    // a null record with the number -1.
    to.sendStoredRecord(1, 6, &tooLong);
    EXPECT_EQ(sent.lastPayload().buffer, bytesOf("01 FFFFFFFF"));
}

/// Only what is asked for behind it tells that all has come that was to come of it.
TEST_F(RequestSenderTest, WhatMovesOrCostsSomethingIsAskedOnceUntilTheServerHasDealtWithIt) {
    constexpr int shirt = 107, ownStats = 16, disciplesStats = 18;
    // Each of these changes something on the server, so a second click before the answer could
    // use, move or pay twice. Some differ only in their arguments, such as the two places that
    // moveItem takes from.
    const std::function<void()> requests[] = {
        [&] { to.useItem(0, 1, 3, -1); },
        [&] { to.moveItem(1, 3); },
        [&] { to.moveItem(6, 3); },
        [&] { to.buyItem(0, shirt, 1); },
        [&] { to.takePresent(0, 0); },
        [&] { to.saleItem(0, 1, 3); },
        [&] { to.consignAction(3, 9, 0, 5, -1); },
        [&] { to.combine(0, {}); },
        [&] { to.claimAchievementGems(2); },
        [&] { to.wakeUpFromDead(); },
        [&] { to.addPotentialPoints(ownStats, 0, 1); },
        [&] { to.addPotentialPoints(disciplesStats, 0, 1); },
        [&] { to.createCharacter("an", 1, 64); },
    };
    // Hands an answer with an empty payload straight to the part that keeps track, without a
    // connection.
    const auto hear = [&](int command) { client.awaited->onMessage(Message(command)); };
    // Starts from an empty record, so only what this one request sends counts. Anything counted
    // later in the test counts from this point too.
    const auto isSent = [&](const std::function<void()>& request) {
        sent.messages.clear();
        request();
        return !sent.messages.empty();
    };
    // From here on the client marks the end of an answer with a request of its own. The two
    // answers show that the server replies to it.
    client.awaited->echo.begin(0);
    for (int proof = 0; proof < 2; ++proof) hear(Cmd::levelCaptions);
    for (const auto& request : requests) {
        EXPECT_TRUE(isSent(request));
        SCOPED_TRACE(sent.messages.back()->command);
        // Asks for the level captions right behind the request. Their arrival then means that what
        // the server had to say about the request has come before.
        client.awaited->echo.send();
        // Each of these could have been sent for another reason, so none of them may free the
        // request.
        for (const int command : {Cmd::myBag, Cmd::serverMessage, Cmd::openUiMenu}) hear(command);
        EXPECT_FALSE(isSent(request));
        hear(Cmd::levelCaptions);
        EXPECT_TRUE(isSent(request));
        hear(Cmd::levelCaptions);
    }

    EXPECT_TRUE(isSent(requests[0]));
    client.awaited->echo.send();
    sent.messages.clear();
    // The captions do not come for a long time. The client then asks for something else, the zone
    // list, and only once although send is called twice.
    host.pass(30000);
    for (int step = 0; step < 2; ++step) client.awaited->echo.send();
    EXPECT_EQ(sent.count(Cmd::zoneList), 1) << "has the server lost the last one?";
    // The zone list was asked for after the captions. If it comes without them, they were lost,
    // and the request they stood behind is free again.
    hear(Cmd::zoneList);
    EXPECT_EQ(sent.count(Cmd::levelCaptions), 2);
    EXPECT_TRUE(isSent(requests[0])) << "it has";

    client.awaited->forget();
    // Begins anew, but this time no captions are heard. After the long wait requests are not held
    // back for good, and the next send asks for the captions twice again.
    client.awaited->echo.begin(0);
    host.pass(30000);
    EXPECT_TRUE(isSent(requests[0]));
    client.awaited->echo.send();
    EXPECT_EQ(sent.count(Cmd::levelCaptions), 2) << "the first ones may have been lost";

    client.awaited->forget();  // another server, that tells no names
    EXPECT_TRUE(isSent(requests[0]));
    // Without begin the client has no mark to wait for. The request is still held back after it
    // was sent once, but now a plain bag message is enough to free it.
    EXPECT_FALSE(isSent(requests[0]));
    hear(Cmd::myBag);
    EXPECT_TRUE(isSent(requests[0]));
}

// The same nine requests are made twice, first with the second connection and then without it. The
// total on each side shows where they went, so a request that goes out on both would show as well.
TEST_F(RequestSenderTest, AsksForDataOnTheSecondConnectionWhileThereIsOne) {
    client.system->clientSessionText = "s";
    const std::function<void()> requests[] = {
        [&] { to.requestResourceData(); },     [&] { to.requestMapData(); },
        [&] { to.requestSkillData(); },        [&] { to.requestItemData(); },
        [&] { to.sendClientTextSecond(); },    [&] { to.requestIcon(1); },
        [&] { to.requestBackgroundImage(1); },
    };
    // These two note when they had to use the main connection; the seven above do not.
    const std::function<void()> remembered[] = {
        [&] { to.requestResource(ResourceStep::start); },
        [&] { to.requestImageSource({}); },
    };
    for (const auto& request : requests) request();
    for (const auto& request : remembered) request();
    EXPECT_EQ(second.messages.size(), 9u);
    EXPECT_TRUE(sent.messages.empty());

    second.connected = false;
    for (const auto& request : requests) request();
    // Still false after the nine requests on the second connection and the seven on the main one.
    EXPECT_FALSE(to.resourceRequestOnMain);
    for (const auto& request : remembered) {
        // Reset each time, so that the second request has to set it itself and does not profit
        // from the first.
        to.resourceRequestOnMain = false;
        request();
        EXPECT_TRUE(to.resourceRequestOnMain);
    }
    // Unchanged from above: nothing was sent into the closed connection.
    EXPECT_EQ(second.messages.size(), 9u);
    EXPECT_EQ(sent.messages.size(), 9u);

    // Goes to the second connection although it is marked as closed, and raises its count from 9
    // to 10.
    to.sendClientInfoSecond(client.settings->clientInfo());  // in any case
    EXPECT_EQ(second.messages.size(), 10u);
}

// Needs a resource folder of its own and so does not use the fixture. The folder must be complete
// before the client starts on it, and the stored type must be saved before clientInfo() is called.
TEST(ClientInfo, EndsWithThePackagedBytesAndTellsTheStoredType) {
    ScratchFolder resources;
    std::filesystem::create_directories(resources.path + "/res");
    // The stream is a temporary and closes at the end of the statement, so the bytes are on the
    // disk before they are read.
    std::ofstream(resources.path + "/res/info") << "abc";
    HeadlessApp host("", 1024, 600, resources.path);
    ClientInstance& client = host.client();
    SentRequests& sent = SentRequests::of(client);
    client.records->saveInt("clienttype", 6);
    client.requests->sendClientInfo(client.settings->clientInfo());
    const Bytes payload = sent.lastPayload().buffer;
    // The type is the second byte of the message, after the sub command. In the table above, where
    // none was stored, it is 04.
    EXPECT_EQ(payload.at(1), 6);
    // Two bytes of length and the three bytes of the file make the last five.
    EXPECT_EQ(Bytes(payload.end() - 5, payload.end()), bytesOf("0003 616263"));
}

// Follows one character through moves in the air and on the ground, and then through states in
// which it must not report. Each part builds on the position that the one before has sent last.
TEST_F(RequestSenderTest, MovesAreReportedOnceAndFlyingCostsKi) {
    // 20 * 20 = 400 tiles, all without a flag, so there is no ground and the character flies
    // wherever it stands.
    client.map->mapWidth = client.map->mapHeight = 20;
    client.map->tileFlags.assign(400, 0);
    me.baseMp = 250;
    me.mp = 5;
    me.poseState = 1;
    // Without this the first call would see a move from an older position and report it.
    me.lastSentX = me.x;
    me.lastSentY = me.y;
    client.players->reportMove();
    EXPECT_TRUE(sent.messages.empty()) << "stands where it stood";

    me.x += 1;
    client.players->reportMove();
    // The first call has noted the position it sent, so the second finds no difference.
    client.players->reportMove();
    ASSERT_EQ(sent.count(-7), 1);
    // 01 stands for being in the air, and then comes x alone, 0102 having become 0103. The height
    // is left out because it has not changed.
    EXPECT_EQ(sent.lastPayload().buffer, bytesOf("01 0103"));
    EXPECT_EQ(me.mp, 1);
    EXPECT_TRUE(client.players->bars.mpHold);

    me.y += 1;
    client.players->reportMove();
    // Now the height has changed and follows x, which is sent even though it is the same as
    // before.
    EXPECT_EQ(sent.lastPayload().buffer, bytesOf("01 0103 0031"));
    // The move before cost 4, from 5 to 1. Another 4 would give -3, so the value stops at 0.
    EXPECT_EQ(me.mp, 0) << "never below";

    // The same map, now all ground: the first byte becomes 00 and the points stay at 5.
    client.map->tileFlags.assign(400, TileFlag::Ground);
    me.mp = 5;
    me.x += 1;
    client.players->reportMove();
    EXPECT_EQ(sent.lastPayload().buffer, bytesOf("00 0104"));
    EXPECT_EQ(me.mp, 5);
    EXPECT_EQ(client.players->moveReportCount, 3);

    // This step is never reported, so it stays due through all the checks below. Each obstacle
    // therefore has to stop the report by itself, and one that failed to would raise the count.
    me.x += 1;
    // One at a time, and each is taken back before the next, so neither can hide behind the other.
    for (bool* hindrance : {&me.away.inTransport, &me.skillLocked}) {
        *hindrance = true;
        client.players->reportMove();
        *hindrance = false;
    }
    // While the next map is awaited, a position would still belong to the old one.
    client.players->nextMap.await();
    client.players->reportMove();
    client.players->nextMap.end();
    client.messageHold->hold(500);
    client.players->reportMove();
    client.messageHold->release();
    // The other obstacles are gone by now, so only the height of 0 can hold the report back.
    me.y = 0;
    client.players->reportMove();
    EXPECT_EQ(sent.count(-7), 3);
}
