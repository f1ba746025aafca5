#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class ClientInstance;
struct Account;

/// The account and character that the automatic login brings back.
struct AutoLoginTarget {
    AutoLoginTarget(const std::string& account, int character, std::int64_t now)
        : accountName(account), characterId(character), lastTry(now) {}

    Account findAccount(const std::vector<Account>& accounts) const;  ///< two empty texts when not remembered
    void restart(std::int64_t now) { done = false, lastTry = now; }  ///< on a new screen the next step is due
    void follow(const std::string& account, int character);          ///< whom the player has chosen since

    std::string accountName;
    int characterId;
    std::int64_t lastTry;
    bool done = false;
    bool leftByHand = false;  ///< nobody is brought back behind his own back
};

/// Who logs in, and the way back into the game after a lost connection.
class Login {
public:
    explicit Login(ClientInstance& instance) : client(instance) {}

    void restartAutoLogin();  ///< a new screen is shown
    void leaveByHand();       ///< the automatic login rests until the player has entered the world himself

    ClientInstance& client;
    bool autoLogin = false;
    std::shared_ptr<AutoLoginTarget> autoLoginTarget;
};
