/*
 * Keeps a character's state consistent when it lets go of others, leaves a map, gains power or
 * changes its looks, and answers lookups in its bag, box, skills and the map's exits. leaveMap()
 * builds on releaseLinks(), then ends the running states and finally lands outstanding blows. Part
 * ids use -1 for "no change", which ties saving, setting and restoring together. Level thresholds,
 * avatars and exits are shared data reached through client.
 */
#include "world/people/character.h"

#include <algorithm>
#include <iterator>
#include <limits>
#include <utility>

#include "base/among.h"
#include "base/logger.h"
#include "base/text.h"
#include "base/text_util.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/data/item.h"
#include "world/data/task_record.h"
#include "world/map/map_popup.h"
#include "world/map/map_tiles.h"
#include "world/map/map_waypoint.h"
#include "world/people/chat_hint_box.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

constexpr int peacefulMaps[] = {1, 10, 17, 22, 27, 32, 38, 43, 48, 72};
constexpr std::array defaultBodies{57, 59, 57}, defaultLegs{58, 60, 58};  // by race

bool isRace(int race) {
    // The length of defaultBodies guards both tables, so they must cover the same races.
    return race >= 0 && race < std::ssize(defaultBodies);
}

bool canMerge(const ItemPtr& item) {
    return item && item->itemTemplate && item->itemTemplate->stackable && !item->isNotSellable;
}

/// Items of one kind go together into the first slot of them.
void mergeStacks(std::vector<ItemPtr>& slots) {
    for (auto into = slots.begin(); into != slots.end(); ++into) {
        if (!canMerge(*into)) continue;
        for (auto from = std::next(into); from != slots.end(); ++from) {
            if (!canMerge(*from) || (*from)->itemTemplate->id != (*into)->itemTemplate->id) continue;
            if ((*from)->boundFlag != (*into)->boundFlag) continue;
            // Compares by subtraction because the sum itself could overflow: 2,000,000,000 and
            // 200,000,000 together exceed the largest 32-bit int, so such stacks stay apart.
            if ((*from)->quantity > std::numeric_limits<int>::max() - (*into)->quantity) continue;
            (*into)->quantity += (*from)->quantity;
            *from = nullptr;
        }
    }
}

}  // namespace

int AttackTarget::currentImageId() const {
    const StripFrame* shown = stripFrameAt(strip.get(), frameIndex);
    return shown ? shown->imageId : -1;
}

void Character::releaseLinks() {
    focusMonster = attackMonster = holds.lockOnMonster = nullptr;
    focusNpc = nullptr;
    focusChar = holds.lockOnChar = nullptr;
    focusItem = nullptr;
    focusCandidates.clear();
    attackTargets.clear();
    attackMonsters.clear();
    attackChars.clear();
    arrow = nullptr;
    dart = nullptr;
    thrownBlow = nullptr;
    walk.arrivalCommand = pendingCommand = nullptr;
}

void Character::leaveMap() {
    // Must be copied before releaseLinks(), which clears attackMonster.
    const MonsterPtr companion = attackMonster;
    releaseLinks();
    attackMonster = companion;  // comes along

    moveQueue.clear();
    walk = {};
    pendingTeleport.reset();
    pendingDeath.reset();
    moveParam = 0;  // the height of a flight there
    teleportPending = risingUp = false;
    away = {};

    holds = {};
    bound = false;

    if (blinding.eyesClosed) endBlinding();
    if (isPosing()) endSkillPose();
    cancelChargeStates();
    bigSkill = {};
    transformed = skillLocked = moveLocked = false;
    opponentId = nobodyId;

    // exchange() stands first so that the flag is cleared even when the server hasn't declared the
    // character dead; hp drops to 0 only if it has.
    if (std::exchange(dieOnNextHit, false) && serverDead) hp = 0;  // the hit would have shown it
    landBlows();
}

/// Who is only locked on can strike back.
bool Character::canAct() const {
    // The lock-on flag is removed from a copy, so holds.by itself keeps it.
    const bool isHeld = HeldBy(holds.by).reset(holdSkill::lockOn).any();
    return !isHelpless() && !isHeld && !isTakenAway() && !inTransport() && !bound;
}

void Character::updateLevelFromPower() {
    const std::vector<std::int64_t>& thresholds = client.gameData->levelThresholds;
    // Searches from the highest threshold down, which needs the list in ascending order. With 0,
    // 1000, 3000 and a power of 1500 it stops at 1000, which gives levelIndex 1.
    const auto reached = std::find_if(thresholds.rbegin(), thresholds.rend(),
                                      [this](std::int64_t needed) { return power >= needed; });
    levelIndex = 0;
    levelPercent = 0;
    // Power below every threshold stays at level 0 with 0 percent.
    if (reached == thresholds.rend()) return;
    // long double holds every 64-bit value, and their products here don't overflow
    const bool isLast = reached == thresholds.rbegin();
    // In reverse order, prev() is the next higher threshold. The last level has none, so a span of
    // 1 is used and the cap below turns any gain there into 100 percent.
    const long double span = isLast ? 1 : static_cast<long double>(*std::prev(reached)) - *reached;
    const long double gained = static_cast<long double>(power) - *reached;
    levelIndex = static_cast<int>(std::distance(reached, thresholds.rend())) - 1;
    // Counted in hundredths of a percent: 500 gained of a span of 2000 gives 2500, which is 25
    // percent.
    levelPercent = static_cast<std::int64_t>(std::min(10000.0L, gained * 10000 / span));
}

std::string Character::levelText() {
    if (levelNames.empty()) return "";
    // There may be fewer names than thresholds; the clamped value is written back, so levelIndex
    // itself changes too.
    levelIndex = std::clamp(levelIndex, 0, static_cast<int>(levelNames.size()) - 1);
    const std::string label = levelNames[static_cast<std::size_t>(levelIndex)] + "+" +
                              std::to_string(levelPercent / 100) + "." + std::to_string(levelPercent % 100) +
                              "%";
    constexpr int longest = 23;
    // Only labels longer than 23 are shortened, each match going from four characters to one.
    return textLength(label) > longest ? replace(label, "cấp ", "c") : label;
}

int Character::getHeadAvatarId() const {
    return avatarIdForHead(headId);
}

int Character::avatarIdForHead(int head) const {
    const Players& shared = *client.players;
    const auto found = std::ranges::find(shared.avatarHeadIds, head);
    const auto place = static_cast<std::size_t>(found - shared.avatarHeadIds.begin());
    // The two lists are paired by position, and the avatar list may be shorter; an unknown head or
    // a missing partner gives -1.
    return found != shared.avatarHeadIds.end() && place < shared.avatarIds.size() ? shared.avatarIds[place]
                                                                                  : -1;
}

void Character::setHeadMessage(const std::string& text, int kind, int param, int seconds) {
    headMessage = {text, kind, param, seconds, client.now(), client.now()};
}

void Character::sayChat(const std::string& text, int kind) {
    if (!chatBubble) chatBubble = std::make_shared<ChatHintBox>(client);
    chatBubble->addChatLine(text, kind);
}

bool Character::isBagFull() const {
    // A bag without any slots counts as full.
    return std::ranges::all_of(bag, [](const ItemPtr& item) { return item != nullptr; });
}

void Character::sortBox() {
    mergeStacks(box);
    // Keeps the items in their order and moves empty slots to the end: A, none, B becomes A, B,
    // none. The index of each item is then renewed, as its slot may have changed.
    std::stable_partition(box.begin(), box.end(), [](const ItemPtr& item) { return item != nullptr; });
    for (std::size_t slot = 0; slot < box.size() && box[slot]; ++slot)
        box[slot]->index = static_cast<int>(slot);
}

SkillPtr Character::findOwnSkill(int templateId) const {
    // Skill slots may be empty or lack a template, so both are checked before the id.
    const auto found = std::ranges::find_if(skills, [templateId](const SkillPtr& skill) {
        return skill && skill->skillTemplate && skill->skillTemplate->templateId == templateId;
    });
    return found == skills.end() ? nullptr : *found;
}

MapWaypointPtr Character::findExitHere(bool altKind) const {
    constexpr int lastStepWithoutExits = 5;
    const TaskRecord* firstTask = client.players->getMyCharacter()->task.get();
    // On the first task, up to step 5, no exit is reported at all.
    if (firstTask && firstTask->taskId == 0 && firstTask->stepIndex <= lastStepWithoutExits) return nullptr;
    const auto& exits = client.map->waypoints;
    const auto& labels = client.mapPopups->popups;
    for (std::size_t i = 0; i < exits.size(); ++i) {
        // Labels are matched to exits by position, so they are read only when there are at least
        // as many labels as exits.
        if (labels.size() >= exits.size() && !labels[i]->visible) return nullptr;
        if (exits[i]->contains(x, y) && exits[i]->enterable && exits[i]->altKind == altKind) return exits[i];
    }
    return nullptr;
}

MapWaypointPtr Character::findMapExitHere() const {
    return findExitHere(false);
}

MapWaypointPtr Character::findMapExitHereAlt() const {
    return findExitHere(true);
}

void Character::setDefaultBodyLeg() {
    clearExtraPartForClass0();
    setDefaultBody();
    setDefaultLeg();
}

void Character::clearExtraPartForClass0() {
    if (race == 0) extraPart = 0;
}

void Character::setDefaultBody() {
    // An unknown race keeps the body it has.
    if (isRace(race)) bodyId = defaultBodies[static_cast<std::size_t>(race)];
}

void Character::setDefaultLeg() {
    if (isRace(race)) legId = defaultLegs[static_cast<std::size_t>(race)];
}

bool Character::useFirstType6Item() {
    constexpr int byTemplate = -1;
    const ItemPtr bean = findItemOfType(bag, itemType::bean);
    if (!bean) return false;
    client.players->useItem(useStep::use, itemPlace::bag, byTemplate, bean->itemTemplate->id);
    // True means that a bean was found and passed to useItem(), not that it has taken effect.
    return true;
}

bool Character::isOnPeacefulMap() const {
    return isAmong(peacefulMaps, client.map->mapId);
}

void Character::saveParts() {
    saveWornParts();
    savedBag = bagId;
}

// Leaves savedBag alone; if that is -1, restoreSavedParts() brings back head, body and leg and
// keeps the current bag.
void Character::saveWornParts() {
    savedHead = headId;
    savedBody = bodyId;
    savedLeg = legId;
}

void Character::setParts(int head, int body, int leg, int bagPart) {
    const auto put = [](int& part, int id) {
        // Lets a caller change single parts: setParts(-1, 57, -1, -1) replaces the body only.
        if (id != -1) part = id;
    };
    put(headId, head);
    put(bodyId, body);
    put(legId, leg);
    put(bagId, bagPart);
}

void Character::restoreSavedParts() {
    setParts(savedHead, savedBody, savedLeg, savedBag);
    // Clearing to -1 makes a second restore without a new save change nothing.
    savedHead = savedBody = savedLeg = savedBag = -1;
}

bool Character::hasCostumeItem(int templateId) const {
    const bool isWorn = findItem(equipment, templateId) != nullptr;
    if (!isWorn)
        client.logger->logError("tim kiem id cai trang " + std::to_string(templateId) + " ko tim thay");
    return isWorn;
}
