#pragma once

#include <string>

class ClientInstance;

/// An automatic feature that the player turns on and off.
struct ModSwitch {
    int action;
    bool& (*flag)(ClientInstance& client);
    const char* notice;       ///< what the player is told; the state follows
    const char* menuCaption;  ///< none: as the notice
};

const ModSwitch* findModSwitch(int action);
inline std::string onOffMark(bool isOn) {
    return isOn ? "[Bật]" : "[Tắt]";
}
void reportSwitch(ClientInstance& client, int action);
