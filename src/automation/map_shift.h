#pragma once

class ClientInstance;

/// Puts the player at once to the left, middle or right exit of the map.
class MapShift {
public:
    enum class Side { left = 0, right = 1, middle = 2 };
    struct Stand {
        int x = 0;
        int y = 0;
        bool isSet() const { return x != 0 && y != 0; }
    };

    explicit MapShift(ClientInstance& instance) : client(instance) {}

    void shiftLeft() { shift(Side::left); }
    void shiftRight() { shift(Side::right); }
    void shiftMiddle() { shift(Side::middle); }
    void shift(Side side);
    void collectExitTargets();
    int groundYAt(int x) const;
    void shiftOnPlanetMaps(Side side);

    ClientInstance& client;
    Stand leftStand;
    Stand middleStand;
    Stand rightStand;
};
