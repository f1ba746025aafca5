#include "messages/message_controller2.h"

#include <optional>
#include <string>
#include <vector>

#include "automation/mod_hud.h"
#include "base/logger.h"
#include "base/message.h"
#include "base/record_store.h"
#include "base/system_util.h"
#include "gfx/image_source.h"
#include "host/client_instance.h"
#include "net/server_connection.h"
#include "requests/request_sender.h"
#include "screens/buy_quantity_dialog.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/register_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/travel_screen.h"
#include "screens/world/world_screen.h"
#include "session/account_manager.h"
#include "session/logout.h"
#include "session/server_link.h"
#include "session/server_list.h"
#include "session/session_settings.h"
#include "session/waiting.h"
#include "ui/dialogs.h"
#include "ui/text_prompt.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// A name of its own, so that what the server stores never meets the client's records, nor those of another
/// server. It goes with the server's other data.
std::string serverRecord(const ClientInstance& client, int number) {
    const SessionSettings& server = *client.settings;
    return "VTrecord" + std::to_string(number) + "@" + server.serverHost + ":" +
           std::to_string(server.serverPort);
}

void log(ClientInstance& client, const std::string& text) {
    client.logger->debugLog(text);
}

}  // namespace

bool MessageController2::handleMessage(Message& message) {
    const MessageRow* row = findRow(controllerMessages, message.command);
    if (!row) return false;
    client.guard("=====> Controller2 ", [&] { row->handler(client, message.reader); });
    return true;
}

void onOpenRegistration(ClientInstance& client, ByteReader& in) {
    in.readByte();
    client.dialogs->closeDialog();
    client.loginScreen->waiting = false;
    client.players->mapLoading = false;
    client.registerScreen->showRegister();
}

void onChooseServer(ClientInstance& client, ByteReader& in) {
    const int server = in.readByte();
    if (server < 0 || server >= client.serverList->size()) return;
    client.serverList->selectedIndex = server;
    client.logout->resetToLoginScreen(*client.startMenuScreen);
    client.mainSession->closeSession();
    client.dialogs->closeDialog();
    client.waiting->startWatchdog();
    client.startMenuScreen->switchPending = true;
    client.startMenuScreen->switchFrames = 0;
}

void onNoticeText(ClientInstance& client, ByteReader& in) {
    client.world->addTickerText(in.readUTF());
}

void onTickerText(ClientInstance& client, ByteReader& in) {
    client.modHud->queueTickerText(in.readUTF());
}

void onAdvertCounts(ClientInstance& client, ByteReader& in) {
    in.readUTF();
    client.system->adFlag = in.readByte();
    client.system->adLimit = in.readByte();
}

void onAdvertId(ClientInstance& client, ByteReader& in) {
    client.system->adPublicId = in.readUTF();
    client.system->adText = in.readUTF();
    log(client, "SHOW AD public ID= " + client.system->adPublicId);
}

/// The login form counts them, whichever screen has sent the login, and then repeats it. Nobody else has to
/// wait.
void onWaitSeconds(ClientInstance& client, ByteReader& in) {
    LoginFormScreen& login = *client.loginScreen;
    const int seconds = in.readShort();
    const bool isLoginAwaited = client.players->mapLoading || login.waiting;
    if (client.dialogs->isWorldShown() || !isLoginAwaited) return;
    if (client.dialogs->currentScreen != &login) {
        login.ensureMade();
        login.switchToMe();
    }
    login.retrySeconds = seconds;
    login.retryStart = login.retryNow = client.now();
    log(client, "second login = " + std::to_string(login.retrySeconds));
    client.dialogs->closeDialog();
}

void onNpcSpeech(ClientInstance& client, ByteReader& in) {
    const int templateId = in.readShort();
    const std::string speech = in.readUTF();
    log(client, "noi chuyen = " + speech + "npc ID= " + std::to_string(templateId));
    if (const NpcPtr npc = client.scene->findNpcByTemplate(templateId)) npc->sayChat(speech);
}

void onCanvasFlag(ClientInstance&, ByteReader& in) {
    in.readByte();  // nothing depends on it
}

void onGuestAccount(ClientInstance& client, ByteReader& in) {
    const std::string account = in.readUTF();
    if (!client.accounts->login().username.empty()) return;  // nobody takes the player's account from him
    client.loginScreen->ensureMade();
    client.loginScreen->guestLogin = true;
    client.serverLink->connectMainServer();
    client.accounts->setGuest(account);
    client.requests->sendClientInfo();
    client.requests->login(account, "", client.settings->versionText, LoginKind::guest);
}

void onLoginFlag(ClientInstance& client, ByteReader& in) {
    if (in.readByte() != 1) return;
    if (!client.mainSession->isConnected() || !client.accounts->mayLogInUnasked()) return;
    const Account& account = client.accounts->login();
    client.loginScreen->guestLogin = false;
    client.requests->login(account.username, account.password, client.settings->versionText,
                           LoginKind::account);
}

void onTransport(ClientInstance& client, ByteReader& in) {
    const int seconds = in.readShort();
    client.travelScreen->open(seconds, in.readByte());
}

void onStoredRecord(ClientInstance& client, ByteReader& in) {
    const int action = in.readByte();
    if (action == 0) {
        const int number = in.readInt();
        client.records->saveRecord(serverRecord(client, number), in.readBytes(in.readShort()));
    } else if (action == 1) {
        const int number = in.readInt();
        const auto stored = client.records->loadRecord(serverRecord(client, number));
        client.requests->sendStoredRecord(1, stored ? number : -1, stored ? &*stored : nullptr);
    }
}

void onImageSource(ClientInstance& client, ByteReader& in) {
    constexpr int shortestEntry = 3;
    std::vector<ImageSource> sources(
        static_cast<std::size_t>(in.checkedCount(in.readShort(), shortestEntry)));
    for (ImageSource& source : sources) {
        source.id = in.readUTF();
        source.version = in.readByte();
    }
    client.imageSources->serverImageList = std::move(sources);
    client.imageSources->loadImageSourceList();
    client.imageSources->saveImageSourceList();
}

void onSkillBar(ClientInstance& client, ByteReader& in) {
    const Bytes skills = in.readBytes(WorldScreen::skillSlotCount);
    for (const std::uint8_t skill : skills) log(client, "vlue i= " + std::to_string(toSignedByte(skill)));
    client.world->loadKeySkills(skills);
    client.world->loadScreenSkills(skills);
    client.world->loadCurrentSkill(skills);
}

void onAutoPlay(ClientInstance& client, ByteReader& in) {
    client.world->autoFight.allowed = in.readByte() == 1;
}

void onWorldState(ClientInstance& client, ByteReader& in) {
    constexpr int eventIsFull = 100;
    constexpr int npcSequence = 101;
    const int state = in.readByte();
    client.world->eventBarPercent = state;
    client.world->eventBlastTicks = 0;
    if (state == eventIsFull) client.world->eventBlast = true;
    if (state == npcSequence) client.players->sequenceOn = true;
}

void onPing(ClientInstance& client, ByteReader&) {
    client.requests->pingDelay = client.now() - client.requests->lastPingSent;
    client.requests->answerPing();
}

void onPingAlt(ClientInstance& client, ByteReader&) {
    client.requests->pingAltDelay = client.now() - client.requests->lastPingAltSent;
    client.requests->answerPingAlt();
}

void onNpcCountdown(ClientInstance& client, ByteReader& in) {
    const int templateId = in.readShort();
    std::vector<int> images(static_cast<std::size_t>(in.checkedCount(in.readByte(), 2)));
    for (int& image : images) image = in.readShort();
    const int kind = in.readByte();
    const int seconds = in.readInt();
    const NpcPtr npc = client.scene->findNpcByTemplate(templateId);
    if (!npc) return;
    npc->frameImages = std::move(images);
    npc->setNpcCountdown(kind, seconds);
}

void onClientInput(ClientInstance& client, ByteReader& in) {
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
    log(client, "titile= " + title);
    std::vector<Field> fields(static_cast<std::size_t>(in.checkedCount(in.readByte(), 3)));
    for (Field& field : fields) field = {in.readUTF(), in.readByte()};
    std::optional<Limit> limit;
    if (in.available() > 0 && in.readByte() == 1) limit = {in.readInt(), in.readInt(), in.readUTF()};

    client.textPrompt->showing = false;
    BuyQuantityDialog& dialog = *client.buyQuantityDialog;
    dialog.showBuyQuantity(static_cast<int>(fields.size()), title);
    for (std::size_t i = 0; i < fields.size() && i < dialog.fields.size(); ++i) {
        dialog.fields[i]->placeholder = fields[i].caption;
        if (fields[i].kind >= 0 && fields[i].kind < std::ssize(modes))
            dialog.fields[i]->setInputMode(modes[fields[i].kind]);
    }
    if (limit) dialog.setBuyLimit(limit->least, limit->most, limit->message);
}

void onLuckyNumber(ClientInstance& client, ByteReader& in) {
    const int kind = in.readByte();
    log(client, "type quay= " + std::to_string(kind));
    if (kind == 0) {
        client.world->setSpinText(in.readUTF());
    } else if (kind == 1) {
        in.readByte();
        const std::string digits = in.readUTF();
        client.world->startNumberSpin(digits, in.readUTF());
    }
}
