#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "ui/command_ptr.h"
#include "ui/drag_scroller.h"
#include "ui/listeners.h"
#include "ui/popup_markup.h"
#include "world/entities.h"

class ClientInstance;
class DrawSurface;

/// Framed text over the game: an NPC's talk page by page, a one-page text, or an item's data in a panel.
class InfoPopup : public ActionListener, public std::enable_shared_from_this<InfoPopup> {
public:
    static constexpr int lineHeight = 12;

    explicit InfoPopup(ClientInstance& instance) : client(instance), scroller(instance) {}

    // info_popup.cpp: life, input, actions
    void update();
    void handleInput();
    /// Once a step, also while the pointer is elsewhere: it eases back and glides on.
    void scrollByPointer();
    void scrollBy(int lineCount);
    void fitHeight(int maxHeight);  ///< to the lines; what does not fit is reached by scrolling
    /// The same as `InfoPopups::perform`, so that a popup can be named as the receiver of its own commands.
    void perform(int actionId, const CommandParam& param) override;

    // info_popup_paint.cpp: box, lines, stars, soft keys
    void paint(DrawSurface& g);
    void paintInPanel(DrawSurface& g, int scroll);
    void paintCommands(DrawSurface& g);

    ClientInstance& client;
    int width = 100;
    int lifetime = 0;  ///< updates left
    int textTopInset = 0;
    std::vector<std::string> lines;
    int x = 0;
    int y = 0;
    int height = 0;
    NpcPtr npc;
    int pageIndex = 0;
    std::vector<std::string> pages;
    CommandPtr nextCommand;  ///< turns the page, or closes
    CommandPtr leftCommand;
    CommandPtr rightCommand;
    int starsFilled = 0;
    int starsTotal = 0;
    int bottomInset = 0;
    int icon = 0;  ///< small-image id, 0 none
    bool scrollable = false;
    int scrollLimit = 0;
    DragScroller scroller;

    void place();

private:
    void scrollByKeys();
    void paintLines(DrawSurface& g, const MarkupFonts& fonts, int separatorColour, int separatorWidth);
    void paintStars(DrawSurface& g);
    void paintStarRow(DrawSurface& g, int first, int count, int rowY);
    int countdown(int seconds);

    int countdownValue = 0;  ///< 0: to be read from the text
    std::int64_t countdownTime = 0;
};
using InfoPopupPtr = std::shared_ptr<InfoPopup>;

/// The popups of an instance: which are open, which talk waits, and how new ones are made.
class InfoPopups : public ActionListener {
public:
    static constexpr int openLinkAction = 1000;  ///< then closes as the next
    static constexpr int closeTextAction = 1001;
    static constexpr int nextPageAction = 8000;

    explicit InfoPopups(ClientInstance& instance) : client(instance) {}

    void showForNpc(const std::string& text, const NpcPtr& npc);  ///< waits for an open talk or menu to end
    void showPagedText(const std::string& text, int lifetime, const NpcPtr& npc);
    void showNpcText(const std::string& text, int lifetime, const NpcPtr& npc);
    void showQuestion(const std::string& text, const NpcPtr& npc, int icon = 0);  ///< of the open menu

    InfoPopupPtr front() const { return npcTextPopup ? npcTextPopup : currentPopup; }  ///< it takes the input
    InfoPopupPtr aboveMenu() const;  ///< an item's text or the question, while a menu is open
    bool isGuideTalking() const;

    void openWaiting();  ///< the talk that waited, when nothing is in its way any more
    void perform(int actionId, const CommandParam& param) override;
    void end(const InfoPopup& popup);  ///< its time is up
    void forget();                     ///< all of them
    bool scrollByWheel(int steps);     ///< true when an open popup took the wheel

    ClientInstance& client;
    InfoPopupPtr currentPopup;  ///< the paged talk
    InfoPopupPtr npcTextPopup;
    InfoPopupPtr question;  ///< goes with its menu; a talk or a notice lies over it
    std::string pendingText;
    NpcPtr pendingNpc;
    int inputLock = 0;  ///< updates during which the page is not turned

private:
    InfoPopupPtr make(const std::string& text, int lifetime, const NpcPtr& npc);
    void nextPage();
    void closeTalk();
    void closeNpcText();
    void restoreNotices();
};
