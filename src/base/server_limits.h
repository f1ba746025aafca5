#pragma once

#include <cstddef>
#include <cstdint>

/// What a server may fill of the player's machine. It gets no more, whatever it sends: the rest is left out,
/// and the game goes on.
namespace serverLimits {

// Memory. All together it stays below 1.2 GB, on the graphics card or beside it.
inline constexpr std::size_t waitingBytes = 32'000'000;  ///< not handled: then it has to wait; or not sent
inline constexpr std::size_t picturePages = 32;  ///< for small ones, 16 MB each; the practice world takes 2
inline constexpr std::int64_t largePicturePixels = 128 << 20;  ///< of all that share no page; 4 bytes each

// The disk. A whole set of game data takes some 200 MB.
inline constexpr std::int64_t keptBytes = 1'000'000'000;  ///< in one run; a start thins out what is over half
inline constexpr std::int64_t megabytesLeftFree = 100;    ///< the player's own files need room, too

// A map. Each step and each frame goes through all of these.
inline constexpr std::size_t ofAKindOnMap = 1000;  ///< people, things, effects ...
inline constexpr int mapEffects = 200;             ///< each may be a whole rain

// What is still to be read. Each text may have 32,000 letters.
inline constexpr std::size_t runningTexts = 100;  ///< of a kind
inline constexpr std::size_t listedTexts = 1000;  ///< notices, members of a clan

/// False when the list is full.
template <class List, class Thing>
bool add(List& list, const Thing& one, std::size_t most = ofAKindOnMap) {
    if (list.size() >= most) return false;
    list.push_back(one);
    return true;
}

}  // namespace serverLimits
