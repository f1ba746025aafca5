/*
 * Finds things in the player's own bag and uses them by their bag index. Lookups report a miss as
 * null or -1, and the using methods test for that before they send anything. sellGoldStep is meant
 * to be called again and again, one bar a call, until it returns false.
 */
#include "automation/bag_item_helper.h"

#include <algorithm>

#include "base/among.h"
#include "base/mod_config.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

namespace {

// Empty slots and items without a template are passed over, so a condition may read itemTemplate
// without a test of its own.
template <class Condition>
ItemPtr firstInBag(ClientInstance& client, Condition isWanted) {
    const std::vector<ItemPtr>& bag = client.players->getMyCharacter()->bag;
    const auto found = std::ranges::find_if(
        bag, [&](const ItemPtr& item) { return item && item->itemTemplate && isWanted(*item); });
    return found == bag.end() ? nullptr : *found;
}

void useFromBag(ClientInstance& client, int bagIndex) {
    client.players->useItem(useStep::use, itemPlace::bag, bagIndex);
}

}  // namespace

int BagItemHelper::bagIndexOfItem(int templateId) const {
    const ItemPtr item = findItem(client.players->getMyCharacter()->bag, templateId);
    return item ? item->index : -1;
}

ItemPtr BagItemHelper::bagItemAt(int bagIndex) const {
    // Compares the index stored in the item, not its position in the vector.
    return firstInBag(client, [&](const Item& item) { return item.index == bagIndex; });
}

int BagItemHelper::bagIconOfItem(int templateId) const {
    const ItemPtr item = bagItemAt(bagIndexOfItem(templateId));
    return item ? item->itemTemplate->iconId : -1;
}

void BagItemHelper::useItemById(int templateId) {
    const int bagIndex = bagIndexOfItem(templateId);
    if (bagIndex == -1)
        client.noticeMain->answer("Không tìm thấy vật phẩm");
    else
        useFromBag(client, bagIndex);
}

void BagItemHelper::useEarrings() {
    constexpr int joined = 3;
    // The order of the ids decides which one is used, and the loop ends with the first that the
    // bag has.
    for (const int id : ModConfig::earringItemIds) {
        const int bagIndex = bagIndexOfItem(id);
        if (bagIndex == -1) continue;
        useFromBag(client, bagIndex);
        client.requests->petStatus(joined);
        if (client.isPrimary()) client.requests->petStatusAlt(joined);
        return;
    }
    client.noticeMain->answer("Bạn không có bông tai");
}

bool BagItemHelper::isAutoItemCandidate(const Item& item) const {
    constexpr int usableTypes[] = {29, 33};
    constexpr int usableItem = 380;
    // Tested first, because a stack of capsules would otherwise pass by its quantity.
    if (item.itemTemplate && isAmong(ModConfig::capsuleItemIds, item.itemTemplate->id)) return false;
    return item.quantity > 1 ||
           (item.itemTemplate && (std::ranges::count(usableTypes, item.itemTemplate->type) ||
                                  item.itemTemplate->id == usableItem));
}

bool BagItemHelper::sellGoldStep() {
    constexpr std::int64_t enoughGold = 60'000'000'001;
    const int bagIndex = bagIndexOfItem(itemNumber::goldBar);
    // At exactly 60,000,000,000 gold one more bar is still used; from 60,000,000,001 on the answer
    // is false.
    if (bagIndex == -1 || client.players->getMyCharacter()->gold >= enoughGold) return false;
    useFromBag(client, bagIndex);
    return true;
}
