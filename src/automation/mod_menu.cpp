/*
 * Fills a local ModMenuEntries with caption and action pairs and hands it to the client's menu. No
 * setting changes here: a tap sends the modAction id, with the monster or item as parameter where
 * a row has one, to a handler elsewhere. The main menu leads to the tabs by such ids, and the
 * graphics menu and the last tab share the helpers for instance, graphics and notch rows. Captions
 * read live state from the scene, the features, the config and the platform, so they are right at
 * the moment of opening.
 */
#include "automation/mod_menu.h"

#include <cstdio>
#include <set>

#include "automation/auto_features.h"
#include "automation/mass_kill_settings.h"
#include "automation/mod_hud.h"
#include "automation/mod_menu_entries.h"
#include "automation/mod_settings.h"
#include "automation/travel_hooks.h"
#include "base/mod_config.h"
#include "base/sound_func.h"
#include "gfx/game_display.h"
#include "host/app.h"
#include "host/instance_switcher.h"
#include "platform/fixed_step_loop.h"
#include "platform/platform.h"
#include "platform/window.h"
#include "ui/mod_actions.h"
#include "world/data/item.h"
#include "world/map/item_map.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// The secondary instance gets one row, the way back, and returns before the config is asked. So
// hiding the second instance's entries in the config can't lock the player inside it.
void addInstanceEntries(ModMenuEntries& menu) {
    const ClientInstance& client = menu.client;
    if (!client.isPrimary()) return menu.add("Chuyển Tab", modAction::switchInstance);
    if (!client.app.modConfig->secondInstanceEntries) return;
    const bool isLoaded = client.app.instances->secondLoaded();
    // Both captions send the same action, since its handler calls loadSecondInstance in either
    // case. Removal is offered only once there is something to remove.
    menu.add(isLoaded ? "Chuyển\nTab 2" : "Tạo\nTab 2", modAction::switchInstance);
    if (isLoaded) menu.add("Xoá\nTab 2", modAction::askToRemoveSecond);
}

void addLowGraphicsEntry(ModMenuEntries& menu) {
    menu.add("Giảm đồ hoạ " + onOffMark(menu.client.display->lowGraphics), modAction::lowGraphics);
}

void addNotchEntry(ModMenuEntries& menu) {
    // Without an inset at the left edge there is no notch to hide, so the row is left out.
    if (menu.client.platform().window->safeArea().left > 0)
        menu.add("Ẩn tai thỏ " + onOffMark(menu.client.app.modConfig->hideNotch), modAction::hideNotch);
}

/// "1.5", and "2" for a whole number.
std::string shortest(double value) {
    // Six significant digits are the default of %g, so the longest result, such as
    // "-1.23457e+308", takes 14 bytes with its end mark and fits.
    char text[16];
    std::snprintf(text, sizeof text, "%g", value);
    return text;
}

}  // namespace

void ModMenu::showModMenu() {
    ModMenuEntries menu{client};
    // The caption alone tells starting from stopping; the action is the same for both.
    menu.add(client.xmapHooks->travelling ? "Dừng\ndi chuyển" : "Di chuyển", modAction::travel);
    menu.add("Tàn sát", modAction::killMenu);
    menu.add("Nhặt đồ", modAction::pickMenu);
    menu.add("Đậu thần", modAction::beanMenu);
    menu.add("Boss", modAction::bossMenu);
    menu.add("Chức năng", modAction::functionsMenu);
    menu.add("Khác", modAction::othersMenu);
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
    // Starts with the kinds already chosen, so that these get no row. Each new kind is added when
    // its row is made: three monsters of kind 5 give one row, and none if 5 is in the kill list.
    std::set<int> listed(chosen.begin(), chosen.end());
    for (const MonsterPtr& monster : client.scene->monsters) {
        const MonsterTemplate* kind = monster ? monster->getTemplate() : nullptr;
        // The insertion must stay last in this condition. Done earlier, a monster that can't be
        // attacked would mark its kind as listed and hide the row for an attackable one of the
        // same kind further on.
        if (kind && client.players->getMyCharacter()->canAttackMonster(monster.get()) &&
            listed.insert(kind->id).second)
            menu.add("Tàn sát " + kind->name, modAction::killKind, monster);
    }
    menu.addSwitches(ModTab::kill);
    menu.add("Xoá danh sách tàn sát", modAction::clearKillList);
    menu.show();
}

void ModMenu::showPickTab() {
    ModMenuEntries menu{client};
    const std::vector<int>& left = client.massKill->noPickList;
    // Works as in the kill tab: kinds already left out and repeated items on the ground give no
    // second row.
    std::set<int> listed(left.begin(), left.end());
    for (const ItemMapPtr& item : client.scene->mapItems)
        if (item && item->itemTemplate && listed.insert(item->itemTemplate->id).second)
            menu.add("Không nhặt " + item->itemTemplate->name, modAction::leaveItemKind, item);
    menu.addSwitches(ModTab::pick);
    // Unlike the kill tab, this one offers clearing only when the list has something in it.
    if (!left.empty()) menu.add("Xoá DS không nhặt", modAction::clearNoPickList);
    menu.show();
}

void ModMenu::showBeanTab() {
    const AutoFeatures& features = *client.autoFeatures;
    ModMenuEntries menu{client};
    menu.addSwitch(modAction::autoBean);
    menu.add("Ăn đậu dưới " + std::to_string(features.beanHpPercent) + "% HP", modAction::askBeanHp);
    menu.add("Ăn đậu dưới " + std::to_string(features.beanMpPercent) + "% MP", modAction::askBeanMp);
    menu.add("Ăn đậu mỗi " + std::to_string(features.beanIntervalSeconds) + " giây",
             modAction::askBeanInterval);
    menu.addSwitch(modAction::petBean);
    menu.show();
}

void ModMenu::showBossTab() {
    ModMenuEntries menu{client};
    menu.addSwitch(modAction::showBossNotices);
    // The words before the mark change with the state too, which is why this row is put together
    // here and not by addSwitch.
    const bool hasLines = client.modHud->showBossLines;
    menu.add((hasLines ? "Kẻ đường tới BOSS " : "Đường kẻ tới BOSS ") + onOffMark(hasLines),
             modAction::showBossLines);
    menu.addSwitch(modAction::bossFocus);
    menu.addSwitch(modAction::bossLocate);
    menu.show();
}

void ModMenu::showFunctionsTab() {
    ModMenuEntries menu{client};
    if (client.display->isIPhone) menu.add("Phím tắt", modAction::buttonsMenu);
    menu.addSwitches(ModTab::functions);
    menu.show();
}

void ModMenu::showOthersTab() {
    ModMenuEntries menu{client};
    addInstanceEntries(menu);
    if (client.isPrimary())
        menu.add("FPS " + std::to_string(client.modSettings->frameRate), modAction::askFrameRate);
    // The scale may be a fraction: the starting 1.5 would read "1.500000" with std::to_string.
    menu.add("Tốc độ game " + shortest(client.platform().steps->timeScale()), modAction::askGameSpeed);
    // This is the speed in force, so it shows the player's chosen run speed while one is set and
    // the character's own otherwise.
    menu.add("Tốc độ chạy " + std::to_string(client.players->getMyCharacter()->speed),
             modAction::askRunSpeed);
    if (client.isPrimary()) {
        addLowGraphicsEntry(menu);
        addNotchEntry(menu);
    }
    menu.add("Load ô\nskill", modAction::loadSkillSlots);
    if (client.isPrimary())
        menu.add("Nhạc " + onOffMark(client.app.soundPlayer->isUserTrackOn()), modAction::switchMusic);
    menu.add("Lưu\ncài đặt", modAction::saveSettings);
    menu.add("Xoá\ncài đặt", modAction::askToClearSettings);
    if (client.isPrimary()) menu.add("Liên hệ", modAction::showContact);
    menu.show();
}
