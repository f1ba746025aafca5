#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace practice {

struct Player {
    int id = 0;
    std::string name;
    int race = 0;
    int head = 0, body = 0, leg = 0;  ///< part ids
    std::int64_t power = 1200;
};

struct Account {
    std::string password;  ///< empty for a guest
    std::vector<Player> players;
};

/// Everybody who ever came. The server forgets them when it ends.
class Accounts {
public:
    /// An unknown name becomes an account with this password; none when the password is wrong.
    Account* enter(const std::string& name, const std::string& password);
    /// False when the name is taken.
    bool add(const std::string& name, const std::string& password);
    std::string addGuest();
    bool isNameTaken(const std::string& playerName) const;
    Player& addPlayer(Account& account, const std::string& name, int race, int head);

private:
    std::map<std::string, Account> accounts;  ///< by name in lower case
    int guests = 0;
    int players = 0;
};

}  // namespace practice
