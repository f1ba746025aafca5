#pragma once

#include <string>

class ClientInstance;
struct ClientInfo;

/// "host:port", by which a server is known wherever it is remembered.
inline std::string addressOf(const std::string& host, int port) {
    return host + ":" + std::to_string(port);
}

/// Where the instance connects, and how it ends.
class SessionSettings {
public:
    explicit SessionSettings(ClientInstance& instance);

    ClientInfo clientInfo() const;
    void exitGame();
    void quitApp();
    bool openUrl(const std::string& url);  ///< false for anything but an http or https address

    ClientInstance& client;
    std::string serverHost;
    int serverPort = 14445;
    std::string address() const { return addressOf(serverHost, serverPort); }  ///< of the chosen server
    // From the game server's key reply.
    std::string secondServerHost;
    int secondServerPort = 0;
    bool connectSecond = false;
    std::string versionText;  ///< shown, and told to the server
};
