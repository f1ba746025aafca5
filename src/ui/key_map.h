#pragma once

#include <array>

class ClientInstance;
namespace platform {
enum class Key : int;
}

/// Codes of the keys as the screens know them: characters have their own, the others are negative.
namespace gameKey {
inline constexpr int up = -1;
inline constexpr int down = -2;
inline constexpr int left = -3;
inline constexpr int right = -4;
inline constexpr int fire = -5;
inline constexpr int leftSoft = -6;
inline constexpr int rightSoft = -7;
inline constexpr int clear = -8;
inline constexpr int f1 = -21;
inline constexpr int f2 = -22;
inline constexpr int f3 = -23;
inline constexpr int equals = -25;
inline constexpr int tab = -26;
inline constexpr int upAlt = -38;
inline constexpr int downAlt = -39;
}  // namespace gameKey

/// Places in the arrays of key states of the controls. The digits have 0 to 9.
namespace keyState {
inline constexpr int star = 10;
inline constexpr int hash = 11;
inline constexpr int leftSoft = 12;
inline constexpr int rightSoft = 13;
inline constexpr int clear = 14;
inline constexpr int ok = 15;
inline constexpr int tab = 16;
inline constexpr int q = 17;
inline constexpr int up = 21;
inline constexpr int down = 22;
inline constexpr int left = 23;
inline constexpr int right = 24;
inline constexpr int fire = 25;
inline constexpr int count = 30;
}  // namespace keyState

class KeyMap {
public:
    explicit KeyMap(ClientInstance& instance) : client(instance) {}

    static int map(platform::Key key);  ///< 0 for a key that the game does not know
    static int mapWithShift(platform::Key key);
    void applyDesktopKeys();

    ClientInstance& client;
    std::array<int, 21> softKeys = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20};
};
