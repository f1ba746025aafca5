#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "ui/listeners.h"

class ClientInstance;
class DrawSurface;

/// What stands between the host and the screens: the order in which everything is updated and painted, and
/// the ways between the screens.
class CanvasController : public ActionListener {
public:
    explicit CanvasController(ClientInstance& instance);

    void start();  ///< checks the stored version, then initialises
    void initialise();

    // canvas_update.cpp: one step
    void updateCanvas();

    // canvas_paint.cpp: the order of the layers
    void paintCanvas();
    void forwardPaint(DrawSurface&) { paintCanvas(); }
    void paintLoadingScreen(DrawSurface& g);

    // canvas_actions.cpp: dialogs, and what their commands do
    void perform(int actionId, const CommandParam& param) override { performCanvasAction(actionId, param); }
    void performCanvasAction(int actionId, const CommandParam& param = {});
    void onBackKey();
    bool mustQuitOnPause() const;
    static std::string formatGroupedNumber(std::int64_t value);

    // canvas_input.cpp: keys and pointer
    void onKeyPressed(int key);
    void forwardKey(int code) { onKeyPressed(code); }
    void onKeyReleased(int key);
    void onPointerPressed(int x, int y);
    void onPointerDragged(int x, int y);
    void onPointerReleased(int x, int y);
    void onPointerMoved(int x, int y);
    void onMouseWheel(int steps);

    ClientInstance& client;

private:
    void readSettings();

    void liftAboveKeyboard();
    void countStep();
    void updateOverlay();
    void updatePanels();
    void updateScreen();
    void finishResume();

    void paintPanels(DrawSurface& g);
    void paintPopups(DrawSurface& g);

    void leaveGame();
    void askMenuNpc(int entry, int option);
    void showNpcOptions(const std::vector<std::string>& captionAndOptions);

    template <class Work>
    void forStatesOf(int key, Work work);
    bool digitsAreKeys() const;
};
