#pragma once

class ClientInstance;

/// The usable part of the screen in pixels, without the notch when the user asks for that.
class GuiScale {
public:
    explicit GuiScale(ClientInstance& instance) : client(instance) {}

    void initGuiScale();  ///< measures the screen; once, before the zoom is chosen
    float scaleX(float v) const { return v; }

    ClientInstance& client;
    float guiWidth = 0;
    float guiHeight = 0;
};

/// Chooses the zoom for the measured screen and tells its size in game units.
class GameDisplay {
public:
    explicit GameDisplay(ClientInstance& instance) : client(instance) {}

    void chooseZoom(int widthPixels, int heightPixels);
    int guiWidthInt() const;
    int guiHeightInt() const;
    int getWidth() const { return inGameUnits(guiWidthInt()); }
    int getHeight() const { return inGameUnits(guiHeightInt()); }
    void readLowGraphics();  ///< the secondary instance always paints little
    bool isLowGraphicsChosen() const;
    void chooseLowGraphics(bool on);  ///< the pictures in use stay; the next start takes the others

    ClientInstance& client;

    bool isPC = false;      ///< true from the client's making on, on every device
    bool isIPhone = false;  ///< a phone of any make

    // The screen in game units, since the start.
    int screenWidth = 0;
    int screenHeight = 0;
    int halfWidth = 0;
    int halfHeight = 0;
    bool isTouch = false;
    bool wideScreen = false;    ///< wider than 239
    bool narrowScreen = false;  ///< up to 319
    bool lowGraphics = false;   ///< the player's setting
    int panelWidth = 176;       ///< or the screen's width where that is smaller

private:
    int inGameUnits(int pixels) const;  ///< pixels that are left over count as whole units
};
