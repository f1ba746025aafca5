/*
 * Runs the trip between two maps as a small state machine. open() resets the trip and shows the
 * screen; update() then moves the vehicle by elapsed seconds, by a fixed pace or by the hurry
 * bonus. Once progress is 30 pixels past half the screen width, the server is asked for the map
 * and the stage turns to arrival. From then on each update looks whether the map is still owed,
 * and end() gives the place back to the world.
 */
#include "screens/travel_screen.h"

#include <algorithm>

#include "base/math_util.h"
#include "base/step_clock.h"
#include "base/whole_seconds.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "net/message_hold.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

namespace travelAction {
constexpr int ask = 1, pay = 2, refuse = 3;
}

constexpr int travelFlight = 0, travelUnderWater = 1;

struct TravelLook {
    int background, farStars, nearStars;
};
constexpr TravelLook flightLook{0x000000, 0xE1DEDE, 0xE3E3E3}, underWaterLook{0x2EA4FF, 0xA9FEFF, 0x72FDFF};

// Asked when the trip opens, to offer the hurry command, and again on pay, as the answer may have
// changed while the dialog stood open.
bool hasGem(ClientInstance& client) {
    return client.players->getMyCharacter()->getTotalStatPair() > 0;
}

}  // namespace

void TravelScreen::open(int seconds, int tripKind) {
    elapsedSeconds = 0;
    totalSeconds = seconds;
    lastSecondTime = now = client.now();
    kind = tripKind;
    client.players->nextMap.end();  // until he arrives the server owes him nothing
    client.menu->showing = false;   // the automatic travel has answered behind it
    // Stars and pictures are kept from one trip to the next, so this work is done on first use
    // only.
    if (!starsPlaced) scatterStars();
    if (!shipImage) shipImage = client.pictures->loadScaledImage("/mainImage/myTexture2dfutherShip.png");
    if (!submarineImage) submarineImage = client.pictures->loadScaledImage("/mainImage/taungam.png");
    stage = Stage::flight;
    speedUp = false;
    progress = 0;
    centre =
        kind == travelFlight && hasGem(client)
            ? std::make_shared<Command>(client, client.texts->text(textKey::hurry), this, travelAction::ask)
            : nullptr;
    switchToMe();
}

void TravelScreen::end() {
    stage = Stage::none;
    // If another screen lies over the trip it stays in front. The qualified call runs Screen's own
    // switchToMe(), passing by an override in the world screen.
    if (client.dialogs->currentScreen == this) client.world->Screen::switchToMe();
}

void TravelScreen::scatterStars() {
    starsPlaced = true;
    for (auto* stars : {&farStars, &nearStars})
        for (int i = 0; Star & star : *stars) {
            star.x = client.math->randomRange(0, client.display->screenWidth);
            // Rows are spread evenly and only x is random: on a screen 480 high the 20 stars lie
            // 24 pixels apart, from 0 to 456.
            star.y = i++ * (client.display->screenHeight / static_cast<int>(stars->size()));
        }
}

void TravelScreen::perform(int actionId, const CommandParam&) {
    const auto command = [this](int text, int action) {
        return std::make_shared<Command>(client, client.texts->text(text), this, action);
    };
    switch (actionId) {
        case travelAction::ask:
            client.dialogs->showTwoCommandDialog(client.texts->text(textKey::askToHurry),
                                                 command(textKey::yes, travelAction::pay),
                                                 command(textKey::no, travelAction::refuse));
            break;
        case travelAction::pay:
            if (!hasGem(client)) break;
            speedUp = true;
            client.dialogs->closeDialog();
            // Without the command the player can't ask to hurry a second time on this trip.
            centre = nullptr;
            break;
        case travelAction::refuse: client.dialogs->closeDialog(); break;
    }
}

void TravelScreen::update() {
    constexpr int beyondMiddle = 30;
    const int halfWidth = client.display->screenWidth / 2;
    if (kind != travelFlight)
        progress += 2;
    else if (!speedUp)
        progress = totalSeconds < 1 ? halfWidth + beyondMiddle : halfWidth * elapsedSeconds / totalSeconds;
    client.messageHold->release();
    // Covers about an eighth of the remaining way to the middle per step: with a half width of 160
    // it goes 0, 20, 37. Whole-number division stops it up to 7 pixels short.
    shipX = kind == travelUnderWater ? 0 : (shipX + (shipX + (shipX + halfWidth) / 2) / 2) / 2;
    moveStars();
    // Comes after progress is worked out, so a new second moves the ship one step later.
    countSeconds();
    // In a hurry the seconds no longer set a flight's progress; it grows by 3 a step from where it
    // stood.
    if (speedUp) progress += 3;
    // Progress stays beyond the mark, so the stage test is what keeps the request from being sent
    // again on each step.
    if (progress >= halfWidth + beyondMiddle && stage == Stage::flight) {
        stage = Stage::arrival;
        client.requests->transportNow();
        client.players->nextMap.await();
    }
    if (stage != Stage::arrival) return;
    client.players->waitForNextMap();
    // Who isn't let in has read why, and is where he set off.
    if (!client.players->nextMap.isOwed() && !client.dialogs->currentDialog) end();
}

void TravelScreen::moveStars() {
    constexpr int beyondEdge = -21, topSpeed = 25, topSpeedInHurry = 80;
    const auto move = [&](std::array<Star, 20>& stars, int way) {
        for (Star& star : stars) {
            star.x -= way;
            // The widest star is 18 pixels, so at -21 it is wholly off the left edge before it
            // returns on the right.
            if (star.x <= beyondEdge) star.x = client.display->screenWidth;
        }
    };
    move(farStars, starSpeed / 2);
    move(nearStars, starSpeed);
    // Speed rises on every third step only, by 1 up to 25, or in a hurry by 2 up to 80.
    if (client.stepClock->stepCounter % 3 == 0) starSpeed += speedUp ? 2 : 1;
    starSpeed = std::min(starSpeed, speedUp ? topSpeedInHurry : topSpeed);
}

void TravelScreen::countSeconds() {
    now = client.now();
    elapsedSeconds += takeSeconds(lastSecondTime, now);
}

void TravelScreen::paint(DrawSurface& g) {
    const TravelLook& look = kind == travelFlight ? flightLook : underWaterLook;
    const auto paintStars = [&](const std::array<Star, 20>& stars, int colour, int width, int height) {
        g.setColor(colour);
        for (const Star& star : stars) g.fillRect(star.x, star.y, width, height);
    };
    g.setColor(look.background);
    g.fillRect(0, 0, client.display->screenWidth, client.display->screenHeight);
    paintStars(farStars, look.farStars, 10, 2);
    // shipX eases in towards the middle and progress carries the vehicle on from there to the
    // right edge.
    const int x = shipX + progress, y = client.display->screenHeight / 2;
    if (kind == travelFlight)
        g.drawRegion(shipImage, 0, 0, 72, 95, RegionTransform::mirroredRot90, x, y, DrawAnchors::CENTER);
    else if (kind == travelUnderWater)
        g.drawRegion(submarineImage, 0, 0, 144, 79, RegionTransform::mirrored, x, y, DrawAnchors::CENTER);
    // Drawn after the vehicle, so the near stars pass in front of it and the far ones behind.
    paintStars(nearStars, look.nearStars, 18, 3);
    if (client.dialogs->currentScreen == this) Screen::paint(g);
}
