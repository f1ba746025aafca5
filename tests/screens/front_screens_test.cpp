/*
 * Covers the way from choosing a server to logging in or registering: server grid, start menu,
 * login form and registration form. The fixture loads a small server list and records requests,
 * which count() tells apart by the first byte of their payload. The tests share state through the
 * login, the account list and the stored records, so they check both what a screen shows and what
 * would be sent or found at the next start. Server addresses must be trusted first, or a question
 * stands before the request.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <typeinfo>

#include "base/record_store.h"
#include "gfx/game_display.h"
#include "gfx/picture_files.h"
#include "requests/command_codes.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/register_screen.h"
#include "screens/front/server_grid_screen.h"
#include "screens/front/start_menu_screen.h"
#include "session/account_manager.h"
#include "session/login.h"
#include "session/server_link.h"
#include "session/server_list.h"
#include "tests/support/count_allocations.h"
#include "tests/support/headless_client.h"
#include "tests/support/sent_requests.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "world/people/players.h"

using platform::Key;

class FrontScreens : public testing::Test {
protected:
    // The last number of an entry decides the region: Sen and Mai with 0 stand under the first
    // region button, Cúc and Lan with 1 and 2 under the second.
    FrontScreens() { client.serverList->parseServerEntries("Sen:a:1:0,Cúc:b:2:1,Mai:c:3:0,Lan:d:4:2,0,0"); }
    void tap(const Command& button) { app.tap(button.x + 30, button.y + 10); }
    // Each message gets a reader of its own, so counting uses up nothing and can be repeated.
    int count(int subCommand) const {
        return static_cast<int>(std::ranges::count_if(sent.messages, [&](const MessagePtr& message) {
            return message->command == Cmd::beforeLogin &&
                   ByteReader(message->getData()).readByte() == subCommand;
        }));
    }

    HeadlessApp app;
    ClientInstance& client = app.start();
    SentRequests& sent = SentRequests::of(client);
};

TEST_F(FrontScreens, EachRegionOffersItsServers) {
    ServerGridScreen& grid = *client.serverGridScreen;
    grid.switchToMe();
    app.step(3);
    ASSERT_EQ(grid.buttons.size(), 4u);
    EXPECT_EQ(grid.buttons[3]->caption, "Mai");
    tap(*grid.buttons[3]);
    EXPECT_EQ(client.dialogs->currentScreen, &grid)
        << "the second click on the menu's button chooses nothing";
    app.step(12);
    // The first two buttons choose the region and its servers follow from index 2. Lan is second
    // in its region but fourth in the whole list, so the stored selection is 3, counted from 0
    // over all regions.
    tap(*grid.buttons[1]);
    ASSERT_EQ(grid.buttons.size(), 4u);
    tap(*grid.buttons[3]);
    EXPECT_EQ(client.serverList->selectedName(), "Lan");
    EXPECT_EQ(client.records->loadInt("svselect"), 3);
    EXPECT_EQ(client.dialogs->currentScreen, client.startMenuScreen.get());
}

TEST_F(FrontScreens, EveryServerOfALongListIsOnTheScreen) {
    std::string list;
    for (int i = 0; i < 40; ++i) list += "Mai " + std::to_string(i) + ":a:1:0,";
    client.serverList->parseServerEntries(list + "0,0");
    client.serverGridScreen->switchToMe();
    // 40 servers and the two region buttons make 42.
    ASSERT_EQ(client.serverGridScreen->buttons.size(), 42u);
    for (const CommandPtr& button : client.serverGridScreen->buttons) {
        EXPECT_GE(std::min(button->x, button->y), 0);
        EXPECT_LE(button->x + button->width, client.display->screenWidth);
        EXPECT_LE(button->y + client.screenShared->softKeyHeight, client.display->screenHeight);
    }
}

TEST_F(FrontScreens, ANewListOfServersIsShownAtOnce) {
    const std::string list = "Hoa:e:5:0,0,0";
    client.serverGridScreen->switchToMe();
    client.serverList->parseServerList(list);
    ASSERT_EQ(client.serverGridScreen->buttons.size(), 3u);
    EXPECT_EQ(client.serverGridScreen->buttons[2]->caption, "Hoa");
    // The menu is opened with the old list first, so its caption has to change when the new list
    // comes in, without the screen being opened again.
    client.serverList->parseServerEntries("Sen:a:1:0,Cúc:b:2:1,0,0");
    client.startMenuScreen->switchToMe();
    client.serverList->parseServerList(list);
    EXPECT_EQ(client.startMenuScreen->menuItems[2]->caption, "Máy chủ: Hoa")
        << "that is where the login would go";

    client.serverList->parseServerEntries("Sen:a:1:0,Mai:c:3:0,0,0");
    client.serverGridScreen->switchToMe();
    app.step(3);
    // Taken before the lists are swapped, so that the release falls on the very spot that was
    // pressed. Sen stood there at the press and Mai does at the release, and neither may be
    // chosen.
    const CommandPtr pressed = client.serverGridScreen->buttons[2];
    app.press(pressed->x + 30, pressed->y + 10);
    client.serverList->parseServerList("Mai:c:3:0,Sen:a:1:0,0,0");
    app.release(pressed->x + 30, pressed->y + 10);
    EXPECT_EQ(client.dialogs->currentScreen, client.serverGridScreen.get()) << "now another one stands there";
}

TEST_F(FrontScreens, TheMenuNamesThePlayerAndAnswersToKeys) {
    StartMenuScreen& menu = *client.startMenuScreen;
    // No account offers to create one, and a name with a comma is left out of the caption. 14
    // letters are shown whole; the fifteenth is replaced by dots.
    const std::pair<const char*, const char*> captions[] = {
        {"", "Tạo tài khoản"},
        {"an,binh", "Chơi TK: "},
        {"abcdefghijklmn", "Chơi TK: abcdefghijklmn"},
        {"abcdefghijklmno", "Chơi TK: abcdefghijklmn..."}};
    for (const auto& [account, caption] : captions) {
        client.login->setAccount({account, "x"});
        menu.buildMenuItems();
        EXPECT_EQ(menu.menuItems[0]->caption, caption);
    }
    menu.switchToMe();
    app.key(Key::up);
    app.key(Key::enter);
    ASSERT_EQ(client.dialogs->currentDialog, client.messageDialog.get());  // asks before it deletes
    EXPECT_EQ(client.messageDialog->right->caption, "Không");
}

TEST_F(FrontScreens, TheyAskForNoMemoryWhileNothingHappens) {
    client.display->lowGraphics = true;
    client.loginScreen->ensureMade();
    // These 24 characters exceed the buffer that common std::string implementations hold inside
    // the object, so a copy made in each frame would allocate and be counted.
    client.login->serverName = "a name that needs memory";
    client.registerScreen->makeInputs();
    Screen* const screens[] = {client.startMenuScreen.get(), client.loginScreen.get(),
                               client.registerScreen.get()};
    for (Screen* screen : screens) {
        screen->switchToMe();
        const auto idle = [&] {
            for (int step = 0; step < 20; ++step) {
                screen->update();
                screen->updateKey();
                screen->paint(*client.surface);
                app.machine.endFrame();
            }
        };
        // The first run lets the screen fill whatever it builds on first use; the second one is
        // measured and may not allocate at all.
        idle();
        EXPECT_EQ(countAllocations(idle), 0) << typeid(*screen).name();
    }
}

TEST_F(FrontScreens, TheLoginIsSentOnceWhenTheServersPauseIsOver) {
    client.login->setAccount({"binhan", "MotHai3"});
    LoginFormScreen& form = *client.loginScreen;
    // Without this the login would stop at the question about an unknown server and no request
    // would leave.
    client.login->trustServer(client.login->serverAddress());
    form.ensureMade();
    form.switchToMe();
    client.login->startRetry(3);
    // At 20 ms a step, 140 steps are 2.8 s and fall just short of the pause of 3 s. The 300 steps
    // after that last 6 s more, long enough for a second login to show up if there were one.
    app.step(140);
    EXPECT_EQ(count(0), 0);
    app.step(300);
    ASSERT_EQ(count(0), 1);
    ByteReader login = sent.lastPayload();
    login.readByte();
    EXPECT_EQ(login.readUTF(), "binhan");
    EXPECT_EQ(login.readUTF(), "MotHai3");
}

TEST_F(FrontScreens, ALoginThatIsNotToBeRememberedIsForgotten) {
    for (const bool remember : {true, false}) {
        client.login->setAccount({"BinhAn", "MotHai3"});
        client.login->remember = remember;
        client.login->rememberTypedLogin();
        EXPECT_EQ(client.records->loadString("acc"), remember ? "BinhAn" : "");
        // A second client over the same stored records stands for the next start of the game: it
        // finds the account, or an empty one if nothing was to be remembered.
        ClientInstance next(app.app, InstanceRole::primary);
        EXPECT_EQ(next.login->account(), (remember ? Account{"BinhAn", "MotHai3"} : Account()));
        // Making the form anew must not turn the choice back to a default.
        client.loginScreen->reset();
        EXPECT_EQ(client.login->remember, remember);
    }
}

TEST_F(FrontScreens, RegistrationChecksWhatIsTypedAndIsSentOnce) {
    RegisterScreen& form = *client.registerScreen;
    form.showRegister();
    app.step(2);
    EXPECT_EQ(count(5), 1);
    // Opening the form has asked for a picture that nobody delivers here. The wait is ended by
    // hand, and the loop below puts a picture and its expiry in place as if one had come.
    form.waitDeadline = 0;
    struct Case {
        const char *account, *password, *confirmation, *code;
        const char* complaint;
    };
    // The accounts fail for having five letters, a space inside or an accented letter. " 1234 "
    // has six characters until the spaces around it are cut off, so it must be refused, while "
    // BinhAn " is trimmed and turned into small letters.
    const Case cases[] = {{"binha", "mothai3", "mothai3", "123456", "6–20"},
                          {"binh an", "mothai3", "mothai3", "123456", "6–20"},
                          {"bìnhan", "mothai3", "mothai3", "123456", "6–20"},
                          {"binhan", "mothai3", "mothai4", "123456", "khớp"},
                          {"binhan", "mothai3", "mothai3", "12345", "CAPTCHA"},
                          {" BinhAn ", "mothai3", "mothai3", " 1234 ", "CAPTCHA"},
                          {" BinhAn ", "mothai3", "mothai3", "123456", ""}};
    for (const Case& c : cases) {
        form.captchaImage = client.pictures->loadingIconImage;
        form.captchaExpiry = client.now() + 1000;
        // The loop pairs these with the form's inputs by index, so the order here has to be that
        // of form.inputs.
        const char* const typed[] = {c.account, c.password, c.confirmation, c.code};
        for (std::size_t i = 0; i < form.inputs.size(); ++i) form.inputs[i]->setText(typed[i]);
        client.dialogs->currentDialog = nullptr;
        form.submit();
        // The second press stands for an impatient player. It may not add a request, whether the
        // first one was refused or led to the question about the server.
        form.submit();
        const bool isRefused = *c.complaint;
        if (!isRefused) {
            EXPECT_EQ(count(6), 0) << "nobody knows this address yet";
            client.messageDialog->right->perform();
            EXPECT_EQ(client.dialogs->currentDialog, nullptr) << "it can be refused";
            // Now the question is accepted, which sends the registration; the submit after it must
            // stay without effect while the answer is awaited.
            form.submit();
            client.messageDialog->left->perform();
            form.submit();
        }
        EXPECT_EQ(client.dialogs->currentDialog != nullptr, isRefused) << c.account;
        std::string text;
        if (isRefused)
            for (const std::string& line : client.messageDialog->lines) text += line + " ";
        // The accepted case has an empty complaint, which find() locates at position 0 even in an
        // empty text, so the same check serves both outcomes.
        EXPECT_NE(text.find(c.complaint), std::string::npos) << text;
        // The count runs over all cases, so the accepted one has to be the last in the table.
        EXPECT_EQ(count(6), isRefused ? 0 : 1);
    }
    EXPECT_EQ(form.pendingAccount, "binhan");
    ByteWriter refusal;
    refusal.writeBoolean(false);
    refusal.writeUTF("Tên đã có người dùng");
    ByteReader answer(refusal.toByteArray());
    form.onRegisterResult(answer);
    app.step(2);
    EXPECT_EQ(count(5), 2) << "each picture is good for one try";
    const auto isEndTold = [&] {
        return form.waitDeadline == 0 && form.statusText == "Chưa có phản hồi. Hãy đổi mã.";
    };
    // 15 s at 20 ms a step are 750 steps, and 5 more leave some room for the wait to run out by
    // itself.
    app.step(15000 / 20 + 5);
    EXPECT_TRUE(isEndTold());
    // Both ways of losing the server have to end the wait within one step instead of after the
    // full 15 s. Each round asks for a new picture first, so that there is a wait to end.
    for (const auto end : {&ServerLink::onConnectionLost, &ServerLink::onConnectFailed}) {
        form.requestNewCaptcha();
        EXPECT_FALSE(isEndTold());
        (client.serverLink.get()->*end)();
        app.step();
        EXPECT_TRUE(isEndTold()) << "nobody is left who could answer";
    }
}

TEST_F(FrontScreens, WhatIsTypedRightBehindTheTabIsForTheNextField) {
    RegisterScreen& form = *client.registerScreen;
    form.showRegister();
    app.step(2);
    app.type("binhan");
    app.machine.input->inject({.kind = platform::InputKind::keyDown, .key = Key::tab});
    // The tab is handled in a step of its own, so the composed letter arrives when the focus has
    // already moved.
    app.step();
    // The input method still works for the field that he leaves.
    app.machine.input->inject({.kind = platform::InputKind::composing, .text = "m"});
    app.step(3);
    // Together with the composed "m" this makes "mothai3". Had the letter stayed with the field
    // that was left, the account would read "binhanm" and the password "othai3".
    app.type("othai3");
    EXPECT_EQ(form.inputs[RegisterScreen::account]->text, "binhan");
    EXPECT_EQ(form.inputs[RegisterScreen::password]->text, "mothai3");
}

TEST_F(FrontScreens, TwoClientsOnOneDataFolderKeepTheirPlayers) {
    // The second app works on the first one's folder: both share the files, while each client
    // keeps its own login in memory.
    HeadlessApp otherApp(app.scratch.path);
    ClientInstance& other = otherApp.start();
    SentRequests::of(other);
    const auto typeAndAccept = [](ClientInstance& in, const char* account) {
        in.loginScreen->ensureMade();
        in.loginScreen->switchToMe();
        in.loginScreen->accountField.setText(account);
        in.loginScreen->passwordField.setText(account);
        in.loginScreen->perform(LoginFormScreen::okAction, {});
        in.login->rememberTypedLogin();
    };
    typeAndAccept(client, "ba");
    typeAndAccept(other, "bon");
    // The other client was the last to save, but this one must go on offering and sending the
    // account that was typed into it.
    EXPECT_EQ(client.startMenuScreen->menuItems[0]->caption, "Chơi TK: ba");
    client.login->trustServer(client.login->serverAddress());
    client.startMenuScreen->perform(startMenuAction::play, {});
    ByteReader login = sent.lastPayload();
    login.readByte();
    EXPECT_EQ(login.readUTF(), "ba");

    typeAndAccept(client, "nam");
    EXPECT_EQ(client.accounts->loginButtons.size(), 3u);
    std::string names;
    for (const Account& account : client.accounts->accounts) names += account.username + " ";
    // The newest account stands first. "bon" was written by the other client, so saving "nam" has
    // to add to the list in the folder and not overwrite it with what this client knew.
    EXPECT_EQ(names, "nam bon ba ");
}

TEST_F(FrontScreens, ADiskThatRefusesCostsNoLogin) {
    client.login->setAccount({"an", "cu"});
    for (const char* record : {"pass", "acc"}) {  // neither can be written then
        // The record's file has to go before a directory can take its name. The directory makes
        // writing the record fail, and the entry inside keeps it from being removed like an empty
        // one.
        client.records->deleteRecord(record);
        std::filesystem::create_directories(app.scratch.path + "/" + record + "/x");
        client.loginScreen->ensureMade();
        client.loginScreen->switchToMe();
        client.loginScreen->accountField.setText("binhan");
        client.loginScreen->passwordField.setText("MotHai3");
        client.loginScreen->perform(LoginFormScreen::okAction, {});
        // Menu and request have to use what was typed, even though it could not be stored; the old
        // account "an" would show that they read it back from the disk.
        EXPECT_EQ(client.startMenuScreen->menuItems[0]->caption, "Chơi TK: binhan");
        client.login->trustServer(client.login->serverAddress());
        client.startMenuScreen->perform(startMenuAction::play, {});
        ByteReader login = sent.lastPayload();
        login.readByte();
        EXPECT_EQ(login.readUTF(), "binhan");
        EXPECT_EQ(login.readUTF(), "MotHai3");
        // The login of the first round would otherwise leave its loading state to the second.
        client.players->mapLoading = false;
    }
}

TEST_F(FrontScreens, TheLoginFormLeavesNothingOpenAndForgetsNobody) {
    client.login->setAccount({"binhan", "MotHai3"});
    LoginFormScreen& form = *client.loginScreen;
    form.ensureMade();
    form.switchToMe();
    client.accounts->listOpen = true;
    app.step();
    app.key(Key::enter);
    EXPECT_EQ(client.dialogs->currentScreen, &form) << "its OK is not shown";
    client.startMenuScreen->switchToMe();
    EXPECT_FALSE(client.accounts->listOpen) << "no field would take a letter";

    form.ensureMade();
    form.switchToMe();
    // OK with both fields empty leads to the registration, but it may not wipe the account: after
    // going back the menu still offers it.
    form.accountField.clearText();
    form.passwordField.clearText();
    form.perform(LoginFormScreen::okAction, {});
    EXPECT_EQ(client.dialogs->currentScreen, client.registerScreen.get());
    client.registerScreen->left->perform();
    EXPECT_EQ(client.startMenuScreen->menuItems[0]->caption, "Chơi TK: binhan");

    // Puts the account into the list, so that there is a delete button to press; the question it
    // opens is confirmed with the left command.
    client.accounts->rememberAccount("binhan", "MotHai3");
    form.switchToMe();
    client.accounts->deleteButtons[0]->perform();
    client.dialogs->currentDialog->left->perform();
    EXPECT_EQ(form.accountField.getText() + form.passwordField.getText(), "") << "but for who wants to";
    client.startMenuScreen->switchToMe();
    EXPECT_EQ(client.startMenuScreen->menuItems[0]->caption, "Tạo tài khoản");
}
