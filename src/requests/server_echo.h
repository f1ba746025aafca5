#pragma once

#include <cstdint>
#include <optional>

class ClientInstance;
class Message;

/// Tells how far the server has come. It takes up requests and answers them in order, and always answers who
/// asks for the names of the levels, which changes nothing. So they are asked for behind whatever somebody
/// waits for: once they are there, all has come that will come of it.
class ServerEcho {
public:
    explicit ServerEcho(ClientInstance& instance) : client(instance) {}

    void begin(int ofRace);  ///< the player is in the world: until then nobody answers
    int call();              ///< behind all that is asked in this step; gives the number of the echo
    void send();             ///< what was called for, at the latest at the end of the step
    bool hasCome(int echo) const { return echo <= heard; }
    bool isNext(int echo) const { return !isProven() || echo == heard + 1; }
    bool hear(const Message& message);  ///< true when one has come
    bool isOwed() const { return heard < called; }
    std::int64_t owedMs() const;  ///< how long the server has owed the next one
    void forget();                ///< with the login

private:
    bool isProven() const;

    ClientInstance& client;
    std::optional<int> race;  ///< none before the world
    int proofs = 0;
    int called = 0, heard = 0;
    bool isUnsent = false;
    std::int64_t owedSince = 0, triedAt = 0;
};
