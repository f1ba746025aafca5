#pragma once

#include <functional>
#include <string_view>

namespace platform {

enum class LogLevel { information, warning, error };
using LogListener = std::function<void(LogLevel, std::string_view)>;

/// The platform's log: lines on the standard error output. Any thread may write.
class SystemLog {
public:
    explicit SystemLog(LogListener logListener = {}) : listener(std::move(logListener)) {}

    void write(LogLevel level, std::string_view text) const;
    void info(std::string_view text) const { write(LogLevel::information, text); }
    void warning(std::string_view text) const { write(LogLevel::warning, text); }
    void error(std::string_view text) const { write(LogLevel::error, text); }

private:
    const LogListener listener;  ///< takes the lines in place of the output
};

}  // namespace platform
