#pragma once

#include <atomic>
#include <cstdint>
#include <string>
#include <vector>

#include "ui/listeners.h"
#include "ui/screen.h"

/// State of the main connection as the menu shows it.
namespace ConnectState {
inline constexpr int connecting = -1;
inline constexpr int closed = 0;
inline constexpr int connected = 2;
}  // namespace ConnectState

namespace startMenuAction {
inline constexpr int cancelDownload = 1;
inline constexpr int startDownload = 2;
inline constexpr int play = 3;
inline constexpr int cancelDownloadToo = 4;
inline constexpr int showServerMenu = 5;
inline constexpr int chooseFromMenu = 6;
inline constexpr int changeAccount = 7;
inline constexpr int showGraphicsMenu = 8;
inline constexpr int lowGraphics = 9;
inline constexpr int highGraphics = 10;
inline constexpr int registerAccount = 11;
inline constexpr int leaveGame = 12;
inline constexpr int openSupport = 13;
inline constexpr int askToDelete = 14;
inline constexpr int deleteData = 15;
inline constexpr int dismiss = 16;
inline constexpr int showServers = 17;
inline constexpr int dismissAndShowServers = 18;
inline constexpr int reconnect = 19;
inline constexpr int connect = 1000;
inline constexpr int registerAccountToo = 10100;
}  // namespace startMenuAction

/// The column of large buttons between splash and login. It also offers the resource download, keeps the main
/// connection up and carries out ordered server switches.
class StartMenuScreen : public Screen, public ActionListener {
public:
    using Screen::Screen;

    // start_menu_screen.cpp: buttons, actions, painting
    void setUp();  ///< once, when the canvas starts
    void buildMenuItems();
    void switchToMe() override;
    void selectServer();
    void setCentreToFocused();
    void update() override;
    void updateKey() override;
    void paint(DrawSurface& g) override;
    void perform(int actionId, const CommandParam& param) override;

    // start_menu_connection.cpp: connection upkeep, server switch, download
    void enterStartMenuState();  ///< the download is offered
    void openStartMenu();
    void showDownloadOffer();

    std::vector<CommandPtr> menuItems;
    int focusIndex = 0;
    bool focusShown = false;  ///< while the keys are in use
    CommandPtr listCommand;   ///< its text callback parses a server list
    bool menuMode = false;    ///< else the download offer is shown

    std::atomic<int> connectState =
        ConnectState::connecting;  ///< a reader thread writes it when the line ends
    bool autoConnect = true;
    int connectCountdown = 0;  ///< steps left of the running attempt
    int idleCount = 0;         ///< steps without an attempt
    bool switchPending = false;
    int switchFrames = 0;

    bool downloadStarted = false;
    bool downloadDone = false;
    int downloadPercent = 0;
    int partsExpected = 0;
    int partsReceived = 0;
    bool offerPending = false;
    bool picturesMissing = false;  ///< the server has other ones than this client

private:
    std::int64_t silentSince = 0;  ///< an open connection without an answer; 0: none
    std::int64_t nextQuietTry = 0;

    void enter();
    void updateMenuKeys();
    void paintMenu(DrawSurface& g);
    void play();
    void leaveOtherServer();
    void registerAccount();
    void showServerMenu();
    void showGraphicsMenu();
    void setLowGraphics(bool on);
    void askToDelete();
    void showRestartDialog();

    void startDownload();
    void cancelDownload();
    void showDownloadButton(const char* caption, int actionId, int dy);
    void updateServerSwitch();
    void updateAttempt();  ///< the running attempt to connect
    void startAttempt();
    bool isWaitShown() const;
    void keepConnected();
    void leaveSilentServer();
    void connectQuietly();
    void paintConnectionDot(DrawSurface& g);
    void paintDownload(DrawSurface& g);
};
