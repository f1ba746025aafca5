#pragma once

#include <vector>

#include "gfx/image_ptr.h"
#include "ui/command_ptr.h"
#include "ui/list_drag.h"
#include "world/entities.h"

class ClientInstance;
class DrawSurface;

/// The row of commands that slides up from the bottom edge.
class Menu {
public:
    static constexpr int itemWidth = 60;
    static constexpr int itemHeight = 60;

    explicit Menu(ClientInstance& instance) : client(instance) {}

    // menu.cpp: opening, sliding, choosing, painting
    void showMenu(const std::vector<CommandPtr>& entries);
    void showMenuAt(const std::vector<CommandPtr>& entries, int x, int y);
    void showMenuNoCancel(const std::vector<CommandPtr>& entries);
    void close();  ///< together with the item's text above it
    /// In place of the server's former one; false while the player chooses in one of his own. Without a
    /// speaker it is for whom the player looks at.
    bool showServerMenu(const std::vector<CommandPtr>& entries, const NpcPtr& speaker = nullptr);
    void updateMenu();
    void paintMenu(DrawSurface& g);
    bool isMenuAnimating() const;
    void menuPerformSelected();  ///< the menu stays open
    void menuFire();             ///< closes, then performs what was chosen
    void loadMenuImages();

    // menu_input.cpp: keys, taps, dragging
    void updateMenuKey();

    ClientInstance& client;
    bool showing = false;
    bool isServers = false;  ///< what is chosen is for the server
    std::vector<CommandPtr> commands;
    NpcPtr npc;        ///< who asks, or whom the player looked at when it opened
    int selected = 0;  ///< -1 for none
    int left = 0;
    int rowY = 0;
    std::vector<int> itemY;
    int rowWidth = 0;
    ImagePtr itemImage;
    ImagePtr selectedItemImage;
    bool noCancel = false;
    int animFrames = 0;  ///< steps of the running slide
    bool closing = false;
    bool fireOnClose = false;
    bool cancelled = false;
    int fireCountdown = 0;

    int scroll = 0;
    int shownScroll = 0;
    int maxScroll = 0;
    int scrollCarry = 0;  ///< sixteenths
    ListDrag drag;

private:
    // menu.cpp
    void slideEntries();
    void updateMenuScroll();
    CommandPtr selectedCommand() const;

    // menu_input.cpp
    void updateKeys();
    void select(int entry);  ///< over the ends to the other side, and into view
    void updatePointer();
    void dragEntries();
    void cancel();
    int entryUnderPointer() const;
};
