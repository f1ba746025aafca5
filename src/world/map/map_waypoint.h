#pragma once

#include <memory>
#include <string>

#include "ui/command_ptr.h"
#include "ui/listeners.h"
#include "world/entities.h"

class ClientInstance;
class MapPopup;

/// An exit of the current map. Its label takes the player there.
class MapWaypoint : public ActionListener, public std::enable_shared_from_this<MapWaypoint> {
public:
    explicit MapWaypoint(ClientInstance& instance) : client(instance) {}

    /// Puts the exit and its label on the map; none when the map's rules hide it.
    static MapWaypointPtr add(ClientInstance& client, int x1, int y1, int x2, int y2, bool enterable,
                              bool altKind, const std::string& name);

    ClientInstance& client;
    int x1 = 0, y1 = 0, x2 = 0, y2 = 0;  ///< world pixels, ends included
    bool enterable = false;              ///< entered through its label
    bool altKind = false;                ///< asks for the map change with the second request
    std::shared_ptr<MapPopup> label;

    bool contains(int x, int y) const { return x >= x1 && x <= x2 && y >= y1 && y <= y2; }
    int floorAt(int x) const;  ///< its lower edge may lie in the ground, where one would walk on
    void perform(int actionId, const CommandParam& param) override;  ///< 1 walks there, 2 also enters

private:
    bool isHiddenHere() const;
    void createLabel(const std::string& name);
    void walkTo(int goalY, CommandPtr onArrival = nullptr);
};
