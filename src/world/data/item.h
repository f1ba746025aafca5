#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "world/entities.h"

class ClientInstance;

/// Types and templates of items that the program knows by number.
namespace itemType {
inline constexpr int cape = 5;  ///< its first option says nothing about its strength: it is never compared
inline constexpr int bean = 6;
inline constexpr int mountA = 23, mountB = 24;
}  // namespace itemType
namespace itemNumber {
inline constexpr int goldBar = 457;
}

struct ItemTemplate {
    int id = 0;
    int type = 0;    ///< 22 aura item
    int gender = 0;  ///< class restriction
    std::string name;
    std::string description;
    int level = 0;
    int powerRequired = 0;
    int iconId = 0;
    int partId = 0;  ///< part shown when worn
    bool stackable = false;

    bool isWearable() const {
        return (type >= 0 && type <= 5) || type == 11 || type == 23 || type == 32 || type == 35 || type == 38;
    }
};
using ItemTemplatePtr = std::shared_ptr<const ItemTemplate>;

/// Options that say something about the item itself, not about what it gives.
namespace itemOption {
inline constexpr int quality = 41;
inline constexpr int upgradeLevel = 72;
inline constexpr int filledStars = 102;
inline constexpr int starSlots = 107;
}  // namespace itemOption

struct ItemOptionTemplate {
    int id = 0;
    std::string text;  ///< "#" stands for the value, "$" for a part that short texts drop
    int kind = 0;      ///< 2 to 7 decide when a worn item's option is active
};

struct ItemOption {
    ItemOption() = default;
    ItemOption(ClientInstance& client, int templateId, int received);  ///< four ids carry large values

    int value = 0;
    int active = 0;
    int optionLevel = 0;
    std::shared_ptr<const ItemOptionTemplate> optionTemplate;

    std::string getOptionText() const;
    std::string getOptionBaseText() const;
};

class Item {
public:
    ItemTemplatePtr itemTemplate;
    std::vector<ItemOption> options;
    std::vector<ItemOption> optionList;  ///< of a consigned item
    int index = 0;                       ///< slot
    int quantity = 0;
    int upgradeLevel = 0;
    std::int64_t expiry = 0;     ///< potential points that learning it costs
    bool boundFlag = false;      ///< merges only with its equals
    bool isNotSellable = false;  ///< never merged
    std::string infoText, contentText, extraInfo;

    // shop and consignment
    int shopItemId = 0;
    std::int64_t goldPrice = 0, gemPrice = 0;  ///< 0 or less: not sold for it
    std::int64_t ticketPrice = 0;              ///< third price, with the picture priceIconId
    int priceIconId = -1;
    bool showTicketPrice = false;
    std::int64_t consignPrice = 0;
    int extraByte = 0;
    int buyKind = 0, buyQuantity = 0;
    int shopFlag = -1;
    int shopMarker = 0;
    std::string ownerName;
    int previewPartA = -1, previewPartB = -1, previewPartC = -1, previewPartD = -1;

    bool highlighted = false;
    bool blink = false;

    ItemPtr clone() const;  ///< without `options`
    bool hasOption(int optionTemplateId) const;
    bool isWearable() const { return itemTemplate && itemTemplate->isWearable(); }
    void setExtraValues(int a, int b, int c, int d) {
        previewPartA = a;
        previewPartB = b;
        previewPartC = c;
        previewPartD = d;
    }
    /// Against the worn item of the same type.
    int powerDeltaTo(const std::vector<ItemPtr>& equipment) const;
};

/// The first in a bag, a chest or on a body. May be none.
ItemPtr findItem(const std::vector<ItemPtr>& items, int templateId);
ItemPtr findItemOfType(const std::vector<ItemPtr>& items, int type);

/// The server's new list takes the place of the old one. What was there before stays the same thing with its
/// new values, so that whoever holds it finds it where it lies now.
void replaceItems(std::vector<ItemPtr>& items, std::vector<ItemPtr> sent);

/// What the questions before using or selling an item carry.
struct ItemImageRecord {
    int kind = 0;
    int where = 0;
    int index = 0;
    ItemPtr item;  ///< what lay there when the server asked
};
