#pragma once

#include <atomic>
#include <mutex>
#include <set>
#include <string>

class ClientInstance;

/// Lines for the platform's log. All but the platform's own are written only while `debugOutput` is on.
class Logger {
public:
    explicit Logger(ClientInstance& instance) : client(instance) {}

    void logInfo(const std::string& text);  ///< with an alternating mark before it
    void logPlain(const std::string& text);
    void debugLog(const std::string& text) { logPlain(text); }
    void logWarning(const std::string& text);
    void logError(const std::string& text);
    void logWithCategory(const std::string& text, int category);

    // Always written.
    void platformInfo(const std::string& text);
    void platformWarning(const std::string& text);
    void platformError(const std::string& text);

    /// What a guard caught. A failure that comes again and again is written the first time only.
    void logFailure(const std::string& tag, const std::string& failure);

    ClientInstance& client;
    std::atomic<bool> debugOutput = false;
    std::atomic<int> lineCounter = 0;

private:
    std::mutex failuresLock;
    std::set<std::string> knownFailures;
};
