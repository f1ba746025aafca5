/*
 * Steps and draws the characters on a map that follow a template: people built from body parts, a
 * gate and a zone sign shown as single pictures, and posts whose picture is chosen by mode. update
 * counts down a post's time, runs what the player can see, looks for a task marker and then calls
 * Character::update. paint draws the figure with its focus mark and task marker, while
 * paintNpcName adds the name separately. kind() reads the template's present number, which
 * playRitual can change, so it may differ from the one given to the constructor.
 */
#include "world/people/npc_character.h"

#include <algorithm>
#include <array>

#include "base/among.h"
#include "base/random_gen.h"
#include "base/text_util.h"
#include "base/whole_seconds.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/region_transform.h"
#include "gfx/small_image_source.h"
#include "host/client_instance.h"
#include "ui/info_popup.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/data/task_record.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster_template.h"
#include "world/people/character.h"
#include "world/people/npc_template.h"
#include "world/people/players.h"
#include "world/people/posed_figure.h"
#include "world/scene.h"
#include "world/skills/skill.h"

namespace {

// templates that look or stand different from others
constexpr int stoneGate = 3, zoneSign = 6, ritualPost = 50, countdownPost = 51;
constexpr int posts[] = {ritualPost, countdownPost},
              withoutShadow[] = {npcNumber::beanTree, ritualPost, countdownPost};
constexpr int tallPeople[] = {23, 42}, floatingPeople[] = {28, 41}, highPerson = 47;

constexpr int quietMap = 113;  // no names there
constexpr int nameFont = 3, nameShadowFont = 14, smallFont = 10;

/// Templates of the class masters, by class id.
constexpr std::array classMasters{-1, 9, 9, 10, 10, 11, 11};
// Stages of the player at which the master of his class can get a marker.
constexpr int masterHints[] = {9, 10};
constexpr int masterMarker = 57, finishedTaskMarker = 62, openTaskMarker = 98;  // places of effect strips

}  // namespace

NpcCharacter::NpcCharacter(ClientInstance& instance, int index, int statusByte, int atX, int atY,
                           int templateId, int portrait)
    : Character(instance) {
    portraitId = portrait;
    x = groundX = atX;
    y = groundY = atY;
    status = shownStatus = statusByte;
    // With an index of -1 there is no template: kind() gives -1, and paint draws nothing while the
    // character is peaceful.
    if (index != -1) npcTemplate = client.gameData->npcTemplates.get(templateId);
    // The number asked for and the template's own differ once playRitual has rewritten the
    // template, so a post made after that starts out invisible as well.
    if (templateId == ritualPost && kind() == npcNumber::beanTree)  // one has burst
        status = shownStatus = CharStatus::Invisible;
    if (isAmong(tallPeople, templateId)) height = 45;
    if (templateId == countdownPost) {
        active = false;
        // For this post the status byte is the place of a picture in frameImages, which
        // postPicture looks up.
        mode = statusByte;
    }
}

int NpcCharacter::kind() const {
    return npcTemplate ? npcTemplate->id : -1;
}

void NpcCharacter::setNpcCountdown(int newMode, int seconds) {
    mode = newMode;
    countdownSeconds = seconds;
    // Both times start at now, so that time from before this call isn't taken off the new count.
    countdownTickTime = countdownNow = client.now();
}

void NpcCharacter::update() {
    if (kind() == countdownPost) {
        countdownNow = client.now();
        // A late step may bring more seconds than are left, so the count stops at 0.
        countdownSeconds = std::max(0, countdownSeconds - takeSeconds(countdownTickTime, countdownNow));
    }
    if (isSeen() && npcTemplate && pkType == PkType::peaceful) stepSights();
    // A strip once found is kept, so a change in the player's task shows here only after
    // markerStrip has been emptied. Until one is found, the search is repeated at each update.
    if (!markerStrip) chooseTaskMarker();
    // Read before Character::update, which may set another frame. On the crowd map, even kinds
    // then go from 1 to 0 and from other frames to 1.
    const int frameBefore = frame;
    Character::update();
    if (client.map->mapId != mapNumber::crowd) return;
    dir = x <= client.players->getMyCharacter()->x ? 1 : -1;
    if (kind() % 2 == 0) frame = frameBefore == 1 ? 0 : 1;
}

/// What goes on only before the player's eyes.
void NpcCharacter::stepSights() {
    if (kind() == ritualPost && client.players->sequenceOn && !frameImages.empty()) playRitual();
    // The frame is looked up first, so markerStrip is used only when it has one at that place.
    // After the last frame it begins again at 0.
    if (!isEvery(2) && stripFrameAt(markerStrip.get(), markerFrame))
        markerFrame = (markerFrame + 1) % static_cast<int>(markerStrip->frames.size());
}

/// People without life points only breathe; those who fight move as others do.
void NpcCharacter::stepStatus() {
    if (hp > 0)
        Character::stepStatus();
    else if (status != CharStatus::Invisible)
        breathe();
}

void NpcCharacter::chooseTaskMarker() {
    const Character& player = *client.players->getMyCharacter();
    const TaskRecord* playerTask = player.task.get();
    const auto mark = [this](int place) {
        markerStrip = client.gameData->effectStrips.get(place);
        if (markerStrip) markerFrame = 0;
    };
    const int classId = player.skillTree ? player.skillTree->id : 0;
    // Class 3 finds template 10 at its place in the table. Class 0 is kept out because its -1
    // would equal the kind() of a character without a template.
    const bool isOwnMaster = classId >= 1 && classId < std::ssize(classMasters) &&
                             classMasters[static_cast<std::size_t>(classId)] == kind();
    // A task that hasn't reached its last step leaves the master without a marker: with four step
    // texts, it comes at stepIndex 3. The branch for the open task isn't tried then, even if the
    // task names this character.
    if (isOwnMaster && isAmong(masterHints, player.masterHintStage)) {
        if (!playerTask)
            mark(masterMarker);
        else if (playerTask->stepIndex + 1 == std::ssize(playerTask->stepTexts))
            mark(finishedTaskMarker);
    } else if (playerTask && npcTemplate && client.scene->getTaskNpcTemplateId() == kind()) {
        mark(openTaskMarker);
    }
}

bool NpcCharacter::isSeen() const {
    return !client.players->mapLoading && shouldPaint() && !isHidden();
}

bool NpcCharacter::isFocused() const {
    return client.players->getMyCharacter()->focusNpc.get() == this;
}

void NpcCharacter::paint(DrawSurface& g) {
    if (!isSeen()) return;
    if (pkType != PkType::peaceful) return Character::paint(g);
    if (!npcTemplate) return;
    if (!isAmong(withoutShadow, kind())) g.drawImage(client.map->shadowImage, x, y, DrawAnchors::CENTER);
    paintByTemplate(g);
    paintTaskMarker(g);
}

void NpcCharacter::paintFocusMark(DrawSurface& g, int atX, int atY) {
    constexpr int width = 9, markHeight = 6;
    if (isFocused() && !client.infoPopups->currentPopup)
        g.drawRegion(client.monsterTemplates->monsterHpImage, 0, 0, width, markHeight, RegionTransform::none,
                     atX, atY, DrawAnchors::BOTTOM_HCENTER);
}

void NpcCharacter::paintByTemplate(DrawSurface& g) {
    constexpr int gatePicture = 265, signPicture = 545;
    const auto paintPicture = [&](int picture, int atY) {
        client.smallImages->drawSmallImage(g, picture, x, atY, RegionTransform::none,
                                           DrawAnchors::BOTTOM_HCENTER);
    };
    const GameFont& font = client.fonts->font(smallFont);
    switch (kind()) {
        case stoneGate:
            paintPicture(gatePicture, y);
            paintFocusMark(g, x, y - height + 4);
            markerLift = 60;
            return;
        case npcNumber::beanTree: return;
        case zoneSign:
            paintPicture(signPicture, y + 5);
            paintFocusMark(g, x, y - height - 9);
            font.drawString(g, std::to_string(client.map->zoneId), x, y - height - font.getHeight() + 19,
                            alignCentre);
            return;
        case ritualPost:
        case countdownPost: return paintPost(g);
        default: return paintTemplateParts(g);
    }
}

/// The post smokes and sparks until a flash takes it away.
void NpcCharacter::playRitual() {
    constexpr int flashTick = 100, lastTick = 110;
    Players& shared = *client.players;
    RandomGen& random = *client.random;
    if (isEvery(3)) playEffect(19, x + random.nextIntRange(-50, 50), y, 2, 1, -1);
    if (isEvery(15)) {
        const int dx = random.nextIntRange(-5, 5), dy = random.nextIntRange(-90, 0);
        playEffect(18, x + dx, y + dy, 2, 1, -1);
    }
    // The counter lives in Players and not in the post. The flash starts at 100, and the post goes
    // ten ticks later.
    if (++shared.sequenceTicks == flashTick) client.sky->startWhiteFlash(x, y);
    if (shared.sequenceTicks < lastTick) return;
    shared.sequenceOn = false;
    shared.sequenceTicks = 0;
    // The number changes in the template itself, so kind() no longer matches ritualPost: the
    // ritual doesn't run again for this character, and neither picture nor name is painted.
    npcTemplate->id = npcNumber::beanTree;  // from now on each of them is gone
    status = shownStatus = CharStatus::Invisible;
}

int NpcCharacter::postPicture() const {
    // A mode outside frameImages, or an empty frameImages, gives -1, and the post then shows no
    // picture, time or name.
    const bool isThere = mode >= 0 && mode < std::ssize(frameImages);
    return isThere ? frameImages[static_cast<std::size_t>(mode)] : -1;
}

void NpcCharacter::paintPost(DrawSurface& g) {
    const int picture = postPicture();
    if (picture == -1) return;
    // A new offset of -1 to 1 at each painting makes the post tremble.
    client.smallImages->drawSmallImage(g, picture, x + client.random->nextIntRange(-1, 1), y,
                                       RegionTransform::none, DrawAnchors::BOTTOM_HCENTER);
    // The focus mark and the time stand above the picture, so its height is added to the
    // character's own. The time of a chosen post moves 8 higher.
    const int top = y - client.smallImages->sizeOf(picture).height - height;
    paintFocusMark(g, x, top + 7);
    const GameFont& font = client.fonts->font(nameFont);
    const int textY = top + (isFocused() ? -20 : -12) - client.fonts->font(smallFont).getHeight();
    font.drawStringShadow(g, formatDuration(countdownSeconds), x, textY, alignCentre,
                          client.fonts->font(nameShadowFont));
}

/// What belongs above the head of some people stands beside and over it.
NpcCharacter::HeadPlace NpcCharacter::headPlace() const {
    return isAmong(floatingPeople, kind()) ? HeadPlace{3, -12} : HeadPlace{};
}

void NpcCharacter::paintTemplateParts(DrawSurface& g) {
    constexpr int raised = 32;
    markerLift = 65;
    PosedFigure(client, x, y, dir, frame)
        .paint(g, npcTemplate->headPart, npcTemplate->bodyPart, npcTemplate->legPart);
    if (client.map->mapId == mapNumber::crowd) return;
    const auto [dx, dy] = headPlace();
    paintFocusMark(g, x + dx, y + dy - height - 7 - (kind() == highPerson ? raised : 0));
}

void NpcCharacter::paintTaskMarker(DrawSurface& g) {
    const StripFrame* marker = stripFrameAt(markerStrip.get(), markerFrame);
    if (!marker || pkType != PkType::peaceful) return;
    const auto [dx, dy] = markerPlace();
    client.smallImages->drawSmallImage(g, marker->imageId, x + marker->dx + dx, y + marker->dy + dy,
                                       RegionTransform::none, DrawAnchors::CENTER);
}

void NpcCharacter::paintNpcName(DrawSurface& g) {
    constexpr int raised = 32;
    if (!isSeen() || !npcTemplate || kind() == npcNumber::beanTree) return;
    const auto paintName = [&](int atX, int atY) {
        client.fonts->font(nameFont).drawStringEdged(
            g, npcTemplate->name, atX, atY - client.fonts->font(smallFont).getHeight(), alignCentre);
    };
    const bool isChosen = isFocused();
    if (kind() == stoneGate) {
        paintName(x, y - height - (isChosen ? 5 : 3));
        markerLift = 60;
    } else if (kind() == zoneSign) {
        paintName(x, y - height - (isChosen ? 16 : 8));
    } else if (isAmong(posts, kind())) {
        const int picture = postPicture();
        if (picture != -1)
            paintName(x, y - client.smallImages->sizeOf(picture).height - height + (isChosen ? 0 : 8));
    } else {
        markerLift = 65;
        if (client.map->mapId == mapNumber::crowd || client.map->mapId == quietMap) return;
        const auto [dx, dy] = headPlace();
        // The focus mark takes up the space from 7 to 13 above the character's height, so the lift
        // of a chosen person's name grows from 8 to 15.
        const int lift = (isChosen ? 15 : 8) + (kind() == highPerson ? raised : 0);
        paintName(x + dx, y + dy - lift - height);
    }
}
