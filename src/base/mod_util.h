#pragma once

#include <string>

class ClientInstance;

/// Lines for whoever looks for a fault; the first two are written only in debug mode.
class ModUtil {
public:
    static void writeLog(ClientInstance& client, const std::string& text);  ///< a line in the day's log file
    static void debugLog(ClientInstance& client, const std::string& text);  ///< a line in the platform log
    static void printScrambledDebug(ClientInstance& client);
};
