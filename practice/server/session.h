#pragma once

#include <atomic>
#include <memory>
#include <string>

#include "base/byte_writer.h"
#include "net/wire_codec.h"

class ByteReader;
namespace platform {
class TcpSocket;
}

namespace practice {

class Server;
struct Account;
struct Visitor;

/// One client's connection, as the server sees it. All but the reading happens on the server's thread.
class Session {
public:
    Session(Server& owner, std::shared_ptr<platform::TcpSocket> connected);

    void handle(WireFrame frame);
    void send(int command, const Bytes& payload = {});
    void send(int command, const ByteWriter& out) { send(command, out.toByteArray()); }
    void tell(const std::string& text);  ///< in a dialog, which also ends what the client waits for
    void close();

    WireFrame read();  ///< waits, on the connection's own thread; throws when the connection ends

    Server& server;
    int zoom = 1;                      ///< of the client's pictures
    Account* account = nullptr;        ///< none before the login
    Bytes challenge;                   ///< what the client's authentication tag answers
    std::shared_ptr<Visitor> visitor;  ///< none outside the world
    std::string captcha;               ///< the digits to be typed; empty when none are awaited

    // For whoever goes step by step with the server, from any thread.
    std::atomic<int> handled = 0, said = 0;  ///< messages
    std::atomic<bool> isOpen = true;

private:
    void write(const Bytes& bytes);

    const std::shared_ptr<platform::TcpSocket> socket;
    WireCodec codec;
};

}  // namespace practice
