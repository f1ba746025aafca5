#pragma once

#include <array>
#include <memory>
#include <vector>

#include "gfx/image_ptr.h"
#include "ui/screen.h"

class RadarCard;

/// The player's collection of monster cards, in a window over the running world.
class RadarScreen : public Screen {
public:
    static constexpr int cellCount = 5;
    static constexpr int textBoxFullHeight = 80;

    using Cards = std::vector<std::shared_ptr<RadarCard>>;

    enum class Button { filter, choose, close };

    struct Place {
        int x = 0;
        int y = 0;
    };

    struct Pictures {
        ImagePtr window;
        ImagePtr previousArrow;
        ImagePtr nextArrow;
        ImagePtr selectionMark;
        ImagePtr cover;  ///< over a card that is not yet collected
        ImagePtr chooseButton;
        std::array<ImagePtr, 7> kindBadges;
        ImagePtr filterIcon;
        ImagePtr closeButton;
        ImagePtr filterButton;
        ImagePtr textBox;
        ImagePtr gaugeFill;
        ImagePtr gaugeFrame;
        ImagePtr barFrame;
        ImagePtr barFill;
        ImageRegionPtr emptyCells;  ///< normal, selected
        ImageRegionPtr cardCells;   ///< 0 to 6 by kind, 7 selection, 8 active
        ImageRegionPtr sparkles;
    };

    explicit RadarScreen(ClientInstance& instance) : Screen(instance) {}

    void prepare();  ///< pictures and places, at the first use
    void openRadar(const Cards& cards, int collected, int total);
    void setRadarArgs(int collected, int total) {
        collectedCount = collected;
        totalCount = total;
    }
    void filterActiveEntries();

    void switchToMe() override;
    void update() override;
    void updateKey() override;
    void paint(DrawSurface& g) override;

    const Cards& shownEntries() const { return showAll ? entries : activeEntries; }
    void fillPage();
    void updateTouch();
    void scrollText(int steps);
    void moveSelection(bool toLeft);
    void turnPage(bool forward);
    void toggleActiveFilter();
    void doRadarAction(Button action);

    bool showAll = true;
    Cards entries;
    Cards activeEntries;
    int collectedCount = 0;
    int totalCount = 0;
    int page = 1;
    int pageCount = 2;
    int selectedCell = 0;
    std::array<int, cellCount> pageIds = {-2, -1, 0, 1, 2};  ///< -1: empty cell
    std::shared_ptr<RadarCard> selectedEntry;
    int textScroll = 0;
    int textBoxHeight = textBoxFullHeight;
    int dragLastY = 0;  ///< 0: no drag
    int bob = 0;
    int progressWidth = 0;
    int gaugeFill = 0;
    std::array<int, 2> arrowPressed{};  ///< 1 while held: drawn one pixel lower
    std::array<int, 3> buttonPressed{};

    bool prepared = false;
    Pictures pictures;
    int windowX = 0;
    int windowY = 0;
    int windowWidth = 200;
    int windowHeight = 219;
    int figureX = 0;
    int figureY = 0;
    int textBoxX = 0;
    int textBoxY = 0;
    int textBoxWidth = 120;
    int buttonRowY = 0;
    std::array<int, 3> buttonX{};
    std::array<Place, 2> arrowPos;
    std::array<Place, cellCount> cellPos;
};
