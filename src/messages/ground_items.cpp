/*
 * Follows items on the ground from landing to pick-up. A drop creates an item at the dropper's
 * place and adds it to the scene; later messages find it again by its item id and let it leave or
 * fly to whoever took it. The player's own pick-ups and drops also change the money counters or
 * the bag. Money is told from other items by the type in its template.
 */
#include <algorithm>
#include <cstdint>
#include <iterator>
#include <string>

#include "base/byte_reader.h"
#include "base/game_sound.h"
#include "base/logger.h"
#include "base/text.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/item_records.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "world/data/item.h"
#include "world/effects/flying_texts.h"
#include "world/map/item_map.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// Money on the ground: the counter that it goes to.
struct MoneyKind {
    int itemType;
    // A pointer to the member, so one addition in the pick-up code serves every kind of money.
    std::int64_t Character::*counter;
    int colour;
};

constexpr MoneyKind moneyKinds[] = {
    {9, &Character::gold, 1}, {10, &Character::gems, 2}, {34, &Character::bonusGems, 0}};

const MoneyKind* moneyKindOf(const ItemMap& item) {
    // An item without a template gets type -1, which no row has, and so counts as an ordinary
    // item.
    const int type = item.itemTemplate ? item.itemTemplate->type : -1;
    const auto* const kind = std::ranges::find(moneyKinds, type, &MoneyKind::itemType);
    return kind == std::end(moneyKinds) ? nullptr : kind;
}

ItemMapPtr findGroundItem(ClientInstance& client, int itemId) {
    const auto& items = client.scene->mapItems;
    const auto item = std::ranges::find(items, itemId, [](const ItemMapPtr& one) { return one->itemId; });
    return item == items.end() ? nullptr : *item;
}

void tellFoundItem(ClientInstance& client, const ItemMap& item, int count) {
    if (!item.itemTemplate) return;
    client.noticeMain->addChatHint(client.texts->text(textKey::youReceived) + " " +
                                   (count >= 1 ? std::to_string(count) + " " : "") + item.itemTemplate->name);
}

// The caller has already read both ids; only the landing point is left in the message. The item
// starts from where the dropper stands.
ItemMapPtr dropOnGround(ClientInstance& client, ByteReader& in, const Character& from, int itemId,
                        int templateId) {
    const int toX = in.readShort();
    const int toY = in.readShort();
    const ItemMapPtr item = ItemMap::dropped(client, itemId, templateId, from.x, from.y, toX, toY);
    client.scene->add(item);
    return item;
}

void onGroundItemGone(ClientInstance& client, ByteReader& in) {
    if (const ItemMapPtr item = findGroundItem(client, in.readShort())) item->leaveMap();
}

void onGroundItemPickedByMe(ClientInstance& client, ByteReader& in) {
    constexpr int celebratingPicture = 4683, lift = 10;
    Character& player = *client.players->getMyCharacter();
    // The focus is dropped before the lookup, so it goes even when the item is no longer known.
    player.focusItem = nullptr;
    const ItemMapPtr item = findGroundItem(client, in.readShort());
    if (!item) return;
    const std::string text = in.readUTF();
    const int count = in.readShort();
    const MoneyKind* money = moneyKindOf(*item);
    // Money has one more short behind the count, and that is the amount. For other items the count
    // itself is the value.
    const int value = money ? in.readShort() : count;

    item->flyTo(player.x, player.y - lift);
    if (money) {
        // Done before the returns below, so the counter is right whichever way the player is told.
        player.*money->counter += value;
        refreshMoneyTexts(player);
    }
    const int textUnits = textLength(text);
    // A text from the server replaces the client's own messages, sound and celebration. A text of
    // one unit is only logged; an empty one leads on to the feedback below.
    if (textUnits > 1) return client.noticeMain->addChatHint(text);
    if (textUnits == 1) return client.logger->logError("strInf.Length =1:  " + text);
    if (money)
        client.flyingTexts->addFlyingText((value >= 0 ? "+" : "") + std::to_string(value), player.x,
                                          player.y - player.height, 0, -2, money->colour);
    else
        tellFoundItem(client, *item, value);
    client.sound->playSound0();
    if (value >= 1) celebrateGain(client, celebratingPicture);
}

void onGroundItemPickedByOther(ClientInstance& client, ByteReader& in) {
    constexpr int lift = 10;
    const ItemMapPtr item = findGroundItem(client, in.readShort());
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    // Both ids are read before this check; the item stays where it is unless its taker is known
    // too.
    if (!item || !who) return;
    item->flyTo(who->x, who->y - lift);
    // With both at the same x there is no side to turn to, and the direction is kept.
    if (item->x != who->x) faceTowards(*who, item->x);
}

void onGroundItemDroppedByMe(ClientInstance& client, ByteReader& in) {
    Character& player = *client.players->getMyCharacter();
    const int slot = in.readPlace();
    const int itemId = in.readShort();
    if (slot >= std::ssize(player.bag)) return;
    ItemPtr& item = player.bag[static_cast<std::size_t>(slot)];
    if (!item || !item->itemTemplate) return;
    // This message carries no template id, so it is taken from the bag. That is why the slot is
    // emptied only afterwards.
    client.players->leaveLying(*dropOnGround(client, in, player, itemId, item->itemTemplate->id));
    // A reference to the bag slot, so this empties the slot itself; the recount has to come after
    // it.
    item = nullptr;
    countBag(client);
}

void onGroundItemDroppedByOther(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = client.scene->findCharById(in.readInt());
    if (!who) return;
    // Read in its own statement, as it stands before the template id in the message and the order
    // of arguments isn't fixed.
    const int itemId = in.readShort();
    dropOnGround(client, in, *who, itemId, in.readShort());
}

void onItemMapAdd(ClientInstance& client, ByteReader& in) {
    client.scene->add(readGroundItem(client, in));
}

constexpr MessageRow groundItemTable[] = {
    {Cmd::groundItemLies, "ITEM_MAP_ADD", onItemMapAdd},
    {Cmd::groundItemGone, "GROUND_ITEM_GONE", onGroundItemGone},
    {Cmd::groundItemPickedByMe, "GROUND_ITEM_PICKED_BY_ME", onGroundItemPickedByMe},
    {Cmd::groundItemPickedByOther, "GROUND_ITEM_PICKED_BY_OTHER", onGroundItemPickedByOther},
    {Cmd::groundItemDroppedByMe, "GROUND_ITEM_DROPPED_BY_ME", onGroundItemDroppedByMe},
    {Cmd::groundItemDroppedByOther, "GROUND_ITEM_DROPPED_BY_OTHER", onGroundItemDroppedByOther},
};

}  // namespace

const TopicRows groundItemRows = groundItemTable;
