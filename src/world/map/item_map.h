#pragma once

#include <memory>
#include <vector>

#include "world/data/item.h"
#include "world/entities.h"
#include "world/focusable.h"

class ClientInstance;
class DrawSurface;

/// An item on the ground, falling there or flying into whoever picked it up.
class ItemMap : public Focusable, public std::enable_shared_from_this<ItemMap> {
public:
    explicit ItemMap(ClientInstance& instance) : client(instance) {}
    static ItemMapPtr lying(ClientInstance& client, int ownerId, int itemId, int templateId, int x, int y,
                            int auraRadius);
    static ItemMapPtr dropped(ClientInstance& client, int itemId, int templateId, int fromX, int fromY,
                              int toX, int toY);

    ClientInstance& client;

    int itemId = 0;
    int ownerId = 0;
    ItemTemplatePtr itemTemplate;  ///< none for an unknown id: neither painted nor focused
    int x = 0, y = 0;
    int targetX = 0, targetY = 0;
    int vx = 0, vy = 0;
    int state = 0;        ///< 0 new drop, below it pops up, 1 lies, 2 flies to a picker
    int pickUpTries = 0;  ///< counted by the automation

    struct Aura {
        int radius = 0, centerX = 0, centerY = 0;
        int index = 0, tick = 0;  ///< place of the orbiting picture
        struct Point {
            int x, y;
        };
        std::vector<Point> ring;  ///< empty with low graphics
    };
    static constexpr int auraPointCount = 120, auraAngleStep = 3;
    Aura aura;

    int getX() const override { return x; }
    int getY() const override { return y; }
    int getWidth() const override { return 20; }
    int getHeight() const override { return 20; }
    void stopMoving() override {}
    bool isDead() const override { return false; }

    bool isAura() const { return itemTemplate && itemTemplate->type == 22; }
    void flyTo(int tx, int ty);
    bool isTaken() const;  ///< on its way to who has picked it up
    void leaveMap();       ///< and nobody has it in focus any more
    void update();
    void paint(DrawSurface& g);
    void paintAura(DrawSurface& g);

private:
    void buildAura(int radius);
    void updateAura();
};
