/*
 * Starts the practice server from its command line and keeps it running until an end is requested.
 * The arguments become one set of server options, from which up to two more servers are opened in
 * the same process: a neighbouring world and a server for downloads. Those two come first, because
 * the main server's options must name the download port before it is built. The exit code is 2 for
 * arguments that can't be understood and 1 for an exception while starting or running.
 */
#include <cstdio>
#include <exception>
#include <iostream>
#include <memory>
#include <optional>
#include <string>

#include "platform/end_request.h"
#include "platform/user_folder.h"
#include "practice/server/server.h"
#include "practice/world/tables.h"

namespace {

constexpr const char* usage =
    "practice-server [--port N] [--data FOLDER] [--downloads N] [--neighbour N]\n"
    "  --port N       where clients find it; 0 takes any free one\n"
    "  --data FOLDER  where the players are kept\n"
    "  --downloads N  clients fetch their data from a second server, on this port\n"
    "  --neighbour N  players may move to another world, on this port\n";

struct Arguments {
    practice::ServerOptions options;
    // Kept outside the server options because it belongs to a server of its own; 0 opens none.
    int downloads = 0;
};

std::optional<int> readPort(const std::string& text) {
    // The length is checked before any conversion: five digits make 99999 at most, which std::stoi
    // can always hold. So "65535" passes, "65536" fails at the next test, and "", "-1" and "80a"
    // fail here.
    const bool isNumber =
        !text.empty() && text.size() < 6 && text.find_first_not_of("0123456789") == text.npos;
    if (!isNumber || std::stoi(text) > 65535) return std::nullopt;
    return std::stoi(text);
}

/// None when they can't be understood.
std::optional<Arguments> readArguments(int count, char** values) {
    Arguments arguments;
    practice::ServerOptions& options = arguments.options;
    options.port = practice::defaultPort;
    options.resources = RESOURCE_FOLDER;
    options.hasLessons = true;
    options.log = [](const std::string& line) { std::fprintf(stderr, "%s\n", line.c_str()); };
    // Names and values come in pairs. A last name without a value gets an empty one, which no
    // option accepts, so the whole line is refused. When an option is repeated, the last one
    // counts.
    for (int i = 1; i < count; i += 2) {
        const std::string name = values[i], value = i + 1 < count ? values[i + 1] : "";
        // Tried on every value, even a folder; the result matters only for the options that need a
        // port.
        const std::optional<int> port = readPort(value);
        if (name == "--data" && !value.empty())
            options.data = value;
        else if (name == "--port" && port)
            options.port = *port;
        else if (name == "--downloads" && port)
            arguments.downloads = *port;
        else if (name == "--neighbour" && port)
            options.neighbour = *port;
        else
            return std::nullopt;
    }
    return arguments;
}

/// A server beside the world's own, when its port is given.
std::unique_ptr<practice::Server> openBeside(int port, practice::ServerOptions options) {
    // Callers may pass a port that wasn't given and must be ready for a null pointer.
    if (port == 0) return nullptr;
    options.port = port;
    auto server = std::make_unique<practice::Server>(options);
    std::cout << "Another one listens on port " << port << '.' << std::endl;
    return server;
}

}  // namespace

int main(int count, char** values) {
    try {
        std::optional<Arguments> arguments = readArguments(count, values);
        if (!arguments) {
            std::fputs(usage, stderr);
            return 2;
        }
        practice::ServerOptions& options = arguments->options;
        // Has to be settled before the options are copied for the neighbour, whose folder lies
        // inside this one.
        if (options.data.empty()) options.data = platform::userFolder("langmay");
        // Declared ahead of the servers, so it is destroyed after them.
        const platform::EndRequest end;
        practice::ServerOptions neighbour = options;
        // The way back: players who moved there can return to this world's port.
        neighbour.neighbour = options.port;
        neighbour.data = options.data + "/neighbour";
        const auto otherWorld = openBeside(options.neighbour, neighbour);
        const auto downloads =
            openBeside(arguments->downloads,
                       {.kind = ConnectionKind::second, .resources = options.resources, .log = options.log});
        if (downloads) {
            // The loopback host, which clients on this same machine can reach. The port is asked
            // of the open server instead of being taken from the arguments.
            options.keyReply.secondHost = "127.0.0.1";
            options.keyReply.secondPort = downloads->port();
            options.keyReply.connectSecond = true;
        }
        const practice::Server server(options);
        std::cout << "The practice server listens on port " << server.port() << '.' << std::endl;
        // Blocks here while the servers work; on return they are closed in reverse order, the main
        // one first.
        end.wait();
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "The practice server cannot start: %s\n", failure.what());
        return 1;
    }
}
