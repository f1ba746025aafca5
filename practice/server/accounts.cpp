/*
 * Keeps accounts by name in lower case, and the players inside them. Entering and registering both
 * go through add, which holds the limit and hashes the password; players get their ids from one
 * counter across all accounts.
 */
#include "practice/server/accounts.h"

#include <algorithm>
#include <array>

#include "base/crypto.h"
#include "base/text.h"
#include "practice/server/belongings.h"

namespace practice {

Account* Accounts::enter(const std::string& name, const std::string& password) {
    // Changes nothing for a known name, so a wrong password cannot replace the right one; the
    // check below decides.
    add(name, password);
    const auto known = all.find(lowerCase(name));
    if (known == all.end()) return nullptr;
    const std::string& hash = known->second.passwordHash;
    // An account without a hash opens only to an empty password.
    const bool isRight = hash.empty() ? password.empty() : isPassword(password, hash);
    return isRight ? &known->second : nullptr;
}

bool Accounts::add(const std::string& name, const std::string& password) {
    if (isFull()) return false;
    const auto [place, isNew] = all.try_emplace(lowerCase(name));
    if (isNew && !password.empty()) place->second.passwordHash = hashPassword(password);
    return isNew;
}

std::string Accounts::addGuest() {
    // Needed before the loop: add also fails when there are too many, and the loop would never
    // end.
    if (isFull()) return "";
    std::string name;
    do name = "khach" + std::to_string(++guests);
    while (!add(name, ""));
    return name;
}

bool Accounts::isNameTaken(const std::string& playerName) const {
    return std::ranges::any_of(all, [&](const auto& entry) {
        return std::ranges::any_of(entry.second.players, [&](const Player& player) {
            return lowerCase(player.name) == lowerCase(playerName);
        });
    });
}

std::vector<const Player*> Accounts::allPlayers() const {
    std::vector<const Player*> players;
    // The pointers hold while players are added at the end, since neither the map nor the deque
    // moves its elements then.
    for (const auto& [name, account] : all)
        for (const Player& player : account.players) players.push_back(&player);
    return players;
}

Player* Accounts::findPlayer(int id) {
    for (auto& [name, account] : all)
        for (Player& player : account.players)
            if (player.id == id) return &player;
    return nullptr;
}

Player& Accounts::addPlayer(Account& account, const std::string& name, int race, int head) {
    // What a newcomer wears, by race.
    constexpr std::array bodies = {1, 12, 7};
    constexpr std::array legs = {2, 13, 8};
    const auto place = static_cast<std::size_t>(race);
    // For a race outside 0 to 2 at throws before the deque grows, though the id is already used
    // up.
    Player& player = account.players.emplace_back(Player{.id = ++lastPlayerId,
                                                         .name = name,
                                                         .race = race,
                                                         .head = head,
                                                         .body = bodies.at(place),
                                                         .leg = legs.at(place)});
    giveFirstThings(player);
    return player;
}

}  // namespace practice
