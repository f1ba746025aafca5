#pragma once

#include <string>
#include <vector>

#include "session/account.h"
#include "ui/command_ptr.h"

class ClientInstance;

/// Up to five remembered accounts, newest first, with their buttons on the login form. Another client may
/// share the record: the list is read anew before it changes.
class AccountManager {
public:
    static constexpr int maxAccounts = 5;

    explicit AccountManager(ClientInstance& instance) : client(instance) {}

    void loadAccounts();  ///< also builds the two button lists
    void saveAccounts();
    void rememberAccount(const std::string& username, const std::string& password);
    void useAccount(const Account& account);     ///< the next login is this one's
    void removeAccount(const Account& account);  ///< with its two buttons

    ClientInstance& client;
    std::vector<Account> accounts;
    std::vector<CommandPtr> loginButtons;
    std::vector<CommandPtr> deleteButtons;
    bool listOpen = false;
    CommandPtr manageButton;  ///< made by the login form, as the next
    CommandPtr closeButton;

private:
    void setAccounts(const std::vector<Account>& known);  ///< with their buttons
    void addAccount(const Account& account);
};
