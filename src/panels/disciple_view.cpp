/*
 * Shows the panels of the two disciples, which share their code and differ by WhichPet. The first
 * tab lists equipment and then skills, in rows of two heights, so its layout and painting step
 * through the rows themselves rather than use the common row helpers. The second tab lists
 * commands whose row numbers are what the server is sent. Further tabs act on the player's own
 * bag.
 */
#include <string>
#include <vector>

#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/image.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "requests/request_sender.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/world_actions.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

constexpr int petItemHeight = 25;

/// A command's place is its number.
std::vector<std::string> petCommandTexts(ClientInstance& client) {
    // The order is fixed by selectPetCommand, which sends the row number itself and treats 0 to 3
    // as states and 5 as fusing for good.
    constexpr int commands[] = {textKey::follow, textKey::protect, textKey::attack,
                                textKey::goHome, textKey::fuse,    textKey::fuseForGood};
    constexpr int raceThatFusesForGood = 1;
    std::vector<std::string> result;
    for (const int key : commands) result.push_back(client.texts->text(key));
    // Fusing for good has to stay last: removing it then leaves the numbers of the other commands
    // unchanged.
    if (client.players->getMyCharacter()->race != raceThatFusesForGood) result.pop_back();
    return result;
}

void openPet(GamePanel& panel, PanelKind kind) {
    ClientInstance& client = panel.client;
    // Titles and command names are both set before openKind, which copies the titles and runs the
    // layout.
    panel.titlesOf(kind) = tabTitlesOf(client.texts->listOfLists(
        client.panelShared->hasRoomForSecond() ? textKey::petTabs : textKey::petTabsWithBag));
    panel.petCommandNames = petCommandTexts(client);
    panel.openKind(kind);
}

void paintPetItem(GamePanel& panel, DrawSurface& g, const ListRow& row, const ItemPtr& item) {
    ClientInstance& client = panel.client;
    // The cells are painted before the item is checked, so an empty slot still shows as a row.
    fillRow(g, row, 36);
    fillCell(g, row.x, row.y, 34, row.height, row.selected ? rowSelectedColour : iconBoxColour);
    if (!item || !item->itemTemplate) return;

    constexpr int textX = 41;
    const int room = row.width - textX - 3;
    // The name gives up the width of the star badge, while the option line below it may use all
    // the room.
    client.fonts->drawLineWithin(g, {itemNameFont(*item, 6), itemNameText(*item)}, row.x + textX, row.y + 1,
                                 alignLeft, room - starBadgeWidth(panel, *item));
    paintOptionLine(panel, g, *item, OptionLine::firstTwo, row.x + textX, row.y + 12, room);
    client.smallImages->drawSmallImage(g, item->itemTemplate->iconId, row.x + 17, row.y + 12, 0,
                                       DrawAnchors::CENTER);
    if (const int stars = itemStarCount(*item); stars > 0) {
        // The count is aligned right at a fixed place beside the star, so a second digit grows to
        // the left and doesn't cover it.
        g.drawImage(client.hudImages->star8Image, row.right() - 5, row.y + 5, DrawAnchors::CENTER);
        client.fonts->font(4).drawString(g, std::to_string(stars), row.right() - 11, row.y + 1, alignRight);
    }
    paintQuantity(panel, g, *item, client.fonts->smallFont(32), row.x + 33, row.y + petItemHeight, 33);
}

/// Picture of a slot that the disciple has yet to earn.
int lockedSkillPicture(const ClientInstance& client) {
    constexpr int strip = 99;
    // A strip that is absent or has no frames gives -1, which paintPetSkill takes as nothing to
    // draw.
    const SkillFrameStrip* frames = client.gameData->effectStrips.find(strip - 1);
    return frames && !frames->frames.empty() ? frames->frames[0].imageId : -1;
}

void paintPetSkill(const GamePanel& panel, DrawSurface& g, const ListRow& row, const Skill* skill) {
    const ClientInstance& client = panel.client;
    const ImagePtr& slot = client.hudImages->imgSkillSlot;
    const int colour = row.selected ? rowSelectedColour : rowColour;
    const int textX = row.x + 36, room = row.width - 39;
    // The text cell begins at 31 and the picture cell ends at 30, which leaves a gap of one pixel
    // between them.
    fillCell(g, row.x + 31, row.y, row.width - 31, row.height, colour);
    fillCell(g, row.x, row.y, 30, row.height, colour);
    g.drawImage(slot, row.x + 1, row.y + 1, DrawAnchors::TOP_LEFT);
    if (!skill) return;

    // An entry without a template has no name or level to show, so its infoText takes their place,
    // with the locked picture.
    if (skill->skillTemplate) {
        client.fonts->drawLineWithin(g, {16, skill->skillTemplate->name}, textX, row.y + 3, alignLeft, room);
        client.fonts->font(12).drawString(
            g, client.texts->text(textKey::level) + ": " + std::to_string(skill->level), textX, row.y + 15,
            alignLeft);
    } else {
        paintTwoLines(panel, g, {12, skill->infoText}, textX, row.y + 3, room);
    }
    const int picture = skill->skillTemplate ? skill->skillTemplate->iconId : lockedSkillPicture(client);
    // The size falls back to 28 when there is no slot picture, which puts the icon's centre 15
    // from the row's left and top edges.
    const int slotWidth = slot ? slot->getWidth() : 28, slotHeight = slot ? slot->getHeight() : 28;
    if (picture != -1)
        client.smallImages->drawSmallImage(g, picture, row.x + 1 + slotWidth / 2, row.y + 1 + slotHeight / 2,
                                           0, DrawAnchors::CENTER);
}

void selectPetItem(GamePanel& panel, WhichPet which) {
    // Equipment comes first in the list, so the row number is also the index into equipment; skill
    // rows have numbers beyond it.
    const ItemPtr item = entryAt(petOf(panel.client, which).equipment, panel.selectedRow);
    const panelAction::Id takeOff =
        which == WhichPet::first ? panelAction::takeFromDisciple : panelAction::takeFromSecondDisciple;
    showItemMenu(panel, item, {panel.makeCommand(panel.client.texts->text(textKey::drop), takeOff, item)});
}

void selectOnPetPanel(GamePanel& panel, WhichPet which) {
    switch (panel.tab) {
        case 0: selectPetItem(panel, which); break;
        case 1: panel.selectPetCommand(); break;
        default: panel.selectBagItem(); break;
    }
}

void askToFuseForGood(const GamePanel& panel, WhichPet which) {
    ClientInstance& client = panel.client;
    const TextTable& texts = *client.texts;
    // The answer arrives later as an action alone, so the choice of disciple has to be in the
    // action's number.
    const worldAction::Id fuse =
        which == WhichPet::first ? worldAction::fuseDisciple : worldAction::fuseSecondDisciple;
    client.dialogs->showTwoCommandDialog(
        texts.text(textKey::askToFuseForGood),
        std::make_shared<Command>(client, texts.text(textKey::yes), fuse),
        std::make_shared<Command>(client, texts.text(textKey::no), worldAction::refuseDisciple));
}

}  // namespace

// The numbers are shifted by one: the first disciple is the second character. The result is
// dereferenced unchecked, so that character must exist before a caller asks for it.
Character& petOf(ClientInstance& client, WhichPet which) {
    Players& shared = *client.players;
    return which == WhichPet::first ? *shared.getSecondCharacter() : *shared.getThirdCharacter();
}

void GamePanel::openPetPanel() {
    openPet(*this, PanelKind::pet);
}

void GamePanel::openPet2Panel() {
    openPet(*this, PanelKind::pet2);
}

void GamePanel::layoutPetEquipment(WhichPet which) {
    const Character& pet = petOf(client, which);
    // The row count covers both kinds of row, but the content height must add them separately:
    // with 8 items and 3 skills it is 200 plus three times petSkillHeight plus 4.
    const int items = static_cast<int>(pet.equipment.size()), skills = static_cast<int>(pet.petSkills.size());
    rowH = petItemHeight;
    rowCount = items + skills;
    resetSelection();
    const int lastScroll = tabScrollY[static_cast<std::size_t>(tab)];
    restoreScroll(items * petItemHeight + skills * petSkillHeight + 4);
    // restoreScroll would leave a list that has become shorter at its end. A remembered 120 with a
    // maximum of 50 would give 50; this sends it to the top instead.
    if (lastScroll > scrollMaxY) scrollTargetY = scrollY = 0;
}

void GamePanel::layoutPetCommands() {
    layoutRows(*this, petCommandNames.size());
}

void GamePanel::layoutAutoReviveList() {
    layoutRows(*this, client.panelShared->autoFunctionTexts.size());
}

void GamePanel::paintPetEquipment(DrawSurface& g, WhichPet which) {
    const Character& pet = petOf(client, which);
    startList(g);
    ListRow row = listRow(*this, 0);
    // Prepares the shared row for the entry about to be painted and tells whether it can be seen.
    // One pixel of the height is left as the gap to the next row.
    const auto place = [&](int height) {
        row.selected = row.index == selectedRow;
        row.height = height - 1;
        return isRowVisible(row.y, height);
    };
    // Runs for hidden entries too, since each later row's place and index build on the ones before
    // it.
    const auto goOn = [&](int height) {
        row.y += height;
        ++row.index;
    };
    for (const ItemPtr& item : pet.equipment) {
        if (place(petItemHeight)) paintPetItem(*this, g, row, item);
        goOn(petItemHeight);
    }
    for (const SkillPtr& skill : pet.petSkills) {
        if (place(petSkillHeight)) paintPetSkill(*this, g, row, skill.get());
        goOn(petSkillHeight);
    }
    paintScrollBar(g);
}

void GamePanel::paintPetCommands(DrawSurface& g) {
    paintTextRows(*this, g, petCommandNames, alignCentre);
}

void GamePanel::selectPetEquipment() {
    selectOnPetPanel(*this, WhichPet::first);
}

void GamePanel::selectPet2Equipment() {
    selectOnPetPanel(*this, WhichPet::second);
}

void GamePanel::selectPetCommand() {
    constexpr int lastState = 3, fuseForGood = 5;
    // One function serves both panels, so the disciple is told from the kind of panel shown.
    const WhichPet which = kind == PanelKind::pet ? WhichPet::first : WhichPet::second;
    // The stroke check stands last, so it is asked only about rows that exist.
    if (selectedRow < 0 || selectedRow >= std::ssize(petCommandNames) || isSecondStroke(selectedRow)) return;
    // This command can't be sent straight away: it goes through a question, and only its yes
    // starts the fusion.
    if (selectedRow == fuseForGood) {
        askToFuseForGood(*this, which);
        return;
    }
    if (which == WhichPet::first)
        client.requests->petStatus(selectedRow);
    else
        client.requests->petStatusAlt(selectedRow);
    // Commands 0 to 3 are lasting states, noted here at once without waiting for a reply. Command
    // 4 is sent as well but leaves petStatus as it was.
    if (selectedRow <= lastState) petOf(client, which).petStatus = selectedRow;
}
