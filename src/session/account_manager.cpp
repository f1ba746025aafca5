/*
 * Keeps the remembered logins in one text record and in three parallel lists: accounts, login
 * buttons and delete buttons. An entry is the name, a dollar sign and the sealed password, with a
 * bar between entries. Changes follow one path: read the record, build a new list, rebuild the
 * lists through setAccounts, then save. Because entries are split on those two characters, a name
 * containing either is refused before it can get in.
 */
#include "session/account_manager.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <string_view>

#include "base/math_util.h"
#include "base/record_store.h"
#include "base/sealed_records.h"
#include "host/client_instance.h"
#include "session/login.h"
#include "ui/command.h"
#include "ui/mod_actions.h"

namespace {

constexpr const char* accountsRecord = "accManager";
// Tells a sealed password from a plain one when reading; saveAccounts puts it before each
// password, so a plain entry becomes sealed at the next save.
constexpr std::string_view sealedMark = "sealed:";

// Bars at either end would otherwise add empty entries to the split: "||a$b|" becomes "a$b", from
// index 2 with length 4 - 2 + 1 = 3. Text made only of bars gives an empty string.
std::string withoutBars(const std::string& text) {
    const std::size_t first = text.find_first_not_of('|');
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of('|') - first + 1);
}

/// Older records hold the password itself. Empty when its key is gone: then only that has to be typed again.
std::string passwordOf(ClientInstance& client, const std::string& stored) {
    if (!stored.starts_with(sealedMark)) return stored;
    return unsealText(client, stored.substr(sealedMark.size())).value_or("");
}

}  // namespace

// Without a record the lists in memory stay as they are; they are not emptied.
void AccountManager::loadAccounts() {
    const std::optional<std::string> record = client.records->loadString(accountsRecord);
    if (!record) return;
    std::vector<Account> stored;
    for (const std::string& entry : MathUtil::split(withoutBars(*record), "|")) {
        const std::vector<std::string> fields = MathUtil::split(entry, "$");
        // An entry lacking a second field is dropped, and fields after the second are ignored.
        if (fields.size() >= 2) stored.push_back({fields[0], passwordOf(client, fields[1])});
    }
    setAccounts(stored);
}

// The three lists are cleared and filled together so that one index means the same account in
// each. Do not pass the accounts member itself: it is emptied before the argument is read. Callers
// hand over a separate list.
void AccountManager::setAccounts(const std::vector<Account>& known) {
    accounts.clear();
    loginButtons.clear();
    deleteButtons.clear();
    for (const Account& account : known) addAccount(account);
}

void AccountManager::addAccount(const Account& account) {
    // Both buttons share this one copy, so they do not depend on the elements of accounts, which
    // move or vanish when the list changes.
    const auto parameter = std::make_shared<Account>(account);
    accounts.push_back(account);
    loginButtons.push_back(
        std::make_shared<Command>(client, account.username, modAction::useAccount, parameter));
    loginButtons.back()->setType();
    deleteButtons.push_back(
        std::make_shared<Command>(client, "Xoá", modAction::askToRemoveAccount, parameter));
    deleteButtons.back()->setSmallType();
}

// Sealing happens while the text is built and the store is written once at the end, so an
// exception from sealText leaves the earlier record in place.
void AccountManager::saveAccounts() {
    client.guard("ERR save accounts: ", [&] {
        std::string record;
        for (const Account& account : accounts)
            record += (record.empty() ? "" : "|") + account.username + "$" + std::string(sealedMark) +
                      sealText(client, account.password);
        client.records->saveString(accountsRecord, record);
    });
}

// An empty name or password leaves both the lists and the record unchanged.
void AccountManager::rememberAccount(const std::string& username, const std::string& password) {
    if (username.empty() || password.empty()) return;
    if (username.find_first_of("|$") != std::string::npos) return;  // the record has no place for it
    loadAccounts();
    std::vector<Account> known = {{username, password}};
    // Drops the same login and one with the same name but no readable password, which the new
    // entry replaces. The same name with a different password stays as a separate account.
    std::ranges::copy_if(accounts, std::back_inserter(known), [&](const Account& other) {
        return other != Account{username, password} && other != Account{username, ""};
    });
    // The new login is at the front, so the cut falls on the oldest: five others plus this one
    // make six, and the last goes.
    if (known.size() > maxAccounts) known.resize(maxAccounts);
    setAccounts(known);
    saveAccounts();
}

// Only hands the account to the login and closes the list; neither the order nor the record
// changes.
void AccountManager::useAccount(const Account& account) {
    client.login->setAccount(account);
    listOpen = false;
}

// The reference must outlive loadAccounts(), which rebuilds the account list and the buttons
// before the comparison is made.
void AccountManager::removeAccount(const Account& account) {
    loadAccounts();
    std::vector<Account> others = accounts;
    // Name and password must both match. If nothing does, the record is not rewritten, though the
    // lists have been read anew.
    if (std::erase(others, account) == 0) return;
    setAccounts(others);
    saveAccounts();
}
