/*
 * Ends a login and leads back to one of the first screens. Others set resetPending, and update()
 * carries the return out in the next step. resetToLoginScreen() first clears what belongs to the
 * login through endLogin(), then closes the connections and switches the screen. The cleaning is
 * cut into separately guarded steps, so that a failing one doesn't keep the later ones from
 * running.
 */
#include "session/logout.h"

#include <algorithm>
#include <utility>

#include "base/game_sound.h"
#include "host/client_instance.h"
#include "net/message_hold.h"
#include "net/server_connection.h"
#include "panels/clan_message.h"
#include "panels/panel_shared.h"
#include "panels/settings_actions.h"
#include "panels/task_hint.h"
#include "requests/awaited.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/login.h"
#include "session/map_change.h"
#include "session/resource_download.h"
#include "session/server_link.h"
#include "ui/automation_base.h"
#include "ui/info_popup.h"
#include "ui/menu.h"
#include "ui/running_notice.h"
#include "ui/text_prompt.h"
#include "ui/top_hint.h"
#include "world/data/icon_records.h"
#include "world/effects/effect_template_cache.h"
#include "world/map/bg_image_layer.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster_captcha.h"
#include "world/monsters/monster_template.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill_effect_list.h"

void Logout::update() {
    // The flag is cleared before the work starts, so the return runs once, and a request made
    // during it is kept for the next step.
    if (std::exchange(resetPending, false)) resetToLoginScreen(*client.startMenuScreen);
}

void Logout::resetToLoginScreen(Screen& screen) {
    // Whatever fails here, the player gets to the login.
    const auto attempt = [this](auto&& step) { client.guard("Loi tai doResetToLoginScr ", step); };
    // Otherwise Login::countRetry() would go on counting and report a login as due.
    client.login->retrySeconds = 0;
    endLogin();
    attempt([this] { client.serverLink->closeConnections(); });
    // Messages that came before the closing belong to the old login and must not reach the next
    // screen.
    for (ServerConnection* session : {client.mainSession.get(), client.secondSession.get()})
        session->forgetReceived();
    attempt([&screen] { screen.switchToMe(); });

    // keepConnected() makes its visible attempts only while this count is small and autoConnect is
    // set, so both are renewed for the menu. A stage of none also stops isServerSilent() from
    // waiting for pictures.
    client.serverLink->idleCount = 0;
    client.download->stage = DownloadStage::none;
    client.serverLink->autoConnect = true;
}

void Logout::endLogin() {
    const auto attempt = [this](auto&& step) { client.guard("ERR end of login: ", step); };
    attempt([this] { client.sound->stopMusic(); });
    attempt([this] { client.automation->endLogin(); });
    attempt([this] { closePanels(); });
    // The map ends before emptyWorld(), because endMap() still has the player's character leave
    // the map, and emptyWorld() resets that character.
    attempt([this] { client.mapChange->endMap(); });
    attempt([this] { forgetTalks(); });
    attempt([this] { client.world->releaseGameScreen(); });
    attempt([this] { emptyWorld(); });
    attempt([this] { forgetUnanswered(); });
}

void Logout::forgetTalks() {
    client.infoPopups->forget();
    client.textPrompt->returnToChat();
    client.topHint->forget();
    client.noticeMain->clearNotice();
    client.noticeSecond->clearNotice();
    client.noticeSecond->speakerId = 0;
    client.taskHint->hintOn = false;
    client.messageHold->release();
}

void Logout::emptyWorld() {
    // A count left at 1 would become 2 with the next login's first awaited map, and
    // takeMapMessage() would turn away the answer meant for it.
    client.mapChange->stopWaiting();
    client.scene->battleZone = nullptr;
    client.players->bannerTable.clearAll();
    client.runningNotice->forget();
    client.map->bgVariant = 0;
    client.map->bgLayers.clear();
    client.skillEffects->clearAllSkillEffects();
    client.clanMessages->entryList.removeAllElements();
    client.players->resetMyCharacter();
    WorldScreen& world = *client.world;
    client.scene->timedEffects.clear();
    client.monsterCaptcha->monster = nullptr;
    world.worldShown = true;
    // These are the values that resetWorldForNewMap() passes for a plain arrival.
    world.initLayout(-1, -1);
    client.scene->camera.x = 100;
}

void Logout::closePanels() {
    client.menu->showing = false;
    client.panelShared->forgetPlayer();
    client.settingsActions->deleteAccountAllowed = false;
}

/// What the server was asked for and never sent is asked for again.
void Logout::forgetUnanswered() {
    client.awaited->forget();
    client.monsterTemplates->forgetUnanswered();
    client.effectTemplates->forgetUnanswered();
    client.bgImages->forgetUnanswered();
    // Records whose picture has come stay for the next login; those still empty go.
    const auto isEmpty = [](const IdRecordPtr& record) { return record->recordIcon.empty(); };
    std::erase_if(client.idRecords->clanIcons, isEmpty);
    // Here the record is the second half of a pair, so the test needs a step in between.
    std::erase_if(client.idRecords->bagFrames, [&](const auto& bag) { return isEmpty(bag.second); });
}
