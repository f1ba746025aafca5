#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "session/account.h"

class ClientInstance;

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
    int refusals = 0;         ///< since he was last in the world
};

/// Who logs in, where, and how far he is: from his account to the choice of his character. Another client may
/// share the records: the account is read from them once, for they may then hold the other one's. What the
/// disk refuses still counts here.
class Login {
public:
    explicit Login(ClientInstance& instance) : client(instance) {}

    // who
    const Account& account();  ///< that this client uses next; two empty texts for nobody
    void setAccount(const Account& account);
    std::string guest();  ///< whom the selected server knows without a password; empty for nobody
    void setGuest(const std::string& name);
    void takeGuestFrom(const std::string& address);  ///< where the chosen server was before
    std::string storedPlayer();                      ///< whom the next login names; empty for nobody

    // where
    std::string serverAddress() const;                ///< to which a login would go now
    void trustServer(const std::string& address);     ///< the player himself sends his login there
    void followServerTo(const std::string& address);  ///< his own one sends him on
    bool isNewServer();                               ///< only a list names it: it could be anybody's
    bool mayLogInUnasked();  ///< only where he has sent it last, or before his first one to a packaged server

    // until he has chosen his character
    void begin();  ///< as the records say
    void send();
    void rememberTypedLogin();  ///< the server has accepted it
    void startRetry(int seconds);
    bool countRetry();  ///< true when the login is due again
    bool isDataAwaited() const { return pendingData || pendingItems || pendingMapTemplates || pendingSkills; }
    void chooseCharacterWhenReady();

    // back into the game after a lost connection
    bool isBroughtBack() const;              ///< by itself, as soon as the server is there
    void restartAutoLogin();                 ///< a new screen is shown
    void leaveByHand();                      ///< rests until the player has entered the world himself
    void onRefusal(const std::string& why);  ///< of a login

    ClientInstance& client;
    bool remember = true;
    bool guestLogin = false;  ///< the last login was a guest's
    std::string serverName;
    int retrySeconds = 0;
    std::int64_t retryStart = 0;
    std::int64_t retryNow = 0;
    std::int64_t noLoginBefore = 0;  ///< by itself: the server has ordered it, and may have hung up since
    bool dataUpdateRequested = false;
    bool pendingData = false;
    bool pendingMapTemplates = false;
    bool pendingSkills = false;
    bool pendingItems = false;
    bool autoLogin = false;
    std::shared_ptr<AutoLoginTarget> autoLoginTarget;

private:
    std::vector<std::string>& trusted();

    bool isAccepted = false;  ///< the last login: what the server tells from then on is no refusal
    std::optional<Account> currentAccount;
    std::map<std::string, std::string> guests;               ///< by record
    std::optional<std::vector<std::string>> trustedServers;  ///< the last one first
};
