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

template <auto member>
bool& killFlag(ClientInstance& client) {
    return (*client.massKill).*member;
}
template <auto member>
bool& featureFlag(ClientInstance& client) {
    return (*client.autoFeatures).*member;
}
bool& loginFlag(ClientInstance& client) {
    return client.login->autoLogin;
}
template <auto member>
bool& hudFlag(ClientInstance& client) {
    return (*client.modHud).*member;
}

constexpr ModSwitch modSwitches[] = {
    {modAction::massKill, killFlag<&MassKillSettings::massKill>, "Tàn sát ", nullptr},
    {modAction::massKillPlayers, killFlag<&MassKillSettings::massKillPlayers>, "Tàn sát người ",
     "Tàn sát\nngười "},
    {modAction::autoAttack, featureFlag<&AutoFeatures::autoAttack>, "Tự đánh ", nullptr},
    {modAction::avoidSuperMonsters, killFlag<&MassKillSettings::avoidSuperMonsters>, "Né siêu quái ",
     nullptr},
    {modAction::crossTerrain, killFlag<&MassKillSettings::crossTerrain>, "Vượt địa hình ", nullptr},
    {modAction::teleportToTarget, killFlag<&MassKillSettings::teleportToTarget>, "Dịch chuyển đến quái\n",
     "Dịch chuyển\n"},
    {modAction::goBack, killFlag<&MassKillSettings::goBackEnabled>, "Goback tọa độ ", "Goback Tọa Độ "},
    {modAction::fastSkill, killFlag<&MassKillSettings::fastSkill>, "Skill Nhanh\n", "Auto SKill Nhanh \n"},
    {modAction::autoPick, killFlag<&MassKillSettings::autoPick>, "Tự động nhặt ", nullptr},
    {modAction::pickAll, killFlag<&MassKillSettings::pickAll>, "Nhặt tất cả ", nullptr},
    {modAction::pickFar, killFlag<&MassKillSettings::pickFar>, "Nhặt xa ", "Nhặt xa\n"},
    {modAction::autoBean, featureFlag<&AutoFeatures::autoBean>, "Tự động ăn đậu ", nullptr},
    {modAction::petBean, featureFlag<&AutoFeatures::petBean>, "Buff đậu cho đệ ", nullptr},
    {modAction::showBossNotices, hudFlag<&ModHud::showBossNotices>, "Thông báo BOSS ", nullptr},
    {modAction::showBossLines, hudFlag<&ModHud::showBossLines>, "Kẻ đường tới BOSS ", nullptr},
    {modAction::bossFocus, featureFlag<&AutoFeatures::bossFocus>, "Focus BOSS ", nullptr},
    {modAction::bossLocate, featureFlag<&AutoFeatures::bossLocate>, "Định vị BOSS ", nullptr},
    {modAction::zoneRefresh, featureFlag<&AutoFeatures::zoneRefresh>, "Cập nhật khu ", nullptr},
    {modAction::showDiscipleInfo, hudFlag<&ModHud::showDiscipleInfo>, "Thông tin đệ tử ", nullptr},
    {modAction::showPlayersInZone, hudFlag<&ModHud::showPlayersInZone>, "Nhân vật trong khu ", nullptr},
    {modAction::autoChat, featureFlag<&AutoFeatures::autoChat>, "Tự động chat ", "Tự động Chat "},
    {modAction::autoWorldChat, featureFlag<&AutoFeatures::autoWorldChat>, "Tự động chat thế giới ",
     "Tự động Chat Thế Giới "},
    {modAction::autoRevive, featureFlag<&AutoFeatures::autoRevive>, "Tự động hồi sinh ", nullptr},
    {modAction::autoLogin, loginFlag, "Tự động đăng nhập ", nullptr},
    {modAction::autoLuckyWheel, featureFlag<&AutoFeatures::autoLuckyWheel>, "Tự động VQMM ", nullptr},
    {modAction::autoCrystallise, featureFlag<&AutoFeatures::autoCrystallise>, "Tự động Pha lê ", nullptr},
};

}  // namespace

const ModSwitch* findModSwitch(int action) {
    const auto* row = std::ranges::find(modSwitches, action, &ModSwitch::action);
    return row == std::end(modSwitches) ? nullptr : row;
}

void reportSwitch(ClientInstance& client, int action) {
    if (const ModSwitch* row = findModSwitch(action))
        client.noticeMain->answer(row->notice + onOffMark(row->flag(client)));
}
