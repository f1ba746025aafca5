#pragma once

#include <vector>

enum class CombineResult { none = -1, success = 0, failure = 1 };

/// The animation that tells how a combination ended: icons circle around a point, usually an NPC.
struct CombineEffect {
    struct IconPlace {
        int x = 0;
        int y = 0;
    };

    CombineResult state = CombineResult::none;  ///< other than none while it runs
    int kind = 0;                               ///< 0 to 4: icons and motion
    int npcTemplateId = 0;
    int centreX = 0;
    int centreY = 0;

    int radius = 90;
    int angle = 0;  ///< degrees, 0 to 359, of the icon placed last
    int baseAngle = 0;
    int angleStep = 0;
    int iconCount = 0;
    int speed = 1;  ///< degrees a step
    int loops = 0;

    int delay = 10;     ///< steps before anything moves
    int wait = 30;      ///< steps before the radius changes
    int endCount = 10;  ///< steps of the ending
    bool shrinking = true;
    bool ending = true;
    bool showInputs = true;

    int iconA = 0;
    int iconB = 0;
    int resultIcon = -1;
    std::vector<int> icons;  ///< kind 4: one for each item
    std::vector<IconPlace> places;
};
