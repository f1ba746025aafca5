/*
 * Loads the small pictures that panels draw, governs the life of the second panel, and empties the
 * main panel of one player's data. loadPanelImages() walks a table that pairs image fields with
 * file names. makeSecondPanel() and dropSecondPanel() differ in how the old panel ends: the first
 * destroys it, the second hands it to droppedPanels.
 */
#include "panels/panel_statics.h"

#include "gfx/game_display.h"
#include "gfx/picture_files.h"
#include "host/client_instance.h"
#include "panels/clan_emblem_panel.h"
#include "panels/game_panel.h"
#include "ui/dialogs.h"
#include "ui/text_prompt.h"

namespace {

struct PanelPicture {
    // A pointer to a member, so that one loop can fill different fields.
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
            client.pictures->loadScaledImage("/mainImage/" + std::string(picture.name) + ".png");
}

bool PanelStatics::hasRoomForSecond() const {
    // Strictly less: two panels of 200 do not fit on a screen of 400, but do on one of 401.
    return 2 * panelWidth < client.display->screenWidth;
}

GamePanel& PanelStatics::makeSecondPanel() {
    if (client.panel2) client.panel2->endKind();
    // The assignment destroys the former second panel, so references to it end here and endKind()
    // has to come before.
    client.panel2 = std::make_unique<GamePanel>(client, PanelRole::second);
    client.panel2->setUp();
    return *client.panel2;
}

void PanelStatics::dropSecondPanel() {
    // release() empties client.panel2 without destroying the panel, so a method of it that is
    // still running keeps its object.
    if (client.panel2) droppedPanels.push_back(client.panel2.release());
    client.dialogs->panel2HasFocus = false;
}

void PanelStatics::forgetPlayer() {
    intrinsicText.clear();
    GamePanel& panel = *client.panel;
    panel.tradeDone = true;  // nobody is left to be told
    panel.hide();
    panel.closing = false;
    panel.tab = 0;
    panel.resetSelection();
    panel.initRememberedTabs();

    panel.selectedItem = nullptr;
    panel.popupCharacter = nullptr;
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
