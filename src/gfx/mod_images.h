#pragma once

#include <vector>

#include "gfx/image_ptr.h"

class ClientInstance;

/// A button's picture and the one shown while a pointer is held on it.
struct ButtonImages {
    ImagePtr normal;
    ImagePtr pressed;
};

/// The pictures of the automation layer.
class ModImages {
public:
    explicit ModImages(ClientInstance& instance) : client(instance) {}

    void loadModImages();
    int buttonSize() const;  ///< width of the capsule button; the fixed buttons are laid out by it

    ClientInstance& client;
    std::vector<ImagePtr> logos;
    int logoWidth = 0;
    int logoHeight = 0;
    ImagePtr currentLogo;
    ButtonImages capsule;
    ButtonImages earring;
    ButtonImages zone;
    ButtonImages nextMap;
    ButtonImages previousMap;
    ButtonImages middleMap;
    ButtonImages modFunction;
    ButtonImages addOn;
    ButtonImages musicBack;
    ButtonImages musicNext;
    ButtonImages musicPlay;
};
