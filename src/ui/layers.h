#pragma once

#include <cstdint>

class ClientInstance;

/// What lies over what, the lowest first.
enum class Layer { screen, panels, menu, dialog, talk };

/// For how many steps something new has been seen. What came in the frame of its first picture began before
/// it.
struct Sight {
    static constexpr int readingMs = 200;  ///< nobody has read a text at once, however fast the game runs

    bool isSeen = false;
    int steps = 0;
    bool isRead = false;

    void count(std::int64_t now) {
        if (isSeen && steps++ == 0) since = now;
        isRead = steps > 1 && now - since >= readingMs;
    }

private:
    std::int64_t since = 0;
};

/// Whom a press is for: what lay on top, stood still and could be seen when it began. What was pressed before
/// is dropped, so nobody below has to ask.
class Layers {
public:
    explicit Layers(ClientInstance& instance) : client(instance) {}

    Layer top() const;
    void opened();  ///< something new lies on top, perhaps of the same kind
    int openings() const { return openingCount; }
    bool isUnread() const;           ///< nobody has chosen from it yet, however soon he taps
    void settle(bool isGameHidden);  ///< once a step, before anybody reads what is pressed
    void frameDone();

private:
    bool isMoving() const;
    bool mustBeRead() const;

    ClientInstance& client;
    Layer shown = Layer::screen;
    bool isNew = false;
    int openingCount = 0;
    std::int64_t openedAt = 0;
    Sight sight;
};
