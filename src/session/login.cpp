/*
 * Works out who logs in at which server, sends that login and keeps its outcome. The account, the
 * guest names and the trusted servers are read from the records when first needed, then answered
 * from memory, and changes go to both. begin() loads the player's wish to be remembered, send()
 * names the player and calls the server, and rememberTypedLogin() stores or wipes the account once
 * the server has accepted it. startRetry() and countRetry() run a wait that the server has
 * ordered. For the automatic return, onRefusal() either postpones the next try or ends the trying.
 */
#include "session/login.h"

#include <algorithm>

#include "base/math_util.h"
#include "base/mod_config.h"
#include "base/record_store.h"
#include "base/sealed_records.h"
#include "base/system_util.h"
#include "base/text.h"
#include "base/whole_seconds.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "net/server_connection.h"
#include "requests/request_sender.h"
#include "session/account_manager.h"
#include "session/server_link.h"
#include "session/server_list.h"
#include "session/session_settings.h"
#include "session/waiting.h"
#include "ui/dialogs.h"

namespace {

constexpr const char* accountRecord = "acc";
constexpr const char* passwordRecord = "pass";
constexpr const char* trustedServersRecord = "loginServer";

std::string guestRecord(const std::string& address) {
    return "userAo@" + address;
}

/// Whether a login that the server accepted stays stored.
constexpr const char* rememberRecord = "check";
constexpr int isLoginRemembered = 1;
constexpr int forgetLogin = 2;

}  // namespace

/// The password's record names its account, so that a killed program leaves none beside another one's
/// password. Older clients have written the password alone.
const Account& Login::account() {
    if (currentAccount) return *currentAccount;
    const std::string login = loadSealedString(client, passwordRecord).value_or("");
    // A record "anna", NUL, "secret" is cut at 4 into name and password. Without a NUL the whole
    // text is the password, and the name comes from its own record.
    const std::size_t nameEnd = login.find('\0');
    if (nameEnd == login.npos)
        currentAccount = Account{client.records->loadString(accountRecord).value_or(""), login};
    else
        currentAccount = Account{login.substr(0, nameEnd), login.substr(nameEnd + 1)};
    return *currentAccount;
}

void Login::setAccount(const Account& account) {
    // Memory comes first, so that the new account counts even when a write below fails.
    currentAccount = account;
    client.guard("ERR save login: ", [&] {
        // An empty account is written as a lone NUL. account() cuts that into two empty texts and
        // so doesn't fall back to the account record.
        saveSealedString(client, passwordRecord, account.username + '\0' + account.password);
        client.records->saveString(accountRecord, account.username);
    });
}

std::string Login::guest() {
    const std::string record = guestRecord(client.settings->address());
    const auto known = guests.find(record);
    if (known != guests.end()) return known->second;
    // Nothing is cached here, so the name is looked up again once a server is selected.
    if (!client.serverList->hasSelected()) return "";
    if (const auto stored = client.records->loadString(record)) return guests[record] = *stored;
    // An older client named the record by the server's place, which the next list may change.
    const std::string former = "userAo" + std::to_string(client.serverList->selectedIndex);
    const std::optional<std::string> name = client.records->loadString(former);
    // That nobody is known is cached too, as an empty text, and the records aren't asked again for
    // this address.
    if (!name) return guests[record] = "";
    setGuest(*name);
    // The former record goes only when the new one reads back with the same name, so a failed
    // write doesn't lose the guest.
    if (client.records->loadString(record) == name) client.records->deleteRecord(former);
    return *name;
}

void Login::setGuest(const std::string& name) {
    const std::string record = guestRecord(client.settings->address());
    guests[record] = name;
    client.records->saveString(record, name);
}

void Login::takeGuestFrom(const std::string& address) {
    const std::optional<std::string> name = client.records->loadString(guestRecord(address));
    // A guest already known at the present address wins. The name is copied, and the record of the
    // old address stays.
    if (name && guest().empty()) setGuest(*name);
}

std::string Login::storedPlayer() {
    const std::string& name = account().username;
    return name.empty() ? guest() : name;
}

std::string Login::serverAddress() const {
    const std::string connected = client.mainSession->address();
    // The connection's own address goes first, because the settings may already name another
    // server while the old connection is still open.
    return connected.empty() ? client.settings->address() : connected;
}

void Login::trustServer(const std::string& address) {
    std::vector<std::string>& known = trusted();
    if (!known.empty() && known.front() == address) return;
    // The order carries meaning: mayLogInUnasked() compares with the front alone. With A,B,C
    // known, a login at C gives C,A,B, and the address is never listed twice.
    std::erase(known, address);
    known.insert(known.begin(), address);
    std::string record = address;
    for (std::size_t i = 1; i < known.size(); ++i) record += "," + known[i];
    client.records->saveString(trustedServersRecord, record);
}

/// Only his own server leads him there, and only where his login has been before.
void Login::followServerTo(const std::string& address) {
    if (mayLogInUnasked() && std::ranges::count(trusted(), address) != 0) trustServer(address);
}

std::vector<std::string>& Login::trusted() {
    if (!trustedServers) {
        const std::string stored = client.records->loadString(trustedServersRecord).value_or("");
        // An empty record must give an empty list, since mayLogInUnasked() takes that for a player
        // who hasn't sent his login anywhere yet.
        trustedServers = stored.empty() ? std::vector<std::string>() : MathUtil::split(stored, ",");
    }
    return *trustedServers;
}

bool Login::isNewServer() {
    const std::string address = serverAddress();
    return std::ranges::count(trusted(), address) == 0 && !client.serverList->isPackaged(address);
}

bool Login::mayLogInUnasked() {
    const std::string address = serverAddress();
    // With A,B known, a login at B needs the player's own action, although isNewServer() is false
    // there.
    return trusted().empty() ? client.serverList->isPackaged(address) : address == trusted().front();
}

void Login::begin() {
    // Any value but 2 means that the login is remembered.
    remember = client.records->loadInt(rememberRecord) != forgetLogin;
    guestLogin = false;
}

void Login::send() {
    // What is left of the last attempt is cleared before the early return below, so it is gone
    // even when there is nobody to log in.
    retrySeconds = 0;
    isAccepted = false;
    client.serverLink->interruptions = {};
    const std::string player = storedPlayer();
    const std::string& password = account().password;
    // A guest is used only when the account has no name. An account name without a password sends
    // nothing, while a guest needs no password of his own.
    guestLogin = account().username.empty() && !player.empty();
    if (player.empty() || (password.empty() && !guestLogin)) return;

    client.serverLink->callForWaitingPlayer();
    client.requests->login(player, guestLogin ? client.app.modConfig->guestPassword : password,
                           client.settings->versionText, guestLogin ? LoginKind::guest : LoginKind::account);
    if (client.mainSession->address().empty()) {
        client.mainSession->resetGameSession();  // else the next server would get it
        client.dialogs->showOkDialog(client.texts->text(textKey::serverOff));
    } else {
        client.waiting->hideWorldForLoading();
        if (autoLoginTarget) autoLoginTarget->done = true;  // whoever has sent it: one is enough
    }
    client.waiting->startWatchdog();
}

/// Who has logged in with an account is no guest any more.
void Login::rememberTypedLogin() {
    // From here on onRefusal() ignores what the server says, until the next send().
    isAccepted = true;
    // This is a copy, because account() returns a reference into currentAccount, which
    // setAccount() replaces.
    const Account accepted = account();
    if (guestLogin || accepted.username.empty()) return;
    client.records->saveInt(rememberRecord, remember ? isLoginRemembered : forgetLogin);
    if (remember)
        client.accounts->rememberAccount(accepted.username, accepted.password);
    else
        setAccount({});
    // The guest's name is emptied as well. With a forgotten account storedPlayer() then finds
    // nobody, and the next send() stops early.
    if (!guest().empty()) setGuest("");
}

/// The server has told how long to wait before the next try.
void Login::startRetry(int seconds) {
    retrySeconds = seconds;
    retryStart = retryNow = client.now();
    // The 64-bit factor keeps the product from overflowing an int. A wait of 30 seconds sets the
    // time 30000 ms ahead.
    noLoginBefore = retryNow + std::int64_t{1000} * seconds;
}

bool Login::countRetry() {
    if (retrySeconds <= 0) return false;
    client.waiting->hideWorldForLoading();
    retryNow = client.now();
    client.waiting->startWatchdog();  // this wait has an end of its own
    // More seconds may have passed than were left: 3 left and 10 gone give 0, not -7, so the
    // comparison below still holds. It is true for one call only, as the next one returns at the
    // top.
    retrySeconds = std::max(0, retrySeconds - takeSeconds(retryStart, retryNow));
    return retrySeconds == 0;
}

void Login::chooseCharacterWhenReady() {
    // Each arriving piece of data may lead here. The request goes out when none of the four kinds
    // is pending, and clearing the flag first keeps it from going out twice.
    if (!dataUpdateRequested || isDataAwaited()) return;
    dataUpdateRequested = false;
    client.system->freeMemory();
    client.requests->selectCharacterDefault();
}

Account AutoLoginTarget::findAccount(const std::vector<Account>& accounts) const {
    for (const Account& account : accounts)
        if (account.username == accountName) return account;
    return {};
}

// A new choice lifts an earlier leaveByHand() and starts the pauses of onRefusal() from the
// shortest again. done and lastTry stay as they are.
void AutoLoginTarget::follow(const std::string& account, int character) {
    accountName = account;
    characterId = character;
    leftByHand = false;
    refusals = 0;
}

bool Login::isBroughtBack() const {
    return autoLogin && autoLoginTarget && !autoLoginTarget->leftByHand;
}

void Login::restartAutoLogin() {
    if (autoLoginTarget) autoLoginTarget->restart(client.now());
}

void Login::leaveByHand() {
    if (autoLoginTarget) autoLoginTarget->leftByHand = true;
}

/// A full server, or one that still holds the lost connection, lets him in later. A wrong password stays
/// wrong, and too many of them may lock the account.
void Login::onRefusal(const std::string& why) {
    constexpr std::int64_t pauseMs = 10000, mostPauses = 6;
    // These are searched for anywhere in the lowered text, so each must be written in lower case.
    constexpr const char* lastingReasons[] = {"mật khẩu",        "mat khau",      "sai ",    "không đúng",
                                              "không chính xác", "không tồn tại", "bị khóa", "bị khoá"};
    if (!autoLoginTarget || isAccepted) return;
    const std::string text = lowerCase(why);  // with its marks: "Sài Gòn" is a full server
    if (std::ranges::any_of(lastingReasons,
                            [&](const char* reason) { return text.find(reason) != std::string::npos; }))
        return leaveByHand();
    // The count is raised before it is used: the first refusal costs 10 seconds, the second 20,
    // and from the sixth on it stays at 60.
    noLoginBefore = client.now() + pauseMs * std::min<std::int64_t>(++autoLoginTarget->refusals, mostPauses);
}
