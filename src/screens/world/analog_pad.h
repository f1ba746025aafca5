#pragma once

class ClientInstance;
class DrawSurface;

/// The stick on phone screens. A press in its zone puts the base under the finger; dragging away holds the
/// direction keys.
class AnalogPad {
public:
    explicit AnalogPad(ClientInstance& instance) : client(instance) {}

    void layout();  ///< size class and touch zone from the canvas, once its size is known
    void updatePad();
    void releasePadKeys();
    bool isSteady(int limit) const;  ///< false during a quick diagonal swipe
    void paintPad(DrawSurface& g);
    bool claimsPointer() const;

    ClientInstance& client;
    int baseX = 0;
    int baseY = 0;
    int knobX = 0;
    int knobY = 0;
    int radius = 28;
    int offsetX = 0;
    int offsetY = 0;
    int angle = 0;  ///< degrees: 0 right, 90 down
    int zoneLeft = 0;
    int zoneTop = 0;
    int zoneRight = 0;
    int zoneBottom = 0;
    bool padActive = false;
    bool sizeSmall = false;
    bool sizeMedium = false;
    bool sizeLarge = false;

private:
    void rest();
    void moveKnob();
    void pressKeys();
    bool isInZone(int x, int y) const;
};
