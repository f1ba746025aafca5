#pragma once

#include <array>
#include <string>
#include <vector>

/// What a panel shows. The numbers are those of the stored and sent values; 5 and 6 show nothing.
enum class PanelKind {
    main = 0,
    shop = 1,
    chest = 2,
    zones = 3,
    worldMap = 4,
    bag = 7,
    messages = 8,
    achievements = 9,
    playerCommands = 10,
    friends = 11,
    combine = 12,
    trade = 13,
    pickList = 14,
    ranking = 15,
    enemies = 16,
    ownConsignment = 17,
    flags = 18,
    settings = 19,
    accountList = 20,
    pet = 21,
    autoFunctions = 22,
    notices = 23,
    noticeText = 24,
    optionList = 25,
    modToggles = 26,
    textLines = 27,
    pet2 = 28,
};
inline constexpr int panelKindCount = 29;

enum class PanelPlacement { left, right };

using TabTitle = std::array<std::string, 2>;  ///< two lines; one line when the second is empty
using TabTitles = std::vector<TabTitle>;
