#include "platform/system_log.h"

#include <cstdio>
#include <string>

namespace platform {

void SystemLog::write(LogLevel level, std::string_view text) const {
    if (listener) return listener(level, text);
    std::string line;
    switch (level) {
        case LogLevel::information: break;
        case LogLevel::warning: line = "warning: "; break;
        case LogLevel::error: line = "error: "; break;
    }
    // A server's text can end up here; it must not steer the terminal.
    for (const char c : text) {
        const bool steers = (static_cast<unsigned char>(c) < ' ' && c != '\n' && c != '\t') || c == '\x7f';
        line += steers ? '?' : c;
    }
    line += '\n';
    std::fwrite(line.data(), 1, line.size(), stderr);
}

}  // namespace platform
