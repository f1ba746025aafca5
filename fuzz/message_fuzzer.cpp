// Feeds the client whatever a server might send. A folder among the arguments is filled with the practice
// server's real messages first. The inputs since the last fresh client stand in "fuzz-history", which can be
// run like a finding.

#include <dlfcn.h>
#include <netdb.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <memory>
#include <span>
#include <vector>

#include "base/message.h"
#include "net/message_controller2.h"
#include "net/wire_codec.h"
#include "practice/world_data.h"
#include "protocol/message_dispatcher.h"
#include "protocol/message_table.h"
#include "tests/support/headless_client.h"
#include "tests/support/practice_road.h"

namespace {
bool isNetworkOpen = true;  ///< until the practice server's messages are here
}

// A message may tell the client to connect elsewhere. It gets no address.
extern "C" int getaddrinfo(const char* host, const char* port, const addrinfo* hints, addrinfo** found) {
    if (!isNetworkOpen) return EAI_FAIL;
    static const auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return real(host, port, hints, found);
}

namespace {

using Input = std::span<const std::uint8_t>;

/// An input begins with its kind: the payload of one message behind its command, or frames as a server sends
/// them.
enum Kind : std::uint8_t { oneMessage, frames };

constexpr std::size_t largestSeed = 4096;
constexpr int inputsPerClient = 2000;
constexpr int inputsPerStep = 8;

const std::vector<WireFrame>& road() {
    static const std::vector<WireFrame> messages = messagesToTheWorld(practice::Server());
    isNetworkOpen = false;
    return messages;
}

class Subject {
public:
    Subject() : history("fuzz-history", std::ios::binary | std::ios::trunc) {
        history.put(frames);
        host.start();
        for (const WireFrame& message : road()) take(message);
    }

    void run(Input input) {
        if (input.size() < 2) return;
        if (input[0] % 2 == oneMessage) {
            take({toSignedByte(input[1]), {input.begin() + 2, input.end()}});
        } else {
            takeFrames(input.subspan(1));
        }
        if (++inputs % inputsPerStep == 0) host.step();
    }
    bool isWorn() const { return inputs >= inputsPerClient; }

private:
    void takeFrames(Input bytes) {
        WireCodec codec(ConnectionKind::main);
        const auto source = [&](std::span<std::uint8_t> into) {
            if (into.size() > bytes.size()) throw MalformedMessage("the stream ended");
            std::copy_n(bytes.begin(), into.size(), into.begin());
            bytes = bytes.subspan(into.size());
        };
        try {
            for (;;) take(codec.readFrame(source));
        } catch (const MalformedMessage&) {
        }
    }

    void take(const WireFrame& frame) {
        const Bytes written =
            WireCodec(ConnectionKind::main, WireSide::server).encodeFrame(frame.command, frame.payload);
        history.write(reinterpret_cast<const char*>(written.data()),
                      static_cast<std::streamsize>(written.size()));
        history.flush();
        Message message(frame.command, frame.payload);
        host.client().dispatcher->onMessage(message);
    }

    HeadlessApp host;
    std::ofstream history;
    int inputs = 0;
};

void writeSeed(const std::filesystem::path& folder, const std::string& name, const WireFrame& frame) {
    std::ofstream file(folder / name, std::ios::binary);
    file.put(oneMessage);
    file.put(static_cast<char>(frame.command));
    file.write(reinterpret_cast<const char*>(frame.payload.data()),
               static_cast<std::streamsize>(std::min(frame.payload.size(), largestSeed)));
}

/// The game data with the beginning of each of its blocks, so that all are read.
WireFrame shortGameData() {
    constexpr std::size_t blockSize = 600;
    ByteWriter out;
    out.writeByte(practice::worldVersions.data);
    for (Bytes block : {practice::dartData(), practice::arrowData(), practice::effectData(),
                        practice::imageData(), practice::partData(), practice::skillPoseData()}) {
        block.resize(std::min(block.size(), blockSize));
        out.writeInt(static_cast<int>(block.size()));
        out.writeBytes(block);
    }
    return {Cmd::resourceData, out.toByteArray()};
}

void writeSeeds(const std::filesystem::path& folder) {
    int number = 0;
    for (const WireFrame& message : road()) writeSeed(folder, "road-" + std::to_string(number++), message);
    writeSeed(folder, "game-data", shortGameData());
    for (const auto rows : {dispatcherMessages, controllerMessages})
        for (const MessageRow& row : rows) writeSeed(folder, row.name, {row.command, Bytes(40)});
}

}  // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** values) {
    for (char* argument : std::span(*values, static_cast<std::size_t>(*count)).subspan(1))
        if (std::filesystem::is_directory(argument)) return writeSeeds(argument), 0;
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static std::unique_ptr<Subject> subject;
    if (!subject || subject->isWorn()) {
        subject.reset();
        subject = std::make_unique<Subject>();
    }
    subject->run({data, size});
    return 0;
}
