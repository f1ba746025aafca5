/*
 * Brings chat to the screen in two ways. Words of a character on the map go to that character;
 * other messages go to the notice controllers, with a speaker built from the message when it names
 * a sender.
 */
#include <string>

#include "base/byte_reader.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "ui/dialogs.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"

namespace {

void onCharChat(ClientInstance& client, ByteReader& in) {
    const CharacterPtr speaker = findCharacter(client, in.readInt());
    // The text is read before the speaker is tested, so an unknown id still consumes the message.
    const std::string text = in.readUTF();
    if (speaker) speaker->sayChat(text);
}

void onChatMessage(ClientInstance& client, ByteReader& in) {
    constexpr int toAll = 0;
    const std::string from = in.readUTF();
    const std::string text = in.readUTF();
    CharacterPtr speaker;
    int kind = toAll;
    // Without a sender no person follows in the message; the speaker stays null and the text
    // becomes a plain hint.
    if (!from.empty()) {
        speaker = readPerson(client, in);
        speaker->bagId = in.readShort();
        speaker->legId = in.readShort();
        speaker->name = from;
        kind = in.readByte();
        // Both flags may be absent at the end of the message and then count as false.
        speaker->listFlagA = in.available() > 0 && in.readByte() == 1;
        speaker->listFlagB = in.available() > 0 && in.readByte() == 1;
    }
    if (client.dialogs->isWorldShown()) client.dialogs->closeWaitDialog();
    if (!speaker) return client.noticeMain->addChatHint(text);
    client.noticeSecond->addSpeech(text, speaker, kind == toAll);
    if (client.panel->isShown && client.panel->kind == PanelKind::messages) client.panel->layoutMessages();
}

constexpr MessageRow chatTable[] = {
    {Cmd::charChat, "CHAR_CHAT", onCharChat},
    {Cmd::chatMessage, "CHAT_MESSAGE", onChatMessage},
};

}  // namespace

const TopicRows chatRows = chatTable;
