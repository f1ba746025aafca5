#include "automation/account_manager.h"

#include "base/not_built.h"

void AccountManager::loadAccounts() {
    NOT_BUILT();
}

void AccountManager::saveAccounts() {
    NOT_BUILT();
}

void AccountManager::rememberAccount(const std::string&, const std::string&) {
    NOT_BUILT();
}

void AccountManager::removeAccount(const Account&) {
    NOT_BUILT();
}

Account AutoLoginTarget::findAccount(const std::vector<Account>&) const {
    NOT_BUILT();
}
