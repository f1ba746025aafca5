#pragma once

/// An item that the automation uses again whenever its effect has run out.
struct ItemAuto {
    int iconId = 0;
    int id = 0;  ///< item template id

    friend bool operator==(const ItemAuto&, const ItemAuto&) = default;
};
