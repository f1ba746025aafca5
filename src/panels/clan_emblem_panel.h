#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/command_ptr.h"
#include "ui/listeners.h"

class ClientInstance;
class DragScroller;
class DrawSurface;
struct IdRecord;

/// Slides in over the game panel and lets the player choose the emblem of a new clan or of its clan.
class ClanEmblemPanel : public ActionListener {
public:
    explicit ClanEmblemPanel(ClientInstance& instance);

    ClientInstance& client;

    bool isOpen = false;
    bool compactMode = false;
    std::string clanName;  ///< of the clan to create
    int focusIndex = -1;
    int selectedIndex = 0;

    int boxX = 0, boxY = 0, boxWidth = 0, boxHeight = 0;
    int itemCount = 0;
    int slideTargetX = 0, slideX = 0, slideRemainder = 0;
    static constexpr int rowHeight = 24, headerHeight = 50;
    CommandPtr chooseCommand, closeCommand;
    std::shared_ptr<DragScroller> scroller;

    void openEmblemPanel(bool compact);
    void layout();
    void emblemPanelUpdate();
    void emblemPanelUpdateKeys();
    void emblemPanelPaint(DrawSurface& g);
    void perform(int actionId, const CommandParam& param) override;  ///< 1 choose, 2 close

private:
    std::vector<std::shared_ptr<IdRecord>> emblemsOnOffer() const;
    std::shared_ptr<IdRecord> selectedEmblem() const;  ///< none when the list has no such row
    void slideOut();
    void paintWearer(DrawSurface& g, int x, int y);
    void paintRows(DrawSurface& g);
};
