#pragma once

#include <array>
#include <string>

#include "world/people/chat_hint_box.h"

class ClientInstance;
class DrawSurface;

enum class NoticeRole {
    notices,  ///< what the client and the server tell the player
    speech,   ///< what other characters say
};

/// A bubble that floats beside the player's character and shows queued lines.
class NoticeController {
public:
    NoticeController(ClientInstance& instance, NoticeRole which)
        : client(instance), role(which), box(instance) {}

    void initNoticeSlots() { iconSlots = {}; }
    void addChatHint(const std::string& text, int kind = chatLine::ordinary);
    void addSpeech(const std::string& text, const CharacterPtr& speaker, bool isToAll);
    /// To the player's own key.
    void answer(const std::string& text) { addChatHint(text, chatLine::atOnce); }
    void standAtPlayer();  ///< who is somewhere else at once
    void updateNotice();
    void easeStep();
    void paintNotice(DrawSurface& g);
    void clearNotice() {
        box.clear();
        replyCommand = nullptr;
    }
    int bubbleTop() const;  ///< on the screen; its height while no bubble is shown
    int speechEnd() const;  ///< its lower edge on the screen, with the reply's button; 0 while none is shown
    bool isHidden() const;  ///< by something else, or where it would be in the way

    ClientInstance& client;
    const NoticeRole role;
    /// By race: two frames of the icon, one more for the screen.
    std::array<std::array<int, 3>, 3> iconSlots = {};
    ChatHintBox box;
    int side = 0;  ///< -1: the anchor lies right of the character
    int iconFrame = 0;
    int iconTick = 0;
    int targetY = 0;
    int shownY = 0;
    int fractionY = 0;  ///< sixteenths
    int targetX = 0;
    int shownX = 0;
    int fractionX = 0;
    bool finished = false;  ///< the last line glides away
    int glidedSteps = 0;
    bool enabled = true;
    int speakerId = 0;        ///< whom the open prompt answers
    CommandPtr replyCommand;  ///< stands below a speech bubble

private:
    int besideX() const;  ///< behind the player's back, on the screen, for a bubble that is seen whole
    void follow();
    void aimBesidePlayer(int playerY);
    void aimAtCorner();
    void placeReply();
    void ageSpeech();
    void ageNotice();
};
