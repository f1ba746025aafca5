#include <cstdio>
#include <exception>
#include <future>

#include "practice/server.h"
#include "practice/world_tables.h"

int main() {
    try {
        practice::ServerOptions options;
        options.port = practice::defaultPort;
        options.resources = RESOURCE_FOLDER;
        options.log = [](const std::string& line) { std::fprintf(stderr, "%s\n", line.c_str()); };
        const practice::Server server(options);
        std::fprintf(stderr, "The practice server listens on port %d.\n", server.port());
        std::promise<void>().get_future().wait();  // until the process is ended
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "The practice server cannot start: %s\n", failure.what());
        return 1;
    }
}
