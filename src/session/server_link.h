#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>

class ClientInstance;
class ServerConnection;
struct KeyReply;

/// State of the main connection as the start menu shows it.
namespace ConnectState {
inline constexpr int connecting = -1;
inline constexpr int closed = 0;
inline constexpr int connected = 2;
}  // namespace ConnectState

/// The way to the server: connects, and says what comes next when a line opens, ends or doesn't come about.
class ServerLink {
public:
    explicit ServerLink(ClientInstance& instance) : client(instance) {}

    void connectMainServer();     ///< unless there is a line, or a call under way
    void callForWaitingPlayer();  ///< the same, but a line without an answer doesn't count
    void connectSecondServer();
    void followKeyReply(const KeyReply& reply, bool isMain);  ///< which names the second server
    void closeConnections();  ///< both: the second server belongs to the game server
    void leaveOtherServer();  ///< than the one that the menu names
    void update();            ///< one step: what the connections have reported
    /// The server has asked for a sign of life, so long after the last one.
    void onPing(std::int64_t pauseMs);
    void onInterruption();  ///< the server has put something over the screens before the login
    void onConnectionLost();
    void onConnectFailed();

    // the start menu keeps the main connection up
    int connectState() const;
    void startAttempt();
    void updateAttempt();  ///< one step of the running one
    void keepConnected();
    bool maySwitch();  ///< because the server says so; not again and again
    bool switchPending() const { return switchFrames.has_value(); }

    ClientInstance& client;
    bool autoConnect = true;
    int connectCountdown = 0;         ///< steps left of the running attempt
    int idleCount = 0;                ///< steps without an attempt
    std::optional<int> switchFrames;  ///< steps since the server has sent the client to another one
    struct {
        int inARow = 0;
        std::int64_t first = 0, last = 0;
    } interruptions;                   ///< by a server that the player has not turned to since
    std::int64_t lastMessageTime = 0;  ///< as `awakeMs` tells it, like all that measures silence
    std::int64_t lastPieceTime = 0;    ///< of a message that a slow line brings bit by bit

private:
    void updateConnection(ServerConnection& session);
    void hearLastWords(ServerConnection& session);
    void onConnected(bool isMain);
    void forgetOtherServer();
    void forgetPictures();
    bool isSomebodyTyping() const;
    std::string textOfLoss() const;
    void onSecondConnectionLost();
    void onSecondConnectFailed();
    void tryFirstServer();
    bool isServerSilent();
    bool isServerTooTalkative() const;

    bool isWaitShown() const;
    void leaveHungServer(std::int64_t patienceMs);
    void connectQuietly();

    std::string lastServer;  ///< "host:port"; none before the first
    int pings = 0;           ///< of this server
    std::int64_t longestPingPause = 0;
    std::int64_t owedSince = 0;  ///< a map or a download; now, when nobody waits for one
    std::size_t bytesSeen = 0;   ///< of the message that is coming in
    int switchesInARow = 0;
    std::int64_t lastSwitch = 0;
    std::int64_t nextQuietTry = 0;
};
