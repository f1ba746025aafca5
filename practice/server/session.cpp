/*
 * Speaks with one client: frames come in through the codec and go to the request tables, and
 * answers go out through `send`, where a fault set for the command can spoil them. Reading has its
 * own thread; handling and sending belong to the server's.
 */
#include "practice/server/session.h"

#include <utility>

#include "base/byte_reader.h"
#include "platform/tcp_socket.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "requests/command_codes.h"

namespace practice {

Session::Session(Server& owner, std::shared_ptr<platform::TcpSocket> connected)
    : server(owner), socket(std::move(connected)), codec(owner.options.kind, WireSide::server) {}

WireFrame Session::read() {
    return codec.readFrame([this](std::span<std::uint8_t> bytes) { socket->readExactly(bytes); });
}

// The shutdown also ends a read that is waiting, and the reading thread then has the session
// removed.
void Session::close() {
    isOpen = false;
    socket->shutdown();
}

void Session::handle(WireFrame frame) {
    if (frame.command == keyExchangeCommand) {
        if (codec.keyActive) return;  // the reading thread decodes with it
        send(keyExchangeCommand, WireCodec::encodeKeyReply(server.options.keyReply));
        return;
    }
    ByteReader in(std::move(frame.payload));
    answerRequest(*this, frame.command, in);
}

void Session::tell(const std::string& text) {
    ByteWriter out;
    out.writeUTF(text);
    send(Cmd::serverMessage, out);
}

void Session::send(int command, const Bytes& payload) {
    // Encoded before the key becomes active, so the key reply itself doesn't depend on the new
    // key.
    Bytes frame = codec.encodeFrame(command, payload);
    // The client may answer in the new key as soon as it has the reply.
    if (command == keyExchangeCommand) codec.activateKey(server.options.keyReply.key);
    const auto fault = server.faults.find(command);
    // With `stillGood` 2 the first two messages go out whole; the third finds 0 and, like all
    // after it, is spoilt.
    if (fault == server.faults.end() || fault->second.stillGood-- > 0) return write(frame);
    switch (fault->second.fault) {
        case Fault::silence: break;
        case Fault::cutFrame:
            frame.resize(frame.size() / 2);
            write(frame);
            close();
            break;
        case Fault::wrongLength:
            frame.resize(frame.size() - 1);
            write(frame);
            break;
        case Fault::suddenClose: close(); break;
    }
}

void Session::write(const Bytes& bytes) {
    // Writing holds up the server's only working thread, hence the limit.
    constexpr int patienceMs = 2000;
    ++said;
    try {
        socket->write(bytes, patienceMs);
    } catch (const platform::SocketError&) {
        close();  // it has gone, or has stopped to read: then the others don't wait for it
    }
}

}  // namespace practice
