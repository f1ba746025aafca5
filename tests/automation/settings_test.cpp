/*
 * Checks that settings and accounts outlive the program and its mishaps: damaged or older records,
 * two clients on one folder, a folder or key that can't be used. The tests change something
 * through one client, save it, and compare the stored text or what is read back. Settings are one
 * record of eleven fields parted by ";", while accounts are stored with their passwords sealed
 * under a key kept in a file of its own.
 */
#include <gtest/gtest.h>

#include <sys/stat.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "automation/auto_features.h"
#include "automation/mod_settings.h"
#include "base/logger.h"
#include "base/mod_config.h"
#include "base/record_store.h"
#include "host/instance_switcher.h"
#include "platform/folder.h"
#include "session/account_manager.h"
#include "session/login.h"
#include "tests/support/headless_client.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

TEST(ModSettings, ReadsWhatItCanAndIgnoresOtherRecords) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    ModConfig& config = *host.app.modConfig;
    // An "x" can't be read, so the frame rate stays 60 and the bean limit for hp stays 20, while
    // the 5 beside it is taken. One bad field does not spoil the others.
    client.records->saveString("ModSettings", "x;0;1;0;x;5;1;0;1;1;0");
    client.modSettings->loadSettings();
    EXPECT_EQ(client.modSettings->frameRate, 60);
    EXPECT_EQ(client.autoFeatures->beanHpPercent, 20);
    EXPECT_EQ(client.autoFeatures->beanMpPercent, 5);
    EXPECT_TRUE(config.readIntMode && config.debugMode);
    EXPECT_FALSE(config.hideNotch);

    client.records->saveString("ModSettings", "30;1;1;1;1;1;1;1;1;1");
    client.modSettings->loadSettings();
    EXPECT_EQ(client.modSettings->frameRate, 60) << "ten fields are another record";

    // 500 is not accepted as a frame rate, yet the record is written: it has 60 in front and
    // eleven fields again, in place of the ten stored above.
    client.modSettings->setFps("500", true);
    EXPECT_EQ(client.records->loadString("ModSettings"), "60;0;1;0;20;5;1;1;1;1;0");
}

TEST(ModSettings, TwoClientsKeepWhatEachHasChanged) {
    // The second host works on the first one's folder, so both clients read and write the same
    // record.
    HeadlessApp host, other(host.scratch.path);
    ModSettings &mine = *host.client().modSettings, &theirs = *other.client().modSettings;
    mine.saveSettings();
    theirs.loadSettings();
    // The other client has loaded the record before this change and still holds the old rate. Its
    // save must write only its own changed field, 35, and leave the 90 alone.
    mine.setFps("90", true);
    other.client().autoFeatures->beanHpPercent = 35;
    theirs.saveSettings();
    EXPECT_EQ(host.client().records->loadString("ModSettings"), "90;1;1;1;35;20;1;1;0;0;0");
    // Here the whole record is written, so the other client's 35 is overwritten by this one's 20.
    mine.saveAllSettings();
    EXPECT_EQ(host.client().records->loadString("ModSettings"), "90;1;1;1;20;20;1;1;0;0;0");
}

TEST(ModSettings, ClearingKeepsWhatTheServerHasChosen) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    ModSettings& settings = *client.modSettings;
    host.app.modConfig->debugMode = true;
    host.app.modConfig->readIntMode = false;
    settings.followDebugMode();
    EXPECT_TRUE(client.logger->debugOutput);
    // Remembered before the change, as clearing must bring back this speed and not some fixed one.
    const int speed = client.players->getMyCharacter()->speed;
    settings.setRunSpeed("15");
    settings.setGameSpeed("3");
    settings.clearSettings();
    EXPECT_FALSE(host.app.modConfig->readIntMode);
    EXPECT_FALSE(client.logger->debugOutput);
    EXPECT_EQ(client.players->getMyCharacter()->speed, speed);
    EXPECT_EQ(host.machine.steps->timeScale(), 1.5);

    settings.setRunSpeed("15");
    // The character is made anew and the game then reports a speed of 8. The user's 15 still wins,
    // but the 8 is remembered and comes back when the settings are cleared.
    client.players->resetMyCharacter();
    settings.onOwnSpeed(8);
    EXPECT_EQ(client.players->getMyCharacter()->speed, 15) << "it lasts as long as the program";
    settings.clearSettings();
    EXPECT_EQ(client.players->getMyCharacter()->speed, 8);
}

TEST(ModSettings, SaysWhenNothingIsSaved) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    EXPECT_TRUE(client.modSettings->saveSettings());
    client.modSettings->frameRate = 90;
    const std::string folder = host.machine.data->root, away = folder + "-away";
    std::filesystem::rename(folder, away);
    // A plain file now bears the folder's name, so saving can neither write there nor create the
    // folder again.
    std::ofstream(folder) << "no folder";
    EXPECT_FALSE(client.modSettings->saveSettings());

    std::filesystem::remove(folder);
    std::filesystem::rename(away, folder);
    // Only this field is changed now, yet the frame rate of 90 must be written too: a save that
    // failed may not count the change as stored.
    client.autoFeatures->beanHpPercent = 35;
    EXPECT_TRUE(client.modSettings->saveSettings());
    EXPECT_EQ(client.records->loadString("ModSettings"), "90;1;1;1;35;20;1;1;0;0;0")
        << "with what was refused before";
}

TEST(ModSettings, TheSecondGameLeavesSpeedAndWidthOfNumbersToTheFirst) {
    HeadlessApp host;
    host.start().modSettings->setGameSpeed("3");
    host.client().modSettings->setFps("90", true);
    // A reference, so the checks below see the setting as it is at that moment and not a copy.
    bool& areShort = host.app.modConfig->readIntMode = false;
    // The first round starts the second game without a record, the next one with the record saved
    // at the end of the first. Neither may touch what the first game has set.
    for (int times = 0; times < 2; ++times) {
        host.app.instances->loadSecondInstance();
        host.step(20);
        EXPECT_FALSE(areShort);
        EXPECT_EQ(host.machine.steps->timeScale(), 3);
        host.app.instances->second->modSettings->saveAllSettings();  // the next one has a record to read
        host.app.instances->unloadSecond();
        host.step(5);
    }
    host.app.instances->loadSecondInstance();
    host.step(20);
    // Clearing in the second game must not reset the frame rate of the window, which the first one
    // has set to 90.
    host.app.instances->second->modSettings->clearSettings();
    EXPECT_EQ(host.machine.window->frameRate(), 90);
}

TEST(AccountManager, KeepsFiveNewestFirstAndNoPlainPassword) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    AccountManager& accounts = *client.accounts;
    // Seven calls leave five accounts: "an" is the oldest and falls out when "giang" comes, and
    // the second "chi" moves the existing entry to the front instead of adding one. The empty name
    // below is not kept.
    for (const char* name : {"an", "binh", "chi", "dung", "em", "giang", "chi"})
        accounts.rememberAccount(name, "bí mật");
    accounts.rememberAccount("", "x");
    EXPECT_EQ(client.records->loadString("accManager")->find("bí mật"), std::string::npos);

    accounts.accounts.clear();
    accounts.loadAccounts();
    std::string order;
    for (const Account& account : accounts.accounts) order += account.username + " ";
    EXPECT_EQ(order, "chi giang em dung binh ");
    EXPECT_EQ(accounts.accounts[0].password, "bí mật");

    // The same name with another password is an account of its own, so "dung" stands there twice
    // and "binh" falls out at the end. A search by name finds the newer one first.
    accounts.rememberAccount("dung", "của máy chủ khác");
    EXPECT_EQ(accounts.accounts.size(), 5u);
    EXPECT_EQ(std::ranges::count(accounts.accounts, "dung", &Account::username), 2);
    EXPECT_EQ(AutoLoginTarget("dung", 1, 0).findAccount(accounts.accounts).password, "của máy chủ khác");
    accounts.removeAccount({"giang", "bí mật"});
    EXPECT_EQ(accounts.loginButtons.size(), 4u);
    EXPECT_EQ(AutoLoginTarget("em", 1, 0).findAccount(accounts.accounts).password, "bí mật");
    // A name that is not found gives an empty account, not an error.
    EXPECT_EQ(AutoLoginTarget("giang", 1, 0).findAccount(accounts.accounts), Account());
}

TEST(AccountManager, AKeyThatCannotBeReadNowIsNotReplaced) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    client.accounts->rememberAccount("an", "bí mật");
    const std::filesystem::path key = host.machine.kept->pathOf("record-key"), away = key.string() + "-away";
    std::filesystem::rename(key, away);
    // The key's path exists but gives no key. Taking that for a missing key and making a new one
    // would cost the passwords already sealed, so "binh" must not be stored at all.
    ASSERT_EQ(mkfifo(key.c_str(), 0600), 0);  // there, but nothing that one can read
    client.accounts->rememberAccount("binh", "khác");
    // Puts the real key back over the pipe; the old record must open with it.
    std::filesystem::rename(away, key);
    client.accounts->loadAccounts();
    ASSERT_EQ(client.accounts->accounts.size(), 1u);
    EXPECT_EQ(client.accounts->accounts[0], (Account{"an", "bí mật"}));
}

TEST(AccountManager, ADamagedKeyCostsThePasswordsOnly) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    for (const char* name : {"an", "binh"}) client.accounts->rememberAccount(name, "bí mật");
    // Unlike the case before, this key can be read but is empty, so it is lost for good. The names
    // stay, "binh" without a password, and the retyped "an" replaces its old entry instead of
    // standing beside it.
    host.machine.kept->write("record-key", {});
    client.accounts->rememberAccount("an", "gõ lại");
    EXPECT_EQ(client.accounts->accounts, (std::vector<Account>{{"an", "gõ lại"}, {"binh", ""}}));
}

TEST(AccountManager, ReadsAnOlderRecordWithPlainPasswords) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    // Here "|" parts the accounts and "$" the name from the password. The piece without "$" and
    // the empty ends are skipped, so "binh" comes second.
    client.records->saveString("accManager", "|an$mot|không có gì|binh$hai|");
    client.accounts->loadAccounts();
    ASSERT_EQ(client.accounts->accounts.size(), 2u);
    EXPECT_EQ(client.accounts->accounts[1], (Account{"binh", "hai"}));
}

}  // namespace
