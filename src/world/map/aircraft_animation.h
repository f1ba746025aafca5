#pragma once

#include <array>
#include <memory>
#include <vector>

#include "base/server_limits.h"
#include "gfx/image_ptr.h"
#include "world/entities.h"

class ClientInstance;
class DrawSurface;

/// How somebody gets into a map; any other value is the kind of vehicle that brings him.
namespace arrival {
inline constexpr int plain = 0;
inline constexpr int ownVehicle = 1;
inline constexpr int endsShield = 2;
}  // namespace arrival

enum class AircraftTrip { departure, arrival };

/// The vehicle that brings a character onto the map or fetches it.
class AircraftAnimation {
public:
    AircraftAnimation(ClientInstance& instance, int startX, int startY, int head, int passengerFacing,
                      AircraftTrip trip, bool localPlayer, int vehicleKind);

    void updateAircraft();
    void paintAircraftGroundMark(DrawSurface& g);
    void paintAircraft(DrawSurface& g);
    CharacterPtr passenger() const;  ///< none when it has left the map
    bool isLargeShip() const { return kind > 2; }

    ClientInstance& client;
    int x;
    int y = 5;     ///< the vehicle's bottom
    int headPart;  ///< the passenger's head, shown in the window
    AircraftTrip mode;
    bool carriesLocalPlayer;
    int landY = 0;
    int passengerId = 0;  ///< set by the creator when the passenger is another character
    int facing;
    int kind;  ///< 0 to 2 the personal vehicles, above the large ship
    bool descending = true;
    bool departing = false;
    bool moving = false;
    bool showPassenger = false;
    bool engineSound = false;
    int timer = 0;
    int fallSpeed = 1;
    int topWait = 0;
    bool landed = false;
    bool touchdownDone = false;

private:
    void findLandingPlace(int startY);
    void blowExhaust();
    void raiseDust();
    void descend();
    void sink();
    void carryPassenger();
    void followWithCamera();
    void stand();
    void touchDown();
    void depart();
    void takePassengerIn();
    void leave();
    void paintPassenger(DrawSurface& g) const;
};

using AircraftPtr = std::shared_ptr<AircraftAnimation>;

/// The running vehicle animations and their pictures.
class AircraftList {
public:
    explicit AircraftList(ClientInstance& instance) : client(instance) {}

    void bring(Character& who, int arrivalKind);  ///< a vehicle only who comes out of the sky
    void fetch(Character& who, int vehicle);
    bool addAircraft(const AircraftPtr& animation) {  ///< false when there are too many
        return serverLimits::add(aircraftList, animation);
    }
    void remove(const AircraftAnimation* animation);
    void loadImages(int kind);

    ClientInstance& client;
    std::vector<AircraftPtr> aircraftList;
    std::array<ImagePtr, 5> images;  ///< kinds 0 to 2, large ship closed and open
    ImagePtr holeImage;

private:
    bool start(const Character& who, AircraftTrip trip, int vehicle);
};
