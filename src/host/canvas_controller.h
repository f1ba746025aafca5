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

    // canvas_actions.cpp: dialogs, and what their commands do
    void perform(int actionId, const CommandParam& param = {}) override;
    void onBackKey();
    bool mustQuitOnPause() const;
    static std::string formatGroupedNumber(std::int64_t value);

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
};
