#include "session/login.h"

#include "host/client_instance.h"
#include "session/account_manager.h"

Account AutoLoginTarget::findAccount(const std::vector<Account>& accounts) const {
    for (const Account& account : accounts)
        if (account.username == accountName) return account;
    return {};
}

void AutoLoginTarget::follow(const std::string& account, int character) {
    accountName = account;
    characterId = character;
    leftByHand = false;
}

void Login::restartAutoLogin() {
    if (autoLoginTarget) autoLoginTarget->restart(client.now());
}

void Login::leaveByHand() {
    if (autoLoginTarget) autoLoginTarget->leftByHand = true;
}
