/*
 * Holds the handlers of the automation's features: killing, picking, going back, bosses, login,
 * the wheel, crystallising and automatic items. Handlers read their parameter with call.as, which
 * yields null when it is absent or of another type, and then change the state kept in
 * MassKillSettings, AutoFeatures or Login. The work itself goes on elsewhere, steered by these
 * flags. Switches are reported after the flag has changed, so that the report shows the new state.
 */
#include <tuple>
#include <utility>

#include "automation/auto_features.h"
#include "automation/boss_notice.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_action_rows.h"
#include "automation/mod_menu.h"
#include "automation/mod_switches.h"
#include "automation/travel_controller.h"
#include "automation/travel_hooks.h"
#include "base/among.h"
#include "base/text.h"
#include "base/text_util.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "session/login.h"
#include "ui/mod_actions.h"
#include "ui/prompt_titles.h"
#include "world/data/item.h"
#include "world/map/item_map.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

// Keeps the lists free of duplicates when the same monster or item is chosen again.
void addOnce(std::vector<int>& list, int value) {
    if (!isAmong(list, value)) list.push_back(value);
}

/// Killing monsters and killing players exclude each other.
template <int chosen, int other>
void switchKilling(const ModActionCall& call) {
    // Gives a reference to the flag inside this client, so it can be read and written alike. The
    // row is used unchecked: both actions must have one among the switches.
    const auto flag = [&](int action) -> bool& { return findModSwitch(action)->flag(call.client); };
    const int* wanted = call.as<int>();
    // A number sets the state, no number flips it. With 1 the killing is on afterwards even if it
    // was on before; with 0 it is off.
    flag(chosen) = wanted ? *wanted != 0 : !flag(chosen);
    reportSwitch(call.client, chosen);
    // The exchange returns the former value, so the other kind is reported just when it really was
    // on. It is put off even when the chosen one has been turned off.
    if (std::exchange(flag(other), false)) reportSwitch(call.client, other);
    Character& player = *call.client.players->getMyCharacter();
    if (player.status == CharStatus::Stand) player.standOrFall();  // it may have held him in the air
}
// The same body with the roles swapped, so that whichever is turned on puts out its counterpart.
constexpr auto switchMassKill = switchKilling<modAction::massKill, modAction::massKillPlayers>;
constexpr auto switchPlayerKill = switchKilling<modAction::massKillPlayers, modAction::massKill>;

// The switch goes on even with an empty text; the player is then told which chat command sets it.
void switchChat(const ModActionCall& call, int action, const std::string& text, const char* howToWriteIt) {
    bool& isOn = findModSwitch(action)->flag(call.client);
    isOn = !isOn;
    reportSwitch(call.client, action);
    if (isOn && text.empty()) call.tell(howToWriteIt);
}

void switchGoBack(const ModActionCall& call) {
    MassKillSettings& settings = *call.client.massKill;
    settings.goBackEnabled = !settings.goBackEnabled;
    // Cleared both ways: when it goes off no old place remains, and when it goes on the values are
    // filled in again below. The coordinates stay as they were, as -1 for the map already marks
    // "no place".
    settings.goBackMapId = settings.goBackZoneId = -1;
    if (settings.goBackEnabled) {
        const MapBackground& map = *call.client.map;
        const Character& player = *call.client.players->getMyCharacter();
        // The place is where the player stands at the moment of switching on; to change it, he
        // switches off and on again elsewhere.
        settings.goBackMapId = map.mapId;
        settings.goBackZoneId = map.zoneId;
        settings.goBackX = player.x;
        settings.goBackY = player.y;
        call.tell("Map Goback: " + map.mapName + " - Khu: " + std::to_string(map.zoneId));
        call.tell("Tọa độ X: " + std::to_string(player.x) + " - Y: " + std::to_string(player.y));
    }
    reportSwitch(call.client, modAction::goBack);
}

void killKind(const ModActionCall& call) {
    const MonsterPtr* monster = call.as<MonsterPtr>();
    // Three things can be lacking: the parameter, the monster in it, and its template. In each
    // case nothing is changed.
    const MonsterTemplate* kind = monster && *monster ? (*monster)->getTemplate() : nullptr;
    if (!kind) return;
    addOnce(call.client.massKill->killList, kind->id);
    call.tell("Tàn sát " + kind->name);
    // Passes 1 instead of no number, since a flip would stop the killing when a second kind is
    // added while it runs. This also ends the killing of players. The list is filled before, so
    // the kind is already there when the killing starts.
    switchMassKill({call.client, CommandParam(1)});
}

void leaveItemKind(const ModActionCall& call) {
    const ItemMapPtr* item = call.as<ItemMapPtr>();
    // Both the name and the id come from the template, so an item without one can't be listed.
    if (!item || !*item || !(*item)->itemTemplate) return;
    addOnce(call.client.massKill->noPickList, (*item)->itemTemplate->id);
    call.tell("Đã thêm " + (*item)->itemTemplate->name + " vào DS không nhặt");
}

// Sets the flag instead of flipping it, so following another boss while one is being located keeps
// it on. The callers see to it that bossLocateName is filled before, as the message names it.
void locateBoss(const ModActionCall& call) {
    AutoFeatures& features = *call.client.autoFeatures;
    features.bossLocate = true;
    reportSwitch(call.client, modAction::bossLocate);
    call.tell("Tự động di chuyển đến " + features.bossLocateName + " khi xuất hiện");
}

// Turning off needs no name, so that case is tested first. Turning on without a name is refused
// with a hint, and the flag stays off.
void switchBossLocating(const ModActionCall& call) {
    AutoFeatures& features = *call.client.autoFeatures;
    if (features.bossLocate) {
        features.bossLocate = false;
        reportSwitch(call.client, modAction::bossLocate);
    } else if (features.bossLocateName.empty()) {
        call.tell("Cần chọn mục tiêu ở Thông Báo Boss trước");
    } else {
        locateBoss(call);
    }
}

void travelToBossMap(const ModActionCall& call) {
    // The boss menu hands the map number over as text, so "5" is parsed back to 5 here.
    const std::string* text = call.as<std::string>();
    const std::optional<int> map = text ? parseInteger(*text) : std::nullopt;
    if (!map) return call.tell("Địa điểm không hợp lệ!");
    call.tell("Di chuyển đến boss ở MAP " + std::to_string(*map));
    call.client.travel->travelTo(*map);  // which says when there is no way
}

void followBoss(const ModActionCall& call) {
    // The parameter is a shared notice, so it is still there if the list on the screen has dropped
    // it in the meantime.
    const BossNoticePtr* notice = call.as<BossNoticePtr>();
    if (!notice || !*notice) return call.tell("Không tìm thấy Boss");
    if ((*notice)->bossName.empty()) return;
    // The name comes before locateBoss, which reads it for its message. The journey to the map of
    // this notice starts at once; later notices of the same boss are dealt with by
    // ModHud::addBossNotice.
    call.client.autoFeatures->bossLocateName = trimmed((*notice)->bossName);
    locateBoss(call);
    call.client.travel->travelTo((*notice)->mapId);
}

void switchAutoLogin(const ModActionCall& call) {
    ClientInstance& client = call.client;
    Login& login = *client.login;
    login.autoLogin = !login.autoLogin;
    // The target is taken at the moment of switching on: the stored player, the id of the current
    // character and the time. Switching off drops it, so a target exists just while the switch is
    // on.
    login.autoLoginTarget = login.autoLogin ? std::make_shared<AutoLoginTarget>(
                                                  client.login->storedPlayer(),
                                                  client.players->getMyCharacter()->charId, client.now())
                                            : nullptr;
    reportSwitch(client, modAction::autoLogin);
}

void switchLuckyWheel(const ModActionCall& call) {
    ClientInstance& client = call.client;
    AutoFeatures& features = *client.autoFeatures;
    features.autoLuckyWheel = !features.autoLuckyWheel;
    if (features.autoLuckyWheel) {
        // Open panels are closed when the wheel starts. The second panel may not exist, hence the
        // extra test.
        if (client.panel2 && client.panel2->isShown) client.panel2->closeNow();
        if (client.panel->isShown) client.panel->closeNow();
    } else {
        // The flag is already false here, so whatever stopLuckyWheel does sees the feature as off.
        features.stopLuckyWheel();
    }
    reportSwitch(client, modAction::autoLuckyWheel);
}

void switchCrystallising(const ModActionCall& call) {
    AutoFeatures& features = *call.client.autoFeatures;
    // The gold is looked at just for turning on, so a player who has run low can still turn it
    // off. Exactly one billion is enough.
    if (!features.autoCrystallise && call.client.players->getMyCharacter()->gold < billion)
        return call.tell("Không đủ vàng để tự động pha lê hoá");
    features.autoCrystallise = !features.autoCrystallise;
    // Started after the flag is set, so the start finds the feature on.
    if (features.autoCrystallise) features.startCrystallise();
    reportSwitch(call.client, modAction::autoCrystallise);
}

/// The skills tab tells which value of whose; how far, the player types.
void askStatTarget(const ModActionCall& call) {
    AutoFeatures& features = *call.client.autoFeatures;
    // The first number goes to statIndex, the second to statOwner; the tie writes both into the
    // features directly.
    std::tie(features.statIndex, features.statOwner) = call.numbers();
    features.statTarget = 0;  // that of another value does not count for this one
    call.client.panel->closeNow();
    call.askForDigits(promptTitle::statTarget, "VD: 220000");
}

// One body for the two rows; the flag is passed on to tell adding from removing. An empty item is
// ignored.
template <bool add>
void changeAutoItems(const ModActionCall& call) {
    if (const ItemPtr* item = call.as<ItemPtr>(); item && *item)
        call.client.autoFeatures->toggleAutoItem(*item, add);
}

// Pairs the ids with the handlers above; short ones stand in the row itself. The travel row sends
// "xmp" to the same hook that gets chat texts no command has claimed, so button and chat take one
// path.
constexpr ModActionRow featureRows[] = {
    {modAction::killMenu, [](const ModActionCall& call) { call.client.modMenu->showKillTab(); }},
    {modAction::massKill, switchMassKill},
    {modAction::massKillPlayers, switchPlayerKill},
    {modAction::goBack, switchGoBack},
    {modAction::clearKillList,
     [](const ModActionCall& call) {
         call.client.massKill->killList.clear();
         call.tell("Đã xoá danh sách quái tàn sát!");
     }},
    {modAction::killKind, killKind},
    {modAction::pickMenu, [](const ModActionCall& call) { call.client.modMenu->showPickTab(); }},
    {modAction::leaveItemKind, leaveItemKind},
    {modAction::clearNoPickList,
     [](const ModActionCall& call) {
         call.client.massKill->noPickList.clear();
         call.tell("Đã xoá danh sách không nhặt");
     }},
    {modAction::beanMenu, [](const ModActionCall& call) { call.client.modMenu->showBeanTab(); }},
    {modAction::askBeanHp,
     [](const ModActionCall& call) { call.askForDigits(promptTitle::beanHp, "VD: 20"); }},
    {modAction::askBeanMp,
     [](const ModActionCall& call) { call.askForDigits(promptTitle::beanMp, "VD: 20"); }},
    {modAction::askBeanInterval,
     [](const ModActionCall& call) { call.askForDigits(promptTitle::beanInterval, "VD: 30 = 30 giây"); }},
    {modAction::bossMenu, [](const ModActionCall& call) { call.client.modMenu->showBossTab(); }},
    {modAction::bossLocate, switchBossLocating},
    {modAction::functionsMenu, [](const ModActionCall& call) { call.client.modMenu->showFunctionsTab(); }},
    {modAction::autoChat,
     [](const ModActionCall& call) {
         switchChat(call, modAction::autoChat, call.client.autoFeatures->autoChatText,
                    "Chat atc X để cài nội dung chat");
     }},
    {modAction::autoWorldChat,
     [](const ModActionCall& call) {
         switchChat(call, modAction::autoWorldChat, call.client.autoFeatures->autoWorldChatText,
                    "Chat atctg X để cài nội dung chat thế giới");
     }},
    {modAction::autoLogin, switchAutoLogin},
    {modAction::autoLuckyWheel, switchLuckyWheel},
    {modAction::autoCrystallise, switchCrystallising},
    {modAction::askStatTarget, askStatTarget},
    {modAction::travelToBossMap, travelToBossMap},
    {modAction::followBoss, followBoss},
    {modAction::leaveBoss, [](const ModActionCall& call) { call.tell("Đã huỷ di chuyển đến Boss"); }},
    {modAction::addAutoItem, changeAutoItems<true>},
    {modAction::removeAutoItem, changeAutoItems<false>},
    {modAction::travel, [](const ModActionCall& call) { call.client.xmapHooks->chat("xmp"); }},
};

}  // namespace

// The rows have static storage, so the span stays valid for the whole run.
std::span<const ModActionRow> featureActions() {
    return featureRows;
}
