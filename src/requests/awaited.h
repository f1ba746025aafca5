#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "base/byte_conv.h"

class ClientInstance;
class Message;

/// What the server was asked to spend, to move or to open, and hasn't answered yet.
class Awaited {
public:
    explicit Awaited(ClientInstance& instance) : client(instance) {}

    bool begin(const Message& request);  ///< false: the same one waits, and this one is not to be sent
    void onMessage(int command);         ///< which may be an answer
    bool isWaiting();                    ///< whoever asks by himself asks later
    std::optional<int> takeRefused();    ///< a request after which the server only had something to say
    std::int64_t unheardMs() const;  ///< how long ago the first request was sent after which nothing has come
    void forget() { waiting.clear(); }  ///< with the map and the login

    std::int64_t toldAt = 0;   ///< the server's last dialog
    std::int64_t heardAt = 0;  ///< while the network stands still, nothing is given up
    int usualMs = 0;           ///< the last answer took so long

private:
    struct Asked {
        int request;
        Bytes about;
        std::int64_t at, toldAt;
    };
    ClientInstance& client;
    std::vector<Asked> waiting;
};
