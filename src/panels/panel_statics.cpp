#include "panels/panel_statics.h"

#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "panels/clan_emblem_panel.h"
#include "panels/game_panel.h"
#include "ui/text_prompt.h"

namespace {

struct PanelPicture {
    ImagePtr PanelStatics::*image;
    const char* name;
};

constexpr PanelPicture panelPictures[] = {
    {&PanelStatics::handCursorImage, "myTexture2dbantay"},
    {&PanelStatics::goldImage, "myTexture2dimgMoney"},
    {&PanelStatics::goldBarImage, "thoivang"},
    {&PanelStatics::gemImage, "myTexture2dimgDiamond"},
    {&PanelStatics::lockedGemImage, "luongkhoa"},
    {&PanelStatics::starImage, "star"},
    {&PanelStatics::emptyStarImage, "starE"},
    {&PanelStatics::star8Image, "star8"},
    {&PanelStatics::newMarkImage, "new"},
    {&PanelStatics::ticketImage, "ticket12"},
    {&PanelStatics::powerGainImage, "myTexture2dup"},
    {&PanelStatics::powerLossImage, "myTexture2ddown"},
};

}  // namespace

void PanelStatics::loadPanelImages() {
    for (const PanelPicture& picture : panelPictures)
        this->*picture.image =
            client.canvas->loadScaledImage("/mainImage/" + std::string(picture.name) + ".png");
}

bool PanelStatics::hasRoomForSecond() const {
    return 2 * panelWidth < client.canvas->screenWidth;
}

GamePanel& PanelStatics::makeSecondPanel() {
    dropSecondPanel();
    client.panel2 = std::make_unique<GamePanel>(client, PanelRole::second);
    client.panel2->setUp();
    return *client.panel2;
}

void PanelStatics::dropSecondPanel() {
    if (client.panel2) droppedPanels.push_back(client.panel2.release());
    client.canvas->panel2HasFocus = false;
}

void PanelStatics::forgetPlayer() {
    dropSecondPanel();
    intrinsicText.clear();

    GamePanel& panel = *client.panel;
    panel.isShown = panel.closing = false;
    panel.inputEnabled = true;
    panel.combineEffect.state = CombineResult::none;
    panel.drag = {};
    panel.tab = 0;
    panel.resetSelection();
    panel.initRememberedTabs();

    if (panel.textPrompt) panel.textPrompt->close();
    if (panel.clanIconChooser) panel.clanIconChooser->isOpen = false;
    panel.itemPopup = nullptr;
    panel.selectedItem = nullptr;
    panel.popupCharacter = panel.targetCharacter = nullptr;
    panel.commandList.clear();
    panel.commandCodes.clear();

    panel.clearCombineList();
    panel.tradeOffer.clear();
    panel.tradePartnerOffer.clear();
    for (auto* people : {&panel.messageList, &panel.friendList, &panel.enemyList}) people->clear();
    panel.rankingList.clear();
    panel.foundClans.clear();
    panel.ownMembers.clear();
    panel.viewedMembers.reset();
    panel.viewedClan = nullptr;
    panel.selectedMessage = nullptr;
    panel.selectedMember = nullptr;
}
