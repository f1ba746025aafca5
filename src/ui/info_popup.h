#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "gfx/image_ptr.h"
#include "ui/command_ptr.h"
#include "ui/listeners.h"
#include "world/drawable_effect.h"

class ClientInstance;
class DragScroller;
class DrawSurface;

/// Framed text over the game: an NPC's talk page by page, a one-page text, or an item's data in a panel.
class InfoPopup : public DrawableEffect, public ActionListener {
public:
    explicit InfoPopup(ClientInstance& instance) : client(instance) {}

    bool isInfoPopup() const override { return true; }

    // info_popup.cpp: life, input, actions
    void update() override;
    void handleInput();
    void scrollBy(int steps);
    void perform(int actionId, const CommandParam& param) override;

    // info_popup_paint.cpp: box, lines, stars, soft keys
    void paint(DrawSurface& g) override;
    void paintInPanel(DrawSurface& g, int scroll);
    void paintCommands(DrawSurface& g);

    ClientInstance& client;
    int width = 100;
    int lifetime = 0;      ///< updates left
    int textTopInset = 0;  ///< slides down to 1
    std::vector<std::string> lines;
    int x = 0;
    int y = 0;
    int height = 0;
    int scrollLimit = 0;
    NpcPtr npc;
    int pageIndex = 0;
    std::vector<std::string> pages;
    CommandPtr nextCommand;  ///< turns the page, or closes
    CommandPtr leftCommand;
    CommandPtr rightCommand;
    int starsFilled = 0;
    int starsTotal = 0;
    int countdownValue = 0;  ///< 0: read from the text on the next paint
    int topRowStars = 0;
    int bottomRowStars = 0;
    int bottomRowFilled = 0;
    ImagePtr starPicture;
    int bottomInset = 0;
    int icon = 0;  ///< small-image id, 0 none
    bool scrollable = false;
    int dragDelta = 0;
    int lastDragY = 0;  ///< 0: no drag under way
};
using InfoPopupPtr = std::shared_ptr<InfoPopup>;

/// The popups of an instance: which talk is open, which waits, and how new ones are made.
class InfoPopups {
public:
    explicit InfoPopups(ClientInstance& instance) : client(instance) {}

    static constexpr int starThreshold = 7;  ///< stars from this index on use the third star picture

    // info_popup.cpp: life, input, actions
    void showForNpc(const std::string& text, const NpcPtr& npc);  ///< waits for an open talk to end
    void showPagedText(const std::string& text, int lifetime, const NpcPtr& npc);
    void showNpcText(const std::string& text, int lifetime, const NpcPtr& npc);
    InfoPopupPtr create(const std::string& text, int lifetime, const NpcPtr& npc);
    InfoPopupPtr createWithIcon(const std::string& text, int lifetime, const NpcPtr& npc, int icon);

    ClientInstance& client;
    InfoPopupPtr currentPopup;  ///< the paged talk
    InfoPopupPtr npcTextPopup;
    std::string pendingText;
    NpcPtr pendingNpc;
    std::shared_ptr<DragScroller> npcScroller;  ///< scrolls the NPC text popup
    bool taskNpcShown = false;                  ///< the last popup belongs to the NPC with character id 5
    int inputLock = 0;                          ///< updates during which the page is not turned
    int scrollOffset = 0;                       ///< of all scrollable popups
    std::int64_t countdownStepTime = 0;
    std::int64_t countdownSeenTime = 0;
};
