#pragma once

#include <optional>
#include <string>
#include <vector>

class ClientInstance;

/// The points where the travel meets the rest of the client, and the flags that its parts share.
class XmapHooks {
public:
    explicit XmapHooks(ClientInstance& instance) : client(instance) {}

    void updateTravel();
    void onServerText(const std::string& text);
    void onCapsuleList(const std::vector<std::string>& lines, const std::vector<std::string>& details);
    void onPickListChoice(int row);
    bool chat(const std::string& text);  ///< true when the text was a travel command
    static std::optional<int> numberAfterPrefix(const std::string& text, const std::string& prefix);

    ClientInstance& client;
    bool travelling = false;
    bool pickListIsMapList = false;   ///< else the panel's pick list holds capsule destinations
    bool capsuleListToPlayer = true;  ///< false while the map graph waits for a list of its own
    bool normalCapsuleOn = true;
    bool specialCapsuleOn = true;
    int previousMapId = -1;  ///< left by the last capsule trip
};
