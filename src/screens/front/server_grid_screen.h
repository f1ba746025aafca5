#pragma once

#include <vector>

#include "ui/listeners.h"
#include "ui/screen.h"

/// One button a server of a region, in a centred grid, below the buttons of the two regions.
class ServerGridScreen : public Screen, public ActionListener {
public:
    using Screen::Screen;

    void setUp();  ///< once, when the canvas starts
    void switchToMe() override;
    void showServers() override;
    void update() override;
    void updateKey() override;
    void paint(DrawSurface& g) override;
    void perform(int actionId, const CommandParam& param) override;
    bool isChoice() const override { return true; }

    std::vector<CommandPtr> buttons;  ///< of the two regions, then of the servers

private:
    void showRegion(bool isHome);
    int columnsFor(int servers) const;
    void layoutGrid();

    bool isHomeShown = true;
};
