/*
 * Hands a web address to xdg-open as a child process in a session of its own and keeps the child's
 * number until it has ended. Opening adds to the list of children; reaping takes the ended ones
 * out and has to be called again and again.
 */
#include "platform/link_opener.h"

#include <spawn.h>
#include <strings.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <string_view>

namespace platform {

namespace {

bool isWebAddress(const std::string& link) {
    // Unsigned, or the bytes of letters beyond ASCII would count as control characters.
    const bool isPlain = std::ranges::none_of(link, [](unsigned char c) { return c <= ' ' || c == 0x7f; });
    for (const std::string_view scheme : {"http://", "https://"}) {
        if (link.size() > scheme.size() && strncasecmp(link.c_str(), scheme.data(), scheme.size()) == 0)
            return isPlain;
    }
    return false;
}

}  // namespace

bool LinkOpener::open(const std::string& link) {
    if (!isWebAddress(link)) return false;
    last = link;
    if (mode == Mode::onlyRemember) return true;

    std::string program = "xdg-open", address = link;
    char* arguments[] = {program.data(), address.data(), nullptr};
    posix_spawn_file_actions_t files;
    posix_spawnattr_t attributes;
    posix_spawn_file_actions_init(&files);
    posix_spawnattr_init(&attributes);
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);  // the browser outlives the game
    pid_t child = 0;
    const bool started = posix_spawnp(&child, program.c_str(), &files, &attributes, arguments, environ) == 0;
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    if (started) children.push_back(child);
    return started;
}

void LinkOpener::reapChildren() {
    // 0 means still running; an ended child and a failed call both leave the list, so neither is
    // asked for again.
    std::erase_if(children, [](pid_t child) { return ::waitpid(child, nullptr, WNOHANG) != 0; });
}

}  // namespace platform
