#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "ui/command_ptr.h"

class ClientInstance;

struct Account {
    std::string username;
    std::string password;  ///< leaves the memory only in its sealed form

    bool operator==(const Account&) const = default;
};

/// The login that this client uses next, and up to five remembered ones, newest first, with their buttons on
/// the login form. Another client may share the records: the login is read from them once, for they may then
/// hold the other one's, and the list is read anew before it changes. What the disk refuses still counts
/// here.
class AccountManager {
public:
    static constexpr int maxAccounts = 5;

    explicit AccountManager(ClientInstance& instance) : client(instance) {}

    const Account& login();  ///< two empty texts for nobody
    void setLogin(const Account& account);
    std::string guest();  ///< whom the selected server knows without a password; empty for nobody
    void setGuest(const std::string& name);

    /// Where the player himself has sent his login, as "host:port".
    void trustServer(const std::string& address);
    /// Nothing but the player's own tap sends the login to any other server.
    bool mayLogInUnasked();

    void loadAccounts();  ///< also builds the two button lists
    void saveAccounts();
    void rememberAccount(const std::string& username, const std::string& password);
    void useAccount(const Account& account);  ///< the next login is this one's
    void askToRemove(const Account& account);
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

    std::optional<Account> currentLogin;
    std::map<std::string, std::string> guests;  ///< by record
    std::optional<std::string> trustedServer;
};
