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
class DialogBase;
class DrawSurface;
class Screen;
class ServerConnection;

/// What the canvas does for the commands of dialogs and of the server's menus.
namespace canvasAction {
inline constexpr int openLink = 8881;
inline constexpr int closeDialog = 8882;
inline constexpr int exit = 8885;
inline constexpr int npcEntry = 88817;  ///< the menu's entry is asked of the NPC in focus
inline constexpr int inputAnswer = 88818;
inline constexpr int listEntry = 88819;
inline constexpr int npcOptions = 88820;  ///< offers what stands behind an NPC's entry
inline constexpr int npcOption = 88821;
inline constexpr int npcEntryToo = 88822;
inline constexpr int promptAnswer = 88829;
inline constexpr int fixedNpcEntry = 888392;
inline constexpr int login = 888393;
inline constexpr int dismiss = 888396;
inline constexpr int serverAnswer = 888397;  ///< yes to a question of the server
}  // namespace canvasAction

/// What stands between the host and the screens: the current screen and dialog, input as state that is
/// polled, counters and ticks, and the order in which everything is updated and painted.
class CanvasController : public ActionListener {
public:
    explicit CanvasController(ClientInstance& instance) : client(instance) {}

    void start();  ///< checks the stored version, then initialises
    void initialise();
    static std::string platformLabel() { return "Pc platform xxx"; }
    void resetViewForDialog();
    void clearPointerState();
    ImagePtr loadScaledImage(const std::string& path);  ///< drawn for zoom 4 and fitted; none when missing
    ImagePtr loadZoomImage(const std::string& path);    ///< drawn for the zoom in force, or from its record
    ImagePtr loadResImage(const std::string& path);     ///< as it is
    static std::string stripPng(const std::string& path);

    // canvas_update.cpp: one step, and the ways between the screens
    void updateCanvas();
    void showMarquee(const std::string& text);
    void resetToLoginScreen(Screen& screen);
    void endLogin();  ///< the one list of what ends with a login: every way back to the first screens comes here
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
    void paintLoadingIcon(int x, int y, DrawSurface& g);
    void resetGraphicsOrigin(DrawSurface& g);
    void setWorldOrigin(DrawSurface& g);
    bool isPointInView(int x, int y) const;  ///< world pixels

    // canvas_actions.cpp: dialogs, and what their commands do
    void perform(int actionId, const CommandParam& param) override { performCanvasAction(actionId, param); }
    void performCanvasAction(int actionId, const CommandParam& param = {});
    void showOkDialog(const std::string& text);
    void showCommandDialog(const std::string& text, int actionId, const CommandParam& param = {});
    void showTwoCommandDialog(const std::string& text, const CommandPtr& left, const CommandPtr& right);
    void showWaitDialog(const std::string& text);
    void closeDialog();
    void closeWaitDialog();  ///< what was awaited has come; a question or an input stays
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
    void onPointerMoved(int x, int y) { hoverX = x, hoverY = y; }
    void onMouseWheel(int steps);
    bool isPointerInRect(int x, int y, int w, int h) const;  ///< pressed or released there; edges count
    bool isPointerInRectAlt(int x, int y, int w, int h) const { return isPointerInRect(x, y, w, h); }
    bool isHoverInRect(int x, int y, int w, int h) const;
    void clearKeyPressed();
    void clearKeyHeld() { keysHeld.fill(false); }

    /// Dust that a runner leaves, flying left (slot 0) or right.
    struct Swipe {
        int age = -1;  ///< -1 while free
        int x = 0;
        int y = 0;
    };

    ClientInstance& client;

    // What is shown. The screens and panels themselves belong to the client instance.
    Screen* currentScreen = nullptr;
    DialogBase* currentDialog = nullptr;
    bool panel2HasFocus = false;

    // The screen in game units.
    int screenWidth = 0;
    int screenHeight = 0;
    int halfWidth = 0;
    int halfHeight = 0;
    bool isTouch = false;
    bool wideScreen = false;    ///< wider than 239
    bool narrowScreen = false;  ///< up to 319

    // Steps and times (ms).
    int stepCounter = 0;         ///< 1 to 10000, over and over
    std::int64_t frameTime = 0;  ///< renewed on every 5th step
    bool tick780 = false;        ///< true for one step each 780 ms
    std::int64_t tick780Time = 0;
    bool tick7800 = false;
    std::int64_t tick7800Time = 0;
    std::int64_t lastInputTime = 0;
    std::int64_t watchdogTime = 0;  ///< when the waiting overlay gives up
    int loadingCountdown = 15;      ///< seconds
    std::int64_t loadingCountdownTime = 0;

    // Settings and flags.
    bool lowGraphics = false;
    bool soundOn = true;
    bool textsLoaded = false;
    bool holdScreenUpdate = false;
    bool resetPending = false;  ///< the next step goes back to the login screen
    bool serverFlag = false;    ///< command canvasFlag
    int keyboardSteps = 0;      ///< steps for which the on-screen keyboard has been visible
    int effectGroundOffset = 0;
    std::array<Swipe, 2> swipes;

    // Notices that cross the screen, and the banners of players.
    Vector<std::string> noticeQueue;
    std::string marqueeText;
    int marqueeX = 0;
    int marqueeSpeed = -1;
    int marqueeHold = 0;
    Hashtable<std::string, std::string> bannerTable;  ///< player id -> "banner id,seconds"

    // Keys, by the places of host/key_map.h. Who uses a press clears it.
    std::array<bool, 30> keysPressed = {};
    std::array<bool, 30> keysHeld = {};
    std::array<bool, 30> keysReleased = {};
    int lastTypedKey = 0;
    std::string pasteBuffer;  ///< from the clipboard, until a text field takes it

    // Pointer, in game units.
    bool pointerDown = false;      ///< pressed, or dragged beyond the threshold
    bool pointerHeld = false;      ///< pressed and not yet dragged
    bool pointerReleased = false;  ///< stays until someone takes the tap
    bool pointerDragged = false;
    bool pointerActive = false;  ///< a press since the state was cleared last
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

    // Pictures that many painters share.
    ImagePtr loadingIconImage;
    ImagePtr keyboardImage;
    std::array<ImagePtr, 3> borderImages;

private:
    void readSettings();
    void loadSharedImages();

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

    CommandPtr makeCommand(int captionKey, int actionId, const CommandParam& param = {});
    void leaveGame();
    void askMenuNpc(int entry, int option);
    void showNpcOptions(const std::vector<std::string>& captionAndOptions);

    template <class Work>
    void forStatesOf(int key, Work work);
    bool digitsAreKeys() const;
};
