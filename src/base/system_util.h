#pragma once

#include <cstdint>
#include <string>

class ClientInstance;

/// Clock, client type and what the server says about advertising.
class SystemUtil {
public:
    explicit SystemUtil(ClientInstance& instance) : client(instance) {}

    std::int64_t currentTimeMillis() const;
    int currentHour() const;  ///< local
    static std::string platformLabel() { return "Pc platform xxx"; }
    void freeMemory();  ///< after a map, a panel or a download has gone
    void openSupportLink();
    void clearAdFlag() { adFlag = 0; }
    void logMessage(const std::string& text);

    ClientInstance& client;
    int clientType = 4;  ///< 1..7
    std::string clientSessionText;
    int adFlag = 0;
    int adLimit = 5;
    std::string adPublicId;
    std::string adText;
};
