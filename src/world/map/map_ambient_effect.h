#pragma once

#include <array>
#include <memory>
#include <vector>

#include "gfx/image_ptr.h"

class ClientInstance;
class DrawSurface;
struct AmbientBehaviour;

/// The numbers come from the server; one outside the table makes an effect that does nothing.
enum class AmbientType {
    rain = 0,
    leaves = 1,
    leaves2 = 2,
    lightning = 3,
    stars = 4,
    leaves3 = 5,
    leaves4 = 6,
    leaves5 = 7,
    ship = 8,
    dots = 9,
    waterShimmer = 10,
    snow = 11,
    rainNoLanding = 12,
    inert = 13,
    fogDrift = 14,
    imageFlakes = 15,
};

/// One weather or ambient effect of the map.
class MapAmbientEffect {
public:
    static constexpr int flakePicture = 11120;  ///< a small image

    struct Item {
        int x = 0;
        int y = 0;
        int dx = 0;
        int dy = 0;
        int frame = 0;
        int timer = 0;
        bool landed = false;
        int depth = 0;  ///< rain: 1 far, 2 near
        int phase = 0;  ///< stars: index into the twinkle sequence
    };
    struct Ship {
        int x = 0;
        int y = 0;
        int direction = 0;  ///< 1 moves right, 2 moves left
        int transform = 0;
        int speed = 0;
        int period = 0;
        bool moving = false;
        int flameFrame = 0;
        int flameTimer = 0;
    };

    // map_ambient_effect_create.cpp: pictures and start of each item
    MapAmbientEffect(ClientInstance& instance, AmbientType ambientType);
    void createRain();
    void createLeaves();
    void createLightning();
    void createStars();
    void createShip();
    void createDots();
    void createShimmer();
    void resetShip();

    // map_ambient_effect_update.cpp: one step of each type
    void update();
    void updateRain();
    void updateLeaves();
    void updateStars();
    void updateShip();
    void updateDots();
    void updateShimmer();
    void driftFog();

    // map_ambient_effect_paint.cpp: the layers that the world and the backdrop paint
    void paintBack(DrawSurface& g);
    void paintMiddle(DrawSurface& g);
    void paintFront(DrawSurface& g);
    void paintLayerA(DrawSurface& g);
    void paintLayerB(DrawSurface& g);

    ClientInstance& client;
    AmbientType type;
    std::vector<Item> items;
    Ship ship;
    int baseY = 0;   ///< shimmer: the water line
    int colour = 0;  ///< shimmer: 0xRRGGBB

private:
    enum class Leaves { near, far };

    const AmbientBehaviour& behaviour() const;
    bool isLeafLike() const;

    // map_ambient_effect_create.cpp
    void restartDrop(Item& drop, int highest, int lowest);  ///< somewhere in a band from the view's top on
    void restartLeaf(Item& leaf);

    // map_ambient_effect_update.cpp
    void pushByVehicles(Item& leaf) const;

    // map_ambient_effect_paint.cpp
    bool isOnScreen(const Item& item) const;
    bool isInWater(int x, int y) const;
    void paintDrops(DrawSurface& g, int depth);
    void paintLeaves(DrawSurface& g, Leaves which);
};

/// What the start and a step of each type do, by its number.
struct AmbientBehaviour {
    void (MapAmbientEffect::*create)() = nullptr;
    void (MapAmbientEffect::*update)() = nullptr;
};
inline constexpr AmbientBehaviour ambientBehaviours[] = {
    {&MapAmbientEffect::createRain, &MapAmbientEffect::updateRain},
    {&MapAmbientEffect::createLeaves, &MapAmbientEffect::updateLeaves},
    {&MapAmbientEffect::createLeaves, &MapAmbientEffect::updateLeaves},
    {&MapAmbientEffect::createLightning},
    {&MapAmbientEffect::createStars, &MapAmbientEffect::updateStars},
    {&MapAmbientEffect::createLeaves, &MapAmbientEffect::updateLeaves},
    {&MapAmbientEffect::createLeaves, &MapAmbientEffect::updateLeaves},
    {&MapAmbientEffect::createLeaves, &MapAmbientEffect::updateLeaves},
    {&MapAmbientEffect::createShip, &MapAmbientEffect::updateShip},
    {&MapAmbientEffect::createDots, &MapAmbientEffect::updateDots},
    {&MapAmbientEffect::createShimmer, &MapAmbientEffect::updateShimmer},
    {&MapAmbientEffect::createLeaves, &MapAmbientEffect::updateLeaves},
    {&MapAmbientEffect::createRain, &MapAmbientEffect::updateRain},
    {},
    {nullptr, &MapAmbientEffect::driftFog},
    {&MapAmbientEffect::createLeaves, &MapAmbientEffect::updateLeaves},
};

inline constexpr std::array<int, 6> starTwinkle = {0, 1, 2, 1, 0, 0};

/// The ambient effects of the map and what they share.
class MapAmbience {
public:
    struct Pictures {
        ImagePtr splash;
        ImagePtr nearDrop;
        ImagePtr farDrop;
        ImagePtr stars;
        ImagePtr ship;
        ImagePtr exhaust;
        ImagePtr dot1;
        ImagePtr dot2;
        ImagePtr water1;
        ImagePtr water2;
    };

    explicit MapAmbience(ClientInstance& instance) : client(instance) {}

    // map_ambience.cpp: the list and the fog band
    void addAmbient(int type);
    void addAmbientAt(int colour, int baseY);
    void resetAmbientFlag();  ///< lets the next water tile add a fresh shimmer
    bool hasRain() const;
    bool holds(AmbientType type) const;
    void updateAmbient();
    void paintAmbientBack(DrawSurface& g);
    void paintAmbientMiddle(DrawSurface& g);
    void paintAmbientFront(DrawSurface& g);
    void paintAmbientLayerA(DrawSurface& g);
    void paintAmbientLayerB(DrawSurface& g);
    void paintFogBand(DrawSurface& g);
    void setUpFog();
    void driftFog();

    ClientInstance& client;
    std::vector<std::shared_ptr<MapAmbientEffect>> ambientList;
    Pictures pictures;
    ImagePtr leafPicture;  ///< one slot for all leaf-like effects
    int leafFrameHeight = 16;
    std::vector<int> speedTable;  ///< shared by dots and shimmer
    int shimmerPictureId = 0;     ///< 0 none
    ImagePtr shimmerPicture;
    bool fogOn = false;
    ImagePtr fogPicture;
    int fogOffset = 0;
    int fogY = 0;
    static constexpr int fogPeriod = 287;

private:
    bool mayShowFog() const;
};
