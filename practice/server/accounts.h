#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "base/byte_conv.h"

namespace practice {

/// What makes a thing better than others of its kind.
struct Trait {
    int option = 0, value = 0;
    bool operator==(const Trait&) const = default;
};

struct BagSlot {
    static constexpr int empty = -1;
    int itemId = empty;
    int count = 0;
    std::vector<Trait> traits = {};
};

/// What a player has put up for sale in the market.
struct Consignment {
    int id = 0;
    BagSlot thing = {};
    int ingots = 0, gems = 0;  ///< one of them is the price
    bool isSold = false, isOnTop = false;
};

/// How far a player is in the story.
struct Progress {
    int task = 14, step = 0, count = 0;  ///< who makes a character begins with the lessons before
};

struct Player {
    int id = 0;
    std::string name;
    int race = 0;
    int head = 0, body = 0, leg = 0;  ///< part ids
    std::int64_t power = 1600;
    std::int64_t gold = 2000;
    int gems = 20, rubies = 15;
    std::int64_t potential = 6000;   ///< to be spent on strength and skills
    std::array<int, 5> raised = {};  ///< how often: HP, KI, attack, armour, critical hits
    std::array<BagSlot, 10> worn = {};
    std::array<BagSlot, 20> bag = {}, chest = {};
    std::array<BagSlot, 5> discipleWorn = {}, secondDiscipleWorn = {};
    std::vector<BagSlot> prizes = {};  ///< of the tower's wheel, until they are fetched
    std::vector<Consignment> consigned = {};
    int discipleOrder = 0, secondDiscipleOrder = 0;
    int intrinsicsOpened = 0;
    std::map<int, int> skills = {};  ///< level by kind
    Bytes skillBar = {};             ///< kinds of skills, as the player ordered them; empty at first
    int chosenSkill = -1;            ///< the kind in hand; below 0 none yet
    std::map<int, int> hunted = {};  ///< by kind of monster
    std::set<int> shownCards = {};   ///< of the collection, by kind of monster
    std::set<int> claimed = {};      ///< achievements
    std::set<int> friends = {}, enemies = {};
    Progress progress = {};
    std::int64_t lastHarvest = 0;  ///< of the bean tree, in seconds since 1970
    int map = -1, x = 0;           ///< where it was last; below 0 at home
};

struct Account {
    std::string passwordHash;    ///< empty for a guest
    std::deque<Player> players;  ///< who is in the world points at its own
};

/// Everybody who ever came.
class Accounts {
public:
    static constexpr std::size_t most = 1000;
    /// An unknown name becomes an account with this password; none when the password is wrong or there are
    /// too many.
    Account* enter(const std::string& name, const std::string& password);
    /// False when the name is taken or there are too many.
    bool add(const std::string& name, const std::string& password);
    std::string addGuest();  ///< his name; empty when there are too many
    bool isFull() const { return all.size() >= most; }
    bool isNameTaken(const std::string& playerName) const;
    Player* findPlayer(int id);
    std::vector<const Player*> allPlayers() const;
    Player& addPlayer(Account& account, const std::string& name, int race, int head);

    std::map<std::string, Account> all;  ///< by name in lower case
    int lastPlayerId = 0;

private:
    int guests = 0;
};

}  // namespace practice
