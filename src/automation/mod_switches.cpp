#include "automation/mod_switches.h"

#include <algorithm>
#include <iterator>

#include "automation/auto_features.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_hud.h"
#include "host/client_instance.h"
#include "session/login.h"
#include "ui/notice_controller.h"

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
    {11, killFlag<&MassKillSettings::massKill>, "Tàn sát ", nullptr},
    {12, killFlag<&MassKillSettings::massKillPlayers>, "Tàn sát người ", "Tàn sát\nngười "},
    {13, featureFlag<&AutoFeatures::autoAttack>, "Tự đánh ", nullptr},
    {14, killFlag<&MassKillSettings::avoidSuperMonsters>, "Né siêu quái ", nullptr},
    {15, killFlag<&MassKillSettings::crossTerrain>, "Vượt địa hình ", nullptr},
    {16, killFlag<&MassKillSettings::teleportToTarget>, "Dịch chuyển đến quái\n", "Dịch chuyển\n"},
    {17, killFlag<&MassKillSettings::goBackEnabled>, "Goback tọa độ ", "Goback Tọa Độ "},
    {20, killFlag<&MassKillSettings::fastSkill>, "Skill Nhanh\n", "Auto SKill Nhanh \n"},
    {31, killFlag<&MassKillSettings::autoPick>, "Tự động nhặt ", nullptr},
    {32, killFlag<&MassKillSettings::pickAll>, "Nhặt tất cả ", nullptr},
    {33, killFlag<&MassKillSettings::pickFar>, "Nhặt xa ", "Nhặt xa\n"},
    {41, featureFlag<&AutoFeatures::autoBean>, "Tự động ăn đậu ", nullptr},
    {45, featureFlag<&AutoFeatures::petBean>, "Buff đậu cho đệ ", nullptr},
    {51, hudFlag<&ModHud::showBossNotices>, "Thông báo BOSS ", nullptr},
    {52, hudFlag<&ModHud::showBossLines>, "Kẻ đường tới BOSS ", nullptr},
    {53, featureFlag<&AutoFeatures::bossFocus>, "Focus BOSS ", nullptr},
    {54, featureFlag<&AutoFeatures::bossLocate>, "Định vị BOSS ", nullptr},
    {61, featureFlag<&AutoFeatures::zoneRefresh>, "Cập nhật khu ", nullptr},
    {62, hudFlag<&ModHud::showDiscipleInfo>, "Thông tin đệ tử ", nullptr},
    {63, hudFlag<&ModHud::showPlayersInZone>, "Nhân vật trong khu ", nullptr},
    {64, featureFlag<&AutoFeatures::autoChat>, "Tự động chat ", "Tự động Chat "},
    {65, featureFlag<&AutoFeatures::autoWorldChat>, "Tự động chat thế giới ", "Tự động Chat Thế Giới "},
    {66, featureFlag<&AutoFeatures::autoRevive>, "Tự động hồi sinh ", nullptr},
    {67, loginFlag, "Tự động đăng nhập ", nullptr},
    {68, featureFlag<&AutoFeatures::autoLuckyWheel>, "Tự động VQMM ", nullptr},
    {69, featureFlag<&AutoFeatures::autoCrystallise>, "Tự động Pha lê ", nullptr},
};

}  // namespace

const ModSwitch* findModSwitch(int action) {
    const auto* row = std::ranges::find(modSwitches, action, &ModSwitch::action);
    return row == std::end(modSwitches) ? nullptr : row;
}

void reportSwitch(ClientInstance& client, int action) {
    if (const ModSwitch* row = findModSwitch(action))
        client.noticeMain->addChatHint(row->notice + onOffMark(row->flag(client)));
}
