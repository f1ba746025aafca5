#include "screens/world/world_screen.h"

#include <algorithm>
#include <string>

#include "base/game_sound.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/image_region.h"
#include "gfx/picture_files.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/front/create_char_screen.h"
#include "screens/world/analog_pad.h"
#include "screens/world/world_actions.h"
#include "session/server_link.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "ui/notice_controller.h"
#include "ui/panel_base.h"
#include "ui/text_prompt.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/flying_texts.h"
#include "world/map/aircraft_animation.h"
#include "world/map/map_ambient_effect.h"
#include "world/map/map_background.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster.h"
#include "world/monsters/monster_captcha.h"
#include "world/people/character.h"
#include "world/people/npc_with_button.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

struct PictureRow {
    ImagePtr HudImages::*image;
    const char* path;
};

constexpr PictureRow hudPictures[] = {
    {&HudImages::versusImage, "/mainImage/i_vs.png"},
    {&HudImages::lifeImage, "/mainImage/i_charlife.png"},
    {&HudImages::imgHp, "/mainImage/i_hp.png"},
    {&HudImages::battleFrameImage, "/mainImage/i_khung.png"},
    {&HudImages::imgBtnl, "/mainImage/myTexture2dbtnl.png"},
    {&HudImages::imgBtnlf, "/mainImage/myTexture2dbtnlf.png"},
    {&HudImages::imgBtnl2, "/mainImage/myTexture2dbtnl2.png"},
    {&HudImages::imgBtnlf2, "/mainImage/myTexture2dbtnlf2.png"},
    {&HudImages::imgPanel, "/mainImage/myTexture2dpanel.png"},
    {&HudImages::imgPanel2, "/mainImage/panel2.png"},
    {&HudImages::hpImage, "/mainImage/myTexture2dHP.png"},
    {&HudImages::imgSpBar, "/mainImage/SP.png"},
    {&HudImages::hpLostImage, "/mainImage/myTexture2dhpLost.png"},
    {&HudImages::imgMpLost, "/mainImage/myTexture2dmpLost.png"},
    {&HudImages::imgMpBar, "/mainImage/myTexture2dMP.png"},
    {&HudImages::imgSkillSlot, "/mainImage/myTexture2dskill.png"},
    {&HudImages::imgSkillSlotActive, "/mainImage/myTexture2dskill2.png"},
    {&HudImages::imgMenu, "/mainImage/myTexture2dmenu.png"},
    {&HudImages::imgFocus, "/mainImage/myTexture2dfocus.png"},
    {&HudImages::imgMarkRed, "/mainImage/tm-do.png"},
    {&HudImages::imgMarkYellow, "/mainImage/tm-vang.png"},
    {&HudImages::imgMarkGrey, "/mainImage/tm-xam.png"},
    {&HudImages::imgMarkBlue, "/mainImage/tm-xanh.png"},
    {&HudImages::imgNut, "/mainImage/myTexture2dnut.png"},
    {&HudImages::imgNutFocused, "/mainImage/myTexture2dnutF.png"},
    {&HudImages::taskArrowImage, "/mainImage/myTexture2darrow3.png"},
    {&HudImages::darkSkyImage, "/bg/trans.png"},
    {&HudImages::imgStat, "/mainImage/myTexture2dstat.png"},
};

constexpr PictureRow touchPictures[] = {
    {&HudImages::imgArrow, "/mainImage/myTexture2darrow.png"},
    {&HudImages::imgArrow2, "/mainImage/myTexture2darrow2.png"},
    {&HudImages::chatButtonImage, "/mainImage/myTexture2dchat.png"},
    {&HudImages::chatButtonDownImage, "/mainImage/myTexture2dchat2.png"},
    {&HudImages::imgFocusPressed, "/mainImage/myTexture2dfocus2.png"},
    {&HudImages::imgBean0, "/mainImage/myTexture2dPea0.png"},
    {&HudImages::imgBean1, "/mainImage/myTexture2dPea1.png"},
    {&HudImages::imgBean2, "/mainImage/myTexture2dPea2.png"},
    {&HudImages::imgBean3, "/mainImage/myTexture2dPea3.png"},
    {&HudImages::imgAnalog1, "/mainImage/myTexture2danalog1.png"},
    {&HudImages::imgAnalog2, "/mainImage/myTexture2danalog2.png"},
    {&HudImages::imgFire0, "/mainImage/myTexture2dfirebtn0.png"},
    {&HudImages::imgFire1, "/mainImage/myTexture2dfirebtn1.png"},
};

}  // namespace

void WorldScreen::loadHudImages() {
    const auto loadBar = [&](BarPieces& pieces, const std::string& number) {
        for (std::size_t i = 0; i < pieces.size(); ++i)
            pieces[i] = client.pictures->loadScaledImage("/mainImage/myTexture2dlineColor" + number +
                                                         std::to_string(i) + ".png");
    };
    const auto loadStrip = [&](const char* path, int width, int height) {
        return std::make_shared<ImageRegion>(client.pictures->loadScaledImage(path), width, height);
    };
    images.battleBarStrip = loadStrip("/mainImage/i_pve_bar_0.png", 6, 15);
    images.battleCentreStrip = loadStrip("/mainImage/i_pve_bar_1.png", 38, 21);
    for (const PictureRow& row : hudPictures) images.*row.image = client.pictures->loadScaledImage(row.path);
    for (const PictureRow& row : touchPictures)
        images.*row.image = client.pictures->loadScaledImage(row.path);
    loadBar(images.imgBarFill, "0");
    loadBar(images.imgBarBack, "2");
    analogMode = client.records->loadInt(recordName::analogPad) != 0 && client.display->isIPhone;
    client.monsterCaptcha->loadCaptchaImage();
    client.analogPad->layout();
}

void WorldScreen::makeScreen() {
    menuCommand = std::make_shared<Command>(client, "menu", worldAction::openGameMenu, 0, 50);
    menuCommand->picture = images.imgMenu;
    menuCommand->clickSound = false;
    if (images.imgMenu) menuCommand->width = images.imgMenu->getWidth() + 20;
    left = menuCommand;
    centre = right = reviveCommand = nullptr;
    tutorialHudState = 1;
    skillBar.shown = true;
}

void WorldScreen::releaseGameScreen() {
    skillBar.selectedSlot = skillBar.pressedSlot = -1;
    autoFireTicks = moveReportCount = 0;
    infoPanel = nullptr;
    mapEntryPlayer = nullptr;
    lastChosenSkill = nullptr;
    screenSkills = keySkills = {};
    clanNotice = ticker.on = ticker.dark = false;
    ticker.texts.clear();
    client.flyingTexts->flyingTexts = {};
    spin = {};
    tap = {};
    pan = {};
    // What ends with the character, or never.
    captcha.monster = nullptr;
    client.sky->forget();
    eventBarPercent = bossBarValue = 0;
    makeScreen();
}

void WorldScreen::switchToMe() {
    ticker.texts.clear();
    client.serverLink->switchFrames.reset();
    if (client.ambience->hasRain()) client.sound->playMusic1();
    client.players->mapLoading = false;
    if (!client.scene->camera.frozen) client.requests->finishLoadMap();
    if (client.map->isMap39to41()) clearCreationFlag();
    client.noticeMain->enabled = client.noticeSecond->enabled = true;
    resetCommands();
    worldShownOnce = true;
    client.scene->camera.frozen = false;
    Screen::switchToMe();
}

bool WorldScreen::takesDigits() const {
    return !client.textPrompt->showing;
}

void WorldScreen::resetCommands() {
    client.menu->showing = false;
    client.textPrompt->returnToChat();
    zoneChoice = 0;
    offerRevival();
    skillBar.shown = !client.players->getMyCharacter()->needsRevival();
    touchScroller.reset();
}

void WorldScreen::offerRevival() {
    Character& player = *client.players->getMyCharacter();
    if (!player.serverDead || !player.needsRevival()) return;
    reviveCommand = std::make_shared<Command>(client, client.texts->list(textKey::downChoices).at(0),
                                              worldAction::showReviveMenu);
    centre = reviveCommand;
    player.hp = 0;
}

void WorldScreen::endRevival() {
    Menu& menu = *client.menu;
    centre = nullptr;
    skillBar.shown = true;
    const bool asksHow = !menu.commands.empty() && menu.commands.front()->actionId == worldAction::reviveWait;
    if (asksHow) menu.showing = false;
}

void WorldScreen::clearWorld() {
    const auto clear = [](auto& entities) {
        for (const auto& entity : entities)
            if (entity) entity->releaseLinks();
        entities.clear();
    };
    clear(client.scene->characters);
    clear(client.scene->monsters);
    clear(client.scene->npcs);
    client.scene->beanTree = nullptr;
    client.scene->mapItems.clear();
    client.aircraft->aircraftList.clear();
    client.drawableEffects->clearAll();
}

void WorldScreen::loadSpecialPictures() {
    client.flyingTexts->resetSparks();
}

void WorldScreen::paintProgressBar(DrawSurface& g, const BarPieces& pieces, float x, float y, int width,
                                   float fillWidth) {
    constexpr int piece = 15, height = 13;
    const int atX = static_cast<int>(x), top = static_cast<int>(y);
    const auto& [leftCap, middle, rightCap] = pieces;
    g.setClip(atX, top, static_cast<int>(fillWidth), height);
    if (width > 44)
        for (int i = 1; i <= std::max(1, width / piece - 2); ++i)
            g.drawImage(middle, atX + i * piece, top, 0);
    g.drawImage(leftCap, atX, top, 0);
    g.drawImage(middle, atX + width - 2 * piece, top, 0);
    g.drawImage(rightCap, atX + width - piece, top, 0);
    g.setClip(client.scene->camera.x, client.scene->camera.y, client.scene->view.width,
              client.scene->view.height);
}

void WorldScreen::clearCreationFlag() {
    if (!client.createCharScreen->enteredFromCreation) return;
    client.createCharScreen->enteredFromCreation = false;
    right = nullptr;
}

bool WorldScreen::isMapId53To62() const {
    return client.map->mapId >= 53 && client.map->mapId <= 62;
}

bool WorldScreen::isMapIdAbove62() const {
    return client.map->mapId > 62;
}

bool WorldScreen::isBagFull() const {
    const auto& bag = client.players->getMyCharacter()->bag;
    return std::ranges::all_of(bag, [](const ItemPtr& item) { return item != nullptr; });
}

void WorldScreen::showNpcMenu(const std::vector<std::string>& texts, const NpcPtr& npc) {
    std::vector<CommandPtr> entries;
    for (const std::string& text : texts)
        entries.push_back(
            std::make_shared<Command>(client, text, worldAction::chooseNpcEntry, CharacterPtr(npc)));
    client.menu->showMenu(entries);
}
