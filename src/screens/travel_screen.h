#pragma once

#include <array>
#include <cstdint>

#include "gfx/image_ptr.h"
#include "ui/listeners.h"
#include "ui/screen.h"

/// The timed trip between two maps: a vehicle crosses streaking stars until the server sends the next map.
class TravelScreen : public Screen, public ActionListener {
public:
    struct Star {
        int x = 0;
        int y = 0;
    };

    explicit TravelScreen(ClientInstance& instance) : Screen(instance) {}

    void open(int seconds, int tripKind);  ///< starts the second count and shows the screen
    void switchToMe() override;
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
    int totalSeconds = 0;
    std::int64_t lastSecondTime = 0;
    std::int64_t now = 0;
    bool speedUp = false;
    bool arrivalSent = false;
    ImagePtr shipImage;
    ImagePtr submarineImage;

private:
    void scatterStars();
    void moveStars();
    void countSeconds();
};
