#pragma once

#include <string>

class ClientInstance;
class TextPrompt;
enum class InputMode;

/// Asks for numbers and short texts through a chat prompt; its title tells the listener where the answer
/// goes.
class InputPrompt {
public:
    explicit InputPrompt(ClientInstance& instance) : client(instance) {}

    /// Takes digits only.
    void openInputPrompt(TextPrompt& prompt, const std::string& title, const std::string& hint);
    void openInputPromptMode(TextPrompt& prompt, const std::string& title, const std::string& hint,
                             InputMode mode);
    /// False when it asked for none of that.
    bool takeAnswer(const std::string& title, const std::string& text);

    ClientInstance& client;
};
