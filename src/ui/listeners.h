#pragma once

#include <functional>
#include <string>

#include "ui/command_ptr.h"

/// Receives what a command does.
class ActionListener {
public:
    virtual ~ActionListener() = default;
    virtual void perform(int actionId, const CommandParam& param) = 0;
};

/// Receives what was typed into a text prompt; `tag` is the text that the prompt was opened with.
class TextListener {
public:
    virtual ~TextListener() = default;
    virtual void submit(const std::string& text, const std::string& tag) = 0;
};

using ActionChat = std::function<void(const std::string& text)>;
