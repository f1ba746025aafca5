/*
 * Passes text to the platform's log at three levels. The methods named log test debugOutput and
 * then call the platform methods, which write regardless. logFailure ignores that switch too, but
 * writes a given tag and failure once.
 */
#include "base/logger.h"

#include <array>

#include "host/client_instance.h"
#include "platform/platform.h"

namespace {

constexpr std::array categoryMarks = {
    "<color=#ff0000ff>[  LOG_CAT  ]</color>", "<color=#ff0000ff>[LOG_SESSION]</color>",
    "<color=#ffff00ff>[LOG_SESSION]</color>", "<color=#ff0000ff>[LOG_MOBILE ]</color>", ""};
constexpr std::size_t mostKnownFailures = 1000;

}  // namespace

void Logger::logInfo(const std::string& text) {
    // The counter moves on only while output is on: count 0 gives the arrows, count 1 the stars.
    if (debugOutput) platformInfo((lineCounter++ % 2 ? "***--- " : ">>>--- ") + text);
}

void Logger::logPlain(const std::string& text) {
    if (debugOutput) platformInfo(text);
}

void Logger::logWarning(const std::string& text) {
    if (debugOutput) platformWarning(text);
}

void Logger::logError(const std::string& text) {
    if (debugOutput) platformError(text);
}

void Logger::logWithCategory(const std::string& text, int category) {
    // A category outside 0 to 4 makes at() throw, though only while debugOutput is on.
    if (debugOutput) platformInfo(categoryMarks.at(static_cast<std::size_t>(category)) + text);
}

void Logger::platformInfo(const std::string& text) {
    client.platform().log->info(text);
}

void Logger::platformWarning(const std::string& text) {
    client.platform().log->warning(text);
}

void Logger::platformError(const std::string& text) {
    client.platform().log->error(text);
}

void Logger::logFailure(const std::string& tag, const std::string& failure) {
    const std::lock_guard lock(failuresLock);
    // Once 1000 failures are known, new ones are neither stored nor written, which bounds the set.
    if (knownFailures.size() < mostKnownFailures && knownFailures.insert(tag + failure).second)
        platformError(tag + failure);
}
