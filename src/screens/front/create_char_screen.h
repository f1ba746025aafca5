#pragma once

#include <array>
#include <memory>
#include <vector>

#include "ui/listeners.h"
#include "ui/screen.h"
#include "ui/text_field.h"
#include "world/map/map_tiles.h"

class BgImageLayer;

/// The small map behind the figure, one for each race.
struct PreviewMap {
    TileGrid grid;
    std::vector<std::shared_ptr<BgImageLayer>> objectLayers;
};

/// Name, race and hair style of a new character, with a live preview.
class CreateCharScreen : public Screen, public ActionListener {
public:
    explicit CreateCharScreen(ClientInstance& instance) : Screen(instance), nameField(instance) {}

    static constexpr std::array<int, 3> previewMapIds = {39, 40, 41};
    static constexpr std::array<int, 3> backgroundIds = {0, 4, 8};
    static constexpr std::array<int, 3> tileSetIds = {1, 5, 9};
    static constexpr int headIds[3][3] = {
        {64, 30, 31}, {9, 29, 32}, {6, 27, 28}};  ///< by race and hair style
    static constexpr std::array<int, 3> bodyIds = {1, 12, 7};
    static constexpr std::array<int, 3> legIds = {2, 13, 8};
    static constexpr int createAction = 8000;
    static constexpr int backAction = 8001;

    enum Focus { focusName, focusRace, focusHair };

    // create_char_screen.cpp: preview maps, keys, actions
    void reset();  ///< builds the screen anew and loads the preview maps
    void ensureMade() {
        if (!made) reset();
    }
    void loadPreviewTiles(const std::array<int, 3>& mapIds);
    void loadPreviewObjects(const std::array<int, 3>& mapIds);
    void applyRacePreview();
    void switchToMe() override;
    void keyPress(int key) override;
    void update() override;
    void updateKey() override;
    void handleTap();
    void perform(int actionId, const CommandParam& param) override;

    // create_char_paint.cpp: box, figure, preview objects
    void paint(DrawSurface& g) override;
    void paintFigure(DrawSurface& g);

    bool made = false;  ///< a map change clears it, so that the next use builds the screen anew
    bool enteredFromCreation = false;  ///< the world screen reads and clears it
    TextField nameField;
    int race = 1;
    int hairStyle = 0;
    int focus = focusName;
    std::array<PreviewMap, 3> previewMaps;

    int boxX = 0;
    int boxY = 0;
    int centreX = 0;
    int figureY = 0;
    int figureDy = 45;
    int fieldY = 0;
    int poseCounter = 0;
    int pose = 0;

private:
    void chooseRace(int newRace);  ///< over the ends to the other side
    void chooseHair(int newStyle);
    void createCharacter();
    void leave();
    void paintBox(DrawSurface& g);
    void paintArrows(DrawSurface& g, int y);
};
