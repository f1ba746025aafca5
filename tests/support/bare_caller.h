/*
 * Speaks the practice server's wire format over a real socket. The constructor connects and
 * fetches the key; after that a test sends requests and reads frames one by one. Nothing links a
 * frame to the request that caused it, so whoever calls next() must know how many frames to
 * expect, as it waits until one has come.
 */
#pragma once

#include <functional>
#include <string>

#include "base/byte_reader.h"
#include "base/byte_writer.h"
#include "net/wire_codec.h"
#include "platform/tcp_socket.h"
#include "practice/server/server.h"
#include "requests/command_codes.h"

/// A connection to the practice server without a client: it asks by hand.
class BareCaller {
public:
    explicit BareCaller(const practice::Server& server) {
        socket.connect("127.0.0.1", server.port());
        // The key exchange must be the first frame, sent while the codec has no key yet. The reply
        // holds a length byte and then that many key bytes.
        socket.write(codec.encodeFrame(keyExchangeCommand, {}));
        ByteReader reply(next().payload);
        codec.activateKey(reply.readBytes(reply.readByte()));
    }

    void ask(
        int command, const std::function<void(ByteWriter&)>& write = [](ByteWriter&) {}) {
        ByteWriter out;
        write(out);
        socket.write(codec.encodeFrame(command, out.toByteArray()));
    }
    void askSub(int command, int sub) {
        ask(command, [sub](ByteWriter& out) { out.writeByte(sub); });
    }
    void login(const std::string& name, const std::string& password) {
        ask(Cmd::beforeLogin, [&](ByteWriter& out) {
            out.writeByte(0);
            for (const std::string& text : {name, password, std::string("5.0.0")}) out.writeUTF(text);
            out.writeByte(0);
        });
    }
    void createCharacter(const std::string& name, int race, int head) {
        ask(Cmd::dataMessage, [&](ByteWriter& out) {
            out.writeByte(2);
            out.writeUTF(name);
            out.writeByte(race);
            out.writeByte(head);
        });
    }
    // The first byte of the list is skipped, and the integer after it is the id of the first
    // character.
    void enterAsFirstOf(ByteReader characterList) {
        characterList.readByte();
        ask(Cmd::selectCharacter, [id = characterList.readInt()](ByteWriter& out) { out.writeInt(id); });
    }
    WireFrame next() {
        return codec.readFrame([this](std::span<std::uint8_t> bytes) { socket.readExactly(bytes); });
    }

private:
    platform::TcpSocket socket;
    WireCodec codec{ConnectionKind::main};
};
