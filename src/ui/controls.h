#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <utility>

class ClientInstance;

/// Keys and pointer as state that is polled. Who uses a press clears it.
class Controls {
public:
    explicit Controls(ClientInstance& instance) : client(instance) {}

    bool isPointerInRect(int x, int y, int w, int h) const;  ///< pressed or released there; edges count
    bool isPointerInRectAlt(int x, int y, int w, int h) const { return isPointerInRect(x, y, w, h); }
    bool isHoverInRect(int x, int y, int w, int h) const;
    void clearPointerState();  ///< and what the world had begun with the press
    void clearKeyPressed();
    /// All that was pressed and is not yet taken; keys that are held lead on. True when there was something.
    bool dropPresses();
    void hideKeyboard();  ///< the one on the screen
    void clearKeyHeld() { keysHeld.fill(false); }

    // controls_input.cpp: what the window tells
    void onKeyPressed(int key);
    void forwardKey(int code) { onKeyPressed(code); }
    void onKeyReleased(int key);
    void onPointerPressed(int x, int y);
    void onPointerDragged(int x, int y);
    void onPointerReleased(int x, int y);
    void onPointerMoved(int x, int y);
    void onMouseWheel(int steps);

    ClientInstance& client;

    // Keys, by the places of ui/key_map.h.
    std::array<bool, 30> keysPressed = {};
    std::array<bool, 30> keysHeld = {};
    std::array<bool, 30> keysReleased = {};
    int lastTypedKey = 0;
    int keyboardSteps = 0;    ///< steps for which the on-screen keyboard has been visible
    std::string pasteBuffer;  ///< from the clipboard, until a text field takes it
    std::int64_t lastInputTime = 0;

    // How far the press has come. Its end stays until somebody takes it.
    bool pointerDown() const { return press == Press::down || press == Press::dragged; }
    bool pointerHeld() const { return press == Press::down || press == Press::tapped; }  ///< never dragged
    bool pointerDragged() const { return press == Press::dragged; }
    bool pointerReleased() const { return press == Press::tapped || press == Press::letGo; }
    bool isTapped() const { return press == Press::tapped; }
    bool isPointerLost() const { return press == Press::none; }  ///< a drag has ended elsewhere
    bool takeTap() { return isTapped() && takeRelease(); }
    bool takeRelease();  ///< of a tap or a drag

    // Pointer, in game units.
    bool pointerActive = false;  ///< a press that may still drag the world's view
    int pointerX = 0;
    int pointerY = 0;
    int pressX = 0;
    int pressY = 0;
    int lastX = 0;  ///< the drag threshold is measured from here
    int lastY = 0;
    int hoverX = 0;
    int hoverY = 0;
    std::array<std::pair<int, int>, 4> pointerTrail = {};
    int pointerTrailIndex = 0;
    int wheelDelta = 0;

private:
    enum class Press { none, down, dragged, tapped, letGo };

    template <class Work>
    void forStatesOf(int key, Work work);

    Press press = Press::none;
};
