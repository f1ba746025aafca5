#pragma once

class ClientInstance;

/// What lies over what, the lowest first.
enum class Layer { screen, panels, menu, dialog, talk };

/// For how many steps something new has been seen. What came in the frame of its first picture began before
/// it.
struct Sight {
    bool isSeen = false;
    int steps = 0;

    void count() { steps += isSeen; }
    bool isRead() const { return steps > 10; }  ///< nobody has read a text at once
};

/// Whom a press is for: what lay on top, stood still and could be seen when it began. What was pressed before
/// is dropped, so nobody below has to ask.
class Layers {
public:
    explicit Layers(ClientInstance& instance) : client(instance) {}

    Layer top() const;
    void opened();                   ///< something new lies on top, perhaps of the same kind
    void settle(bool isGameHidden);  ///< once a step, before anybody reads what is pressed
    void frameDone();

private:
    bool isMoving() const;
    bool mustBeRead() const;

    ClientInstance& client;
    Layer shown = Layer::screen;
    bool isNew = false;
    Sight sight;
};
