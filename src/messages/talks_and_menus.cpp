/*
 * Answers the server's messages that speak to the player: questions, menus, NPC talk, popups and
 * input forms. talkAndMenuTable ties a message code to a handler, which reads its fields in the
 * order they arrive and passes them to the menus, dialogs and popups of the ClientInstance. The
 * handlers hold no state of their own; what lasts is kept in the client's objects. A speaker who
 * isn't on the map comes from readAbsentSpeaker, which may take the last bytes of the message, so
 * it has to run after the other fields are read.
 */
#include <algorithm>
#include <iterator>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "automation/auto_features.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_action_listener.h"
#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "gfx/game_display.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "screens/buy_quantity_dialog.h"
#include "screens/world/world_screen.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/mod_actions.h"
#include "ui/text_prompt.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// For so many updates a text of an NPC stays, unless the player closes it.
constexpr int shownUntilClosed = 100000;

// Looks up the picture by the player's race. A race outside iconSlots, a negative one too since
// the cast makes it huge, throws from at(); the row itself must hold at least three entries.
int advisorPortrait(ClientInstance& client) {
    constexpr std::size_t talkPicture = 2;
    const auto race = static_cast<std::size_t>(client.players->getMyCharacter()->race);
    return client.noticeMain->iconSlots.at(race)[talkPicture];
}

/// Somebody who isn't on the map speaks. His picture may follow the message; else the player's advisor lends
/// his own.
NpcPtr readAbsentSpeaker(ClientInstance& client, ByteReader& in, int npcId) {
    // The speaker gets -100 and 100 here, as the second use turns the sign.
    constexpr int nowhere = -100;
    // A portrait is a short, so at least two bytes must be left; with one or none the advisor's
    // picture is used and nothing more is read.
    const int portrait = in.available() > 1 ? in.readShort() : advisorPortrait(client);
    return std::make_shared<NpcCharacter>(client, npcId, 0, nowhere, -nowhere, npcId, portrait);
}

// An NPC without a template matches no id.
bool isTemplateOf(const NpcCharacter& npc, int npcId) {
    return npc.npcTemplate && npc.npcTemplate->id == npcId;
}

/// The NPC that makes stars says so when an item can have no more.
bool tellsMostStars(int npcId, const std::string& text, const std::vector<std::string>& options) {
    constexpr int starMaker = 21;
    const auto says = [&](const char* words) { return text.find(words) != std::string::npos; };
    // One option with the upgrade caption is enough, but it must come together with all three
    // phrases in the text and with NPC 21.
    const bool offersMore = std::ranges::any_of(
        options, [](const std::string& option) { return option.find("Nâng cấp") != std::string::npos; });
    return npcId == starMaker && offersMore && says("tối đa") && says("sao pha lê") && says("đạt");
}

void onServerQuestion(ClientInstance& client, ByteReader& in) {
    constexpr int asks = 0;
    const int kind = in.readByte();
    // Closed before the kind is looked at, so a message of another kind still takes the open menu
    // away.
    client.menu->close();
    if (kind != asks) return;
    const std::string question = in.readUTF();
    in.readUTFAsItCame();  // an answer that nobody asks for
    client.dialogs->showTwoCommandDialog(question,
                                         client.dialogs->makeCommand(textKey::yes, canvasAction::dismiss),
                                         client.dialogs->makeCommand(textKey::no, canvasAction::dismiss));
}

void onServerMenu(ClientInstance& client, ByteReader& in) {
    // Two bytes for the length of the caption and two for the short behind it.
    constexpr int leastEntryBytes = 4;
    in.readUTF();  // a title, which menus don't show
    const auto entries = readList(in, in.readCountOrNone(), leastEntryBytes, [&](int) {
        // Read in a statement of its own: the order in which function arguments are evaluated
        // isn't fixed, so two reads in one call could swap caption and number.
        const std::string caption = in.readUTF();
        return std::make_shared<Command>(client, caption, canvasAction::listEntry, in.readShort());
    });
    // The menu loses its cancel only if it really came up.
    if (client.menu->showServerMenu(entries)) client.menu->noCancel = true;
}

// Shows an NPC's text with its options. The text goes to the paged popup when there are no
// options, else to a question beside the menu.
void onNpcMenuDialog(ClientInstance& client, ByteReader& in) {
    const int npcId = in.readShort();
    const std::string text = in.readUTF();
    const auto options = readList(in, in.readCount(), 2, [&](int) { return in.readUTF(); });

    NpcPtr speaker = client.players->getMyCharacter()->focusNpc;
    // The focus may point to an NPC that has left the scene, so besides the template the list of
    // the scene has to contain this very object.
    const bool isHere =
        speaker && isTemplateOf(*speaker, npcId) && std::ranges::count(client.scene->npcs, speaker);
    // Stands behind the reading of the options because the portrait, if sent, is at the end of the
    // message.
    if (!isHere) speaker = readAbsentSpeaker(client, in, npcId);
    if (options.empty()) {
        client.infoPopups->showPagedText(text, shownUntilClosed, speaker);
    } else if (client.world->showNpcMenu(options, speaker)) {
        client.infoPopups->showQuestion(text, speaker);
    }
    AutoFeatures& features = *client.autoFeatures;
    // An absent speaker with the same id doesn't change the target, even if the words fit.
    if (isHere && tellsMostStars(npcId, text, options))
        features.crystalliseTargetStars = features.crystalliseStars;
}

void onOpenUiMenu(ClientInstance& client, ByteReader& in) {
    client.controls->clearKeyHeld();
    client.controls->clearKeyPressed();
    // Captions from the message come first in the menu, and the rows of the NPC's template follow.
    std::vector<CommandPtr> entries = readCaptions(client, in, "Loi OPEN_UI_MENU ", canvasAction::npcEntry);
    const NpcPtr npc = client.players->getMyCharacter()->focusNpc;
    // Without an NPC in focus no menu opens, though the captions were read.
    if (!npc) return;
    // The first text of a row is its caption and the whole row travels with the command: {"A",
    // "B", "C"} gives an entry "A" that carries all three. An empty row gives an entry without
    // caption.
    if (npc->npcTemplate)
        for (const std::vector<std::string>& row : npc->npcTemplate->menuTexts)
            entries.push_back(
                std::make_shared<Command>(client, row.empty() ? "" : row[0], canvasAction::npcOptions, row));
    client.menu->showServerMenu(entries);
}

// Finds the speaker by template in the scene, not by focus as onNpcMenuDialog does, and reads a
// portrait only if nobody is found. An open panel is closed unless it is trading.
void onNpcTalk(ClientInstance& client, ByteReader& in) {
    constexpr int namedByTemplate = 5;
    const int npcId = in.readShort();
    const std::string text = in.readUTF();
    NpcPtr speaker = client.scene->findNpcByTemplate(npcId);
    if (!speaker) {
        speaker = readAbsentSpeaker(client, in, npcId);
        if (npcId == namedByTemplate) speaker->charId = npcId;
    }
    client.infoPopups->showPagedText(text, shownUntilClosed, speaker);
    if (!client.panel->isTrading()) client.panel->closeNow();
}

void onSingleOptionMenu(ClientInstance& client, ByteReader& in) {
    client.menu->showServerMenu({std::make_shared<Command>(client, in.readUTF(), canvasAction::npcEntry)});
}

// The number that comes with the prompt isn't shown; it goes along as the parameter of the agree
// command.
void onInputPrompt(ClientInstance& client, ByteReader& in) {
    const std::string prompt = in.readUTF();
    const int value = in.readShort();
    client.infoDialog->open(prompt,
                            client.dialogs->makeCommand(textKey::agree, canvasAction::inputAnswer, value),
                            InputMode::text);
}

void onNpcPopup(ClientInstance& client, ByteReader& in) {
    constexpr int switchOn = 1;
    constexpr int untilAnswered = 100000, noTemplate = -1, withLink = 1;
    client.dialogs->closeWaitDialog();
    // With mass kill on, the popup is answered by switching it on again, and the rest of the
    // message stays unread.
    if (client.massKill->massKill) return client.modActions->perform(modAction::massKill, switchOn);

    const int portrait = in.readShort();
    const std::string text = in.readUTF();
    const int kind = in.readByte();
    // Link and caption are in the message for kind 1 alone, the link first. Reading them for
    // another kind would run past its fields.
    const std::string link = kind == withLink ? in.readUTF() : "";
    const std::string caption = kind == withLink ? in.readUTF() : "";
    InfoPopups& popups = *client.infoPopups;
    popups.showNpcText(text, untilAnswered,
                       std::make_shared<NpcCharacter>(client, noTemplate, 0, 0, 0, noTemplate, portrait));
    // Fetched after showNpcText, since the commands below belong to the popup of this text.
    const InfoPopupPtr popup = popups.npcTextPopup;
    const int centre = client.display->screenWidth / 2;
    const int top = client.display->screenHeight - 35;
    // On a screen 400 wide and 300 high, the close command is at x 165 if alone. With a link it
    // moves to 211 and the link takes 125, so the left command is then drawn on the right; both
    // have y 265.
    popup->leftCommand = std::make_shared<Command>(client, client.texts->text(textKey::close), &popups,
                                                   InfoPopups::closeTextAction, CommandParam{},
                                                   kind == withLink ? centre + 11 : centre - 35, top);
    if (kind == withLink)
        popup->rightCommand = std::make_shared<Command>(client, caption, &popups, InfoPopups::openLinkAction,
                                                        link, centre - 75, top);
}

void onNpcSpeech(ClientInstance& client, ByteReader& in) {
    const int templateId = in.readShort();
    const std::string speech = in.readUTF();
    client.logger->debugLog("noi chuyen = " + speech + "npc ID= " + std::to_string(templateId));
    // An NPC that isn't in the scene says nothing; the speech is merely logged.
    if (const NpcPtr npc = client.scene->findNpcByTemplate(templateId)) npc->sayChat(speech);
}

void onClientInput(ClientInstance& client, ByteReader& in) {
    // The kind of a field is the index into this list: 0 number, 1 text, 2 password.
    constexpr InputMode modes[] = {InputMode::number, InputMode::text, InputMode::password};
    struct Field {
        std::string caption;
        int kind;
    };
    struct Limit {
        int least, most;
        std::string message;
    };
    const std::string title = in.readUTF();
    client.logger->debugLog("titile= " + title);
    // A field takes at least 3 bytes, two for the length of its caption and one for its kind. The
    // count goes through checkedCount before memory is taken for it.
    std::vector<Field> fields(static_cast<std::size_t>(in.checkedCount(in.readCount(), 3)));
    // Braces evaluate from left to right, so the caption is read before the kind; the limit below
    // relies on this too.
    for (Field& field : fields) field = {in.readUTF(), in.readByte()};
    std::optional<Limit> limit;
    // The limit is optional: a message may end before it, or hold a byte other than 1.
    if (in.available() > 0 && in.readByte() == 1) limit = {in.readInt(), in.readInt(), in.readUTF()};

    client.textPrompt->showing = false;
    BuyQuantityDialog& dialog = *client.buyQuantityDialog;
    dialog.showBuyQuantity(static_cast<int>(fields.size()), title);
    // Stops at the shorter of the two lists: with 5 fields sent and 2 in the dialog, the first 2
    // are filled.
    for (std::size_t i = 0; i < fields.size() && i < dialog.fields.size(); ++i) {
        dialog.fields[i]->placeholder = fields[i].caption;
        // A kind outside the list leaves the field's input mode as the dialog set it.
        if (fields[i].kind >= 0 && fields[i].kind < std::ssize(modes))
            dialog.fields[i]->setInputMode(modes[fields[i].kind]);
    }
    if (limit) dialog.setBuyLimit(limit->least, limit->most, limit->message);
}

// The last two rows name controller2; the others leave that member to its default.
constexpr MessageRow talkAndMenuTable[] = {
    {Cmd::npcPopup, "NPC_POPUP", onNpcPopup},
    {Cmd::serverQuestion, "SERVER_QUESTION", onServerQuestion},
    {Cmd::serverMenu, "SERVER_MENU", onServerMenu},
    {Cmd::npcMenuDialog, "NPC_MENU_DIALOG", onNpcMenuDialog},
    {Cmd::openUiMenu, "OPEN_UI_MENU", onOpenUiMenu},
    {Cmd::npcTalk, "NPC_TALK", onNpcTalk},
    {Cmd::singleOptionMenu, "SINGLE_OPTION_MENU", onSingleOptionMenu},
    {Cmd::inputPrompt, "INPUT_PROMPT", onInputPrompt},
    {Cmd::npcSpeech, "NPC_SPEECH", onNpcSpeech, AnsweredBy::controller2},
    {Cmd::clientInput, "CLIENT_INPUT", onClientInput, AnsweredBy::controller2},
};

}  // namespace

// A const at namespace scope stays private to its source unless an earlier declaration makes it
// extern, so the header with the declaration has to stay included.
const TopicRows talkAndMenuRows = talkAndMenuTable;
