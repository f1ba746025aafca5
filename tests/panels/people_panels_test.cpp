/*
 * Drives one GamePanel through its clan, trade, friends, chat, notice, combine, task and map
 * lists, and checks what reaches the server and what the player sees. A test sets the panel's
 * state directly or opens a list, then acts in one of two ways: by calling the row's select
 * method, or by taps and keys through host, which need show() and some steps first. Server
 * messages are fed in with receive, and outgoing ones pile up in sent until a test clears it. Many
 * cases turn on timing: a second stroke soon after the first, or news arriving between press and
 * release, must not trigger what has just moved under the finger.
 */
#include "automation/auto_features.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "base/step_clock.h"
#include "gfx/text_keys.h"
#include "panels/achievement_entry.h"
#include "panels/clan_message.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "panels/rank_entry.h"
#include "requests/awaited.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "session/logout.h"
#include "tests/panels/panel_fixture.h"
#include "tests/support/receive.h"
#include "ui/chat_entry.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/drag_scroller.h"
#include "ui/info_popup.h"
#include "ui/popup_markup.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "ui/world_actions.h"
#include "world/data/clan.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/data/task_record.h"
#include "world/map/map_tiles.h"
#include "world/people/chat_hint_box.h"
#include "world/people/notice_controller.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/scene.h"

namespace {

class PeoplePanelsTest : public PanelTest {
protected:
    // Five titles cover the tab indexes 0 to 4; openTab is given 2, 3 and 4 below.
    PeoplePanelsTest() { panel.mainTabTitles() = {{"1", ""}, {"2", ""}, {"3", ""}, {"4", ""}, {"5", ""}}; }

    // The tab is written to the remembered slot before opening, so that the panel comes up on it
    // by its own route and lays out that tab's rows.
    void openTab(int tab) {
        panel.rememberedTab[0] = tab;
        panel.openMainPanel();
    }
    // Skips the finger and calls the clan row's handler itself. Row 0 holds the buttons, and
    // button counts from 0, so 2 is the third one. The clock has to move before the call, or the
    // second press in a loop would be dropped.
    void press(int button) {
        panel.selectedRow = 0;
        panel.selectedButton = button;
        host.clock->advanceMs(1000);  // no double stroke
        panel.selectClanRow();
    }
    // Sets only the id and the name. A test that depends on another field, such as the clan, has
    // to fill it in itself.
    CharacterPtr person(int id, const std::string& name) {
        const auto made = std::make_shared<Character>(client);
        made->charId = id;
        made->name = name;
        return made;
    }
};

// Zero-based positions among the five titles given in the constructor.
constexpr int clanTab = 3, functionsTab = 4;

TEST_F(PeoplePanelsTest, ClanButtonsDoWhatTheirCaptionsSay) {
    openTab(clanTab);
    EXPECT_TRUE(panel.clanListView());
    EXPECT_EQ(sent.count(Cmd::clanSearch), 1) << "outside a clan the clans are listed at once";

    // An empty record is enough to count as having a clan; the role is kept apart, in
    // player.clanRole.
    player.clan = std::make_shared<TextNumRecord>();
    // The same button index means different things by role, member count and view. A leader with
    // two known members has leave at 1 and the emblem at 3; alone he has no leave button, so the
    // emblem moves down to 2. Role 0 is the leader, 2 a plain member.
    const struct {
        const char* what;
        int role, members;
        bool showsMembers;
        int button, request;
    } cases[] = {
        {"a member leaves, whoever is known", 2, 0, true, 1, Cmd::leaveClan},
        {"the leader leaves", 0, 2, true, 1, Cmd::leaveClan},
        {"the leader picks an emblem", 0, 2, true, 3, Cmd::clanCreateOrEdit},
        {"a lonely leader cannot leave: his third button is the emblem", 0, 1, true, 2,
         Cmd::clanCreateOrEdit},
        {"beans are asked for", 1, 2, false, 1, Cmd::clanMessage},
    };
    for (const auto& one : cases) {
        player.clanRole = one.role;
        // Every element points to the same blank member, since only the length of the list matters
        // here. The first case leaves it empty: a plain member may leave even before the members
        // are known.
        panel.clanTab.ownMembers.assign(static_cast<std::size_t>(one.members),
                                        std::make_shared<ClanMember>());
        panel.layoutClanTab();
        // Set after the layout, so that the press meets the view of this case whatever the
        // previous round left behind.
        panel.clanTab.clanView = one.showsMembers ? ClanView::members : ClanView::messages;
        sent.messages.clear();
        press(one.button);
        EXPECT_EQ(sent.count(one.request), 1) << one.what;
        // Together with the count above this proves that the button sent its own request and
        // nothing besides.
        EXPECT_EQ(sent.messages.size(), 1u) << one.what;
        EXPECT_FALSE(panel.rowActionsShown) << "the tabs work again";
    }
    panel.show();
    host.step(30);
    // Moving down by key brings up the row actions. The tap on the first tab must still get
    // through while they are shown.
    host.act({.kind = platform::InputKind::keyDown, .key = platform::Key::down});
    host.act({.kind = platform::InputKind::keyUp, .key = platform::Key::down});
    EXPECT_TRUE(panel.rowActionsShown);
    host.tap(panel.tabsX() + 10, 60);
    EXPECT_EQ(panel.tab, 0);
    openTab(clanTab);

    const auto himself = std::make_shared<ClanMember>();
    // One assignment gives both the same id, which is how the panel can tell that the member is
    // the player.
    himself->memberId = player.charId = 5;
    panel.clanTab.ownMembers = {himself};
    panel.clanTab.clanView = ClanView::members;
    // The entries of the clan list begin at row 2, so this is the only member.
    panel.selectedRow = 2;
    panel.selectClanRow();
    EXPECT_EQ(takeMenu(), std::vector<int>{panelAction::closeMenu}) << "nobody leaps to himself";
}

// The first tap switches to the members, which puts the leave button at the very point that was
// tapped. The second tap comes 15 steps later and must be swallowed.
TEST_F(PeoplePanelsTest, ADoubleTapOnMembersDoesNotLeaveTheClan) {
    player.clan = std::make_shared<TextNumRecord>();
    player.clanRole = 2;
    panel.clanTab.ownMembers.assign(3, std::make_shared<ClanMember>());
    openTab(clanTab);
    panel.show();
    host.step(30);
    // One point serves all the taps: in the first view it means members, in the members view it
    // means leave.
    const int x = panel.listX + panel.listW / 2 + panel.tabW / 2 + 5, y = panel.listY + 10;
    for (int taps = 0; taps < 2; ++taps) {
        host.tap(x, y);
        host.step(15);
    }
    EXPECT_TRUE(panel.membersView());
    EXPECT_EQ(sent.count(Cmd::leaveClan), 0);
    // With the 15 steps of the loop this makes 45 since the second tap, enough for the next one to
    // count as deliberate.
    host.step(30);
    host.tap(x, y);
    host.step(15);
    EXPECT_EQ(sent.count(Cmd::leaveClan), 1);
}

TEST_F(PeoplePanelsTest, ADoubleStrokeSwitchesOnce) {
    constexpr int fuse = 4;
    // Taps a row several times with pause steps between, after 30 steps in which the panel
    // settles. The 30 steps at the end keep one call from being taken for the continuation of the
    // last.
    const auto tap = [this](int row, int times, int pause) {
        panel.show();
        host.step(30);
        for (int taps = 0; taps < times; ++taps) {
            host.tap(panel.listX + 60, panel.listY + row * panel.rowH + 10);
            host.step(pause);
        }
        host.step(30);
    };
    const auto tapTwice = [&](int row) { tap(row, 2, 14); };
    panel.rememberedTab[static_cast<std::size_t>(PanelKind::pet)] = 1;
    panel.openPetPanel();
    tapTwice(fuse);
    EXPECT_EQ(sent.count(Cmd::petStatus), 1) << "once more would part the two";
    // The keyboard takes another way to the same command, so it is checked by itself: two strokes
    // 10 steps apart raise the count by one, from 1 to 2.
    panel.selectedRow = fuse;
    for (int strokes = 0; strokes < 2; ++strokes) {
        host.key(platform::Key::enter);
        host.step(10);
    }
    EXPECT_EQ(sent.count(Cmd::petStatus), 2) << "by key, too";
    // Row 0 of the messages is a toggle, where an unwanted second stroke would undo the first and
    // look as if nothing had happened.
    const bool before = panel.viewChat;
    panel.openMessages();
    tapTwice(0);
    EXPECT_NE(panel.viewChat, before);
    // For the flag to end where it was, an even number of the three taps must switch it. The
    // second comes 21 steps after the first and is ignored; the third comes 42 steps after it and
    // counts. If an ignored tap restarted the wait, only the first would switch and the check
    // below would fail.
    tap(0, 3, 21);
    EXPECT_NE(panel.viewChat, before) << "who goes on tapping sees it move";
    EXPECT_EQ(client.records->loadInt(recordName::showsWorldChat), panel.viewChat ? 1 : 0);

    client.panelShared->notices = {{"Một", "a", "notice1", false}};
    openTab(functionsTab);
    // The first tap replaces the functions by the notices, whose first row then lies under the
    // finger. A second tap that got through would change the kind to noticeText.
    tapTwice(0);
    EXPECT_EQ(panel.kind, PanelKind::notices) << "the first notice isn't open yet";
}

// rowCount is shared by all the lists of the panel, so laying out a list that isn't open must not
// write to it. News can arrive for such a list at any time.
TEST_F(PeoplePanelsTest, NewsOfTheClanLeaveOtherListsAlone) {
    openTab(functionsTab);
    const int rows = panel.rowCount;
    // Enough entries that a clan layout which did write its row count would hardly match the one
    // on display by chance.
    panel.clanTab.foundClans.resize(40);
    panel.layoutClanTab();
    panel.layoutCombine();
    panel.layoutTradeList(OfferSide::own);
    EXPECT_EQ(panel.rowCount, rows);
}

TEST_F(PeoplePanelsTest, PotentialIsRefusedAskedOrOfferedInSteps) {
    // The limits in the table follow from these values. With 500 HP the first step is refused at
    // 1499 and asked at 1500; with damage 40 at factor 100 it is refused at 3999, one short of 40
    // * 100.
    player.baseHp = player.baseMp = 500;
    player.baseDamage = 40;
    player.damageCostFactor = 100;
    player.baseArmor = 3;
    player.baseCrit = 40;
    enum Answer { refused, asked, twoSteps, threeSteps };
    // The larger amounts are those at which a bigger step becomes affordable: 15900 is 1500 + 1520
    // + ... + 1680, ten terms, and 249000 is the same series carried on to a hundred. Likewise
    // 44500 is 4000 + 4100 + ... + 4900.
    const struct {
        int row;
        std::int64_t potential;
        Answer answer;
    } cases[] = {
        {0, 1499, refused},          {0, 1500, asked},
        {0, 15900, twoSteps},        {0, 249000, threeSteps},
        {1, 1499, refused},          {2, 3999, refused},
        {2, 44500, twoSteps},        {3, 799'999, refused},
        {3, 800'000, threeSteps},    {4, 169'999'999'999, refused},
        {4, 170'000'000'000, asked},
    };
    for (const auto& one : cases) {
        openTab(2);
        // The answer is read from what is left standing, so a dialog or menu of the previous case
        // has to go first.
        client.dialogs->currentDialog = nullptr;
        client.menu->showing = false;
        player.potential = one.potential;
        panel.selectedRow = one.row;
        panel.selectSkillsRow();
        // A dialog without a left command only informs, so it counts as a refusal; a question has
        // something to confirm.
        const bool isAsked = client.dialogs->currentDialog && client.messageDialog->left;
        // The menu is looked at before the dialog. Three commands are read as twoSteps and any
        // other number as threeSteps.
        const Answer answer = client.menu->showing
                                  ? (client.menu->commands.size() == 3 ? twoSteps : threeSteps)
                              : isAsked ? asked
                                        : refused;
        EXPECT_EQ(answer, one.answer) << "row " << one.row << ", potential " << one.potential;
    }
}

// Compares whole requests byte by byte: the command first, then the payload. Numbers go out with
// the high byte first, so id 9 reads 0, 0, 0, 9 and the enemies' 255, 255, 255, 255 is an int of
// -1.
TEST_F(PeoplePanelsTest, AChosenRowAsksForWhatItSays) {
    using Numbers = std::vector<int>;
    const auto chooseInMenu = [this](std::size_t command) {
        client.menu->showing = false;
        if (command >= client.menu->commands.size()) return;  // nothing is sent: the check names the case
        // The temporary CommandPtr lives until perform returns, even if perform fills the menu
        // anew.
        CommandPtr(client.menu->commands[command])->perform();
    };
    // A million is enough for a hundred steps of KI, so the menu offers all three sizes and
    // command 0, 1 or 2 stands for 1, 10 or 100 steps.
    const auto raise = [&](std::size_t command) {
        openTab(2);
        player.potential = 1'000'000;
        panel.selectedRow = 1;
        panel.selectSkillsRow();
        chooseInMenu(command);
    };
    const auto commandDisciple = [this] {
        panel.selectedRow = 2;
        panel.selectPetCommand();
    };
    // The list is emptied first, because both answers use it and the wish must be its first entry,
    // at row 2. Button 0 refuses and button 1 accepts, while the last byte sent is the other way
    // round: 1 for a refusal, 0 for an acceptance.
    const auto answerApplicant = [this](int button) {
        player.clan = std::make_shared<TextNumRecord>();
        const auto wish = std::make_shared<PanelListEntry>(client);
        wish->kind = ClanMessageKind::joinRequest;
        wish->id = 77;
        wish->actions = {"Từ chối", "Nhận"};
        client.clanMessages->entryList.removeAllElements();
        client.clanMessages->addEntry(wish, -1, false);
        openTab(clanTab);
        panel.selectedRow = 2;
        panel.selectedButton = button;
        panel.selectClanRow();
    };
    const auto openAccountEntry = [this](int row) {
        panel.openKind(PanelKind::accountList);
        panel.selectedRow = row;
        panel.selectAccountEntry();
    };
    // Friends and enemies share these steps, so the list and the panel method that handles a
    // chosen row are passed in. Command 1 of the menu that opens is the removal.
    const auto eraseSomebodyFrom = [&](std::vector<ChatEntryPtr>& list, void (GamePanel::*select)()) {
        const auto entry = std::make_shared<ChatEntry>();
        entry->speaker = person(9, "Lan");
        list = {entry};
        panel.selectedRow = 0;
        (panel.*select)();
        chooseInMenu(1);
    };
    const struct {
        const char* what;
        std::function<void()> choose;
        Numbers request;
    } cases[] = {
        {"the friends", [&] { openAccountEntry(1); }, {Cmd::friendList, 0}},
        {"the enemies", [&] { openAccountEntry(2); }, {Cmd::enemyList, 0, 255, 255, 255, 255}},
        {"one friend less",
         [&] { eraseSomebodyFrom(panel.people.friendList, &GamePanel::selectFriend); },
         {Cmd::friendList, 2, 0, 0, 0, 9}},
        {"one enemy less",
         [&] { eraseSomebodyFrom(panel.people.enemyList, &GamePanel::selectEnemy); },
         {Cmd::enemyList, 2, 0, 0, 0, 9}},
        {"a step of KI", [&] { raise(0); }, {Cmd::ownCharacter, 16, 1, 0, 1}},
        {"ten steps", [&] { raise(1); }, {Cmd::ownCharacter, 16, 1, 0, 10}},
        {"a hundred steps", [&] { raise(2); }, {Cmd::ownCharacter, 16, 1, 0, 100}},
        {"the disciple", [&] { panel.openPetPanel(), commandDisciple(); }, {Cmd::petStatus, 2}},
        {"the second one",
         [&] { panel.openPet2Panel(), commandDisciple(); },
         {Cmd::secondDiscipleInfo, 1, 2}},
        {"an applicant is refused", [&] { answerApplicant(0); }, {Cmd::answerClanRequest, 0, 0, 0, 77, 1}},
        {"an applicant is taken in", [&] { answerApplicant(1); }, {Cmd::answerClanRequest, 0, 0, 0, 77, 0}},
    };
    for (const auto& one : cases) {
        sent.messages.clear();
        one.choose();
        // This has to stop the test, since back() on an empty list is undefined.
        ASSERT_FALSE(sent.messages.empty()) << one.what;
        // Only the last message is compared: opening a list may send a request of its own before
        // the chosen one.
        const Bytes bytes = sent.messages.back()->getData();
        Numbers request = {sent.messages.back()->command};
        request.insert(request.end(), bytes.begin(), bytes.end());
        EXPECT_EQ(request, one.request) << one.what;
    }
}

TEST_F(PeoplePanelsTest, NobodyIsTakenInWhoseRowHasJustComeUnderTheFinger) {
    player.clan = std::make_shared<TextNumRecord>();
    player.clanRole = 0;
    // The applicant's id is written for both leading ints, so the entry's id can be compared with
    // the int in the answer without asking which of the two it came from.
    const auto apply = [this](int id) {
        receive(client, Cmd::clanMessage, [id](ByteWriter& out) {
            out.writeByte(static_cast<int>(ClanMessageKind::joinRequest));
            for (int i = 0; i < 2; ++i) out.writeInt(id);
            out.writeUTF("Lan");
            out.writeByte(0);
            out.writeInt(0);
        });
    };
    int newest = 1;
    while (newest <= 25) apply(newest++);  // more than the list keeps
    openTab(clanTab);
    panel.show();
    host.step(30);
    // A point near the right end of the lowest visible row, where the button that answers the
    // request lies.
    const int x = panel.listX + panel.listW - 20, y = panel.listY + panel.listH - 12;
    // Lifts the finger, gives the panel 15 steps to act and counts the answers. The press belongs
    // to the caller, so that something can arrive in between.
    const auto answers = [&] {
        host.release(x, y);
        host.step(15);
        return sent.count(Cmd::answerClanRequest);
    };
    // Tried at both ends of the scroll range. First a request arrives right after the press,
    // before a step has marked the row, and nothing may be sent.
    for (const int scrolled : {0, panel.scrollMaxY}) {
        sent.messages.clear();
        panel.scrollY = panel.scrollTargetY = scrolled;
        host.press(x, y);
        apply(newest++);
        EXPECT_EQ(answers(), 0) << scrolled;
        host.press(x, y);
        // Ten steps with the finger down let the panel mark the row. From then on the choice
        // belongs to that entry and not to the place on the screen.
        host.step(10);
        const int marked = panel.selectedMessageRecord()->id;
        if (scrolled == 0) apply(newest++);
        EXPECT_EQ(answers(), 1) << scrolled;
        EXPECT_EQ(sent.lastPayload().readInt(), marked) << "who rests on a row keeps it";
    }
    sent.messages.clear();
    // Away from both ends the panel can shift its scroll to make up for a newcomer, so the pressed
    // row stays under the finger and the answer does go out.
    panel.scrollY = panel.scrollTargetY = 3 * panel.rowH;
    host.press(x, y);
    apply(newest++);
    EXPECT_EQ(answers(), 1) << "its row is still there";

    const PanelListEntryPtr served = client.clanMessages->entryList.elementAt(1);
    // An entry that has been given as much as it wanted is finished, and the next arrival clears
    // it away.
    served->wanted = served->given = 5;
    sent.messages.clear();
    host.press(x, y);
    apply(newest++);  // the served one goes
    EXPECT_EQ(answers(), 0) << "the next row has moved up";
}

// Input is locked while the effect runs, so an effect that never ended would leave the player
// stuck. Both results are tried with each kind; only kind 4 also closes the panel.
TEST_F(PeoplePanelsTest, EveryCombinationEndsAndGivesTheInputBack) {
    for (const CombineResult result : {CombineResult::success, CombineResult::failure}) {
        for (int kind = 0; kind <= 4; ++kind) {
            panel.openCombine();
            panel.show();
            // The result has to be there before the start, because the effect plays towards it and
            // goes back to none at its end.
            panel.combineEffect.state = result;
            panel.startCombineEffect(kind);
            EXPECT_FALSE(panel.inputEnabled);
            panel.showGuard = 0;
            // The bound only keeps a stuck effect from hanging the test; the check after the loop
            // tells whether it really ended.
            for (int step = 1; step < 3000 && panel.combineEffect.state != CombineResult::none; ++step) {
                client.stepClock->stepCounter = step;
                client.guard("", [this] { panel.tickCombineEffect(); });
            }
            EXPECT_EQ(panel.combineEffect.state, CombineResult::none);
            EXPECT_TRUE(panel.inputEnabled);
            EXPECT_EQ(panel.isShown, kind != 4);
        }
    }
}

TEST_F(PeoplePanelsTest, AutomaticUpgradingCanBeStoppedBetweenTwoAttempts) {
    constexpr int jewellersMap = 5, failed = 3;
    client.map->mapId = jewellersMap;
    panel.openCombine();
    panel.show();
    panel.combineList = {item(1, 0, "Áo")};
    // Delivers one failed attempt and reports whether the input is free straight afterwards. True
    // means that no effect was started, so the player can still reach the panel to stop the
    // upgrading.
    const auto answer = [&] {
        receive(client, Cmd::combine, [](ByteWriter& out) {
            out.writeByte(failed);
            for (int i = 0; i < 3; ++i) out.writeShort(0);
        });
        return panel.inputEnabled;
    };
    client.autoFeatures->autoCrystallise = true;
    // The automatic mode works on this very item, so it has to be the one lying in the combine
    // list.
    client.autoFeatures->crystalliseItem = panel.combineList[0];
    client.autoFeatures->crystalliseTargetStars = 7;
    EXPECT_TRUE(answer());
    client.autoFeatures->autoCrystallise = false;
    EXPECT_FALSE(answer()) << "who combines by hand sees how it ends";
}

TEST_F(PeoplePanelsTest, ATradeIsLockedThenAgreedOrGivenUp) {
    panel.openTrade(person(9, "Lan"));
    panel.show();
    panel.tab = 1;
    panel.layoutTradeList(OfferSide::own);
    const auto select = [this](int row) {
        panel.selectedRow = row;
        panel.selectTradeItem();
    };
    // With nothing offered the own side has three rows, and the last two are these. Each offered
    // item would push them down.
    constexpr int lock = 1, done = 2;
    select(lock);
    EXPECT_TRUE(panel.trade.tradeLocked);
    EXPECT_EQ(sent.lastPayload().readByte(), 5);
    select(done);
    EXPECT_FALSE(client.dialogs->currentDialog) << "the partner has not locked";
    // The partner's lock normally comes from the server; here it is set by hand to open the way to
    // the final question.
    panel.trade.tradePartnerLocked = true;
    select(done);
    EXPECT_TRUE(client.dialogs->currentDialog);
    client.dialogs->closeDialog();
    select(lock);
    EXPECT_TRUE(panel.trade.tradeLocked) << "it was the second stroke of a double one";
    // The same row gives the trade up once it is locked, so a double stroke on it would lock and
    // cancel at once. Only after this pause does the stroke count.
    host.clock->advanceMs(1000);
    select(lock);
    EXPECT_EQ(sent.lastPayload().readByte(), 3) << "to unlock is to give up";
    receive(client, Cmd::levelCaptions, Bytes{0});
    client.topHint->tick();
    EXPECT_FALSE(client.topHint->sticky) << "the server tells only the partner";

    // Leftovers of a finished trade: two offered items and the own side as the remembered tab.
    // Opening the next trade must drop both, or rowCount below would come to more than the three
    // rows of an empty offer.
    panel.trade.tradeOffer = {item(1, 0, "áo"), item(2, 0, "áo")};
    panel.rememberedTab[static_cast<std::size_t>(PanelKind::trade)] = 1;
    panel.openTrade(person(9, "Lan"));
    EXPECT_EQ(panel.tab, 0) << "the next one begins with the bag";
    panel.tab = 1;
    panel.layoutTradeList(OfferSide::own);
    EXPECT_EQ(panel.rowCount, 3) << "nothing is offered yet";
}

TEST_F(PeoplePanelsTest, TheEndOfATradeClosesTheTradeOnly) {
    constexpr int tradeEnd = 7;
    panel.openTrade(person(9, "Lan"));
    panel.show();
    panel.trade.tradeLocked = panel.trade.tradePartnerLocked = true;
    panel.tab = 1;
    panel.selectedRow = 2;
    panel.selectTradeItem();
    ASSERT_TRUE(client.dialogs->currentDialog) << "he is asked whether he agrees";
    receive(client, Cmd::trade, Bytes{tradeEnd});
    // Checked without a single step in between: the message itself has to start the closing.
    EXPECT_TRUE(panel.closing) << "however soon it comes";
    EXPECT_FALSE(client.dialogs->currentDialog) << "else he agrees to the next trade";
    // The same message now finds another list open. It is given 40 steps, so that a closing begun
    // by mistake would have run its course.
    panel.openKind(PanelKind::bag);
    panel.show();
    receive(client, Cmd::trade, Bytes{tradeEnd});
    host.step(40);
    EXPECT_TRUE(panel.isShown);
}

// A friend's entry brings the caption along with the number and an enemy's brings the number
// alone, yet both popups must end in the same line.
TEST_F(PeoplePanelsTest, PopupsNameThePowerOnce) {
    const auto friendEntry = std::make_shared<ChatEntry>("Sức mạnh: 12Tr");
    friendEntry->speaker = person(9, "Lan");
    const auto enemyEntry = std::make_shared<ChatEntry>("12Tr");
    enemyEntry->speaker = friendEntry->speaker;
    for (const auto& entry : {friendEntry, enemyEntry}) {
        panel.showPlayerPopup(*entry);
        EXPECT_EQ(panel.itemPopup->lines.back(), "|5|Sức mạnh: 12Tr");
    }
}

TEST_F(PeoplePanelsTest, WhoCombinesSpeaksOfThisTry) {
    const auto jeweller = std::make_shared<NpcCharacter>(client, 1, 0, 0, 0, 21, 0);
    jeweller->npcTemplate = std::make_shared<NpcTemplate>();
    // The panel finds the speaker among the scene's people by this template id, so both sides must
    // carry the same one.
    jeweller->npcTemplate->id = panel.combineEffect.npcTemplateId = 21;
    client.scene->npcs.push_back(jeweller);
    // Repeated because the bubble still holds the congratulation of the last try; each start must
    // replace it with the spell at once.
    for (int tries = 0; tries < 3; ++tries) {
        panel.combineEffect.state = CombineResult::success;
        panel.startCombineEffect(1);
        EXPECT_EQ(jeweller->chatBubble->current->text, "Úm ba la xì bùa...");
        for (int steps = 0; panel.combineEffect.showInputs && steps < 1000; ++steps) {
            // Clock and step counter move on together, 20 ms a step, as the effect and the bubble
            // are both ticked here by hand.
            host.clock->advanceMs(20);
            ++client.stepClock->stepCounter;
            panel.tickCombineEffect();
            jeweller->chatBubble->updateChatHintBox();
        }
        EXPECT_EQ(jeweller->chatBubble->current->text, client.texts->text(textKey::congratulations));
        host.clock->advanceMs(500);
        ++client.stepClock->stepCounter;
    }
}

TEST_F(PeoplePanelsTest, WhatPeopleWriteIsShownAsItIs) {
    // Each of these resembles the popup's own markup, such as a rule, a colour or a number between
    // bars, and must come out as plain text.
    for (const char* words : {"không có gì", "--- Tối nay 8h ---", "<5>bom", "|1|đỏ", "5|6 vàng"}) {
        const auto isLastLine = [&] {
            int colour = -1;
            // The stored line may carry markup of its own, so it is parsed the way it would be for
            // display and the resulting text is compared.
            const MarkupLine line = parseMarkupLine(panel.itemPopup->lines.back(), colour);
            return line.kind == MarkupLine::Kind::text && line.text == words;
        };
        ChatEntry said(words);
        said.speaker = person(9, "Lan");
        panel.showMessagePopup(said);
        EXPECT_TRUE(isLastLine()) << words;
        PanelListEntry written(client);
        written.lines = {words};
        panel.showMessageInfo(written);
        EXPECT_TRUE(isLastLine()) << words;
    }
}

TEST_F(PeoplePanelsTest, ARankedPersonStandsOnTheLegsWhicheverIsNamedFirst) {
    // These serve both as part ids and as kinds, since the templates are added in this order.
    constexpr int head = 0, body = 1, leg = 2;
    for (const int kind : {head, body, leg})
        client.gameData->partTemplates.entries.push_back(
            std::make_shared<PartTemplate>(PartTemplate{.kind = kind, .frames = {}}));
    RankEntry entry;
    entry.headId = head;
    // In the second round the leg is named as the body and the other way round. The popup must go
    // by the kind of each template, so the result is head, body, leg both times.
    for (const auto& [second, third] : {std::pair(body, leg), std::pair(leg, body)}) {
        entry.bodyId = second;
        entry.legId = third;
        panel.showRankEntryPopup(entry);
        EXPECT_EQ(panel.popupPicture.popupPartIds, (std::array{head, body, leg}));
    }
}

TEST_F(PeoplePanelsTest, APersonsMenuIsForThatPersonWhoeverHasTheFocus) {
    const auto chosen = person(77, "An"), other = person(78, "Bình");
    player.charId = 1;
    player.clan = std::make_shared<TextNumRecord>();
    player.clanRole = 0;
    // A person without a clan, met by a leader who has one: that is what makes the invitation
    // appear.
    chosen->clanId = -1;
    const auto openMenu = [&] {
        player.focusChar = chosen;
        client.world->perform(worldAction::openPlayerMenu, {});
        // The server's commands are delivered twice, and the second delivery must replace the
        // first. The list then holds two: the invitation at row 0 and the server's command at row
        // 1.
        for (int answers = 0; answers < 2; ++answers)
            receive(client, Cmd::ownCharacter, [](ByteWriter& out) {
                out.writeByte(63);
                out.writeByte(1);
                out.writeUTF("Xem");
                out.writeUTF("");
                out.writeShort(501);
            });
    };
    openMenu();
    panel.closeNow();
    const std::pair<int, int> choices[] = {{worldAction::inviteToClan, Cmd::clanInvite},
                                           {worldAction::playerDetail, Cmd::ownCharacter}};
    for (const auto& [action, request] : choices) {
        openMenu();
        EXPECT_EQ(panel.commandList.size(), 2u) << "whatever was offered before";
        host.step(30);
        // The focus moves on between opening the menu and choosing. The request must still carry
        // 77, not 78.
        player.focusChar = other;
        panel.selectedRow = action == worldAction::playerDetail ? 1 : 0;
        EXPECT_EQ(panel.commandList[static_cast<std::size_t>(panel.selectedRow)]->actionId, action);
        sent.messages.clear();
        // Lets the panel carry out the choice itself during the next steps, as it does after a
        // tap.
        panel.pending.selectCountdown = 1;
        host.step(40);
        ASSERT_EQ(sent.count(request), 1);
        ByteReader asked = sent.lastPayload();
        asked.readByte();
        EXPECT_EQ(asked.readInt(), 77);
        if (action != worldAction::playerDetail) continue;
        // The number that came with the server's command goes back unchanged, as that is how the
        // server knows which one was chosen.
        EXPECT_EQ(asked.readShort(), 501);
    }
}

TEST_F(PeoplePanelsTest, ARewardIsTakenByKeyAndByItsButton) {
    const auto done = std::make_shared<AchievementEntry>();
    done->done = true;
    client.panelShared->achievements = {done};
    panel.openAchievements();
    panel.show();
    host.step(30);
    const int y = panel.listY + 10;
    // sent isn't cleared in this test, so the counts add up: 0 for a tap beside the button, 1 by
    // key, still 1 while the answer is awaited, then 2.
    const auto claims = [&] {
        host.step(15);
        return sent.count(Cmd::achievements);
    };
    host.tap(panel.listX + 20, y);
    EXPECT_EQ(claims(), 0);
    panel.selectedRow = 0;
    host.key(platform::Key::enter);
    EXPECT_EQ(claims(), 1);
    host.tap(panel.listX + panel.listW - 20, y);
    EXPECT_EQ(claims(), 1) << "the server hasn't answered yet";
    client.awaited->forget();
    host.tap(panel.listX + panel.listW - 20, y);
    EXPECT_EQ(claims(), 2);
}

TEST_F(PeoplePanelsTest, AChatGoesToWhomItWasBegunWith) {
    const auto line = [this](int id) {
        const auto entry = std::make_shared<ChatEntry>("a|b|c");
        entry->speaker = person(id, "Lan");
        return entry;
    };
    const auto lan = line(9);
    panel.addMessage(lan);
    panel.openMessages();
    // From here on the chat is bound to this speaker; the newer line added below must not redirect
    // it.
    panel.perform(panelAction::chatWithPlayer, lan);
    panel.addMessage(line(10));  // somebody speaks while the player types
    panel.submit("chào", "");
    EXPECT_EQ(sent.count(Cmd::chatPlayer), 1);
    EXPECT_EQ(sent.lastPayload().readInt(), 9);
}

TEST_F(PeoplePanelsTest, AChoiceEndsWithItsListAndTheLogin) {
    panel.openZoneList();
    panel.selectedRow = 0;
    // Choosing a zone leaves a question pending, and the next row selected would be taken as its
    // answer.
    panel.selectZone();
    EXPECT_TRUE(panel.pending.pendingChoice);
    panel.openFriends();
    EXPECT_FALSE(panel.pending.pendingChoice) << "else a friend's row changes the zone";

    panel.openCombine();
    panel.combineEffect.state = CombineResult::success;
    panel.startCombineEffect(0);
    // The logout meets a running effect with its input locked and an open prompt; none of these
    // may last into the next login.
    panel.promptClanChat();
    client.logout->resetToLoginScreen(screen);
    EXPECT_TRUE(panel.inputEnabled);
    EXPECT_EQ(panel.combineEffect.state, CombineResult::none);
    EXPECT_FALSE(panel.textPrompt->showing);
}

TEST_F(PeoplePanelsTest, AFriendIsSeenToComeAndToGo) {
    const auto lan = std::make_shared<ChatEntry>();
    lan->speaker = person(9, "Lan");
    panel.people.friendList = {lan};
    for (const bool isOnline : {true, false}) {
        // A change of state names the friend by id, here 9, followed by 1 for online or 0 for
        // gone. The existing entry is updated in place, so lan shows the change.
        receive(client, Cmd::friendList, Bytes{3, 0, 0, 0, 9, isOnline});
        EXPECT_EQ(lan->online, isOnline);
    }
}

TEST_F(PeoplePanelsTest, WhatArrivesAfterATapLeavesTheChoiceAsItWas) {
    const auto says = [this](int id, const std::string& text) {
        client.noticeSecond->addSpeech(text, person(id, "Lan " + std::to_string(id)), true);
    };
    // Only the colour mark at the very start is taken off; the bar inside the sentence belongs to
    // what was said.
    says(1, "|5|gia 5|6 vang");
    EXPECT_EQ(panel.people.messageList[0]->text, "gia 5|6 vang") << "a colour is not what was said";
    says(2, "chào");
    panel.openMessages();
    // Row 0 is the chat switch and the newest line comes first, so after two lines row 2 is the
    // one from person 1. The third line pushes it to row 3 and the selection has to go with it.
    panel.selectedRow = 2;
    says(3, "ơi");
    panel.selectMessage();
    ASSERT_TRUE(panel.popupPicture.popupCharacter);
    EXPECT_EQ(panel.popupPicture.popupCharacter->charId, 1);
    EXPECT_EQ(takeMenu().size(), 3u);
    player.charId = 4;
    says(4, "tôi đây");
    panel.selectedRow = 1;
    panel.selectMessage();
    EXPECT_EQ(takeMenu(), std::vector<int>{panelAction::closeMenu}) << "nobody befriends himself";
    // The line selected at row 1 gets 21 newer ones above it in all: 15 here, one while scrolled
    // and five at the end. That is more than the list keeps, so the selection must be cleared and
    // not pass to a stranger's line.
    for (int i = 0; i < 15; ++i) says(9, "nhiều");
    panel.scrollY = 50;
    says(9, "nữa");
    EXPECT_EQ(panel.scrollY, 50 + panel.rowH) << "the lines that he reads stay where they are";
    for (int i = 0; i < 5; ++i) says(9, "nhiều");
    EXPECT_EQ(panel.selectedRow, -1) << "its line is gone";

    panel.openMessages();
    panel.show();
    host.step(30);
    // An old selection on another row, which must not stand in for the line under the finger when
    // the tap is refused.
    panel.selectedRow = 5;  // tapped before
    for (const bool isMoved : {true, false}) {
        host.press(panel.listX + 40, panel.listY + 3 * panel.rowH);
        // The line arrives between press and release with no step in between, so the panel hasn't
        // marked a row yet. This round comes first, while no menu is showing.
        if (isMoved) says(9, "này");
        host.release(panel.listX + 40, panel.listY + 3 * panel.rowH);
        host.step(15);
        EXPECT_EQ(client.menu->showing, !isMoved) << "the finger meant the line that stood there";
    }
    client.menu->close();

    panel.openPlayerCommands(person(7, "An"));
    panel.commandList = {panel.makeCommand("a", panelAction::addFriend),
                         panel.makeCommand("b", panelAction::addFriend)};
    panel.selectedRow = 1;
    panel.layoutPlayerCommands();
    EXPECT_EQ(panel.selectedRow, 1) << "the server's commands come in below";
}

TEST_F(PeoplePanelsTest, AReadNoticeStaysRead) {
    // Delivers the server's list as at a login and returns the titles still unread, in list order
    // with a space after each. A title is simply the id as text.
    const auto newAtALogin = [this](const std::vector<int>& ids) {
        receive(client, Cmd::noticeList, [&](ByteWriter& out) {
            out.writeByte(static_cast<int>(ids.size()));
            for (const int id : ids) {
                out.writeShort(id);
                out.writeUTF(std::to_string(id));
                out.writeUTF("...");
            }
        });
        std::string unread;
        for (const HelpEntry& notice : client.panelShared->notices)
            if (!notice.read) unread += notice.title + " ";
        return unread;
    };
    // Finds the row by title, because the place of a notice changes from one login to the next.
    // The title has to exist, or the row would lie past the end.
    const auto read = [this](const std::string& title) {
        const std::vector<HelpEntry>& notices = client.panelShared->notices;
        panel.openNotices();
        panel.selectedRow =
            static_cast<int>(std::ranges::find(notices, title, &HelpEntry::title) - notices.begin());
        panel.selectNotice();
        EXPECT_EQ(panel.kind, PanelKind::noticeText);
    };
    EXPECT_EQ(newAtALogin({3, 2, 1}), "3 2 1 ");
    // This one isn't in the server's list and didn't show up as unread above; reading it must not
    // disturb the marks of the others.
    read("Phím tắt");
    read("2");
    EXPECT_EQ(client.panelShared->wrappedTextLines, std::vector<std::string>{"..."});
    EXPECT_EQ(newAtALogin({3, 2, 1}), "3 1 ");
    EXPECT_EQ(newAtALogin({4, 3, 2, 1}), "4 3 1 ") << "wherever it stands in the list";
    // What has been read is remembered for each server, so the same id counts as new here.
    sent.server = "mai.example:1";
    EXPECT_EQ(newAtALogin({2}), "2 ") << "another server's";
}

TEST_F(PeoplePanelsTest, TheWheelMovesALongTask) {
    player.task = std::make_shared<TaskRecord>();
    player.task->stepTexts = {"Hạ gục con nấm nhún trong rừng già sau núi lớn"};
    player.task->stepCounts = {10};
    panel.openMainPanel();
    panel.show();
    host.step(30);
    // Painting is what measures the text and tells the scroller how many lines there are, so each
    // change to the task below is followed by a paint.
    panel.paintQuestTab(*client.surface);
    const int before = panel.dragScroller->itemCount;
    EXPECT_EQ(before, 2) << "a long step goes on below: its count is read";
    // Sixty lines don't fit on the panel, which gives the wheel something to move.
    player.task->descriptionLines.assign(60, "dài");
    panel.paintQuestTab(*client.surface);
    panel.keyScroll(-2);
    host.step(20);
    EXPECT_EQ(panel.dragScroller->shownY, 24);
    player.task->descriptionLines.clear();
    // Only a repaint lies between the change and the check: the offset must be brought back at
    // once, or the short text would be painted out of sight.
    panel.paintQuestTab(*client.surface);
    EXPECT_EQ(panel.dragScroller->shownY, 0) << "the next task is short";
}

TEST_F(PeoplePanelsTest, TheWorldMapFollowsTheFingerAndLetsGo) {
    for (const int region : {0, 2, 7}) {
        client.map->regionId = region;
        client.map->mapId = 0;
        panel.openMainPanel();
        panel.openWorldMap();
        panel.show();
        host.step(2);  // it is seen
        host.press(80, 150);
        // Pulls 60 to the left and 30 up, which scrolls the map to the right; the offset must stop
        // at its maximum in each region.
        host.drag(20, 120);
        EXPECT_TRUE(panel.drag.dragging);
        EXPECT_LE(panel.worldMap.scrollX, panel.worldMap.scrollMaxX);
        host.release(20, 120);
        EXPECT_FALSE(panel.drag.dragging) << "else the tabs stay deaf";
    }
}

}  // namespace
