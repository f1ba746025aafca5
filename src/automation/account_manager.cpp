/*
 * Keeps a short list of remembered logins and carries it between memory and one text record, in
 * which bars part the accounts and a dollar sign parts a name from its sealed password. Loading
 * fills the accounts and both button lists in step, and removal counts on one index meaning the
 * same login in all three. Picking an account writes the name and the sealed password to two
 * further records, from which the login form is refilled.
 */
#include "automation/account_manager.h"

#include "automation/mod_action_listener.h"
#include "base/crypto.h"
#include "base/math_util.h"
#include "base/record_store.h"
#include "base/sealed_records.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "screens/login_form_screen.h"
#include "ui/command.h"

namespace {

constexpr const char* recordName = "accManager";
// Tells a sealed password from a plain one: in sealed:XYZ the part XYZ is unsealed, while a stored
// text without the mark is returned as it is.
constexpr std::string_view sealedMark = "sealed:";
constexpr int logInAction = 102;
constexpr int deleteAction = 103;

// Strips the ends alone, so |a$1|b$2| becomes a$1|b$2. A text of nothing but bars becomes empty.
std::string withoutBars(const std::string& text) {
    const std::size_t first = text.find_first_not_of('|');
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of('|') - first + 1);
}

/// Older records hold the password itself. None when its key is gone.
std::optional<std::string> passwordOf(ClientInstance& client, const std::string& stored) {
    if (!stored.starts_with(sealedMark)) return stored;
    return unsealText(client, stored.substr(sealedMark.size()));
}

}  // namespace

void AccountManager::loadAccounts() {
    const std::string record = withoutBars(client.records->loadString(recordName).value_or(""));
    // Returns before the clearing, so an absent or empty record leaves the lists as they are.
    if (record.empty()) return;
    accounts.clear();
    loginButtons.clear();
    deleteButtons.clear();
    for (const std::string& entry : MathUtil::split(record, "|")) {
        const std::vector<std::string> fields = MathUtil::split(entry, "$");
        if (fields.size() < 2) continue;
        const std::optional<std::string> password = passwordOf(client, fields[1]);
        // Skipped before any of the three lists has grown, which keeps their indexes aligned.
        if (!password) continue;
        const Account account{fields[0], *password};
        // Both buttons share this copy, so they don't depend on elements of the vector, which move
        // when it changes.
        const auto parameter = std::make_shared<Account>(account);
        accounts.push_back(account);
        ActionListener* const listener = client.modActions.get();
        loginButtons.push_back(
            std::make_shared<Command>(client, account.username, listener, logInAction, parameter));
        loginButtons.back()->setType();
        deleteButtons.push_back(std::make_shared<Command>(client, "Xoá", listener, deleteAction, parameter));
        deleteButtons.back()->setSmallType();
    }
}

void AccountManager::saveAccounts() {
    std::string record;
    for (const Account& account : accounts)
        record += (record.empty() ? "" : "|") + account.username + "$" + std::string(sealedMark) +
                  sealText(client, account.password);
    client.records->saveString(recordName, record);
}

void AccountManager::rememberAccount(const std::string& username, const std::string& password) {
    if (username.empty() || password.empty()) return;
    if (username.find_first_of("|$") != std::string::npos) return;  // the record has no place for it
    const Account account{username, password};
    // The same name and password move to the front instead of standing there twice.
    std::erase(accounts, account);
    accounts.insert(accounts.begin(), account);
    if (accounts.size() > maxAccounts) accounts.resize(maxAccounts);
    saveAccounts();
}

void AccountManager::useAccount(const Account& account) {
    client.records->saveString("acc", account.username);
    saveSealedString(client, "pass", account.password);
    if (client.canvas->currentScreen == client.loginScreen.get()) client.loginScreen->refillFromRecords();
    listOpen = false;
}

void AccountManager::removeAccount(const Account& account) {
    const auto found = std::find(accounts.begin(), accounts.end(), account);
    if (found == accounts.end()) return;
    // Taken before the erase, which makes the iterator invalid.
    const auto index = found - accounts.begin();
    accounts.erase(found);
    for (std::vector<CommandPtr>* buttons : {&loginButtons, &deleteButtons})
        if (index < std::ssize(*buttons)) buttons->erase(buttons->begin() + index);
    saveAccounts();
}

// The first match wins. New logins go to the front, so that is the one remembered last under this
// name.
Account AutoLoginTarget::findAccount(const std::vector<Account>& accounts) const {
    for (const Account& account : accounts)
        if (account.username == accountName) return account;
    return {};
}
