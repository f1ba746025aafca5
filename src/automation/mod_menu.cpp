#include "automation/mod_menu.h"

#include <cstdio>
#include <set>

#include "automation/auto_features.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_hud.h"
#include "automation/mod_menu_entries.h"
#include "automation/mod_settings.h"
#include "automation/xmap_hooks.h"
#include "base/mod_config.h"
#include "base/music_folder.h"
#include "gfx/game_display.h"
#include "host/app.h"
#include "host/instance_switcher.h"
#include "platform/fixed_step_loop.h"
#include "platform/platform.h"
#include "platform/window.h"
#include "screens/world/world_screen.h"
#include "world/data/item.h"
#include "world/map/item_map.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

void addInstanceEntries(ModMenuEntries& menu) {
    const ClientInstance& client = menu.client;
    if (!client.isPrimary()) return menu.add("Chuyển Tab", 81);
    if (!client.app.modConfig->secondInstanceEntries) return;
    const bool isLoaded = client.app.instances->secondLoaded();
    menu.add(isLoaded ? "Chuyển\nTab 2" : "Tạo\nTab 2", 81);
    if (isLoaded) menu.add("Xoá\nTab 2", 82);
}

void addLowGraphicsEntry(ModMenuEntries& menu) {
    menu.add("Giảm đồ hoạ " + onOffMark(menu.client.display->lowGraphics), 83);
}

void addNotchEntry(ModMenuEntries& menu) {
    if (menu.client.platform().window->safeArea().left > 0)
        menu.add("Ẩn tai thỏ " + onOffMark(menu.client.app.modConfig->hideNotch), 90);
}

/// "1.5", and "2" for a whole number.
std::string shortest(double value) {
    char text[16];
    std::snprintf(text, sizeof text, "%g", value);
    return text;
}

}  // namespace

void ModMenu::showModMenu() {
    ModMenuEntries menu{client};
    menu.add(client.xmapHooks->travelling ? "Dừng\ndi chuyển" : "Di chuyển", 999);
    menu.add("Tàn sát", 10);
    menu.add("Nhặt đồ", 30);
    menu.add("Đậu thần", 40);
    menu.add("Boss", 50);
    menu.add("Chức năng", 60);
    menu.add("Khác", 80);
    menu.show();
}

void ModMenu::showGraphicsMenu() {
    ModMenuEntries menu{client};
    addInstanceEntries(menu);
    if (client.isPrimary()) {
        addLowGraphicsEntry(menu);
        addNotchEntry(menu);
    }
    menu.show();
}

void ModMenu::showKillTab() {
    ModMenuEntries menu{client};
    const std::vector<int>& chosen = client.massKill->killList;
    std::set<int> listed(chosen.begin(), chosen.end());
    for (const MonsterPtr& monster : client.scene->monsters) {
        const MonsterTemplate* kind = monster ? monster->getTemplate() : nullptr;
        if (kind && client.world->canAttackMonster(monster.get()) && listed.insert(kind->id).second)
            menu.add("Tàn sát " + kind->name, 19, monster);
    }
    menu.addSwitch(11);
    menu.addSwitch(12);
    if (client.isPrimary()) menu.addSwitch(20);
    for (const int action : {13, 14, 15, 16, 17}) menu.addSwitch(action);
    menu.add("Xoá danh sách tàn sát", 18);
    menu.show();
}

void ModMenu::showPickTab() {
    ModMenuEntries menu{client};
    const std::vector<int>& left = client.massKill->noPickList;
    std::set<int> listed(left.begin(), left.end());
    for (const ItemMapPtr& item : client.scene->mapItems)
        if (item && item->itemTemplate && listed.insert(item->itemTemplate->id).second)
            menu.add("Không nhặt " + item->itemTemplate->name, 34, item);
    for (const int action : {31, 32, 33}) menu.addSwitch(action);
    if (!left.empty()) menu.add("Xoá DS không nhặt", 35);
    menu.show();
}

void ModMenu::showBeanTab() {
    const AutoFeatures& features = *client.autoFeatures;
    ModMenuEntries menu{client};
    menu.addSwitch(41);
    menu.add("Ăn đậu dưới " + std::to_string(features.beanHpPercent) + "% HP", 42);
    menu.add("Ăn đậu dưới " + std::to_string(features.beanMpPercent) + "% MP", 43);
    menu.add("Ăn đậu mỗi " + std::to_string(features.beanIntervalSeconds) + " giây", 44);
    menu.addSwitch(45);
    menu.show();
}

void ModMenu::showBossTab() {
    ModMenuEntries menu{client};
    menu.addSwitch(51);
    const bool hasLines = client.modHud->showBossLines;
    menu.add((hasLines ? "Kẻ đường tới BOSS " : "Đường kẻ tới BOSS ") + onOffMark(hasLines), 52);
    menu.addSwitch(53);
    menu.addSwitch(54);
    menu.show();
}

void ModMenu::showFunctionsTab() {
    ModMenuEntries menu{client};
    if (client.display->isIPhone) menu.add("Phím tắt", 88);
    for (const int action : {69, 68, 66, 67, 62, 63, 64, 65, 61}) menu.addSwitch(action);
    menu.show();
}

void ModMenu::showOthersTab() {
    ModMenuEntries menu{client};
    addInstanceEntries(menu);
    if (client.isPrimary()) menu.add("FPS " + std::to_string(client.modSettings->frameRate), 86);
    menu.add("Tốc độ game " + shortest(client.platform().steps->timeScale()), 84);
    menu.add("Tốc độ chạy " + std::to_string(client.players->getMyCharacter()->speed), 85);
    if (client.isPrimary()) {
        addLowGraphicsEntry(menu);
        addNotchEntry(menu);
    }
    menu.add("Load ô\nskill", 87);
    if (client.isPrimary()) menu.add("Nhạc " + onOffMark(client.app.musicFolder->playing), 89);
    menu.add("Lưu\ncài đặt", 91);
    menu.add("Xoá\ncài đặt", 92);
    if (client.isPrimary()) menu.add("Liên hệ", 93);
    menu.show();
}
