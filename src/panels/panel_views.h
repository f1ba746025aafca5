#pragma once

#include <optional>
#include <string>

class DrawSurface;
class GamePanel;

/// What a panel does with the tab that is open. Every kind has its rows in the table of panel_views.cpp; what
/// is none there does not happen.
struct PanelView {
    using Step = void (*)(GamePanel& panel);
    using Painter = void (*)(GamePanel& panel, DrawSurface& g);
    using Picture = int (*)(GamePanel& panel);

    Step layout = nullptr;      ///< rows and scroll limit, when the user opens the tab
    Painter paint = nullptr;    ///< the content below the title
    Step input = nullptr;       ///< keys and pointer of the content
    Step select = nullptr;      ///< the selected row acts
    Painter header = nullptr;   ///< the texts at the top
    Picture picture = nullptr;  ///< small image beside them, -1 none
};

const PanelView& panelView(const GamePanel& panel);

/// The title of a kind that shows one in place of its tabs; none when it shows the tabs.
std::optional<std::string> panelTitle(const GamePanel& panel);
