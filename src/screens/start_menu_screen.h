#pragma once

#include <atomic>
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

/// The column of large buttons between splash and login. It also offers the resource download, keeps the main
/// connection up and carries out ordered server switches.
class StartMenuScreen : public Screen, public ActionListener {
public:
    using Screen::Screen;

    // start_menu_screen.cpp: buttons, actions, painting
    void setUp();  ///< once, when the canvas starts
    void buildMenuItems();
    void switchToMe() override;
    void enterStartMenu();
    void selectServer();
    void setCentreToFocused();
    void update() override;
    void updateKey() override;
    void paint(DrawSurface& g) override;
    void paintMenu(DrawSurface& g);
    void perform(int actionId, const CommandParam& param) override;
    void showRestartDialog();

    // start_menu_connection.cpp: connection upkeep, server switch, download
    void enterStartMenuState();
    void openStartMenu();
    void showDownloadOffer();
    void startDownload();
    void cancelDownload();
    void updateConnection();
    void updateServerSwitch();
    void paintConnectionDot(DrawSurface& g);
    void paintDownload(DrawSurface& g);

    std::vector<CommandPtr> menuItems;
    int focusIndex = 0;
    CommandPtr listCommand;  ///< its text callback parses a server list
    bool menuMode = false;   ///< else the download offer is shown
    std::string supportLink;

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
    CommandPtr downloadCommand;
};
