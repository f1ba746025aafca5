/*
 * Runs a character's flying mount: how it is called, flies in, carries its rider and leaves.
 * updateMountRide watches the rider leave the ground and sets arriving; updateMount then moves the
 * mount one step per call, from arriving to riding to leaving, by flags kept in mount. With no
 * flag set the mount is parked outside the view. The painting code reads the same fields.
 */
#include "base/among.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "world/data/item.h"
#include "world/map/map_tiles.h"
#include "world/people/character.h"
#include "world/scene.h"

namespace {

constexpr int mountItems[] = {itemType::mountA, itemType::mountB};
constexpr int variantMounts[] = {349, 350, 351}, dragonMountId = 396, monsterMountId = 532;
constexpr int fromRight = 0, fromLeft = 2;  // also how the pictures are turned
constexpr int beyondLeft = 100, beyondRight = 50;

}  // namespace

void Character::updateMountRide() {
    // moveTicks holds a distance, not a time: how far x is from where he was last within 20 of the
    // ground. Going from x 500 to 570 gives 70, enough if he is also more than 30 up. Past 99 it
    // stands still until rideMount sets it to 0.
    constexpr int nearGround = 20, highEnough = 30, runUp = 70, longestRunUp = 99;
    if (isLocalPlayer) hasMount = detectMount() && !client.map->isMapKindA();
    if (!hasMount) return;
    if (groundY - y <= nearGround) mount.startX = x;
    if (mount.moveTicks <= longestRunUp) mount.moveTicks = std::abs(mount.startX - x);
    if (mount.moveTicks < runUp || groundY - y <= highEnough || mount.arriving || mount.leaving) return;
    startMountArrival(charId, dir, race);
    mount.arriving = true;
}

bool Character::detectMount() {
    const auto worn = std::ranges::find_if(equipment, [](const ItemPtr& item) {
        return item && item->itemTemplate && isAmong(mountItems, item->itemTemplate->type);
    });
    if (worn == equipment.end()) return false;  // the last one may still fly away
    const ItemTemplate& item = *(*worn)->itemTemplate;
    takeMount(item.partId >= 0 ? item.partId + mountIdBase : item.iconId);
    return true;
}

void Character::takeMount(int id) {
    mount.variant = isAmong(variantMounts, id);
    mount.dragon = id == dragonMountId;
    mount.monster = id == monsterMountId;
    mount.namedId = id >= mountIdBase ? id : -1;
}

void Character::startMountArrival(int kind, int side, int riderRace) {
    const int cameraX = client.scene->camera.x;
    // The mount comes from behind a rider who faces side. With the camera at 300 and side 1 it
    // starts at 200 and flies right.
    const bool comesFromLeft = side >= 0;
    mount.ownerId = kind;
    mount.style = riderRace;
    mount.speed = 30;
    mount.transform = comesFromLeft ? fromLeft : fromRight;
    mount.x = comesFromLeft ? cameraX - beyondLeft : cameraX + client.display->screenWidth + beyondRight;
    mount.y = y;
    mount.offsetX = comesFromLeft ? -33 : -19;
    mount.offsetY = -17;
    mount.seqIndex = mount.ticks = 0;
    mount.riding = mount.leaving = false;
}

void Character::updateMount() {
    constexpr int longestCount = 1000;
    mount.seqIndex = (mount.seqIndex + 1) % static_cast<int>(mountFrameSeq.size());
    mount.ticks = mount.ticks >= longestCount ? 0 : mount.ticks + 1;
    if (mount.monster) advanceMonsterMountFrame(mountFrameList);
    // riding is tested first, because bringMount sets it and leaves arriving on.
    if (mount.riding)
        rideMount();
    else if (mount.arriving)
        bringMount();
    else if (mount.leaving)
        sendMountAway();
    else
        parkMount();
}

void Character::bringMount() {
    mount.y = y;
    // The gap is signed, so a rider who has passed the mount also ends the approach. For a rider
    // at rest 75 shrinks to 45, then 15, and the next call puts the mount under him.
    const int gap = mount.transform == fromLeft ? x - mount.x : mount.x - x;
    if (gap >= mount.speed) {
        mount.x += mount.transform == fromLeft ? mount.speed : -mount.speed;
        return;
    }
    mount.x = x;
    mount.riding = true;
    mount.leaving = false;
}

void Character::rideMount() {
    constexpr int nearGround = 23;
    // Landing or taking off the item ends the ride. The transform set below then also decides to
    // which side the mount flies off.
    if (groundY - y <= nearGround || !hasMount) {
        mount.arriving = mount.riding = false;
        mount.leaving = true;
        mount.moveTicks = 0;
    }
    frame = stateTicks % 15 > 4 ? 1 : 0;
    mount.transform = dir == 1 ? fromLeft : fromRight;
    mount.offsetX = dir != 1 ? -19 : mount.dragon ? -38 : -31;
    mount.offsetY = isPosing() ? -15 : -17;
    mount.x = x;
    mount.y = y;
}

void Character::sendMountAway() {
    constexpr int leavingSpeed = 20;
    const int cameraX = client.scene->camera.x;
    const bool fliesRight = mount.transform == fromLeft;
    mount.x += fliesRight ? leavingSpeed : -leavingSpeed;
    const bool isGone = fliesRight ? mount.x > cameraX + client.display->screenWidth + beyondRight
                                   : mount.x <= cameraX - beyondLeft;
    // Until it is past the edge leaving stays on, which keeps updateMountRide from calling the
    // mount again.
    if (isGone) mount.arriving = mount.riding = mount.leaving = false;
}

void Character::parkMount() {
    mount.x = client.scene->camera.x - beyondLeft;
    mount.y = client.scene->camera.y - beyondLeft;
}

void Character::advanceMonsterMountFrame(std::span<const int> list) {
    // The list must not be empty, since entry 0 is read after the wrap.
    if (++mount.frameIndex >= std::ssize(list)) mount.frameIndex = 0;
    mount.imageFrame = list[static_cast<std::size_t>(mount.frameIndex)];
}
