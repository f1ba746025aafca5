#include "practice/accounts.h"

#include <algorithm>
#include <array>

#include "base/text.h"
#include "practice/belongings.h"

namespace practice {

Account* Accounts::enter(const std::string& name, const std::string& password) {
    const auto [place, isNew] = accounts.try_emplace(lowerCase(name), Account{password, {}});
    return isNew || place->second.password == password ? &place->second : nullptr;
}

bool Accounts::add(const std::string& name, const std::string& password) {
    return accounts.try_emplace(lowerCase(name), Account{password, {}}).second;
}

std::string Accounts::addGuest() {
    std::string name;
    do name = "khach" + std::to_string(++guests);
    while (!add(name, ""));
    return name;
}

bool Accounts::isNameTaken(const std::string& playerName) const {
    return std::ranges::any_of(accounts, [&](const auto& entry) {
        return std::ranges::any_of(entry.second.players, [&](const Player& player) {
            return lowerCase(player.name) == lowerCase(playerName);
        });
    });
}

std::vector<const Player*> Accounts::allPlayers() const {
    std::vector<const Player*> all;
    for (const auto& [name, account] : accounts)
        for (const Player& player : account.players) all.push_back(&player);
    return all;
}

const Player* Accounts::findPlayer(int id) const {
    const std::vector<const Player*> all = allPlayers();
    const auto found = std::ranges::find(all, id, &Player::id);
    return found == all.end() ? nullptr : *found;
}

Player& Accounts::addPlayer(Account& account, const std::string& name, int race, int head) {
    // What a newcomer wears, by race.
    constexpr std::array bodies = {1, 12, 7};
    constexpr std::array legs = {2, 13, 8};
    const auto place = static_cast<std::size_t>(race);
    Player& player = account.players.emplace_back(Player{.id = ++players,
                                                         .name = name,
                                                         .race = race,
                                                         .head = head,
                                                         .body = bodies.at(place),
                                                         .leg = legs.at(place)});
    giveFirstThings(player);
    return player;
}

}  // namespace practice
