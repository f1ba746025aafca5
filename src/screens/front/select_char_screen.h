#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "gfx/image_ptr.h"
#include "ui/drag_scroller.h"
#include "ui/listeners.h"
#include "ui/screen.h"

/// One character of the account, as the list message gives it.
struct CharacterEntry {
    int id = 0;
    std::string name;
    int headId = 0;
    int bodyId = 0;
    int legId = 0;
    std::int64_t power = 0;
    int race = 0;  ///< 0 to 2
};

/// The account's characters, one row each. The list scrolls when it is longer than the panel.
class SelectCharScreen : public Screen, public ActionListener {
public:
    explicit SelectCharScreen(ClientInstance& instance) : Screen(instance), scroller(instance) {}

    static constexpr std::array<int, 3> raceBackgrounds = {2, 7, 11};
    static constexpr int rowYOffset = -35;
    static constexpr int rowHitXOffset = -35;
    static constexpr int enterAction = 1;  ///< the character's id
    static constexpr int backAction = 2;

    struct PanelBox {
        int x = 0;
        int y = 0;
        int width = 300;
        int height = 260;
    };

    void setUp();  ///< places the panel on the canvas; once, when it starts
    void loadRaceImages();
    void buildRows(int count);
    void selectRow(int index);
    void switchToMe() override;
    void update() override;
    void updateKey() override;
    void paint(DrawSurface& g) override;
    bool isChoice() const override { return true; }
    void paintRow(DrawSurface& g, int row);
    void perform(int actionId, const CommandParam& param) override;

    std::vector<CommandPtr> rowCommands;
    int poseFrame = 0;
    std::vector<int> rowX;
    std::vector<int> rowY;
    int selectedRow = 0;
    PanelBox panel;
    std::vector<CharacterEntry> characterList;  ///< empty until the first list arrives
    std::array<ImagePtr, 3> raceImages;
    DragScroller scroller;

private:
    int rowCount() const { return static_cast<int>(rowCommands.size()); }
    bool isScrolling() const { return scroller.maxY > 0; }
    bool isRowInView(int row) const;
    void placeRows();
    void scrollRows();
    void selectTouchedRow();
};
