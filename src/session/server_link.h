#pragma once

#include <cstdint>
#include <string>

class ClientInstance;
class ServerConnection;

/// The way to the server: connects, and says what comes next when a line opens, ends or doesn't come about.
class ServerLink {
public:
    explicit ServerLink(ClientInstance& instance) : client(instance) {}

    void connectMainServer();
    void connectSecondServer();
    void closeConnections();  ///< both: the second server belongs to the game server
    void update();            ///< one step: what the connections have reported
    void onConnectionLost(bool isMain);
    void onConnectFailed(bool isMain);

    ClientInstance& client;
    std::int64_t lastMessageTime = 0;  ///< by the steady clock

private:
    void updateConnection(ServerConnection& session);
    void onConnected(bool isMain);
    void forgetOtherServer();
    std::string textOfLoss() const;
    void onSecondConnectionLost();
    void onSecondConnectFailed();
    void tryFirstServer();
    bool isServerSilent() const;
};
