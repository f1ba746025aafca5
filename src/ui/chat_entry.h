#pragma once

#include <memory>
#include <optional>
#include <string>

#include "world/entities.h"

class GameFont;

/// One chat line: in the speech bubbles, and in the message, friend and enemy lists.
struct ChatEntry {
    ChatEntry() = default;
    explicit ChatEntry(const std::string& line) : text(line) {}
    ChatEntry(const std::string& line, GameFont* lineFont, int ms) : text(line), font(lineFont), showMs(ms) {}

    std::string text;
    GameFont* font = nullptr;  ///< none means font 12
    int showMs = 0;
    CharacterPtr speaker;
    bool isToAll = false;  ///< world chat, in colours of its own
    bool online = false;   ///< in the lists of friends and enemies
    int countdown = 0;     ///< steps of the countdown bar left
    int countdownTotal = 0;
    std::optional<int> saidAtOnce;  ///< in which step; none for a line that waits its turn
};
using ChatEntryPtr = std::shared_ptr<ChatEntry>;
