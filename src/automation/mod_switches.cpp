/*
 * Keeps the table of features a player can turn on and off, and finds a row by its action number.
 * A row holds no flag itself, only a function that takes a client and returns a reference to the
 * live bool in one of its components, so one constant table serves several clients. Whoever has a
 * row reads or changes the setting through row->flag(client). reportSwitch puts the steps
 * together: it finds the row, reads the flag and tells the player the state.
 */
#include "automation/mod_switches.h"

#include <algorithm>
#include <iterator>

#include "automation/auto_features.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_hud.h"
#include "host/client_instance.h"
#include "session/login.h"
#include "ui/mod_actions.h"
#include "world/people/notice_controller.h"

namespace {

// The member pointer is a template argument, not a parameter, so that each use is a plain function
// of the type ModSwitch::flag asks for and can stand in a constexpr table.
template <auto member>
bool& killFlag(ClientInstance& client) {
    // The component is looked up at each call, so massKill must exist by then, and the reference
    // is good only as long as that component lives.
    return (*client.massKill).*member;
}
// As killFlag, for the flags in AutoFeatures: featureFlag<&AutoFeatures::autoBean> gives the
// autoBean of the client passed in.
template <auto member>
bool& featureFlag(ClientInstance& client) {
    return (*client.autoFeatures).*member;
}
// No template here, since the table needs just one flag of the login.
bool& loginFlag(ClientInstance& client) {
    return client.login->autoLogin;
}
// As killFlag, for what the HUD shows.
template <auto member>
bool& hudFlag(ClientInstance& client) {
    return (*client.modHud).*member;
}

// clang-format off
constexpr ModSwitch modSwitches[] = {
    {modAction::massKill, killFlag<&MassKillSettings::massKill>, "Tàn sát ", nullptr, ModTab::kill, "ts", 't', Lasts::character},
    {modAction::massKillPlayers, killFlag<&MassKillSettings::massKillPlayers>, "Tàn sát người ", "Tàn sát\nngười ", ModTab::kill, "tsnguoi", 0, Lasts::character},
    {modAction::fastSkill, killFlag<&MassKillSettings::fastSkill>, "Skill Nhanh\n", "Auto SKill Nhanh \n", ModTab::kill, {}, 0, Lasts::run, Game::first},
    {modAction::autoAttack, featureFlag<&AutoFeatures::autoAttack>, "Tự đánh ", nullptr, ModTab::kill, "ak", 0, Lasts::character},
    {modAction::avoidSuperMonsters, killFlag<&MassKillSettings::avoidSuperMonsters>, "Né siêu quái ", nullptr, ModTab::kill},
    {modAction::crossTerrain, killFlag<&MassKillSettings::crossTerrain>, "Vượt địa hình ", nullptr, ModTab::kill},
    {modAction::teleportToTarget, killFlag<&MassKillSettings::teleportToTarget>, "Dịch chuyển đến quái\n", "Dịch chuyển\n", ModTab::kill},
    {modAction::goBack, killFlag<&MassKillSettings::goBackEnabled>, "Goback tọa độ ", "Goback Tọa Độ ", ModTab::kill},
    {modAction::autoPick, killFlag<&MassKillSettings::autoPick>, "Tự động nhặt ", nullptr, ModTab::pick, "anhat", 'n'},
    {modAction::pickAll, killFlag<&MassKillSettings::pickAll>, "Nhặt tất cả ", nullptr, ModTab::pick},
    {modAction::pickFar, killFlag<&MassKillSettings::pickFar>, "Nhặt xa ", "Nhặt xa\n", ModTab::pick},
    {modAction::autoBean, featureFlag<&AutoFeatures::autoBean>, "Tự động ăn đậu "},
    {modAction::petBean, featureFlag<&AutoFeatures::petBean>, "Buff đậu cho đệ "},
    {modAction::showBossNotices, hudFlag<&ModHud::showBossNotices>, "Thông báo BOSS ", nullptr, ModTab::none, "tbb", 0, Lasts::stored},
    {modAction::showBossLines, hudFlag<&ModHud::showBossLines>, "Kẻ đường tới BOSS "},
    {modAction::bossFocus, featureFlag<&AutoFeatures::bossFocus>, "Focus BOSS "},
    {modAction::bossLocate, featureFlag<&AutoFeatures::bossLocate>, "Định vị BOSS "},
    {modAction::autoCrystallise, featureFlag<&AutoFeatures::autoCrystallise>, "Tự động Pha lê ", nullptr, ModTab::functions, "aphale"},
    {modAction::autoLuckyWheel, featureFlag<&AutoFeatures::autoLuckyWheel>, "Tự động VQMM ", nullptr, ModTab::functions, "vqmm"},
    {modAction::autoRevive, featureFlag<&AutoFeatures::autoRevive>, "Tự động hồi sinh ", nullptr, ModTab::functions, "ahs", 'h'},
    {modAction::autoLogin, loginFlag, "Tự động đăng nhập ", nullptr, ModTab::functions, "alogin"},
    {modAction::showDiscipleInfo, hudFlag<&ModHud::showDiscipleInfo>, "Thông tin đệ tử ", nullptr, ModTab::functions, "ttdt", 'i'},
    {modAction::showPlayersInZone, hudFlag<&ModHud::showPlayersInZone>, "Nhân vật trong khu ", nullptr, ModTab::functions, "info", 0, Lasts::stored},
    {modAction::autoChat, featureFlag<&AutoFeatures::autoChat>, "Tự động chat ", "Tự động Chat ", ModTab::functions, "", 0, Lasts::character},
    {modAction::autoWorldChat, featureFlag<&AutoFeatures::autoWorldChat>, "Tự động chat thế giới ", "Tự động Chat Thế Giới ", ModTab::functions, "", 0, Lasts::character},
    {modAction::zoneRefresh, featureFlag<&AutoFeatures::zoneRefresh>, "Cập nhật khu ", nullptr, ModTab::functions, "ukhu", 'u'},
};
// clang-format on

}  // namespace

// The span views a static array, so it and the pointers to its rows stay valid while the program
// runs.
std::span<const ModSwitch> allModSwitches() {
    return modSwitches;
}

// Null for an action without a row, so callers must test the result before they use it.
const ModSwitch* findModSwitch(int action) {
    const auto* row = std::ranges::find(modSwitches, action, &ModSwitch::action);
    return row == std::end(modSwitches) ? nullptr : row;
}

// Reads the flag as it is now, so a caller that switches must do so first. An action without a row
// tells the player nothing.
void reportSwitch(ClientInstance& client, int action) {
    // The notice texts bring their own space or line break: "Né siêu quái " becomes "Né siêu quái
    // [Bật]" when the flag is on.
    if (const ModSwitch* row = findModSwitch(action))
        client.noticeMain->answer(row->notice + onOffMark(row->flag(client)));
}
