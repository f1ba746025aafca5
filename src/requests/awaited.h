#pragma once

#include <optional>
#include <set>
#include <utility>
#include <vector>

#include "base/byte_conv.h"
#include "requests/server_echo.h"

class ClientInstance;
class Message;
enum class Again;

/// Who asks: the player with his own hand, or what runs by itself.
enum class Asker { player, raise, reroll, purchase, stars, wheel, things, revival, travel, wayBack };

/// What the server was asked to spend, to move or to open, and hasn't dealt with yet.
class Awaited {
public:
    explicit Awaited(ClientInstance& instance) : echo(instance) {}

    bool begin(const Message& request, Again again);  ///< false: it isn't to be sent
    void onMessage(const Message& message);           ///< before it is handled
    bool isWaiting(Asker who) const;
    bool isIgnored(Asker who) const;     ///< nothing has come of what it asked for last
    std::optional<Asker> takeRefused();  ///< what runs by itself, and was only told something
    void forget();                       ///< with the login

    template <class Act>
    void askFor(Asker who, Act act) {
        const Asker former = std::exchange(asker, who);
        act();
        asker = former;
    }

    ServerEcho echo;

private:
    struct Asked {
        int request;
        Bytes payload;
        Asker asker;
        int echo;  ///< which comes behind all that the server answers
        bool isTold = false, hasEffect = false;
    };

    std::vector<Asked> waiting;
    std::set<Asker> ignored, refused;
    std::set<Asker> doubtful;  ///< were told something while things changed, which may have been a refusal
    Asker asker = Asker::player;
};
