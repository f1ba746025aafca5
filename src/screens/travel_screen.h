#pragma once

#include <array>
#include <cstdint>

#include "gfx/image_ptr.h"
#include "ui/listeners.h"
#include "ui/screen.h"

/// The timed trip between two maps: a vehicle crosses streaking stars until the server sends the next map.
/// Until then it is in the world's place, also below what lies over that: the player arrives, whatever he
/// looks at.
class TravelScreen : public Screen, public ActionListener {
public:
    struct Star {
        int x = 0;
        int y = 0;
    };

    explicit TravelScreen(ClientInstance& instance) : Screen(instance) {}

    void open(int seconds, int tripKind);  ///< he sets off
    void end();                            ///< he is there, or isn't let in
    bool isUnderway() const { return stage != Stage::none; }
    bool isInGame() const override { return true; }
    void update() override;
    void paint(DrawSurface& g) override;
    void perform(int actionId, const CommandParam& param) override;

    int kind = 0;       ///< 0 flight, 1 underwater
    int starSpeed = 5;  ///< the far stars move half as fast
    bool starsPlaced = false;
    std::array<Star, 20> farStars;
    std::array<Star, 20> nearStars;
    int shipX = 0;
    int progress = 0;
    int elapsedSeconds = 0;
    int totalSeconds = 0;  ///< until a ship is in the middle; a submarine has a pace of its own
    std::int64_t lastSecondTime = 0;
    std::int64_t now = 0;
    bool speedUp = false;
    ImagePtr shipImage;
    ImagePtr submarineImage;

private:
    enum class Stage { none, flight, arrival };  ///< on arrival the server has been asked for the next map

    void scatterStars();
    void moveStars();
    void countSeconds();

    Stage stage = Stage::none;
};
