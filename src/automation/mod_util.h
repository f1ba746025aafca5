#pragma once

#include <cstdint>
#include <string>

class ClientInstance;

class ModUtil {
public:
    static bool elapsedMoreThan(const ClientInstance& client, std::int64_t start,
                                std::int64_t limit);                    ///< in ms
    static int randomRange(ClientInstance& client, int from, int end);  ///< without end

    // written only in debug mode
    static void writeLog(ClientInstance& client, const std::string& text);  ///< a line in the day's log file
    static void debugLog(ClientInstance& client, const std::string& text);  ///< a line in the platform log
    static void printScrambledDebug(ClientInstance& client);
};
