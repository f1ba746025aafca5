/*
 * Gives ambient effects their pictures and starting values. The constructor switches on the fog,
 * then calls the create function that the behaviour table has for the type, which scatters the
 * items, if it has any, at random. Positions come from the camera, screen and map as they are at
 * that moment, so those must be set up first. Pictures, leaf frame height and speed table belong
 * to MapAmbience and are shared between effects.
 */
#include <algorithm>
#include <iterator>
#include <string>

#include "base/math_util.h"
#include "gfx/game_display.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "world/map/backdrop.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_tiles.h"
#include "world/scene.h"

namespace {

/// A frame height of 0 leaves the one that the effect before had.
struct LeafKind {
    AmbientType type;
    const char* picture;
    int frameHeight;
};
constexpr LeafKind leafKinds[] = {
    {AmbientType::leaves, "lacay", 10},   {AmbientType::leaves2, "lacay2", 18},
    {AmbientType::leaves3, "lacay3", 14}, {AmbientType::leaves4, "lacay4", 14},
    {AmbientType::leaves5, "lacay5", 12}, {AmbientType::snow, "tuyet", 0},
};

void provideWeatherPicture(ClientInstance& client, ImagePtr& slot, const std::string& name) {
    if (!slot) slot = client.pictures->loadZoomImage("/bg/" + name + ".png");
}

}  // namespace

MapAmbientEffect::MapAmbientEffect(ClientInstance& instance, AmbientType ambientType)
    : client(instance), type(ambientType) {
    client.ambience->setUpFog();
    // Types such as inert have no create function, and a null member pointer mustn't be called.
    if (behaviour().create) (this->*behaviour().create)();
}

const AmbientBehaviour& MapAmbientEffect::behaviour() const {
    // Static, because a reference to it is returned. Numbers such as -1 or 16 end up here, as the
    // table has rows 0 to 15.
    static constexpr AmbientBehaviour none;
    const int number = static_cast<int>(type);
    return number >= 0 && number < std::ssize(ambientBehaviours) ? ambientBehaviours[number] : none;
}

// Compares the function rather than the type, so snow and image flakes count as well.
bool MapAmbientEffect::isLeafLike() const {
    return behaviour().create == &MapAmbientEffect::createLeaves;
}

void MapAmbientEffect::createLightning() {
    client.backdrop->flashEnabled = true;
}

void MapAmbientEffect::createRain() {
    MapAmbience::Pictures& pictures = client.ambience->pictures;
    provideWeatherPicture(client, pictures.splash, "mua");
    provideWeatherPicture(client, pictures.nearDrop, "mua1");
    provideWeatherPicture(client, pictures.farDrop, "mua2");
    items.resize(static_cast<std::size_t>(client.math->randomRange(15, 25)));
    for (Item& drop : items) {
        restartDrop(drop, -10, client.display->screenHeight + 100);
        drop.dx = -12;
        drop.dy = 12;
        drop.depth = client.math->randomRange(1, 3);
        drop.frame = 1;
    }
}

void MapAmbientEffect::restartDrop(Item& drop, int highest, int lowest) {
    const Camera& camera = client.scene->camera;
    // The band reaches 300 px past the right edge because drops head left, with a dx of -12, and
    // the right side would otherwise thin out.
    drop.x = camera.x + client.math->randomRange(-10, client.display->screenWidth + 300);
    drop.y = camera.y + client.math->randomRange(highest, lowest);
}

void MapAmbientEffect::createLeaves() {
    constexpr int flakeHeight = 16, flakeCount = 100;
    MapAmbience& ambience = *client.ambience;
    const bool isFlake = type == AmbientType::snow || type == AmbientType::imageFlakes;
    const auto kind = std::ranges::find(leafKinds, type, &LeafKind::type);
    // Image flakes have no row in leafKinds and use a small image instead. The other kinds replace
    // the one shared leaf picture, so the one created last sets it for all that use the slot.
    if (kind == std::end(leafKinds)) {
        client.smallImages->requestSmallImage(flakePicture);
        ambience.leafFrameHeight = flakeHeight;
    } else {
        ambience.leafPicture = client.pictures->loadZoomImage("/bg/" + std::string(kind->picture) + ".png");
        if (kind->frameHeight > 0) ambience.leafFrameHeight = kind->frameHeight;
    }
    MathUtil& math = *client.math;
    const int count = type == AmbientType::snow ? flakeCount : math.randomRange(15, 25);
    items.resize(static_cast<std::size_t>(count));
    for (Item& leaf : items) {
        leaf.x = math.randomRange(-10, client.map->mapWidthPx + 10);
        leaf.y = math.randomRange(0, client.map->mapHeightPx);
        // Flakes drift right, leaves either way; dy starts from 1 so that nothing hangs still in
        // the air.
        leaf.dx = isFlake ? math.randomRange(1, 3) : math.randomRange(-3, 3);
        leaf.dy = isFlake ? math.randomRange(1, 3) : math.randomRange(1, 4);
        if (isFlake) leaf.frame = math.randomRange(0, 2);
    }
}

// Puts the leaf back above the map's top and leaves its speed and frame as they are.
void MapAmbientEffect::restartLeaf(Item& leaf) {
    leaf.x = client.math->randomRange(-10, client.map->mapWidthPx + 50);
    leaf.y = client.math->randomRange(-50, 0);
}

void MapAmbientEffect::createStars() {
    provideWeatherPicture(client, client.ambience->pictures.stars, "sao");
    items.resize(static_cast<std::size_t>(client.math->randomRange(5, 10)));
    for (std::size_t i = 0; i < items.size(); ++i) {
        Item& star = items[i];
        star.x = client.math->randomRange(0, client.display->screenWidth);
        star.y = client.math->randomRange(0, 50);
        star.timer = client.math->randomRange(0, 10);
        // Stars 0 to 5 get 0, 3, 0, 1, 0, 3, so that neighbours don't twinkle in step. The values
        // must stay valid indices into starTwinkle.
        star.phase = i % 2 == 0 ? 0 : i % 3 == 0 ? 1 : 3;
    }
}

void MapAmbientEffect::createShip() {
    provideWeatherPicture(client, client.ambience->pictures.ship, "ship");
    provideWeatherPicture(client, client.ambience->pictures.exhaust, "fire1");
    ship.period = client.math->randomRange(100, 300);
    resetShip();
}

void MapAmbientEffect::resetShip() {
    constexpr int beyondEdge = 50;
    const int top = client.scene->camera.y;
    ship.direction = client.math->randomRange(1, 3);
    ship.moving = false;
    ship.speed = client.math->randomRange(3, 5);
    // With 320 px of height and the camera at 150 the range is 150 to 370. Below 100 px its end
    // would come before its start, which max() prevents.
    ship.y = client.math->randomRange(top, std::max(top, top + client.display->screenHeight - 100));
    const bool goesRight = ship.direction == 1;
    ship.x = goesRight ? -beyondEdge : client.map->mapWidthPx + beyondEdge;
    ship.transform = goesRight ? RegionTransform::none : RegionTransform::mirrored;
}

void MapAmbientEffect::createDots() {
    provideWeatherPicture(client, client.ambience->pictures.dot1, "cham-tron1");
    provideWeatherPicture(client, client.ambience->pictures.dot2, "cham-tron2");
    items.resize(20);
    std::vector<int>& speeds = client.ambience->speedTable;
    // Dots and shimmer share this table, so it is emptied first and then gets one speed for each
    // item, in item order.
    speeds.clear();
    for (Item& dot : items) {
        dot.x = client.math->randomRange(0, client.display->screenWidth);
        dot.y = client.math->randomRange(10, 80);
        dot.dx = speeds.emplace_back(client.math->randomRange(1, 3));
    }
}

void MapAmbientEffect::createShimmer() {
    MapAmbience::Pictures& pictures = client.ambience->pictures;
    const auto provide = [this](ImagePtr& slot, const char* path) {
        if (!slot) slot = client.pictures->loadScaledImage(path);
    };
    provide(pictures.water1, "/mainImage/myTexture2dwater1.png");
    provide(pictures.water2, "/mainImage/myTexture2dwater2.png");
    items.resize(30);
    std::vector<int>& speeds = client.ambience->speedTable;
    speeds.clear();
    for (std::size_t i = 0; i < items.size(); ++i) {
        const bool isFar = i < items.size() / 2;
        Item& item = items[i];
        item.x = client.scene->camera.x + client.math->randomRange(0, client.display->screenWidth);
        // Leaves out baseY, which addAmbientAt() sets after the constructor has run.
        item.y = isFar ? client.math->randomRange(0, 20) : client.math->randomRange(20, 60);
        // The first 15 items are far and slower: 7 / 2 - 2 gives them a dx of 1, while 10 / 2 - 2
        // gives the near ones 3.
        item.dx = speeds.emplace_back(isFar ? 7 : 10) / 2 - 2;
    }
}
