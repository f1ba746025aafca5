/*
 * Creates the local player and his two pets on first request and keeps the state around them:
 * items thrown away, the current task step and a fight that goes on by itself. A new task step
 * enters through onTaskStep, which settles the step index, has the hint spoken or shown, and then
 * lets offerControls unlock the controls. A fight starts in repeatFire, is checked against the
 * scene by followFight and is dropped by stopFighting. The character getters share the pointers
 * that resetMyCharacter clears.
 */
#include "world/people/players.h"

#include <algorithm>

#include "base/among.h"
#include "base/logger.h"
#include "base/record_store.h"
#include "base/text_util.h"
#include "gfx/picture_unpacker.h"
#include "gfx/text_keys.h"
#include "host/client_instance.h"
#include "ui/dialogs.h"
#include "ui/info_popup.h"
#include "ui/panel_base.h"
#include "ui/world_base.h"
#include "world/data/item.h"
#include "world/data/task_record.h"
#include "world/map/item_map.h"
#include "world/map/sky_events.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/npc_character.h"
#include "world/scene.h"

// The pairs hold references, so picture in the loop names the member itself, not a copy of its
// pointer.
void Players::loadImages() {
    const std::pair<ImagePtr&, const char*> pictures[] = {{blinkImage, "mat-trai-dat"},
                                                          {blinkImageRace1, "mat-gio"},
                                                          {beanImage, "hatdau"},
                                                          {mountImages.image10, "thucuoi10"},
                                                          {mountImages.image11, "thucuoi11"},
                                                          {mountImages.image20, "thucuoi20"},
                                                          {mountImages.image21, "thucuoi21"},
                                                          {mountImages.image22, "thucuoi22"},
                                                          {mountImages.image23, "thucuoi23"},
                                                          {mountImages.image30, "thucuoi30"},
                                                          {mountImages.image31, "thucuoi31"},
                                                          {mountImages.dragon, "rong"},
                                                          {mountImages.dragonWing, "canhrong"}};
    for (const auto& [picture, name] : pictures)
        client.unpacker->loadScaled("/mainImage/myTexture2d" + std::string(name) + ".png", picture);
}

// The result refers to the member, not to a copy: after resetMyCharacter the same reference reads
// null until the getter runs again. Copy the pointer to keep the old character.
const CharacterPtr& Players::getMyCharacter() {
    if (!myCharacter) {
        myCharacter = std::make_shared<Character>(client);
        myCharacter->isOwnSingleton = myCharacter->isLocalPlayer = true;
    }
    return myCharacter;
}

// Whoever still holds a pointer to the old character keeps him alive. The fight state isn't
// touched here; stopFighting clears that.
void Players::resetMyCharacter() {
    myCharacter = pet1Character = pet2Character = nullptr;
    focusLocked = sequenceOn = false;
    sequenceTicks = 0;
    beanButtonsAllowed = true;
    taskHints = {};
}

const CharacterPtr& Players::getSecondCharacter() {
    if (!pet1Character) pet1Character = std::make_shared<Character>(client);
    return pet1Character;
}

const CharacterPtr& Players::getThirdCharacter() {
    if (!pet2Character) pet2Character = std::make_shared<Character>(client);
    return pet2Character;
}

// This reads the member and not the getter, so asking creates no character. Without one, just the
// awaited map or an open popup locks the input.
bool Players::isInputLocked() const {
    const Character* me = myCharacter.get();
    const bool isTaken = me && (me->bound || me->dieOnNextHit || (me->risingUp && !me->isDown()));
    return isTaken || nextMap.tiesHands() || client.infoPopups->front();
}

bool Players::isPlayerBusy() const {
    const Character& player = *client.players->getMyCharacter();
    return player.charge.beamOn || player.charge.beamHold || player.charge.chargeOn || player.transformed ||
           player.blinding.eyesClosed || client.sky->flash.on;
}

// At 100 entries the oldest, at the front, makes room for the new one. The same pair may be stored
// twice, which forgetThrownAway copes with by erasing every match.
void Players::leaveLying(const ItemMap& item) {
    constexpr std::size_t mostRemembered = 100;
    if (thrownAway.size() == mostRemembered) thrownAway.erase(thrownAway.begin());
    if (item.itemTemplate) thrownAway.emplace_back(item.itemId, item.itemTemplate->id);
}

// Both ids must match: another item that got the same number on the map but has a different
// template doesn't count as thrown away.
bool Players::isThrownAway(const ItemMap& item) const {
    return item.itemTemplate && isAmong(thrownAway, std::pair(item.itemId, item.itemTemplate->id));
}

void Players::forgetThrownAway(const ItemMap& item) {
    if (item.itemTemplate) std::erase(thrownAway, std::pair(item.itemId, item.itemTemplate->id));
}

void Players::onTaskStep(bool showText) {
    const CharacterPtr& me = getMyCharacter();
    if (!me->task) return;
    TaskRecord& task = *me->task;
    // With three hints an index of 5 becomes 2 and -1 becomes 0. The result is written back to the
    // task, so offerControls and the scene's lookups see it too. An empty list must skip this, as
    // the upper bound would be -1, below the lower one.
    if (!task.stepHints.empty())
        task.stepIndex = std::clamp(task.stepIndex, 0, static_cast<int>(task.stepHints.size()) - 1);
    const std::string hint =
        task.stepHints.empty() ? "" : task.stepHints[static_cast<std::size_t>(task.stepIndex)];
    // A hint that starts with # is spoken by the guide even when showText is false; other hints
    // obey the flag.
    if (hint.starts_with("#"))
        sayAsGuide(replace(hint, "#", ""));
    else if (showText && !hint.empty())
        client.noticeMain->addChatHint(hint);
    client.logger->logInfo("TASKx " + std::to_string(task.taskId));

    constexpr int lastIntroTask = 2, lastTaskWithoutClan = 11, lastTaskOfBeginners = 10;
    // True from task 3 on. reportMove charges KI for flying only after that.
    me->pastIntroTasks = task.taskId > lastIntroTask;
    offerControls(task);
    mapButtonEnabled = task.taskId >= 0;
    const int tabs = task.taskId <= lastTaskWithoutClan ? textKey::mainTabs : textKey::mainTabsWithClan;
    client.dialogs->panel->nameMainTabs(tabs);
    if (task.taskId > lastTaskOfBeginners) client.records->saveString("fake", "aa");
}

/// The first task hands out the controls one after the other.
void Players::offerControls(const TaskRecord& task) {
    // In task 0, steps 0 to 3 hide the HUD parts and the bean buttons. Step 4 brings both back but
    // not yet the menu, which follows at step 5. With any other task id all three are on.
    constexpr int stepWithTree = 4;
    const bool isFirstTask = task.taskId == 0;
    const bool isBeforeTree = isFirstTask && task.stepIndex < stepWithTree;
    client.dialogs->world->offerMenu(!isFirstTask || task.stepIndex > stepWithTree);
    tutorialHudState = isBeforeTree ? -1 : 1;
    beanButtonsAllowed = !isBeforeTree;
    if (isFirstTask) taskHints = {};
}

/// The player's first teacher speaks, wherever he stands.
void Players::sayAsGuide(const std::string& text) {
    // Outside the world view the hint is dropped, not kept for later.
    if (!client.dialogs->isWorldShown()) return;
    constexpr int guide = npcNumber::guide, outOfSight = -100;
    const auto& portraits = client.noticeMain->iconSlots;
    // A negative race turns into a huge unsigned number, fails the size check and gets portrait 0,
    // like a race beyond the list.
    const auto race = static_cast<std::size_t>(getMyCharacter()->race);
    // This NPC exists for the popup alone: it isn't added to the scene, so searches through
    // scene->npcs don't find it.
    const auto npc = std::make_shared<NpcCharacter>(client, guide, 0, outOfSight, outOfSight, guide,
                                                    race < portraits.size() ? portraits[race][2] : 0);
    npc->charId = guide;
    client.infoPopups->showForNpc(text, npc);
}

void Players::clearTask() {
    constexpr int taskItem = 8;
    Character& me = *getMyCharacter();
    me.task = nullptr;
    // The slot is emptied, not erased, so the items behind it keep their index in the bag.
    for (ItemPtr& item : me.bag)
        if (item && item->itemTemplate && item->itemTemplate->type == taskItem) item = nullptr;
    clearNpcTaskMarkers();
}

void Players::clearNpcTaskMarkers() {
    for (const NpcPtr& npc : client.scene->npcs) {
        npc->markerStrip = nullptr;
        npc->markerFrame = -1;
    }
}

// A monster in focus wins over a person. The foe is then null, which means fire not tied to a
// person.
void Players::repeatFire() {
    const Character& me = *getMyCharacter();
    repeatedFire = {.isOn = true, .foe = me.focusMonster ? nullptr : me.focusChar};
}

// autoFight.allowed stays as it is, since the server decides that.
void Players::stopFighting() {
    repeatedFire = {};
    autoFight.on = false;
}

/// A fight with a person is over when one of the two falls, when he leaves or is no foe any more, and when
/// the player turns to a friend. Whoever revives him, nobody strikes him again unasked.
void Players::followFight() {
    if (!repeatedFire.isOn) return;
    const Character& me = *getMyCharacter();
    // Being in the scene's list is checked first, so a person who has left ends the fight even if
    // he could still be attacked by his flags.
    const auto isFoe = [&](const CharacterPtr& who) {
        return isAmong(client.scene->characters, who) && me.canAttackCharacter(who.get());
    };
    // The old foe is judged before a new one is taken. If the player locks his focus on a friend,
    // this step makes the friend the foe, and the next one finds that he can't be attacked and
    // ends the fire. Without focusLocked a changed focus on a person is ignored, so automatic
    // focus can't redirect the fire.
    if (me.isDown() || (repeatedFire.foe && !isFoe(repeatedFire.foe)))
        repeatedFire = {};
    else if (me.focusMonster)
        repeatedFire.foe = nullptr;
    else if (focusLocked && me.focusChar)
        repeatedFire.foe = me.focusChar;
}
