#include <cstdio>
#include <exception>
#include <iostream>
#include <optional>
#include <string>

#include "platform/end_request.h"
#include "platform/user_folder.h"
#include "practice/server.h"
#include "practice/world_tables.h"

namespace {

constexpr const char* usage =
    "practice-server [--port N] [--data FOLDER]\n"
    "  --port N       where clients find it; 0 takes any free one\n"
    "  --data FOLDER  where the players are kept\n";

/// None when they can't be understood.
std::optional<practice::ServerOptions> readArguments(int count, char** values) {
    practice::ServerOptions options;
    options.port = practice::defaultPort;
    options.resources = RESOURCE_FOLDER;
    options.hasLessons = true;
    options.log = [](const std::string& line) { std::fprintf(stderr, "%s\n", line.c_str()); };
    for (int i = 1; i < count; i += 2) {
        const std::string name = values[i], value = i + 1 < count ? values[i + 1] : "";
        if (name == "--data" && !value.empty())
            options.data = value;
        else if (name == "--port" && !value.empty() && value.size() < 6 &&
                 value.find_first_not_of("0123456789") == std::string::npos && std::stoi(value) < 65536)
            options.port = std::stoi(value);
        else
            return std::nullopt;
    }
    return options;
}

}  // namespace

int main(int count, char** values) {
    try {
        std::optional<practice::ServerOptions> options = readArguments(count, values);
        if (!options) {
            std::fputs(usage, stderr);
            return 2;
        }
        if (options->data.empty()) options->data = platform::userFolder("langmay");
        const platform::EndRequest end;
        const practice::Server server(*options);
        std::cout << "The practice server listens on port " << server.port() << '.' << std::endl;
        end.wait();
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "The practice server cannot start: %s\n", failure.what());
        return 1;
    }
}
