#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "ui/chat_entry.h"
#include "ui/command_ptr.h"
#include "ui/listeners.h"

class ClientInstance;
class DrawSurface;

/// When a line is shown and how, as the callers number it.
namespace chatLine {
inline constexpr int ordinary = 0;  ///< waits its turn
inline constexpr int atOnce = 2;    ///< before all that wait, in place of what was said at once before
inline constexpr int speech = 3;    ///< counts down beside the speaker
}  // namespace chatLine

/// A speech bubble: a queue of short texts, shown one at a time above an anchor point.
class ChatHintBox : public ActionListener {
public:
    explicit ChatHintBox(ClientInstance& instance) : client(instance) {}

    void addChatLine(const std::string& text, int kind, const CharacterPtr& speaker = nullptr,
                     bool isToAll = false);
    void addStyledLine(const std::string& text, int showMs, GameFont* font);
    void layoutCurrent();
    void dropFirst();                    ///< and shows the next line
    void dropOldest(int count);          ///< of the lines that wait their turn
    void restartLine() { shownMs = 0; }  ///< the shown line's time begins anew
    bool countTime();                    ///< once a step; true when the shown line's time is over
    void updateChatHintBox();
    void paintChatHintBox(DrawSurface& g, int anchorX, int anchorY, int direction);
    void clear() {
        current = nullptr;
        queue.clear();
    }
    static constexpr int nameRoom = 16;  ///< so much higher over who has a name above the head
    bool canReply() const;               ///< somebody else than the player speaks
    bool isIdle() const { return queue.empty(); }
    bool isVisible() const { return current && !shownLines.empty(); }
    void perform(int actionId, const CommandParam& param) override;

    ClientInstance& client;
    std::vector<ChatEntryPtr> queue;  ///< the first one is the line shown
    ChatEntryPtr current;             ///< the first of the queue
    std::vector<std::string> shownLines;
    int width = 100;
    int shownMs = 0;
    std::int64_t lastCounted = 0;
    int boxX = 0;  ///< relative to the anchor
    int boxY = 0;
    int boxWidth = 0;
    int boxHeight = 0;

private:
    void enqueue(const ChatEntryPtr& entry);
    void sayAtOnce(const ChatEntryPtr& entry);
    void showFirst();
    void wrapPlainLine();
    void offerReply();
    void paintBubble(DrawSurface& g, int direction);
    void paintSpeech(DrawSurface& g);
    void paintSpokenText(DrawSurface& g, bool oneLine);
};
