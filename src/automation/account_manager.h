#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "ui/command_ptr.h"

class ClientInstance;

struct Account {
    std::string username;
    std::string password;  ///< leaves the memory only in its sealed form

    bool operator==(const Account&) const = default;
};

/// Up to five remembered logins, newest first, and their buttons on the login form.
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
};

/// The account and character that the automatic login brings back.
struct AutoLoginTarget {
    AutoLoginTarget(const std::string& account, int character, std::int64_t now)
        : accountName(account), characterId(character), lastTry(now) {}

    Account findAccount(const std::vector<Account>& accounts) const;  ///< two empty texts when not remembered
    void restart(std::int64_t now) { done = false, lastTry = now; }  ///< on a new screen the next step is due

    std::string accountName;
    int characterId;
    std::int64_t lastTry;
    bool done = false;
};
