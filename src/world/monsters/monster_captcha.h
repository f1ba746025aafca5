#pragma once

#include <string>
#include <vector>

#include "gfx/image_ptr.h"
#include "world/entities.h"

class ClientInstance;
class DrawSurface;

/// The server's test that a person plays, and the small creature that floats beside the player and carries
/// the captcha. Positions are relative to the camera.
class MonsterCaptcha {
public:
    explicit MonsterCaptcha(ClientInstance& instance) : client(instance) {}

    ClientInstance& client;

    // what the server asks
    MonsterPtr monster;  ///< stands for the open captcha; none when nothing is asked
    ImagePtr image;
    std::string keys;
    std::vector<int> keyState;  ///< -1 idle, 1 under the pointer
    std::string text;           ///< the last five characters typed
    int keyPitch = 0;

    // the creature
    ImagePtr markImage;
    int targetX = 0, targetY = 0;
    int markX = 0, markY = 0;
    int fracX = 0, fracY = 0;  ///< sixteenths carried between steps
    int markDir = 0;
    int animTick = 0, animFrame = 0;
    bool jumpMode = false;  ///< goes to the character itself for five steps
    int jumpCount = 0;

    void loadCaptchaImage();
    void close();
    void updateCaptchaMark();
    void paintCaptchaMark(DrawSurface& g) const;

private:
    void stepCaptchaMark();
    void chooseTarget(const Character& player, int playerX, int playerY);
};
