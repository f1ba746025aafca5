#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "base/hashtable.h"
#include "base/vector.h"
#include "gfx/image_ptr.h"
#include "ui/listeners.h"

class ClientInstance;
class DrawSurface;
class Screen;
class ServerConnection;

/// What stands between the host and the screens: the order in which everything is updated and painted, and
/// the ways between the screens.
class CanvasController : public ActionListener {
public:
    explicit CanvasController(ClientInstance& instance) : client(instance) {}

    void start();  ///< checks the stored version, then initialises
    void initialise();
    static std::string platformLabel() { return "Pc platform xxx"; }

    // canvas_update.cpp: one step, and the ways between the screens
    void updateCanvas();
    void showMarquee(const std::string& text);
    void resetToLoginScreen(Screen& screen);
    void
    endLogin();  ///< the one list of what ends with a login: every way back to the first screens comes here
    void onConnectionLost(bool isMain);
    void onConnectFailed(bool isMain);
    /// The automation's menu opens by a tap at the top centre, where the other instance's button lies.
    bool openModMenuByTap();
    void connectMainServer();
    void connectSecondServer();
    void closeConnections();                  ///< both: the second server belongs to the game server
    bool startSwipe(int side, int x, int y);  ///< false while that side's dust still flies
    void updateSwipes();

    // canvas_paint.cpp: the order of the layers
    void paintCanvas();
    void paintLoadingScreen(DrawSurface& g);

    // canvas_actions.cpp: dialogs, and what their commands do
    void perform(int actionId, const CommandParam& param) override { performCanvasAction(actionId, param); }
    void performCanvasAction(int actionId, const CommandParam& param = {});
    void hideWorldForLoading();
    void startWatchdog();  ///< the server has a while from now on to end the wait
    void onBackKey();
    bool mustQuitOnPause() const;
    static std::string formatGroupedNumber(std::int64_t value);

    // canvas_input.cpp: keys and pointer
    void onKeyPressed(int key);
    void onKeyReleased(int key);
    void onPointerPressed(int x, int y);
    void onPointerDragged(int x, int y);
    void onPointerReleased(int x, int y);
    void onPointerMoved(int x, int y);
    void onMouseWheel(int steps);

    /// Dust that a runner leaves, flying left (slot 0) or right.
    struct Swipe {
        int age = -1;  ///< -1 while free
        int x = 0;
        int y = 0;
    };

    ClientInstance& client;

    // Times (ms).
    std::int64_t watchdogTime = 0;  ///< when the waiting overlay gives up
    int loadingCountdown = 15;      ///< seconds
    std::int64_t loadingCountdownTime = 0;

    // Settings and flags.
    bool holdScreenUpdate = false;
    bool resetPending = false;  ///< the next step goes back to the login screen
    int effectGroundOffset = 0;
    std::array<Swipe, 2> swipes;

    // Notices that cross the screen, and the banners of players.
    Vector<std::string> noticeQueue;
    std::string marqueeText;
    int marqueeX = 0;
    int marqueeSpeed = -1;
    int marqueeHold = 0;
    Hashtable<std::string, std::string> bannerTable;  ///< player id -> "banner id,seconds"

private:
    void readSettings();

    void liftAboveKeyboard();
    void countStep();
    void updateOverlay();
    void updatePanels();
    void updateScreen();
    void moveMarquee();
    void finishResume();
    bool isWorldShown() const;

    void updateConnection(ServerConnection& session);
    void onConnected(bool isMain);
    void forgetOtherServer();
    std::string textOfLoss() const;
    void onSecondConnectionLost();
    void onSecondConnectFailed();
    void tryFirstServer();
    void forgetTalks();
    void emptyWorld();
    void closePanels();
    void forgetUnanswered();

    bool isWaiting() const;  ///< for the server, with nothing else to look at
    void updateWait();
    void endWait();
    void paintPanels(DrawSurface& g);
    void paintPopups(DrawSurface& g);
    void paintMarquee(DrawSurface& g);

    void leaveGame();
    void askMenuNpc(int entry, int option);
    void showNpcOptions(const std::vector<std::string>& captionAndOptions);

    template <class Work>
    void forStatesOf(int key, Work work);
    bool digitsAreKeys() const;
};
