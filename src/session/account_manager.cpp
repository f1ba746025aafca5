#include "session/account_manager.h"

#include <algorithm>
#include <iterator>

#include "base/math_util.h"
#include "base/record_store.h"
#include "base/sealed_records.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "screens/front/login_form_screen.h"
#include "session/server_list.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/mod_actions.h"

namespace {

constexpr const char* accountsRecord = "accManager";
constexpr std::string_view sealedMark = "sealed:";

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

const Account& AccountManager::login() {
    if (!currentLogin)
        currentLogin = Account{client.records->loadString("acc").value_or(""),
                               loadSealedString(client, "pass").value_or("")};
    return *currentLogin;
}

/// The password first: where only one of the two can be kept, no account stands beside another one's
/// password.
void AccountManager::setLogin(const Account& account) {
    currentLogin = account;
    client.guard("ERR save login: ", [&] {
        saveSealedString(client, "pass", account.password);
        client.records->saveString("acc", account.username);
        if (client.records->loadString("acc") != account.username) client.records->deleteRecord("acc");
    });
}

std::string AccountManager::guest() {
    const std::string record = "userAo" + std::to_string(client.serverList->selectedIndex);
    const auto known = guests.find(record);
    return known != guests.end()
               ? known->second
               : guests.emplace(record, client.records->loadString(record).value_or("")).first->second;
}

void AccountManager::setGuest(const std::string& name) {
    const std::string record = "userAo" + std::to_string(client.serverList->selectedIndex);
    guests[record] = name;
    client.records->saveString(record, name);
}

void AccountManager::trustServer(const std::string& address) {
    if (trustedServer == address) return;
    trustedServer = address;
    client.records->saveString("loginServer", address);
}

bool AccountManager::mayLogInUnasked() {
    if (!trustedServer) trustedServer = client.records->loadString("loginServer").value_or("");
    const std::string address = client.loginScreen->serverAddress();
    return address == trustedServer || client.serverList->isPackaged(address);
}

void AccountManager::loadAccounts() {
    const std::optional<std::string> record = client.records->loadString(accountsRecord);
    if (!record) return;
    std::vector<Account> stored;
    for (const std::string& entry : MathUtil::split(withoutBars(*record), "|")) {
        const std::vector<std::string> fields = MathUtil::split(entry, "$");
        if (fields.size() < 2) continue;
        if (const std::optional<std::string> password = passwordOf(client, fields[1]))
            stored.push_back({fields[0], *password});
    }
    setAccounts(stored);
}

void AccountManager::setAccounts(const std::vector<Account>& known) {
    accounts.clear();
    loginButtons.clear();
    deleteButtons.clear();
    for (const Account& account : known) addAccount(account);
}

void AccountManager::addAccount(const Account& account) {
    const auto parameter = std::make_shared<Account>(account);
    accounts.push_back(account);
    loginButtons.push_back(
        std::make_shared<Command>(client, account.username, modAction::useAccount, parameter));
    loginButtons.back()->setType();
    deleteButtons.push_back(std::make_shared<Command>(client, "Xoá", modAction::removeAccount, parameter));
    deleteButtons.back()->setSmallType();
}

void AccountManager::saveAccounts() {
    client.guard("ERR save accounts: ", [&] {
        std::string record;
        for (const Account& account : accounts)
            record += (record.empty() ? "" : "|") + account.username + "$" + std::string(sealedMark) +
                      sealText(client, account.password);
        client.records->saveString(accountsRecord, record);
    });
}

void AccountManager::rememberAccount(const std::string& username, const std::string& password) {
    if (username.empty() || password.empty()) return;
    if (username.find_first_of("|$") != std::string::npos) return;  // the record has no place for it
    loadAccounts();
    std::vector<Account> known = {{username, password}};
    std::ranges::copy_if(accounts, std::back_inserter(known),
                         [&](const Account& other) { return other.username != username; });
    if (known.size() > maxAccounts) known.resize(maxAccounts);
    setAccounts(known);
    saveAccounts();
}

void AccountManager::useAccount(const Account& account) {
    setLogin(account);
    if (client.dialogs->currentScreen == client.loginScreen.get()) client.loginScreen->refillFromRecords();
    listOpen = false;
}

void AccountManager::askToRemove(const Account& account) {
    ActionListener* const form = client.loginScreen.get();
    client.dialogs->showTwoCommandDialog(
        "Xoá tài khoản " + account.username + " khỏi danh sách?",
        std::make_shared<Command>(client, client.texts->text(textKey::yes), form,
                                  LoginFormScreen::removeAccountAction, std::make_shared<Account>(account)),
        std::make_shared<Command>(client, client.texts->text(textKey::no), form,
                                  LoginFormScreen::keepAccountAction));
}

void AccountManager::removeAccount(const Account& account) {
    loadAccounts();
    const auto found = std::find(accounts.begin(), accounts.end(), account);
    if (found == accounts.end()) return;
    const auto index = found - accounts.begin();
    accounts.erase(found);
    for (std::vector<CommandPtr>* buttons : {&loginButtons, &deleteButtons})
        if (index < std::ssize(*buttons)) buttons->erase(buttons->begin() + index);
    saveAccounts();
}
