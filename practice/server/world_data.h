#pragma once

#include <vector>

#include "base/byte_conv.h"

/// The practice world's tables as messages carry them and as the client stores them.
namespace practice {

/// Announced at login; every one above 0, where the client starts. Clients keep a table until its version
/// changes.
struct WorldVersions {
    int data = 3, map = 4, skill = 5, item = 7;
    int resources = 6;
};
constexpr WorldVersions worldVersions;

// The six blocks of the game data, each a record of the client.
Bytes dartData();
Bytes arrowData();
Bytes effectData();
Bytes imageData();
Bytes partData();
Bytes skillPoseData();
Bytes gameDataMessage();  ///< the version, then dart, arrow, effect, image, part and skill with their lengths

// Template records, from their version byte on.
Bytes mapTemplates();
Bytes skillTemplates();
Bytes itemTemplates(int part);               ///< 0 options, 1 and 2 the items, 100 animated parts
constexpr int itemParts[] = {0, 1, 100, 2};  ///< in the order in which the client wants them

Bytes tileTypeMessage();
Bytes sceneryMessage();
Bytes sceneryCheckMessage();  ///< none of its pictures is ever sent: what another server has stored doesn't
                              ///< count
Bytes pictureCheckMessage();  ///< as many zeros as there are small pictures: stored ones go unchecked

}  // namespace practice
