/*
 * Turns the server's questions, notices, menus and NPC talk into dialogs, popups and menus.
 * Handlers take their values from the reader in message order, and what they open carries commands
 * made by menuEntry, so the player's answer comes back later through the canvas and not through
 * the handler. Speakers come from the scene or the focus, and readAbsentSpeaker makes one up when
 * nobody there fits. The replies to a login also end its waiting states and switch screens, and
 * the captcha handlers share the state kept in the world screen.
 */
#include "messages/handlers_dialogs.h"

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "automation/auto_features.h"
#include "automation/automation_loop.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "base/record_store.h"
#include "base/text.h"
#include "gfx/image.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "messages/message_table.h"
#include "net/server_connection.h"
#include "panels/game_panel.h"
#include "screens/front/create_char_screen.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/account_manager.h"
#include "session/logout.h"
#include "session/server_list.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/notice_controller.h"
#include "ui/top_hint.h"
#include "world/data/shared_records.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_captcha.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// For so many updates a text of an NPC stays, unless the player closes it.
constexpr int shownUntilClosed = 100000;

// The canvas is the target of the command, so the action number is what decides the effect of
// choosing the entry. The param holds what that action needs later, such as the answer string of a
// server question or the whole row of an NPC menu.
CommandPtr menuEntry(ClientInstance& client, const std::string& caption, int action,
                     const CommandParam& param = {}) {
    return std::make_shared<Command>(client, caption, client.canvas.get(), action, param);
}

// The race picks the row and talkPicture the third picture in it. at() stops a race that has no
// row, even a negative one, because the cast makes that a huge number.
int advisorPortrait(ClientInstance& client) {
    constexpr std::size_t talkPicture = 2;
    const auto race = static_cast<std::size_t>(client.players->getMyCharacter()->race);
    return client.noticeMain->iconSlots.at(race)[talkPicture];
}

/// Somebody who isn't on the map speaks. His picture may follow the message; else the player's advisor lends
/// his own.
NpcPtr readAbsentSpeaker(ClientInstance& client, ByteReader& in, int npcId) {
    constexpr int nowhere = -100;
    // A short takes two bytes, so with none or one left there is no picture to read. The reader
    // must stand right behind everything else in the message when this is called.
    const int portrait = in.available() > 1 ? in.readShort() : advisorPortrait(client);
    // The speaker goes to the caller alone. He isn't put into the scene's list here, so a later
    // lookup by template won't find him there.
    return std::make_shared<NpcCharacter>(client, npcId, 0, nowhere, -nowhere, npcId, portrait);
}

// An NPC may have no template, hence the null check before the id is compared.
bool isTemplateOf(const NpcCharacter& npc, int npcId) {
    return npc.npcTemplate && npc.npcTemplate->id == npcId;
}

/// The NPC that makes stars says so when an item can have no more.
bool tellsMostStars(int npcId, const std::string& text, const std::vector<std::string>& options) {
    constexpr int starMaker = 21;
    const auto says = [&](const char* words) { return text.find(words) != std::string::npos; };
    const bool offersMore = std::ranges::any_of(
        options, [](const std::string& option) { return option.find("Nâng cấp") != std::string::npos; });
    // Every condition has to hold: the NPC with id 21, an option that still offers the upgrade,
    // and all three fragments in the text, in whatever order. The fragments are compared byte by
    // byte, so another wording or spelling counts as no match.
    return npcId == starMaker && offersMore && says("tối đa") && says("sao pha lê") && says("đạt");
}

}  // namespace

// It reads until the message is used up, so nothing may follow the captions. The list lives
// outside the guarded part: when reading breaks off, the captions that were complete by then are
// still returned.
std::vector<CommandPtr> readCaptions(ClientInstance& client, ByteReader& in, const char* tag, int action) {
    std::vector<CommandPtr> entries;
    client.guard(tag, [&] {
        while (in.available() > 0) entries.push_back(menuEntry(client, in.readUTF(), action));
    });
    return entries;
}

void onServerQuestion(ClientInstance& client, ByteReader& in) {
    constexpr int asks = 0;
    const int kind = in.readByte();
    // An open menu is hidden for every kind of question, also for those that are then ignored.
    client.menu->showing = false;
    if (kind != asks) return;
    const std::string question = in.readUTF();
    // The server sends the answer along with the question. Only "yes" carries it back; "no" just
    // dismisses the dialog.
    const std::string answer = in.readUTF();
    client.dialogs->showTwoCommandDialog(
        question, menuEntry(client, client.texts->text(textKey::yes), canvasAction::serverAnswer, answer),
        menuEntry(client, client.texts->text(textKey::no), canvasAction::dismiss));
}

void onBackToStartMenu(ClientInstance& client, ByteReader&) {
    client.dialogs->closeDialog();
    client.logout->endLogin();
    client.startMenuScreen->switchToMe();
}

// The first byte picks the row of the captcha table, and the handler found there reads on from the
// same reader.
void onCaptcha(ClientInstance& client, ByteReader& in) {
    runRow(captchaMessages, in.readByte(), client, in);
}

void onCaptchaStart(ClientInstance& client, ByteReader& in) {
    constexpr int idle = -1;
    // The length is an unsigned short, so a picture has up to 65535 bytes. The keys stand behind
    // it, so they can be read only after it.
    const Bytes picture = in.readBytes(in.readUnsignedShort());
    const std::string keys = in.readUTF();
    Captcha& captcha = client.world->captcha;
    captcha.image = Image::decodeImage(client, picture);
    captcha.text = "-----";
    captcha.keys = keys;
    // One state for each unit that textLength() counts, all idle. Three keys give three entries of
    // -1, and the states of an earlier captcha are replaced.
    captcha.keyState.assign(static_cast<std::size_t>(textLength(keys)), idle);
    captcha.monster = std::make_shared<Monster>(client);
}

void onCaptchaMiss(ClientInstance& client, ByteReader&) {
    client.monsterCaptcha->jumpMode = true;
}

void onCaptchaDone(ClientInstance& client, ByteReader&) {
    client.monsterCaptcha->close();
}

void onServerMessage(ClientInstance& client, ByteReader& in) {
    const std::string text = in.readUTF();
    // A message on a session that has answered proves the connection, so the start menu is told
    // before anything else is decided.
    if (client.mainSession->hasAnswered()) client.startMenuScreen->connectState = ConnectState::connected;
    // An empty text or exactly this sentence, which asks to open the power limit, ends the
    // automatic raising of stats. There is no return here, so the dialog below opens as well.
    if (text.empty() || text == "Vui lòng mở giới hạn sức mạnh") {
        client.autoFeatures->stopStatRaise();
        client.noticeMain->addChatHint("Chỉ số đã đạt tối đa");
    }
    client.automationLoop->onServerRefusal();
    client.dialogs->showOkDialog(text);
    client.topHint->clearTopHint();
    // A message may come in place of the login or the map that was awaited. Without these two
    // lines the waiting states would stay set.
    client.loginScreen->waiting = false;
    client.players->mapLoading = false;
    if (client.dialogs->currentScreen == client.loginScreen.get()) client.startMenuScreen->switchToMe();
}

void onServerNoticeLine(ClientInstance& client, ByteReader& in) {
    client.noticeMain->addChatHint(in.readUTF());
}

void onRegisterResult(ClientInstance& client, ByteReader& in) {
    const bool isAccepted = in.readBoolean();
    client.logger->debugLog(std::string("isRes= ") + (isAccepted ? "True" : "False"));
    // The text is in the message only after a refusal, so it may not be read for an accepted one.
    if (!isAccepted) return client.dialogs->showOkDialog(in.readUTF());
    if (!client.loginScreen->made) return;
    // The flag has to be reset before loginUnasked(), which would otherwise run with the guest
    // login still set.
    client.loginScreen->guestLogin = false;
    client.accounts->setGuest("");
    client.dialogs->closeDialog();
    client.loginScreen->loginUnasked();
}

void onShowCreateCharacter(ClientInstance& client, ByteReader&) {
    client.players->mapLoading = false;
    // The part data is reloaded only as long as the world has not been shown once.
    if (!client.world->worldShownOnce) client.world->reloadPartData();
    client.dialogs->closeDialog();
    // The screen must exist before it is switched to, and this call makes it when it doesn't yet.
    client.createCharScreen->ensureMade();
    client.createCharScreen->enteredFromCreation = true;
    client.createCharScreen->switchToMe();
}

// Type and id are read into locals because the text follows them in the message and C++ leaves the
// order of evaluating arguments open. Only one read may stand in the call itself.
void onSellConfirm(ClientInstance& client, ByteReader& in) {
    const int itemType = in.readByte();
    const int itemId = in.readShort();
    client.panel->confirmSell(itemType, in.readUTF(), itemId);
}

void onServerMenu(ClientInstance& client, ByteReader& in) {
    constexpr int leastEntryBytes = 4;
    in.readUTF();  // a title, which menus don't show
    // A negative count becomes 0 and gives an empty menu. Four bytes are the least an entry takes:
    // two for the length of an empty caption and two for its number.
    client.menu->showMenuNoCancel(readList(in, std::max(0, in.readByte()), leastEntryBytes, [&](int) {
        // The caption gets its own statement so that it is surely read before the number behind
        // it.
        const std::string caption = in.readUTF();
        return menuEntry(client, caption, canvasAction::listEntry, in.readShort());
    }));
}

void onNpcMenuDialog(ClientInstance& client, ByteReader& in) {
    const int npcId = in.readShort();
    const std::string text = in.readUTF();
    // The options must be read before a speaker is looked for, because the picture of an absent
    // one comes last in the message.
    const auto options = readList(in, in.readByte(), 2, [&](int) { return in.readUTF(); });

    NpcPtr speaker = client.players->getMyCharacter()->focusNpc;
    // The focused NPC counts only when he has the right template and is still in the scene's list,
    // since the focus may outlast his stay on the map.
    const bool isHere =
        speaker && isTemplateOf(*speaker, npcId) && std::ranges::count(client.scene->npcs, speaker);
    if (!isHere) speaker = readAbsentSpeaker(client, in, npcId);
    if (options.empty()) {
        client.infoPopups->showPagedText(text, shownUntilClosed, speaker);
    } else if (!client.menu->showing) {  // else the question would stand over the answers to another one
        client.world->showNpcMenu(options, speaker);
        client.infoPopups->showQuestion(text, speaker);
    }
    AutoFeatures& features = *client.autoFeatures;
    // When no more stars are possible, the target is set to the current setting of
    // crystalliseStars, so the two no longer differ.
    if (isHere && tellsMostStars(npcId, text, options))
        features.crystalliseTargetStars = features.crystalliseStars;
}

void onOpenUiMenu(ClientInstance& client, ByteReader& in) {
    client.topHint->clearTopHint();
    client.controls->clearKeyHeld();
    client.controls->clearKeyPressed();
    std::vector<CommandPtr> entries =
        readCaptions(client, in, "Loi OPEN_UI_MENU ", canvasAction::npcEntryToo);
    const NpcPtr npc = client.players->getMyCharacter()->focusNpc;
    if (!npc) return;
    // The template's own rows go below the server's entries. The first text of a row is the
    // caption and the whole row travels as param: a row of three texts gives one entry that
    // carries all three.
    if (npc->npcTemplate)
        for (const std::vector<std::string>& row : npc->npcTemplate->menuTexts)
            entries.push_back(menuEntry(client, row.empty() ? "" : row[0], canvasAction::npcOptions, row));
    client.menu->showMenu(entries);
}

void onNpcTalk(ClientInstance& client, ByteReader& in) {
    constexpr int namedByTemplate = 5;
    const int npcId = in.readShort();
    const std::string text = in.readUTF();
    client.topHint->clearTopHint();
    // An NPC on the map speaks for himself, and a picture number in the message is then left
    // unread. Only an absent one needs it.
    NpcPtr speaker = client.scene->findNpcByTemplate(npcId);
    if (!speaker) {
        speaker = readAbsentSpeaker(client, in, npcId);
        if (npcId == namedByTemplate) speaker->charId = npcId;
    }
    client.infoPopups->showPagedText(text, shownUntilClosed, speaker);
    client.panel->closeNow();
}

void onSingleOptionMenu(ClientInstance& client, ByteReader& in) {
    client.menu->showMenu({menuEntry(client, in.readUTF(), canvasAction::npcEntry)});
}

// The number behind the prompt isn't shown. It goes into the command, so that the answer can be
// matched to the prompt it belongs to.
void onInputPrompt(ClientInstance& client, ByteReader& in) {
    constexpr int agreeText = 150;
    const std::string prompt = in.readUTF();
    const int value = in.readShort();
    client.infoDialog->open(
        prompt, menuEntry(client, client.texts->text(agreeText), canvasAction::inputAnswer, value),
        InputMode::text);
}
