#pragma once

#include <array>

#include "gfx/image_ptr.h"

class ClientInstance;

/// Left cap, middle tile, right cap.
using BarPieces = std::array<ImagePtr, 3>;

/// The pictures of the world screen and of what lies over it: many painters share them.
class HudImages {
public:
    explicit HudImages(ClientInstance& instance) : client(instance) {}

    void load();

    ClientInstance& client;
    ImageRegionPtr battleBarStrip;
    ImageRegionPtr battleCentreStrip;
    ImagePtr versusImage;
    ImagePtr lifeImage;  ///< plain icon above, marked one below
    ImagePtr imgHp;
    ImagePtr battleFrameImage;
    ImagePtr imgBtnl;
    ImagePtr imgBtnlf;
    ImagePtr imgBtnl2;
    ImagePtr imgBtnlf2;
    ImagePtr imgPanel;
    ImagePtr imgPanel2;
    ImagePtr hpImage;
    ImagePtr imgSpBar;
    ImagePtr hpLostImage;
    ImagePtr imgMpLost;
    ImagePtr imgMpBar;
    ImagePtr imgSkillSlot;
    ImagePtr imgSkillSlotActive;
    ImagePtr imgMenu;
    ImagePtr imgFocus;
    ImagePtr imgMarkRed;
    ImagePtr imgMarkYellow;
    ImagePtr imgMarkGrey;
    ImagePtr imgMarkBlue;
    ImagePtr imgArrow;
    ImagePtr imgArrow2;
    ImagePtr chatButtonImage;
    ImagePtr chatButtonDownImage;
    ImagePtr imgFocusPressed;
    ImagePtr imgBean0;
    ImagePtr imgBean1;
    ImagePtr imgBean2;
    ImagePtr imgBean3;
    ImagePtr imgAnalog1;
    ImagePtr imgAnalog2;
    ImagePtr imgFire0;
    ImagePtr imgFire1;
    ImagePtr imgNut;
    ImagePtr imgNutFocused;
    ImagePtr taskArrowImage;  ///< points right
    ImagePtr darkSkyImage;
    ImagePtr imgStat;
    BarPieces imgBarFill;
    BarPieces imgBarBack;
    ImagePtr clientBackground;

    // hand, money, stars of items
    ImagePtr handCursorImage;
    ImagePtr goldImage;
    ImagePtr goldBarImage;
    ImagePtr gemImage;
    ImagePtr lockedGemImage;
    ImagePtr ticketImage;
    ImagePtr starImage;
    ImagePtr emptyStarImage;
    ImagePtr star8Image;
};
