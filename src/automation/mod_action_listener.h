#pragma once

#include <string>

#include "ui/listeners.h"

class ClientInstance;

/// Carries out the automation's actions, ids 10 to 1016.
class ModActionListener : public ActionListener {
public:
    explicit ModActionListener(ClientInstance& instance) : client(instance) {}

    void perform(int actionId, const CommandParam& param = {}) override;

    // mod_chat_commands.cpp: texts typed into the chat prompt
    bool chat(const std::string& text);  ///< false when the text is no command and goes on as chat

    // mod_hot_keys.cpp: single letter keys
    bool onHotKey(int keyCode);  ///< false when the key is no hot key

    ClientInstance& client;
};
