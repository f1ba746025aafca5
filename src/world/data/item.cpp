/*
 * Compares, copies and looks up items, decodes their options, and merges a newly sent item list
 * into the one on hand. The merge reuses existing Item objects where it can, matching from the
 * strictest likeness to the loosest. Option texts and comparisons rest on templates looked up in
 * GameData when an option is constructed.
 */
#include "world/data/item.h"

#include <algorithm>
#include <utility>

#include "base/text_util.h"
#include "host/client_instance.h"
#include "world/data/game_data.h"

namespace {

/// Options whose values would not fit into the wire's 16 bits: they mean another option and more of it.
struct LargeOption {
    int receivedId;
    int meantId;
    int factor;
    int base;
};
// Id 253 with 30000 means option 6 with 50000, and id 22 with 50 also means option 6 with 50000.
// The range of 253 ends at 20000 + 65535 = 85535, and 254 goes on from 85536.
constexpr LargeOption largeOptions[] = {
    {253, 6, 1, 20000}, {254, 6, 1, 85536}, {22, 6, 1000, 0}, {23, 7, 1000, 0}};

constexpr bool isUnsigned(int optionId) {
    return optionId == 7 || optionId == 47 || optionId == 253 || optionId == 254;
}

// Empty slots and items without a template are passed over.
ItemPtr firstWith(const std::vector<ItemPtr>& items, int ItemTemplate::*field, int value) {
    const auto found = std::ranges::find_if(items, [=](const ItemPtr& item) {
        return item && item->itemTemplate && (*item->itemTemplate).*field == value;
    });
    return found == items.end() ? nullptr : *found;
}

bool isSameKind(const Item& a, const Item& b) {
    return a.itemTemplate && b.itemTemplate && a.itemTemplate->id == b.itemTemplate->id;
}

// Templates are compared by pointer and options in order, so the same options in another order do
// not match.
bool readsTheSame(const Item& a, const Item& b) {
    return isSameKind(a, b) &&
           std::ranges::equal(a.options, b.options, [](const ItemOption& one, const ItemOption& other) {
               return one.optionTemplate == other.optionTemplate && one.value == other.value;
           });
}

bool isUnchanged(const Item& a, const Item& b) {
    return a.quantity == b.quantity && readsTheSame(a, b);
}

}  // namespace

void replaceItems(std::vector<ItemPtr>& items, std::vector<ItemPtr> sent) {
    std::vector<ItemPtr> old = std::exchange(items, std::vector<ItemPtr>(sent.size()));
    using Likeness = bool (*)(const Item& before, const Item& now);
    // Moves one old object to its new slot if it matches. Both sides end up null, so neither can
    // be matched twice; the bounds check covers a new list that is shorter than the old.
    const auto keep = [&](std::size_t from, std::size_t to, Likeness isIt) {
        if (to >= sent.size() || !old[from] || !sent[to] || !isIt(*old[from], *sent[to])) return;
        // The assignment below overwrites the whole object, so the old highlight is first carried
        // into the sent values.
        sent[to]->highlighted = old[from]->highlighted;
        *old[from] = *std::exchange(sent[to], nullptr);
        items[to] = std::move(old[from]);
    };
    // Equal quantity is tried before mere equal options, and the same slot before other slots, so
    // two identical stacks do not trade places. From [A x5, B] to [B, A x3], B moves in the first
    // round and A in the second, now with quantity 3.
    for (const Likeness isIt : {isUnchanged, readsTheSame}) {
        for (std::size_t i = 0; i < old.size(); ++i) keep(i, i, isIt);
        for (std::size_t i = 0; i < old.size(); ++i)  // moved
            for (std::size_t to = 0; old[i] && to < sent.size(); ++to) keep(i, to, isIt);
    }
    for (std::size_t i = 0; i < old.size(); ++i) keep(i, i, isSameKind);  // upgraded, or worn out
    for (std::size_t i = 0; i < items.size(); ++i) {
        // What is still left in sent matched nothing and comes in as a new object.
        if (sent[i]) items[i] = std::move(sent[i]);
        if (items[i]) items[i]->index = static_cast<int>(i);
    }
}

// For the unsigned ids a negative value is read as 16 bits without sign: -1536 becomes 64000. This
// happens before the large-value step, which needs the corrected number. An id that names no
// template leaves optionTemplate null, and both texts are then empty.
ItemOption::ItemOption(ClientInstance& client, int templateId, int received)
    : value(isUnsigned(templateId) && received < 0 ? received & 0xFFFF : received) {
    const auto large = std::ranges::find(largeOptions, templateId, &LargeOption::receivedId);
    const bool isLarge = large != std::end(largeOptions);
    if (isLarge) value = large->base + value * large->factor;
    optionTemplate = client.gameData->itemOptionTemplates.get(isLarge ? large->meantId : templateId);
}

std::string ItemOption::getOptionText() const {
    return optionTemplate ? replace(optionTemplate->text, "#", std::to_string(value)) : "";
}

std::string ItemOption::getOptionBaseText() const {
    // Drops the "$" mark but leaves "#" in place, since no value is filled in.
    return optionTemplate ? replace(optionTemplate->text, "$", "") : "";
}

// Shares the template and copies just the fields listed here; others, such as expiry, ticketPrice
// and the texts, keep their defaults. Copied options start with active and optionLevel at 0.
ItemPtr Item::clone() const {
    const auto copy = std::make_shared<Item>();
    copy->itemTemplate = itemTemplate;
    for (const ItemOption& option : optionList) {
        ItemOption& copied = copy->optionList.emplace_back();
        copied.optionTemplate = option.optionTemplate;
        copied.value = option.value;
    }
    copy->shopItemId = shopItemId;
    copy->index = index;
    copy->quantity = quantity;
    copy->boundFlag = boundFlag;
    copy->extraByte = extraByte;
    copy->upgradeLevel = upgradeLevel;
    copy->goldPrice = goldPrice;
    copy->gemPrice = gemPrice;
    copy->consignPrice = consignPrice;
    copy->isNotSellable = isNotSellable;
    return copy;
}

bool Item::hasOption(int optionTemplateId) const {
    return std::ranges::any_of(options, [&](const ItemOption& option) {
        return option.optionTemplate && option.optionTemplate->id == optionTemplateId;
    });
}

// Compares first options only: 120 against a worn 100 gives 20, and with nothing comparable worn
// the full 120. An item that can't be worn gives 0, one without options -1. The wearable check
// also ensures that the template read in the search is there.
int Item::powerDeltaTo(const std::vector<ItemPtr>& equipment) const {
    if (!isWearable()) return 0;
    if (options.empty()) return -1;
    const auto worn = std::ranges::find_if(equipment, [this](const ItemPtr& other) {
        return other && other->itemTemplate && !other->options.empty() &&
               other->itemTemplate->type == itemTemplate->type;
    });
    return options[0].value - (worn == equipment.end() ? 0 : (*worn)->options[0].value);
}

ItemPtr findItem(const std::vector<ItemPtr>& items, int templateId) {
    return firstWith(items, &ItemTemplate::id, templateId);
}

ItemPtr findItemOfType(const std::vector<ItemPtr>& items, int type) {
    return firstWith(items, &ItemTemplate::type, type);
}
