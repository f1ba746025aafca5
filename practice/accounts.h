#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <map>
#include <string>

namespace practice {

struct BagSlot {
    static constexpr int empty = -1;
    int itemId = empty;
    int count = 0;
};

struct Player {
    int id = 0;
    std::string name;
    int race = 0;
    int head = 0, body = 0, leg = 0;  ///< part ids
    std::int64_t power = 1200;
    std::int64_t gold = 2000;
    int gems = 20, rubies = 20;
    std::array<BagSlot, 20> bag = {};
    int map = -1;  ///< where it was last; below 0 at home
};

struct Account {
    std::string password;        ///< empty for a guest
    std::deque<Player> players;  ///< who is in the world points at its own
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
