/*
 * Lets the player pick a race, a hair style and a name, and asks the server to create the
 * character. reset loads the preview maps and sets the positions, so it has to run before
 * switchToMe, which picks random looks and applies them. After that, keys and taps move the focus
 * between three rows and change the choice in the focused one. A new race also swaps the tiles and
 * the backdrop behind the box. A name of fitting length is sent with the chosen head, while
 * leaving goes back to the start menu.
 */
#include "screens/front/create_char_screen.h"

#include <algorithm>

#include "base/math_util.h"
#include "base/require.h"
#include "base/resource_opener.h"
#include "base/text.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "screens/front/front_view.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/login.h"
#include "session/logout.h"
#include "session/server_link.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/menu.h"
#include "ui/top_hint.h"
#include "world/map/backdrop.h"
#include "world/map/bg_image_layer.h"
#include "world/map/map_tiles.h"

namespace {

constexpr int looksChoices = 3;  // of races, and of each race's hair styles
constexpr int boxSide = 160;
constexpr int smallScreen = 200;

constexpr int shortestName = 5, longestName = 15;

// Adding the count first keeps a step back from going negative: -1 becomes 2, and 3 becomes 0.
// updateKey wraps the focus with it too, so the number of rows has to equal the number of looks.
int wrapped(int choice) {
    return (choice + looksChoices) % looksChoices;
}

}  // namespace

void CreateCharScreen::reset() {
    made = true;
    // Emptied first, because loadPreviewObjects appends and a second reset would otherwise double
    // the objects.
    previewMaps = {};
    client.guard("ERR preview maps: ", [this] {
        if (!client.display->lowGraphics) loadPreviewTiles(previewMapIds);
        loadPreviewObjects(previewMapIds);
    });

    boxX = (client.display->screenWidth - boxSide) / 2;
    boxY = (client.display->screenHeight - boxSide) / 2;
    centreX = client.display->screenWidth / 2;
    figureY = boxY + 70;
    figureDy = 45;
    if (client.display->screenWidth <= smallScreen) {
        constexpr int infoWidth = 128, infoHeight = 100;
        client.world->setInfoBoxSize(infoWidth, infoHeight);
        client.world->infoBox.y = 10;
        client.world->infoBox.x = (client.display->screenWidth - infoWidth) / 2;
        // The figure is painted at figureY + figureDy, which stays boxY + 115 either way (70 + 45
        // or 85 + 30). Only what uses figureY alone, such as the hair arrows, moves down by 15.
        figureY += 15;
        figureDy -= 15;
    }
    race = 1;
    hairStyle = 0;

    nameField.setInputMode(InputMode::text);
    nameField.clearText();
    nameField.placeholder = "Tên nhân vật";
    nameField.width = client.display->screenWidth < smallScreen ? 60 : boxSide;
    nameField.height = client.screenShared->fieldHeight + 2;
    nameField.x = boxX;
    nameField.y = fieldY = boxY - 30;
    nameField.focused = !client.display->isTouch;
    centre = std::make_shared<Command>(client, "Tạo mới", this, createAction);
    left = std::make_shared<Command>(client, "Đóng", this, backAction);
    right = client.display->isTouch ? nullptr : nameField.deleteCommand;
}

void CreateCharScreen::loadPreviewTiles(const std::array<int, 3>& mapIds) {
    // A map that can't be loaded leaves an empty grid, which applyRacePreview recognises by its
    // missing tileIds.
    for (std::size_t i = 0; i < mapIds.size(); ++i)
        previewMaps[i].grid = TileGrid::load(client, mapIds[i]).value_or(TileGrid());
}

void CreateCharScreen::loadPreviewObjects(const std::array<int, 3>& mapIds) {
    if (client.display->lowGraphics) return;
    for (std::size_t i = 0; i < mapIds.size(); ++i) {
        auto file = client.resources->openResourceStream("/mymap/mapTable" + std::to_string(mapIds[i]));
        DataReader& in = require(file, "a preview map has no table of objects");
        // The table starts with the number of objects as a short, followed by three shorts for
        // each; a count of zero leaves the list empty.
        for (int objects = in.readShort(); objects > 0; --objects) {
            // Declarators are initialised from left to right, so the reads keep the order of the
            // file; as arguments of one call they would have no fixed order.
            const int templateId = in.readShort(), col = in.readShort(), row = in.readShort();
            const BgImageLayer* object = client.map->findBgLayerById(templateId);
            // All three values have been read by now, so skipping an unknown template leaves the
            // reader at the next object.
            if (!object) continue;
            // A copy, since each placed object gets its own position and tile set while the
            // template stays as it is.
            const auto placed = std::make_shared<BgImageLayer>(*object);
            placed->x = col * MapBackground::tileSize;
            placed->y = row * MapBackground::tileSize;
            placed->tileSetId = tileSetIds[i];
            client.bgImages->providePicture(placed);
            previewMaps[i].objectLayers.push_back(placed);
        }
    }
}

void CreateCharScreen::applyRacePreview() {
    const auto chosen = static_cast<std::size_t>(race);
    MapBackground& map = *client.map;
    // Without tiles, as with low graphics, the map keeps what it has, and only the backdrop and
    // layout follow the race.
    if (const TileGrid& grid = previewMaps[chosen].grid; !grid.tileIds.empty()) {
        map.installTiles(grid);
        map.mapWidthPx = map.mapHeightPx = 0;
        map.tileSetId = tileSetIds[chosen];
        // Has to come after tileSetId is set, as the reload goes by the new set.
        map.reloadTilesIfChanged();
        map.emptyMapHook();
    }
    client.backdrop->loadBackground(backgroundIds[chosen]);
    client.world->initLayout(centreX, figureY);
}

void CreateCharScreen::switchToMe() {
    client.menu->showing = false;
    client.dialogs->closeDialog();
    client.backdrop->loadBackground(2);
    Screen::switchToMe();
    // Both values index tables with three entries, so they must stay within 0 to 2. They are set
    // before applyRacePreview, which reads race.
    race = client.math->randomRange(0, looksChoices);
    hairStyle = client.math->randomRange(0, looksChoices);
    applyRacePreview();
    client.serverLink->idleCount = 0;
}

void CreateCharScreen::keyPress(int key) {
    nameField.keyPressed(key);
}

void CreateCharScreen::update() {
    poseCounter = (poseCounter + 1) % 31;
    // Over the 31 steps the pose is 1 for counts 5 to 14 and 20 to 29, and 0 for the rest.
    pose = poseCounter % 15 > 4 ? 1 : 0;
    nameField.update();
    // The screen's focus has the last word, whatever the field has made of its own in update.
    nameField.focused = focus == focusName;
}

void CreateCharScreen::chooseRace(int newRace) {
    race = wrapped(newRace);
    applyRacePreview();
}

void CreateCharScreen::chooseHair(int newStyle) {
    hairStyle = wrapped(newStyle);
}

// All branches read the same presses, which are cleared only at the end. A changed focus therefore
// counts at once: down and right in one step move to the next row and change its choice.
void CreateCharScreen::updateKey() {
    const auto& keys = client.controls->keysPressed;
    if (keys[keyState::up])
        focus = wrapped(focus - 1);
    else if (keys[keyState::down] || keys[keyState::tab])
        focus = wrapped(focus + 1);

    if (focus == focusName) nameField.update();
    if (focus == focusRace) {
        if (keys[keyState::left]) chooseRace(race - 1);
        if (keys[keyState::right]) chooseRace(race + 1);
    }
    if (focus == focusHair) {
        if (keys[keyState::left]) chooseHair(hairStyle - 1);
        if (keys[keyState::right]) chooseHair(hairStyle + 1);
    }
    // Worked out in each step, as the focus may have moved; on touch screens there is no such
    // command.
    right = focus == focusName && !client.display->isTouch ? nameField.deleteCommand : nullptr;
    if (client.controls->pointerReleased()) handleTap();
    if (client.controls->keyboardSteps == 0) Screen::updateKey();
    client.controls->clearKeyHeld();
    client.controls->clearKeyPressed();
}

void CreateCharScreen::handleTap() {
    const GameFont& font = client.fonts->font(5);
    const int nameWidth =
        font.measureWidth(client.texts->list(textKey::raceNames).at(static_cast<std::size_t>(race)));
    const int leftX = boxX + 10, rightX = boxX + 130, raceY = boxY + 25, hairY = figureY + 20;
    constexpr int arrowWidth = 23, arrowHeight = 26;
    const struct {
        int x, y, width, height;
        Focus focus;
        int step = 0;
    } areas[] = {
        {nameField.x, nameField.y, nameField.width, nameField.height, focusName},
        {(client.display->screenWidth - nameWidth) / 2 - 10, boxY + 20, nameWidth + 10, font.getHeight() + 10,
         focusRace},
        {boxX + 40, boxY + 80, 80, 80, focusHair},
        {leftX, raceY, arrowWidth, arrowHeight, focusRace, -1},
        {rightX, raceY, arrowWidth, arrowHeight, focusRace, 1},
        {leftX, hairY, arrowWidth, arrowHeight, focusHair, -1},
        {rightX, hairY, arrowWidth, arrowHeight, focusHair, 1},
    };
    const auto* tapped = std::ranges::find_if(areas, [this](const auto& area) {
        return client.controls->isPointerInRect(area.x, area.y, area.width, area.height);
    });
    if (tapped == std::end(areas)) return;
    focus = tapped->focus;
    if (tapped->step == 0) return;
    if (focus == focusHair) chooseHair(hairStyle + tapped->step);
    // A hair arrow comes through here too, with the race unchanged, so the preview is applied
    // again.
    chooseRace(focus == focusRace ? race + tapped->step : race);
}

void CreateCharScreen::perform(int actionId, const CommandParam&) {
    switch (actionId) {
        case createAction: return createCharacter();
        // A guest is asked first, with this screen as the listener, and the answer comes back as
        // one of the two guestAnswer cases below.
        case backAction: return client.login->guestLogin ? askGuestToLeave(client, *this) : leave();
        case guestAnswer::leave: return leave();
        case guestAnswer::stay: return client.dialogs->closeDialog();
        default: return;
    }
}

void CreateCharScreen::createCharacter() {
    if (client.topHint->sticky) return;  // the answer to the first tap is still to come
    const std::string& name = nameField.text;
    const int length = textLength(name);
    // Lengths 1 to 4 are too short, 5 to 15 pass and 16 is too long. As 0 stands for no complaint,
    // none of these text keys may be 0.
    const int complaint = length == 0             ? textKey::nameMissing
                          : length < shortestName ? textKey::nameTooShort
                          : length > longestName  ? textKey::nameTooLong
                                                  : 0;
    if (complaint != 0) return client.dialogs->showOkDialog(client.texts->text(complaint));
    client.topHint->keepWaiting();  // the first message would end any other wait before the world
    // The server gets the id of the head, which already combines race and style, not the number of
    // the hair style.
    client.requests->createCharacter(name, race, headIds[race][hairStyle]);
}

void CreateCharScreen::leave() {
    client.login->leaveByHand();
    // The question put to a guest may still be open when the answer leads here.
    client.dialogs->closeDialog();
    client.logout->resetToLoginScreen(*client.startMenuScreen);
}
