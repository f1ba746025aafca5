#pragma once

#include <array>
#include <string>

class App;

/// Constants and switches of the automation that both client instances share.
class ModConfig {
public:
    explicit ModConfig(App& owner) : app(owner) {}

    App& app;

    const std::string version = "5.0.0";
    bool debugMode = false;
    bool secondInstanceEntries = false;  ///< menu entries and button of the second instance
    bool readIntMode = true;             ///< 64-bit values of server messages arrive as 32-bit ones
    bool consignOwnerNames = false;      ///< shop items carry an owner name
    bool backgroundFlag = true;          ///< the primary instance shows the first of the two backgrounds

    bool hideNotch = false;    ///< shift the drawing right by the safe area's left inset
    int notchShiftActive = 0;  ///< 1 while the current paint is shifted so

    /// Scrambled; the start menu reads it at start-up. It names the practice server on this computer.
    std::string defaultServerList =
        "27-A8-CB-05-0C-4B-3F-03-8A-D0-C6-51-5A-59-5C-45-5B-45-5B-45-5A-51-5A-5F-5F-5F-5E-51-5B-47-5B-47-5B";
    std::string supportLink = "localhost";
    std::string topUpPage = "http://localhost/coda/";  ///< where players buy gems
    std::string serverSwitchCode;  ///< asked for by "Đổi IP"; while it is empty nothing matches
    std::string guestPassword;     ///< as the game server expects it of guests
    std::string debugText;         ///< printed scrambled when not empty
    std::string requestSuffix;     ///< written first into the login requests when not empty
    int logoCount = 0;
    int loginBackgroundId = 12;

    /// In search order.
    static constexpr std::array earringItemIds = {1819, 921, 454, 1228, 1229, 2074, 2075};
    static constexpr int specialCapsuleId = 194;  ///< capsules carry the player to a map of a list
    static constexpr int normalCapsuleId = 193;
    static constexpr std::array capsuleItemIds = {specialCapsuleId, normalCapsuleId};
};
