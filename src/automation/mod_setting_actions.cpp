/*
 * Maps the action ids of settings, instances, music and accounts to handlers in one table, which
 * settingActions hands out. A handler gets a ModActionCall, works on that call's client instance
 * and the app behind it, and mostly answers with a short message. Risky actions take two steps: an
 * "ask" handler opens a dialog whose yes command carries the id of the second handler, which
 * closes the dialog and does the work. Handlers for accounts go through withAccount, which unpacks
 * the parameter. Music handlers share the folder's current index, which has to be set before a
 * track is played.
 */
#include "automation/mod_action_rows.h"
#include "automation/mod_menu.h"
#include "automation/mod_settings.h"
#include "base/math_util.h"
#include "base/mod_config.h"
#include "base/music_folder.h"
#include "base/sound_func.h"
#include "base/text_util.h"
#include "gfx/game_display.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "host/instance_switcher.h"
#include "requests/request_sender.h"
#include "screens/front/login_form_screen.h"
#include "screens/world/world_screen.h"
#include "session/account_manager.h"
#include "session/login.h"
#include "session/server_list.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/mod_actions.h"
#include "ui/prompt_titles.h"

namespace {

// From the primary instance this leads to the second one, from the secondary back to the first.
// The sounds are stopped after either move, so that those of the instance left behind don't play
// on.
void switchInstance(const ModActionCall& call) {
    App& app = call.client.app;
    if (call.client.isPrimary())
        app.instances->loadSecondInstance();
    else
        app.instances->switchToFirst();
    app.soundPlayer->stopAllSounds();
}

void removeSecondInstance(const ModActionCall& call) {
    call.client.dialogs->closeDialog();
    call.client.app.instances->unloadSecond();
    call.tell("Đã tắt Tab 2 và giải phóng tài nguyên");
}

// Nothing is unloaded here. The yes command carries removeSecondInstance, and the no command just
// dismisses the dialog.
void askToRemoveSecond(const ModActionCall& call) {
    Dialogs& dialogs = *call.client.dialogs;
    dialogs.showTwoCommandDialog("Bạn có chắc muốn thoát nhân vật ở Tab 2?",
                                 std::make_shared<Command>(call.client, call.client.texts->text(textKey::yes),
                                                           modAction::removeSecondInstance),
                                 dialogs.makeCommand(textKey::no, canvasAction::dismiss));
}

void switchLowGraphics(const ModActionCall& call) {
    call.client.display->chooseLowGraphics(!call.client.display->lowGraphics);
    call.client.dialogs->askToRestart(textKey::restartForNewData);
}

void switchNotch(const ModActionCall& call) {
    // A reference, so the flip changes the app's config itself. It has to come before
    // saveSettings, which finds what to write by comparing the live values with the last known
    // ones.
    bool& isHidden = call.client.app.modConfig->hideNotch;
    isHidden = !isHidden;
    call.client.modSettings->saveSettings();
    call.client.dialogs->askToRestart(textKey::restartForNewData);
}

// Plays whatever the folder's index points to, so callers set the index first. The old track is
// stopped before the new one starts.
void playCurrentTrack(const ModActionCall& call) {
    App& app = call.client.app;
    app.soundPlayer->stopBackground();
    app.soundPlayer->playUserTrack(app.musicFolder->current, call.client);
}

/// Over the ends to the other side.
template <int step>
void playNeighbour(const ModActionCall& call) {
    // The step is 1 or -1, so one correction at either end is enough. With 3 tracks, going on from
    // index 2 gives 3 and wraps to 0, and going back from 0 gives -1 and wraps to 2. The message
    // counts from one, so index 2 reads "3/3".
    MusicFolder& folder = *call.client.app.musicFolder;
    const int count = static_cast<int>(folder.tracks.size());
    // An empty folder has no valid index: stepping back from 0 would wrap to -1. Hence the return
    // before the index is touched.
    if (count == 0) return call.tell("Chưa có bài hát, hãy bật \"Nhạc\" để tải");
    folder.current += step;
    if (folder.current >= count) folder.current = 0;
    if (folder.current < 0) folder.current = count - 1;
    playCurrentTrack(call);
    call.tell("Bài " + std::to_string(folder.current + 1) + "/" + std::to_string(count));
}

void pauseMusic(const ModActionCall& call) {
    SoundFunc& player = *call.client.app.soundPlayer;
    if (!player.isUserTrackOn()) return call.tell("Chưa bật nhạc");
    player.togglePause();
    // Asked after the toggle, so the message tells the new state.
    call.tell(player.isBackgroundPlaying() ? "Tiếp tục phát nhạc" : "Đã tạm dừng nhạc");
}

void switchMusic(const ModActionCall& call) {
    ClientInstance& client = call.client;
    MusicFolder& folder = *client.app.musicFolder;
    // While the list is on its way, further taps get this answer and send no second request.
    if (folder.requested) return call.tell("Đang tải danh sách nhạc, vui lòng chờ");
    if (folder.tracks.empty()) {
        // The first tap only asks for the list; music starts with a later tap, once there are
        // tracks.
        folder.requested = true;
        client.requests->requestResource(ResourceStep::music);
        return call.tell("Đã yêu cầu tải nhạc");
    }
    SoundFunc& player = *client.app.soundPlayer;
    if (player.isUserTrackOn()) {
        player.stopBackground();
    } else {
        // The list can't be empty here, so the bound is at least 1.
        folder.current = client.math->randomBelow(static_cast<int>(folder.tracks.size()));
        player.playUserTrack(folder.current, client);
    }
    // The state is read back from the player after the change, so a track that did not turn the
    // player on is not reported as on.
    call.tell(std::string("Đã ") + (player.isUserTrackOn() ? "bật" : "tắt") + " trình phát nhạc");
}

void showContact(const ModActionCall& call) {
    call.client.world->showNoticePopup(
        "Mọi góp ý về tính năng và báo lỗi của phần tự động, xin nhắn cho chúng tôi qua " +
        call.client.app.modConfig->supportLink +
        "\nChỉ báo lỗi của phần tự động, không báo lỗi của máy chủ\n"
        "Hãy ghi tên máy chủ, mô tả lỗi, kèm video (tệp hoặc đường dẫn) và các bước gây ra lỗi\n"
        "Cảm ơn bạn đã tin tưởng và sử dụng");
}

/// The code stands where the password does, the server's address in place of the account.
void changeServer(const ModActionCall& call) {
    ClientInstance& client = call.client;
    // An empty code turns this off; without that test an empty password field would match it. With
    // the right code, a typed "host,1234" becomes the server list text "IP:host:1234:0,0,0".
    const std::string& code = client.app.modConfig->serverSwitchCode;
    const Account& typed = client.login->account();
    if (!code.empty() && typed.password == code)
        client.serverList->commitServerListText("IP:" + replace(typed.username, ",", ":") + ":0,0,0");
    client.dialogs->askToRestart(textKey::restart);
}

// Clearing waits for the yes command, which carries clearSettings; its handler closes this dialog
// first.
void askToClear(const ModActionCall& call) {
    ClientInstance& client = call.client;
    client.dialogs->showTwoCommandDialog(
        "Bạn có chắc muốn xoá cài đặt, nội dung chat, các nút tự tạo và trở về tốc độ ban đầu?",
        std::make_shared<Command>(client, client.texts->text(textKey::yes), modAction::clearSettings),
        client.dialogs->makeCommand(textKey::no, canvasAction::dismiss));
}

// Turns a function of client and account into a handler that fits the table. A call whose
// parameter is no account pointer, or a null one, does nothing, so the wrapped functions can count
// on a real account.
template <auto act>
void withAccount(const ModActionCall& call) {
    if (const auto* account = call.as<std::shared_ptr<Account>>(); account && *account)
        act(call.client, **account);
}

// The yes command gets its own copy of the account, so it doesn't depend on the original while the
// dialog is open.
void askToRemoveAccount(ClientInstance& client, const Account& account) {
    client.dialogs->showTwoCommandDialog(
        "Bạn có chắc muốn xoá tài khoản " + account.username + " khỏi danh sách?",
        std::make_shared<Command>(client, client.texts->text(textKey::yes), modAction::removeAccount,
                                  std::make_shared<Account>(account)),
        client.dialogs->makeCommand(textKey::no, canvasAction::dismiss));
}

// The form is refilled only while it is the screen in front.
void showInForm(ClientInstance& client) {
    if (client.dialogs->currentScreen == client.loginScreen.get()) client.loginScreen->refillFromRecords();
}

/// Nor does the next login know it any more.
void removeAccount(ClientInstance& client, const Account& account) {
    client.dialogs->closeDialog();
    client.accounts->removeAccount(account);
    // Removing some other account leaves the typed login alone. For the one in use, the login is
    // emptied first and the form refilled after, so that the form doesn't show the state from
    // before.
    if (client.login->account() != account) return;
    client.login->setAccount({});
    showInForm(client);
}

void useAccount(ClientInstance& client, const Account& account) {
    client.accounts->useAccount(account);
    showInForm(client);
}

constexpr ModActionScope primaryOnly = ModActionScope::primaryOnly;
// A row without a third value keeps the default scope; those marked primaryOnly include the
// handlers for music, the notch and the second instance. The ranges in the prompts are mere text:
// ModSettings checks the same bounds in its setters, so change both together.
constexpr ModActionRow settingRows[] = {
    {modAction::othersMenu, [](const ModActionCall& call) { call.client.modMenu->showOthersTab(); }},
    {modAction::switchInstance, switchInstance},
    {modAction::askToRemoveSecond, askToRemoveSecond, primaryOnly},
    {modAction::removeSecondInstance, removeSecondInstance, primaryOnly},
    {modAction::lowGraphics, switchLowGraphics, primaryOnly},
    {modAction::askGameSpeed,
     [](const ModActionCall& call) { call.askForDigits(promptTitle::gameSpeed, "1 đến 10"); }},
    {modAction::askRunSpeed,
     [](const ModActionCall& call) { call.askForDigits(promptTitle::runSpeed, "0 đến 50"); }},
    {modAction::askFrameRate,
     [](const ModActionCall& call) { call.askForDigits(promptTitle::frameRate, "30 đến 240"); }},
    {modAction::loadSkillSlots,
     [](const ModActionCall& call) {
         call.client.modSettings->loadSkillSlots();
         call.tell("Đã load ô skill");
     }},
    {modAction::switchMusic, switchMusic, primaryOnly},
    {modAction::hideNotch, switchNotch, primaryOnly},
    {modAction::saveSettings,
     [](const ModActionCall& call) {
         // Writes the full set of fields, where saveSettings writes just the changed ones. The
         // result decides which message the player sees.
         const bool isSaved = call.client.modSettings->saveAllSettings();
         call.tell(isSaved ? "Đã lưu các nút, thông báo và mức ăn đậu" : "Không lưu được cài đặt");
     }},
    {modAction::askToClearSettings, askToClear},
    {modAction::clearSettings,
     [](const ModActionCall& call) {
         // This runs from the yes of askToClear, whose dialog is still open.
         call.client.dialogs->closeDialog();
         call.client.modSettings->clearSettings();
         call.tell("Đã xoá toàn bộ cài đặt");
     }},
    {modAction::showContact, showContact, primaryOnly},
    {modAction::showAccounts, [](const ModActionCall& call) { call.client.accounts->listOpen = true; }},
    {modAction::useAccount, withAccount<useAccount>},
    {modAction::askToRemoveAccount, withAccount<askToRemoveAccount>},
    {modAction::removeAccount, withAccount<removeAccount>},
    {modAction::hideAccounts, [](const ModActionCall& call) { call.client.accounts->listOpen = false; }},
    {modAction::changeServer, changeServer, primaryOnly},
    {modAction::playCurrentTrack, playCurrentTrack, primaryOnly},
    {modAction::nextTrack, playNeighbour<1>, primaryOnly},
    {modAction::pauseMusic, pauseMusic, primaryOnly},
    {modAction::previousTrack, playNeighbour<-1>, primaryOnly},
};

}  // namespace

// The table has static storage, so the span stays valid for the whole run.
std::span<const ModActionRow> settingActions() {
    return settingRows;
}
