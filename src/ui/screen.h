#pragma once

#include "ui/command_ptr.h"

class ClientInstance;
class DrawSurface;

/// Which control the pointer is over; the world screen adds its own buttons (5, 10, 13, 15, 20).
namespace pressedKey {
inline constexpr int none = -1;
inline constexpr int left = 0;
inline constexpr int centre = 1;
inline constexpr int right = 2;
}  // namespace pressedKey

/// What all screens and dialogs of an instance share.
class ScreenShared {
public:
    explicit ScreenShared(ClientInstance& instance) : client(instance) {}

    // screen.cpp: soft keys
    /// Performs the command when its key was pressed or it was tapped: where it stands, or in the key's area.
    /// By value: performing it may replace the one that a screen or dialog holds.
    void runSoftKey(int keyIndex, CommandPtr command);
    void putOutSoftKeys();  ///< until the pointer is found over one again

    ClientInstance& client;
    int softKeyWidth = 68;
    int softKeyHeight = 26;
    int pressedControl = pressedKey::none;
    int pressedControl2 = pressedKey::none;  ///< second one of the world screen's buttons
    int fieldHeight = 0;                     ///< text fields are fieldHeight + 2 high

private:
    bool isKeyAreaTouched(int keyIndex);  ///< also lights the key up
};

/// Base of every full-screen state. The canvas has one current screen: it updates it, lets it read its keys
/// and paints it first, under all overlays.
class Screen {
public:
    explicit Screen(ClientInstance& instance) : client(instance) {}
    virtual ~Screen() = default;
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;

    virtual void switchToMe();
    virtual void onHide() {}
    virtual void keyPress(int /*key*/) {}
    virtual void update() {}
    virtual void updateKey();
    virtual void paint(DrawSurface& g);
    virtual void showServers() {}                       ///< those of the list as it is now
    virtual bool isWorld() const { return false; }      ///< the game is played on it
    virtual bool isInGame() const { return false; }     ///< the world, its stand-in, or what lies over it
    virtual bool isChoice() const { return false; }     ///< one tap decides: nobody has read it at once
    virtual bool takesDigits() const { return false; }  ///< as keys, not as text
    virtual bool showsNotices() const { return false; }
    virtual bool isLogin() const { return false; }  ///< the login form

    ClientInstance& client;
    CommandPtr left;
    CommandPtr centre;  ///< also the fire key
    CommandPtr right;
};
