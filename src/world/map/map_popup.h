#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/command_ptr.h"

class ClientInstance;
class DrawSurface;
struct TaskRecord;

/// Translucent label at a place in the world: a map exit's name, an NPC's button. A tapped one lights up for
/// ten updates, then performs its command.
class MapPopup {
public:
    explicit MapPopup(ClientInstance& instance) : client(instance) {}
    MapPopup(ClientInstance& instance, const std::string& text, int anchorX, int anchorY);

    void setLines(const std::vector<std::string>& newLines, int anchorX, int anchorY);
    void place(int anchorX, int anchorY);
    void update();
    void paint(DrawSurface& g);
    void setPressCountdown(int updates) { pressCountdown = updates; }

    ClientInstance& client;
    int textWidth = 100;
    std::vector<std::string> lines;
    int x = 0;  ///< world pixels
    int y = 0;
    int boxWidth = 0;
    int boxHeight = 0;
    bool autoReveal = false;  ///< turns visible after 50 updates
    int revealCounter = 0;
    int pressCountdown = 0;
    CommandPtr command;
    bool visible = true;
    bool outOfView = false;

private:
    bool isOutOfView(const TaskRecord* task) const;
};
using MapPopupPtr = std::shared_ptr<MapPopup>;

/// All labels of the map.
class MapPopups {
public:
    explicit MapPopups(ClientInstance& instance) : client(instance) {}

    void add(const MapPopupPtr& popup) { popups.push_back(popup); }
    void addText(int anchorX, int anchorY, const std::string& text);
    void clear() { popups.clear(); }
    void updateAll();
    void paintAll(DrawSurface& g);

    ClientInstance& client;
    std::vector<MapPopupPtr> popups;
};
