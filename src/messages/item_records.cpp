/*
 * Turns the item records of messages into Item objects and puts finished lists into a character's
 * equipment, bag or chest. The readers differ in the fields behind the template id, so they hand a
 * lambda for these to a common helper that makes the item. Fields must be read in wire order and
 * to the last one, since records follow each other without a separator. Storing is a separate
 * step, and a change of the bag has to be followed by countBag, which derives two totals from it.
 */
#include "messages/item_records.h"

#include <algorithm>
#include <limits>
#include <memory>
#include <utility>

#include "base/mod_config.h"
#include "base/read_list.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "panels/shop_goods.h"
#include "world/data/item.h"
#include "world/data/item_templates.h"
#include "world/map/item_map.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

constexpr int emptySlotBytes = 2;

/// The fields behind the template are read in any case: the next slot follows them.
template <class ReadFields>
ItemPtr readItemOf(ClientInstance& client, int templateId, ReadFields readFields) {
    // The item is made even if the template turns out to be unknown, so that readFields has
    // somewhere to put its values; it is dropped on return.
    const auto item = std::make_shared<Item>();
    item->itemTemplate = client.itemTemplates->get(templateId);
    readFields(*item);
    return item->itemTemplate ? item : nullptr;
}

template <class ReadFields>
ItemPtr readSlot(ClientInstance& client, ByteReader& in, ReadFields readFields) {
    constexpr int emptySlot = -1;
    const int templateId = in.readShort();
    return templateId == emptySlot ? nullptr : readItemOf(client, templateId, readFields);
}

void readPrices(ByteReader& in, Item& item) {
    item.goldPrice = in.readInt();
    item.gemPrice = in.readInt();
}

void readConsignment(ByteReader& in, Item& item) {
    item.shopItemId = in.readShort();
    readPrices(in, item);
    item.shopFlag = in.readByte();
    item.quantity = in.readInt();
    item.shopMarker = in.readByte();
}

// Reads just what this kind of shop sends ahead of the options. A kind without a case reads
// nothing, and the option count is then expected next.
void readShopFields(ByteReader& in, Item& item, int shopType) {
    switch (shopType) {
        case shopKind::goods: readPrices(in, item); break;
        case shopKind::skills: item.expiry = readAmount(in); break;
        case shopKind::market: readConsignment(in, item); break;
        case shopKind::tickets:
            item.showTicketPrice = true;
            item.priceIconId = in.readShort();
            item.ticketPrice = in.readInt();
            break;
        case shopKind::box: item.extraInfo = in.readUTF(); break;
        case shopKind::event:
            readPrices(in, item);
            item.quantity = in.readInt();
            break;
        default: break;
    }
}

void readPreview(ByteReader& in, Item& item) {
    if (in.readByte() != 1) return;
    const int head = in.readShort();
    const int body = in.readShort();
    const int leg = in.readShort();
    item.setExtraValues(head, body, leg, in.readShort());
}

}  // namespace

// The id is read in its own statement because C++ leaves the order of evaluating arguments open;
// two reads inside one call could swap id and parameter.
std::vector<ItemOption> readItemOptions(ClientInstance& client, ByteReader& in, int count) {
    constexpr int optionBytes = 3;
    return readList(in, count, optionBytes, [&](int) {
        const int id = in.readUnsignedByte();
        return ItemOption(client, id, in.readUnsignedShort());
    });
}

ItemPtr readInventoryItem(ClientInstance& client, ByteReader& in) {
    return readSlot(client, in, [&](Item& item) {
        item.quantity = in.readInt();
        item.infoText = in.readUTF();
        item.contentText = in.readUTF();
        item.options = readItemOptions(client, in, in.readCount());
    });
}

std::vector<ItemPtr> readInventory(ClientInstance& client, ByteReader& in) {
    return readList(in, in.readCount(), emptySlotBytes, [&](int) { return readInventoryItem(client, in); });
}

// The owner's name is on the wire only for the market and with consignOwnerNames set. If the
// setting and the sender disagree, the next slot is read from the wrong place.
ItemPtr readShopItem(ClientInstance& client, ByteReader& in, int shopType) {
    return readSlot(client, in, [&](Item& item) {
        readShopFields(in, item, shopType);
        item.options = readItemOptions(client, in, in.readCount());
        item.blink = in.readByte() != 0;
        readPreview(in, item);
        if (shopType == shopKind::market && client.app.modConfig->consignOwnerNames)
            item.ownerName = in.readUTF();
    });
}

ItemPtr readConsignItem(ClientInstance& client, ByteReader& in) {
    return readSlot(client, in, [&](Item& item) {
        readConsignment(in, item);
        item.options = readItemOptions(client, in, in.readCountOrNone());
        readPreview(in, item);
    });
}

// Has no test for an empty slot: the id goes straight to the template lookup, and quantity and
// options are read whatever it is.
ItemPtr readTradeItem(ClientInstance& client, ByteReader& in) {
    return readItemOf(client, in.readShort(), [&](Item& item) {
        item.quantity = in.readInt();
        item.options = readItemOptions(client, in, in.readCount());
    });
}

// Body and leg go back to their defaults first, so taking clothes off shows as well. Null slots
// are skipped, and of two items of one type the later decides.
void wearItems(Character& owner, int headId, std::vector<ItemPtr> items) {
    constexpr int bodyClothes = 0, legClothes = 1;
    owner.headId = headId;
    owner.setDefaultBodyLeg();
    replaceItems(owner.equipment, std::move(items));
    for (const ItemPtr& item : owner.equipment) {
        if (!item) continue;
        if (item->itemTemplate->type == bodyClothes) owner.bodyId = item->itemTemplate->partId;
        if (item->itemTemplate->type == legClothes) owner.legId = item->itemTemplate->partId;
    }
    // What is bought and put on in an open shop stays on when the shop closes.
    if (owner.savedHead != -1) owner.saveWornParts();
}

// The radius is on the wire only if the owner id is -2; otherwise it is 0 and nothing more is
// read.
ItemMapPtr readGroundItem(ClientInstance& client, ByteReader& in) {
    constexpr int auraOwner = -2;
    const int itemId = in.readShort();
    const int templateId = in.readShort();
    const int x = in.readShort();
    const int y = in.readShort();
    const int ownerId = in.readInt();
    const int auraRadius = ownerId == auraOwner ? in.readShort() : 0;
    return ItemMap::lying(client, ownerId, itemId, templateId, x, y, auraRadius);
}

void fillBag(ClientInstance& client, std::vector<ItemPtr> items) {
    std::vector<ItemPtr>& bag = client.players->getMyCharacter()->bag;
    replaceItems(bag, std::move(items));
    countBag(client);
}

void fillChest(ClientInstance& client, std::vector<ItemPtr> items) {
    replaceItems(client.players->getMyCharacter()->box, std::move(items));
}

// Counts from zero, so it can be called again after a change without doubling. The sums stop at
// the largest int: with a total of 2147483600 and 100 more, the clamp lets 47 through. A negative
// quantity adds nothing.
void countBag(ClientInstance& client) {
    Character& player = *client.players->getMyCharacter();
    const auto add = [](int& total, int more) {
        total += std::clamp(more, 0, std::numeric_limits<int>::max() - total);
    };
    player.tokenItemCount = 0;
    client.players->beanCount = 0;
    for (const ItemPtr& item : player.bag) {
        if (!item) continue;
        if (item->itemTemplate->id == itemNumber::goldBar) add(player.tokenItemCount, item->quantity);
        if (item->itemTemplate->type == itemType::bean) add(client.players->beanCount, item->quantity);
    }
}
