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
    static constexpr int textBoxWidth = 120;

    using Cards = std::vector<std::shared_ptr<RadarCard>>;

    enum class Button { filter, choose, close };

    struct Place {
        int x = 0;
        int y = 0;
    };

    struct Pictures {
        ImagePtr window;
        std::array<ImagePtr, 2> arrows;  ///< previous, next
        ImagePtr selectionMark;
        ImagePtr cover;  ///< over a card that is not yet collected
        std::array<ImagePtr, 3> buttons;
        std::array<ImagePtr, 7> kindBadges;
        ImagePtr listSign;  ///< upside down while only the active cards are listed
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

    void makeScreen();  ///< at the start: pictures are unpacked beside the game, and come later than texts
    void openRadar(const Cards& cards, int collected, int total);
    void setRadarArgs(int collected, int total) {
        collectedCount = collected;
        totalCount = total;
    }
    void filterActiveEntries();

    void switchToMe() override;
    bool isInGame() const override { return true; }
    void onHide() override;
    void update() override;
    void updateKey() override;
    void fillPage();
    void scrollText(int steps) { scrollTextBy(steps * 12); }
    void moveSelection(bool toLeft);
    void turnPage(bool forward);
    void toggleActiveFilter();
    void doRadarAction(Button action);

    // radar_screen_paint.cpp: the window and what it shows
    void paint(DrawSurface& g) override;

    const Cards& shownEntries() const { return showAll ? entries : activeEntries; }
    std::shared_ptr<RadarCard> cardIn(int cell) const;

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
    int textBoxHeight = textBoxFullHeight;  ///< it opens by and by
    int dragLastY = 0;                      ///< 0: no drag
    int bob = 0;
    int progressWidth = 0;
    int gaugeFill = 0;
    std::array<bool, 2> arrowPressed{};  ///< held: drawn one pixel lower
    std::array<bool, 3> buttonPressed{};

    Pictures pictures;
    Place window;
    int textBoxX = 0;
    int textBoxY = 0;

private:
    int countPages() const;
    void scrollTextBy(int distance);
    void updateTouch();
    void dragText();
    void paintWindow(DrawSurface& g);
    void paintSelectedCard(DrawSurface& g);
    void paintDescription(DrawSurface& g);
    void paintArrows(DrawSurface& g);
    void paintCell(DrawSurface& g, int cell);
};

/// Corners of what lies in the radar's window, counted from its own.
namespace radarPlace {
inline constexpr std::array<RadarScreen::Place, 2> arrows = {{{34, 177}, {159, 177}}};
inline constexpr std::array<RadarScreen::Place, 3> buttons = {{{12, 197}, {92, 197}, {172, 197}}};
/// The third one is the top of the arc.
inline constexpr std::array<RadarScreen::Place, RadarScreen::cellCount> cells = {
    {{25, 137}, {57, 157}, {86, 117}, {115, 157}, {147, 137}}};
}  // namespace radarPlace
