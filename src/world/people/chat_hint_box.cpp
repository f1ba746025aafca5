/*
 * Keeps a queue of short lines and shows the first of them in a bubble or a speech plate around an
 * anchor point. addChatLine and addStyledLine build an entry, sayAtOnce or enqueue finds its
 * place, and showFirst makes the front of the queue the current line and lays it out. countTime
 * adds up how long that line has been shown, and dropFirst moves on to the next. A change to the
 * queue has to end in showFirst, because painting and timing read current and not the queue.
 */
#include "world/people/chat_hint_box.h"

#include <algorithm>
#include <utility>

#include "base/step_clock.h"
#include "base/system_util.h"
#include "base/text_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/moved_origin.h"
#include "gfx/painted_on.h"
#include "gfx/picture_files.h"
#include "gfx/region_transform.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/marquee.h"
#include "ui/panel_base.h"
#include "ui/popup_box.h"
#include "ui/popup_markup.h"
#include "ui/reading_time.h"
#include "ui/text_prompt.h"
#include "ui/world_base.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

namespace {

constexpr int chatLineHeight = 12;
constexpr int longestHintQueue = 11;
// Serves twice: an interrupted line with less than this left isn't shown again, and while several
// lines wait, the shown one gets at most this long.
constexpr int glanceMs = 900;
constexpr int speechMs = 8000, speechCountdown = 80;
constexpr int speechWidth = 120;
constexpr int replyAction = 1000;

/// Servers may send a colour first, as popups have it; what people say has one of its own.
std::string spokenText(const std::string& text) {
    // "|2|Hello" has its second bar at 2, a number stands between the bars, and "Hello" is left.
    // Without a second bar the text stays whole.
    const std::size_t end = text.starts_with("|") ? text.find('|', 1) : std::string::npos;
    const bool isColour = end != std::string::npos && parseInteger(text.substr(1, end - 1));
    return isColour ? text.substr(end + 1) : text;
}

}  // namespace

/// The line that it interrupts comes back for the rest of its time. What is said in the same step belongs
/// together.
void ChatHintBox::sayAtOnce(const ChatEntryPtr& entry) {
    entry->saidAtOnce = client.stepClock->stepCounter;
    if (current) {
        // What was shown so far is taken off the line's own time: 3000 ms with 1000 shown leaves
        // 2000 for later. With 2500 shown, 500 are left, less than a glance, and the line is
        // dropped. Erasing the front is right because current is the queue's first entry.
        current->showMs -= std::exchange(shownMs, 0);
        if (current->showMs < glanceMs) queue.erase(queue.begin());
    }
    // Lines said at once in an earlier step give way to the new one. Those of the same step stay,
    // and the new line goes in behind them but before the waiting ones.
    std::erase_if(queue, [&](const ChatEntryPtr& line) {
        return line->saidAtOnce && line->saidAtOnce != entry->saidAtOnce;
    });
    const auto waits = [](const ChatEntryPtr& line) { return !line->saidAtOnce; };
    queue.insert(std::ranges::find_if(queue, waits), entry);
    showFirst();
}

void ChatHintBox::enqueue(const ChatEntryPtr& entry) {
    if (static_cast<int>(queue.size()) >= longestHintQueue) dropOldest(1);
    queue.push_back(entry);
    showFirst();
}

void ChatHintBox::dropOldest(int count) {
    // count goes down at waiting lines alone, since && stops before it at the others. The shown
    // line can be among those dropped, hence the call of showFirst.
    std::erase_if(queue, [&](const ChatEntryPtr& line) { return !line->saidAtOnce && count-- > 0; });
    showFirst();
}

void ChatHintBox::addChatLine(const std::string& text, int kind, const CharacterPtr& speaker, bool isToAll) {
    const auto entry = std::make_shared<ChatEntry>(speaker ? spokenText(text) : text);
    entry->showMs = kind == chatLine::speech ? speechMs : readingMs(text);
    if (kind == chatLine::speech) entry->countdown = entry->countdownTotal = speechCountdown;
    if (speaker) {
        entry->speaker = speaker;
        entry->isToAll = isToAll;
        // The panel gets the message before the test below, so with viewChat off, speech to all
        // still reaches the panel though no bubble appears.
        client.dialogs->panel->addMessage(entry);
        if (isToAll && !client.dialogs->panel->viewChat) return;
    }
    kind == chatLine::atOnce ? sayAtOnce(entry) : enqueue(entry);
    if (speaker && client.display->isTouch) offerReply();
}

void ChatHintBox::offerReply() {
    // The button calls perform with replyAction. It doesn't hold the speaker: whoever speaks in
    // the line shown when it is pressed is answered.
    const auto reply =
        std::make_shared<Command>(client, client.texts->text(textKey::chat), this, replyAction);
    reply->setSmallType();
    client.noticeSecond->replyCommand = reply;
}

void ChatHintBox::addStyledLine(const std::string& text, int showMs, GameFont* font) {
    enqueue(std::make_shared<ChatEntry>(text, font, showMs));
}

void ChatHintBox::showFirst() {
    const ChatEntryPtr first = queue.empty() ? nullptr : queue.front();
    // While the front stays the same, lines added behind it don't restart its time. A new front
    // starts at 0 and counts from now, so that time from before it was shown isn't charged to it.
    if (std::exchange(current, first) == first) return;
    shownMs = 0;
    lastCounted = client.now();
    if (current) layoutCurrent();
}

void ChatHintBox::dropFirst() {
    queue.erase(queue.begin());
    showFirst();
}

/// A long text gets a wider box before it is higher than the screen.
void ChatHintBox::wrapPlainLine() {
    constexpr int mostLines = 12, wider = 50;
    const int widest = client.display->screenWidth - wider;
    // On a screen 240 wide, a width of 100 grows to 150 and then to 190, the widest allowed, until
    // the text fits in 12 lines. At the widest the loop ends however many lines there are.
    for (;; width = std::min(width + wider, widest)) {
        shownLines = wrapMarkup(*client.fonts, current->text, width - 10);
        if (std::ssize(shownLines) <= mostLines || width >= widest) return;
    }
}

void ChatHintBox::layoutCurrent() {
    const bool speech = current->speaker != nullptr;
    width = client.display->screenWidth == 128 ? 128 : 100;
    if (!speech) {
        wrapPlainLine();
    } else if (client.surface->zoom == 1) {
        shownLines = {current->text};
    } else {
        shownLines = client.fonts->font(18).splitToLines(current->text, speechWidth);
    }
    const int lineCount = static_cast<int>(shownLines.size());
    // More lines push the top up while the bottom stays put: two plain lines give boxY -47 and
    // height 37, so the box ends at -10, above the anchor. Speech is 5 higher and ends at -5.
    boxX = -(width / 2) - 1;
    boxY = -chatLineHeight * lineCount - 23;
    boxWidth = width + (speech ? 32 : 2);
    boxHeight = chatLineHeight * lineCount + (speech ? 18 : 13);
}

void ChatHintBox::updateChatHintBox() {
    if (!current || current->countdown != 0) return;
    if (countTime()) dropFirst();
}

bool ChatHintBox::canReply() const {
    return current && current->speaker &&
           current->speaker->charId != client.players->getMyCharacter()->charId;
}

/// Who still has much to say says it faster.
bool ChatHintBox::countTime() {
    constexpr std::size_t aFew = 2;
    constexpr std::int64_t longestStep = 100;  // a line that was out of sight goes on where it stood
    const std::int64_t now = client.now();
    shownMs += static_cast<int>(std::min(now - lastCounted, longestStep));
    lastCounted = now;
    // The shown line is in the queue too, so the short time starts with two more lines behind it.
    // A line whose own time is under 900 ms keeps that.
    return shownMs >= (queue.size() > aFew ? std::min(glanceMs, current->showMs) : current->showMs);
}

void ChatHintBox::paintChatHintBox(DrawSurface& g, int anchorX, int anchorY, int direction) {
    if (!isVisible()) return;
    const MovedOrigin atAnchor(g, anchorX, anchorY);
    if (current->speaker) {
        paintSpeech(g);
    } else {
        paintBubble(g, direction);
    }
}

void ChatHintBox::paintBubble(DrawSurface& g, int direction) {
    paintPopupBox(client, g, boxX, boxY, boxWidth, boxHeight, 0xFFFFFF, BoxStyle::flat);
    g.drawRegion(client.pictures->bubbleTailPicture, 0, 0, 9, 8,
                 direction == 1 ? RegionTransform::none : RegionTransform::mirrored,
                 direction == 1 ? -18 : 17, -11, DrawAnchors::TOP_HCENTER);
    const PaintedOn white(g, Ground::light);
    int colour = -1;
    int lineY = -chatLineHeight * static_cast<int>(shownLines.size()) - 17;
    for (const std::string& source : shownLines) {
        const MarkupLine line = parseMarkupLine(source, colour);
        const bool counts = line.kind == MarkupLine::Kind::countdown;  // only in popups
        client.fonts->font(bubbleFonts.of(line.colour))
            .drawString(g, counts ? source : line.text, 0, lineY, alignCentre);
        lineY += chatLineHeight;
    }
}

void ChatHintBox::paintSpeech(DrawSurface& g) {
    const bool oneLine = client.surface->zoom == 1;
    const int keyHint = client.display->isTouch ? 0 : 14;
    const int left = boxX - 23;
    const int bottom = boxY + boxHeight;
    if (oneLine) {
        g.fillRectHalfAlpha(left, boxY, boxWidth + 25, boxHeight + keyHint, 0);
    } else {
        g.fillRectHalfAlpha(left, boxY - 5, boxWidth + 25, boxHeight + 10 + keyHint, 0);
    }

    const int barWidth = boxWidth + (client.system->clientType == 1 ? 28 : 25);
    const int barY = bottom + keyHint + (oneLine ? 0 : 5);
    // With a bar 157 wide and 40 of 80 counts left, 78 are filled. A total of 0 can't be divided
    // by and gives an empty bar.
    const int shownWidth =
        current->countdownTotal == 0 ? 0 : barWidth * current->countdown / current->countdownTotal;
    g.setColor(0x442211);
    g.fillRect(left, barY, barWidth, 2);
    g.setColor(0x00AAEE);
    g.fillRect(left, barY, shownWidth, 2);
    if (current->countdown == 0) return;

    Character& speaker = *current->speaker;
    client.guard("ERR paint speaker: ", [&] {  // whose picture may still be on its way; the words are there
        if (client.isPrimary()) {
            speaker.paintParts(g, boxX - 2, bottom + 2, 1, 0, true);
        } else {
            speaker.paintHeadIconAt(g, boxX + 5, boxY + boxHeight / 2, false);
        }
    });
    client.fonts->drawLineWithin(g, {current->isToAll ? 13 : 7, speaker.name}, boxX + 12,
                                 boxY + (oneLine ? 3 : -3), alignLeft, boxWidth - 12);
    if (keyHint > 0)
        client.fonts->font(6).drawString(g, "Nhấn Y để chat", boxX + boxWidth / 2 + 10, bottom, alignCentre);
    paintSpokenText(g, oneLine);
}

void ChatHintBox::paintSpokenText(DrawSurface& g, bool oneLine) {
    GameFont& font = client.fonts->font(18);
    if (oneLine) {
        client.marquee->drawMarquee(g, current->text, boxX + 14, boxY + boxHeight / 2 + 2, boxWidth - 16,
                                    boxHeight, font);
        return;
    }
    int lineY = boxY + 9;
    for (const std::string& line : shownLines) {
        font.drawString(g, line, boxX + 12, lineY, alignLeft);
        lineY += chatLineHeight;
    }
}

void ChatHintBox::perform(int actionId, const CommandParam&) {
    // The shown line may have changed since the button was made, so canReply is asked again. It
    // also makes sure that current and its speaker exist before they are used below.
    if (actionId != replyAction || !canReply()) return;
    client.noticeSecond->speakerId = current->speaker->charId;
    client.textPrompt->returnToChat();
    client.textPrompt->open(client.dialogs->world, client.texts->text(textKey::chatWithPlayer));
}
