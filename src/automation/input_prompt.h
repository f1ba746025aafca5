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

    void openInputPrompt(TextPrompt& prompt, const std::string& title,
                         const std::string& hint);  ///< digits only
    void openInputPromptMode(TextPrompt& prompt, const std::string& title, const std::string& hint,
                             InputMode mode);
    bool takeAnswer(const std::string& title,
                    const std::string& text);  ///< false when it asked for none of that

    ClientInstance& client;
};
