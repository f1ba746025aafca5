#pragma once

#include <string>
#include <vector>

#include "ui/listeners.h"
#include "ui/screen.h"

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

/// The column of large buttons between splash and login. It also offers the resource download and carries out
/// ordered server switches.
class StartMenuScreen : public Screen, public ActionListener {
public:
    using Screen::Screen;

    // start_menu_screen.cpp: buttons, actions, painting
    void setUp();  ///< once, when the canvas starts
    void buildMenuItems();
    void showServers() override { buildMenuItems(); }
    void switchToMe() override;
    void selectServer();
    void setCentreToFocused();
    bool menuMode() const;  ///< else the resource download is shown
    void update() override;
    void updateKey() override;
    void paint(DrawSurface& g) override;
    void perform(int actionId, const CommandParam& param) override;

    // start_menu_download.cpp
    void enterStartMenuState();  ///< the download is offered
    void openStartMenu() { enterStartMenuState(); }
    void showDownloadOffer();

    std::vector<CommandPtr> menuItems;
    int focusIndex = 0;
    bool focusShown = false;  ///< while the keys are in use

private:
    void enter();
    void updateMenuKeys();
    void paintMenu(DrawSurface& g);
    void paintConnectionDot(DrawSurface& g);
    void play();
    void updateServerSwitch();
    void registerAccount();
    void showServerMenu();
    void showGraphicsMenu();
    void setLowGraphics(bool on);
    void askToDelete();
    void showRestartDialog();

    void startDownload();
    void cancelDownload();
    void showDownloadButton(const char* caption, int actionId, int dy);
    void paintDownload(DrawSurface& g);
};
