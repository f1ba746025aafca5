/*
 * Turns a platform key into the number the screens work with: character keys pass through as they
 * are, the others are looked up in a table, and a key found in neither gives 0. On a PC it also
 * renumbers some places of the soft key table.
 */
#include "ui/key_map.h"

#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "platform/input.h"

namespace {

struct KeyRow {
    platform::Key key;
    int code;
};

constexpr KeyRow keysWithOwnCode[] = {
    {platform::Key::equals, gameKey::equals},
    {platform::Key::up, gameKey::up},
    {platform::Key::down, gameKey::down},
    {platform::Key::left, gameKey::left},
    {platform::Key::right, gameKey::right},
    {platform::Key::enter, gameKey::fire},
    {platform::Key::keypadEnter, gameKey::fire},
    {platform::Key::backspace, gameKey::clear},
    {platform::Key::tab, gameKey::tab},
    {platform::Key::f1, gameKey::f1},
    {platform::Key::f2, gameKey::f2},
    {platform::Key::f3, gameKey::f3},
};

// Both ranges rely on the letters and the digits each being numbered without gaps in
// platform::Key.
constexpr bool isCharacterKey(platform::Key key) {
    using platform::Key;
    return (key >= Key::a && key <= Key::z) || (key >= Key::digit0 && key <= Key::digit9) ||
           key == Key::space || key == Key::comma || key == Key::minus || key == Key::period ||
           key == Key::at;
}

}  // namespace

int KeyMap::map(platform::Key key) {
    if (isCharacterKey(key)) return static_cast<int>(key);
    for (const KeyRow& row : keysWithOwnCode)
        if (row.key == key) return row.code;
    return 0;
}

int KeyMap::mapWithShift(platform::Key key) {
    // These two come before map(), which would return them unshifted, as both are character keys.
    if (key == platform::Key::minus) return '_';
    if (key == platform::Key::digit2) return '@';
    return map(key);
}

void KeyMap::applyDesktopKeys() {
    if (!client.display->isPC) return;
    // Places 12 to 15 then hold 15 to 18; the others keep what they had.
    for (std::size_t key = 12; key <= 15; ++key) softKeys[key] = static_cast<int>(key) + 3;
}
