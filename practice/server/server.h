#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "net/wire_codec.h"
#include "platform/folder.h"
#include "platform/threads.h"
#include "practice/server/accounts.h"
#include "practice/server/clans.h"

namespace platform {
class TcpListener;
}

namespace practice {

class LivingWorld;
class Memory;
class Session;

/// What the server does in place of sending a message as it should.
enum class Fault {
    silence,      ///< sends nothing
    cutFrame,     ///< sends half of it and closes
    wrongLength,  ///< announces more bytes than follow
    suddenClose,  ///< closes
};

struct ServerOptions {
    int port = 0;  ///< 0: any free one
    ConnectionKind kind = ConnectionKind::main;
    KeyReply keyReply = {.key = {0x4B, 0x9D, 0x21, 0xF6, 0x58}, .secondHost = {}};
    std::string resources = {};  ///< the folder that make-resources wrote
    bool hasLessons = false;     ///< new characters begin with them, outside their village
    int neighbour = 0;           ///< the port of another world that players may go to; 0 there is none
    std::string data = {};       ///< the folder that keeps the players; none: nothing does
    bool hasOwnTime = true;      ///< else the world only goes on when somebody calls `beat`
    std::function<void(const std::string&)> log = {};  ///< takes the lines, on the server's thread
};

/// The practice world's game server. Each connection is read on a thread of its own; all else happens on one
/// thread, so the handlers need no locks.
class Server {
public:
    explicit Server(ServerOptions serverOptions = {});
    ~Server();
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;

    int port() const;

    // From any thread.
    void run(const std::function<void()>& step);  ///< on the server's thread; returns when it is done
    /// Whenever this command is to be sent, from now on, but for the next ones that are still good.
    void misbehave(int command, Fault fault, int stillGood = 0);
    void behave();  ///< no faults any more
    void sendToAll(int command, const Bytes& payload);
    void closeAll();  ///< ends every connection; new ones are welcome

    // On the server's thread only.
    void log(const std::string& line) const;
    void save();  ///< happens every second by itself
    void beat();  ///< the world goes on a bit
    const ServerOptions options;
    const platform::Folder resources;
    const Bytes authSecret;  ///< empty: clients are not asked for their tag
    Accounts accounts;
    std::vector<std::shared_ptr<Session>> sessions;
    const std::unique_ptr<LivingWorld> world;
    Clans clans;
    struct Misbehaviour {
        Fault fault;
        int stillGood;
    };
    std::map<int, Misbehaviour> faults;  ///< by command

private:
    void acceptLoop();
    void readLoop(const std::shared_ptr<Session>& session);
    void workLoop();
    void post(std::function<void()> step);

    std::unique_ptr<platform::TcpListener> listener;
    std::unique_ptr<Memory> memory;  ///< none without a folder
    std::mutex lock;                 ///< guards the steps
    std::condition_variable changed;
    std::deque<std::function<void()>> steps;
    bool isEnding = false;
    int beats = 0;
    platform::ThreadGroup readers;
    platform::ThreadGroup accepting;
    platform::ThreadGroup working;
};

}  // namespace practice
