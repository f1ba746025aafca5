/*
 * Decides what an NPC offers, which goods it has and what they cost. offersOf collects the voyages
 * found by voyagesOf, then the fixed rows of offerRows, then small talk. An NPC with a shop row
 * there needs a matching branch in shopOf, which returns item ids only; priceOf works out the
 * price of an item from its type and level.
 */
#include <algorithm>

#include "automation/map_graph_tables.h"
#include "gfx/world_names.h"
#include "practice/world/tables.h"

namespace practice {

namespace {

struct OfferRow {
    int npc;
    Service service;
    const char* caption;
};
// An NPC may have several rows, and offersOf keeps their order: master 13 offers learning before
// ranking.
constexpr OfferRow offerRows[] = {
    {0, Service::achievements, "Thành tích"},
    {1, Service::achievements, "Thành tích"},
    {2, Service::achievements, "Thành tích"},
    {beanTreeNpc, Service::harvest, "Thu hoạch"},
    {7, Service::shop, "Mua bán"},
    {8, Service::shop, "Mua bán"},
    {9, Service::shop, "Mua bán"},
    {13, Service::learning, "Học\nkỹ năng"},
    {14, Service::learning, "Học\nkỹ năng"},
    {15, Service::learning, "Học\nkỹ năng"},
    {13, Service::ranking, "Xếp hạng"},
    {14, Service::ranking, "Xếp hạng"},
    {15, Service::ranking, "Xếp hạng"},
    {16, Service::shop, "Đổi xu"},
    {towerNpc, Service::tower, "Vòng quay\nmay mắn"},
    {towerNpc, Service::ultimate, "Học\ntuyệt kỹ"},
    {starMaker, Service::stars, "Ép sao\npha lê"},
    {18, Service::captcha, "Thử mã\nxác nhận"},
    {18, Service::neighbour, "Sang\nthế giới khác"},
    {30, Service::market, "Chợ kí gửi"},
    {27, Service::combining, "Nâng cấp trang bị"},
    {39, Service::shop, "Xem hàng"},
    {42, Service::wheel, "Vòng quay may mắn"},
    {42, Service::ranking, "Xếp hạng"},
};

constexpr int market = 84, firstStation = 24;

/// The pilots of the stations, in the order in which the client's travel counts on them.
std::vector<Offer> voyagesOf(int npc, int map, int race) {
    constexpr int pilot = 10;
    // From the market this pilot flies only to the station of the player's own race, whatever the
    // link table holds. at() throws for a race without a name.
    if (npc == pilot && map == market)
        return {{Service::voyage,
                 std::string("Trạm\n") + worldNames::races.at(static_cast<std::size_t>(race)),
                 firstStation + race}};
    std::vector<Offer> voyages;
    for (const NpcLinkRow& row : npcLinkRows) {
        if (row.npc != npc || row.from != map) continue;
        // A map below firstStation gives a negative number, which the cast turns into a huge one.
        // The single comparison below thus rejects maps on both sides of the stations: 25 becomes
        // index 1, while 23 fails.
        const auto station = static_cast<std::size_t>(row.to - firstStation);
        const bool isStation = station < worldNames::races.size();
        if (!isStation && row.to != market) continue;  // the others are not part of this world
        voyages.push_back(
            {Service::voyage,
             isStation ? std::string("Trạm\n") + worldNames::races[station] : "Chợ Trời\nBa Cõi", row.to});
    }
    return voyages;
}

// The shop types as the client numbers them.
constexpr int goldShop = 0, learningShop = 1, coinShop = 3;

/// Three tiers of one row of clothing.
void addClothes(std::vector<int>& items, int row, int race) {
    constexpr int first = 100, tiers = 5, sold = 3;
    // Each row of clothing has a block of five ids for each race, of which the first three are
    // sold. Row 1 for race 2 gives 100 + (3 + 2) * 5, so 125, 126 and 127.
    for (int tier = 0; tier < sold; ++tier) items.push_back(first + (row * raceCount + race) * tiers + tier);
}

// The food tab is filled at once; the loops fill the first two by index, so those must stay in
// front.
Shop clothesShop(int race) {
    Shop shop{goldShop, {{"Quần\náo", {}}, {"Phụ\nkiện", {}}, {"Đồ\năn", {0, 1, 60, 61, 62, 65}}}};
    for (const int row : {0, 1}) addClothes(shop.tabs[0].items, row, race);
    for (const int row : {2, 3, 4}) addClothes(shop.tabs[1].items, row, race);
    return shop;
}

}  // namespace

// Home, station, market, village and the map two after the village: 22, 25, 84, 7 and 9 for race
// 1.
std::vector<int> capsuleMaps(int race) {
    constexpr int firstHome = 21, village = 7;
    return {firstHome + race, firstStation + race, market, village * race, village * race + 2};
}

std::vector<Offer> offersOf(int npc, int map, int race) {
    std::vector<Offer> offers = voyagesOf(npc, map, race);
    for (const OfferRow& row : offerRows)
        if (row.npc == npc) offers.push_back({row.service, row.caption});
    // Talk is added only to other offers, so an NPC without any returns an empty list. Things such
    // as the bean tree don't talk and keep just their own row.
    if (!offers.empty() && !isThing(npc)) offers.push_back({Service::talk, "Hỏi thăm"});
    return offers;
}

// The clothes shops take the race from the NPC, 7 to 9, and ignore the player's; the masters and
// the lantern seller choose the book by the player's race.
Shop shopOf(int npc, int race) {
    constexpr int firstClothesShop = 7, lastClothesShop = 9, firstMaster = 13, lastMaster = 15;
    constexpr int coinSeller = 16, lanternSeller = 39, firstBook = 20;
    if (npc >= firstClothesShop && npc <= lastClothesShop) return clothesShop(npc - firstClothesShop);
    if (npc >= firstMaster && npc <= lastMaster) return {learningShop, {{"Kỹ\nnăng", {firstBook + race}}}};
    if (npc == coinSeller) return {coinShop, {{"Đổi\nxu", {2, 3, 63, 64, 66, 67, whaleBell, 198}}}};
    if (npc == lanternSeller)
        return {goldShop,
                {{"Mũ\nnón", {10, 11, 12, 13, 14}},
                 {"Đeo\nlưng", {50, 51, 52}},
                 {"Vật\ncưỡi", {80, 81}},
                 {"Bí\nkíp", {firstBook + race}}}};
    // No tabs means no shop. The type says nothing here, since its default 0 is also goldShop.
    return {};
}

// Prices are in gold first, then gems; only hats, backpacks and mounts cost gems.
Price priceOf(const Item& kind) {
    switch (kind.type) {
        case ItemType::hat:
        case ItemType::backpack: return {0, 5};
        case ItemType::mount: return {0, 15};
        case ItemType::bean: return {20 * kind.level, 0};
        case ItemType::capsule: return {2000, 0};
        case ItemType::stone: return {150, 0};
        case ItemType::tool: return {40, 0};
        case ItemType::book: return {lessonPrice, 0};
        // Clothes and all other types grow with the square of the level: 3000 at level 5. The max
        // keeps level 0 at 120 instead of nothing.
        default: return {120 * std::max(1, kind.level * kind.level), 0};
    }
}

}  // namespace practice
