#pragma once

#include <memory>
#include <string>

class ActionListener;
class ClientInstance;
class DrawSurface;
struct ButtonImages;

/// A touch button of the automation layer.
class ModButton {
public:
    ModButton(ClientInstance& instance, const ButtonImages& pictures, const std::string& text,
              ActionListener* actions, int action, int centreX, int centreY, int icon = 0);

    void paint(DrawSurface& g);
    bool hitTest();  ///< true when a tap was completed on the button
    void activate();

    ClientInstance& client;
    std::string caption;
    ActionListener* listener;
    int actionId;                ///< below 1 it does nothing
    const ButtonImages& images;  ///< they are unpacked soon after the start
    int x;
    int y;
    bool pressed = false;
    int iconId;      ///< small picture over the button, 0 or less none
    int itemId = 0;  ///< what an item button uses; its action gets it
};

using ModButtonPtr = std::shared_ptr<ModButton>;
