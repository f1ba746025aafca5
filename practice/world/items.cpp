/*
 * Builds the item tables and the option texts that items refer to. Items live in two ranges of
 * ids, 0 to 199 and 450 to 459; both are first filled with wooden boxes, and then beans, clothing
 * and single things are put over them, so no id is left without a record. An item doesn't hold its
 * own id: place turns an id into a position, findItem does the same when reading, and the icon
 * follows from the id too.
 */
#include "practice/world/looks.h"
#include "practice/world/tables.h"

namespace practice {

namespace {

using enum ItemPicture;

// Indexed by tier, like the names and powers below. A new tier needs an entry in all three and
// moves the ids of nearly all clothing.
constexpr int tierColours[clothingTiers] = {0xDFD0AC, 0x6FA56B, 0x5B8FC4, 0x9A6BB5, 0xE0B04F};
constexpr const char* tierNames[clothingTiers] = {"ngà", "lục", "lam", "tím", "vàng"};
constexpr int tierPowers[clothingTiers] = {0, 1500, 20000, 250000, 3000000};

struct ClothingRow {
    ItemType type;
    ItemPicture picture;
    // One for each race; placeClothing adds the name of the tier, as in "Áo tre ngà".
    const char* names[raceCount];
    const char* description;
};
// The order of the rows decides the ids. Each row takes 3 races * 5 tiers = 15 of them: shirts 100
// to 114, trousers from 115, gloves from 130, boots from 145 and charms 160 to 174. A row put in
// the middle would turn existing items into others.
constexpr ClothingRow clothingRows[] = {
    {ItemType::shirt, shirt, {"Áo tre", "Áo gió", "Áo lửa"}, "Giúp giảm sát thương"},
    {ItemType::trousers, trousers, {"Quần tre", "Quần gió", "Quần lửa"}, "Giúp tăng HP"},
    {ItemType::gloves, gloves, {"Găng tre", "Găng gió", "Găng lửa"}, "Giúp tăng sức đánh"},
    {ItemType::boots, boots, {"Giày tre", "Giày gió", "Giày lửa"}, "Giúp tăng KI"},
    {ItemType::charm, charm, {"Bùa tre", "Bùa gió", "Bùa lửa"}, "Giúp tăng chí mạng"},
};
// Clothing fills the 75 ids from here to 174. The things have to keep out of that stretch, as they
// are placed later and would replace what is there.
constexpr int firstClothing = 100;

struct ThingRow {
    int id;
    ItemType type;
    ItemPicture picture;
    int colour;
    const char* name;
    const char* description;
    // Rows that say nothing can be stacked; what is worn or exists once ends in false.
    bool stackable = true;
};
// clang-format off
constexpr ThingRow thingRows[] = {
    {10, ItemType::hat, hat, 0xC9965F, "Nón lá", "Che nắng che mưa", false},
    {11, ItemType::hat, hat, 0xC9404A, "Mũ len đỏ", "Ấm cả hai tai", false},
    {12, ItemType::hat, hat, 0x5B8FC4, "Mũ thủy thủ", "Thơm mùi gió biển", false},
    {13, ItemType::hat, hat, 0x7DB95F, "Mũ búp măng", "Mọc thêm mỗi ngày một chút", false},
    {14, ItemType::hat, hat, 0xE0B04F, "Mũ cánh diều", "Bay theo gió", false},
    {20, ItemType::book, book, 0x7DB95F, "Bí kíp làng tre", "Dạy một kỹ năng của Thanh Mộc", false},
    {21, ItemType::book, book, 0x8FB4D6, "Bí kíp làng gió", "Dạy một kỹ năng của Bạch Phong", false},
    {22, ItemType::book, book, 0xD9692F, "Bí kíp làng gốm", "Dạy một kỹ năng của Xích Viêm", false},
    {30, ItemType::stone, stone, 0x7DB95F, "Đá lục", "Dùng để nâng cấp trang bị"},
    {31, ItemType::stone, stone, 0x5B8FC4, "Đá lam", "Dùng để nâng cấp trang bị"},
    {32, ItemType::stone, stone, 0x9A6BB5, "Đá tím", "Dùng để nâng cấp trang bị"},
    {33, ItemType::stone, stone, 0xC9404A, "Đá son", "Dùng để nâng cấp trang bị"},
    {34, ItemType::stone, stone, 0xE0B04F, "Đá mật", "Dùng để nâng cấp trang bị"},
    {40, ItemType::gold, gold, 0xF5BE4B, "Vàng", "Tiền của ba cõi"},
    {41, ItemType::gem, gem, 0x4FA9CF, "Ngọc", "Trong như nước suối"},
    {42, ItemType::coin, gem, 0xE4705A, "Hồng ngọc", "Ấm trong lòng bàn tay"},
    {50, ItemType::backpack, backpack, 0x8B5E3C, "Gùi tre", "Đeo sau lưng", false},
    {51, ItemType::backpack, backpack, 0xC9676B, "Ba lô cá chép", "Đeo sau lưng", false},
    {52, ItemType::backpack, kite, 0x5B8FC4, "Diều sáo", "Ngân nga khi chạy", false},
    {60, ItemType::tool, potion, 0xC9404A, "Nước gấc", "Hồi phục chút HP"},
    {61, ItemType::tool, potion, 0x4FA9CF, "Nước mát lá dong", "Hồi phục chút KI"},
    {62, ItemType::tool, fruit, 0xE8913A, "Quả cam mật", "Ngọt lịm"},
    {63, ItemType::tool, fruit, 0x9A6BB5, "Quả sim", "Chín ở lưng đồi"},
    {64, ItemType::tool, fish, 0x7FB6DC, "Cá bống", "Đem về kho tiêu"},
    {65, ItemType::tool, bread, 0xE0B27A, "Bánh nướng", "Còn nóng hổi"},
    {66, ItemType::tool, flower, 0xF0A3A8, "Hoa sen", "Tặng người mình mến"},
    {67, ItemType::tool, shell, 0xF0E0C9, "Vỏ ốc", "Nghe được tiếng sóng"},
    {68, ItemType::tool, feather, 0xF4EFE2, "Lông chim giấy", "Nhẹ như không"},
    {whaleBell, ItemType::tool, bell, 0x5B8FC4, "Chuông gọi cá voi", "Cá Voi Mây hiện ra và ban một điều ước"},
    {70, ItemType::task, letter, 0xF7EBC8, "Thư của người nhà", "Mang đến cho người nhận"},
    {71, ItemType::task, key, 0xE0B04F, "Chìa khóa kho thóc", "Ai đó đang tìm"},
    {72, ItemType::task, drum, 0xC9563B, "Trống con", "Mất tiếng vì thiếu dùi"},
    {73, ItemType::task, basket, 0xC9965F, "Giỏ bánh ú", "Mang về cho cả làng"},
    {74, ItemType::task, lantern, 0xE4705A, "Đèn lồng cá", "Soi đường đêm hội"},
    {75, ItemType::task, bell, 0xE0B04F, "Chuông gió", "Rơi từ tháp xuống"},
    {76, ItemType::task, map, 0xE9CF9F, "Mảnh bản đồ", "Còn thiếu ba mảnh nữa"},
    {80, ItemType::mount, mount, 0xF4EFE2, "Mây cưỡi", "Bay là là mặt đất", false},
    {81, ItemType::mount, mount, 0x7DB95F, "Lá sen bay", "Êm như ru", false},
    {90, ItemType::aura, aura, 0xF5BE4B, "Vòng nắng", "Tỏa sáng quanh mình", false},
    {180, ItemType::task, banner, 0xCFCBD0, "Hạ cờ", "Không theo phe nào", false},
    {181, ItemType::task, banner, 0x4FA9CF, "Cờ lam", "Phe của sóng", false},
    {182, ItemType::task, banner, 0xC9404A, "Cờ son", "Phe của lửa", false},
    {183, ItemType::task, banner, 0x8C5A9E, "Cờ tím", "Phe của trăng", false},
    {184, ItemType::task, banner, 0xF5BE4B, "Cờ vàng", "Phe của nắng", false},
    {193, ItemType::capsule, capsule, 0x5B8FC4, "Capsule thường", "Đưa đến nơi đã biết"},
    {194, ItemType::capsule, capsule, 0xE0B04F, "Capsule đặc biệt", "Dùng mãi không hết", false},
    {198, ItemType::tool, ticket, 0xE4795B, "Vé hội làng", "Vào cửa một lần"},
    {199, ItemType::tool, coin, 0xB9A27C, "Xu may mắn", "Dùng cho vòng quay, hoặc đổi đồ ở Thím Bún"},
    {454, ItemType::capsule, earrings, 0xF5BE4B, "Bông tai song sinh", "Hai người thành một", false},
    {457, ItemType::capsule, ingot, 0xF5BE4B, "Thỏi vàng", "Dùng để đổi 500 triệu vàng"},
};
// clang-format on

constexpr int beans = 10;

// A # in the text is where the option's value goes. Only the three rows that start with $ have a
// kind other than 0.
struct OptionRow {
    int id;
    const char* text;
    int kind = 0;
};
constexpr OptionRow optionRows[] = {
    {0, "Sức đánh +#"},
    {5, "Sát thương chí mạng +#%"},
    {6, "HP +#"},
    {7, "KI +#"},
    {14, "Chí mạng +#%"},
    {22, "HP +#K"},
    {23, "KI +#K"},
    {27, "+# HP mỗi 30 giây"},
    {28, "+# KI mỗi 30 giây"},
    {30, "Không thể giao dịch"},
    {31, "Không ai đánh được"},
    {32, "Đánh được phe khác"},
    {34, "Bộ trang bị nước"},
    {35, "Bộ trang bị lửa"},
    {36, "Bộ trang bị gió"},
    {41, "Phẩm chất #"},
    {47, "Giáp +#"},
    {50, "Sức đánh +#%"},
    {72, "Cấp #"},
    {77, "HP +#%"},
    {87, "Kí gửi bằng ngọc"},
    {93, "Hạn dùng # ngày"},
    {94, "Giáp +#%"},
    {102, "#"},
    {107, "#"},
    {110, "$Khi đủ bộ: sức đánh +#%", 2},
    {111, "$Từ cấp 4: HP +#%", 3},
    {112, "$Từ cấp 8: KI +#%", 4},
    {251, "Sức đánh tay không +#"},
    {253, "HP +#"},
    {254, "HP +#"},
};
// Ids run from 0 to 254 and each row's id must be below this. It can't grow as it is, since
// itemTemplates writes the number of options as one byte.
constexpr int optionCount = 255;

// Stands in for an id that has no item, so that positions and ids keep in step. It has an icon
// number of its own, like real items.
Item emptyItem(int id) {
    Item item;
    item.name = "Hộp gỗ";
    item.description = "Chưa ai mở được";
    item.icon = pictures::itemIcons + id;
    item.colour = 0xB9A27C;
    return item;
}

// Puts an item over the one at its id, in whichever range holds it. Id 454 lies outside the first
// range and becomes position 4 in the second, which begins at 450. An id in neither range, such as
// 300, is dropped without a word, so a new item needs a range that covers it.
void place(std::vector<ItemRange>& ranges, int id, const Item& item) {
    for (ItemRange& range : ranges) {
        const int at = id - range.firstId;
        if (at < 0 || at >= static_cast<int>(range.items.size())) continue;
        range.items[static_cast<std::size_t>(at)] = item;
        // Set after the copy, so whatever icon the caller's item had is replaced.
        range.items[static_cast<std::size_t>(at)].icon = pictures::itemIcons + id;
    }
}

void placeBeans(std::vector<ItemRange>& ranges) {
    for (int level = 1; level <= beans; ++level) {
        Item item;
        item.type = ItemType::bean;
        item.name = "Đậu thần cấp " + std::to_string(level);
        item.description = "Hồi phục HP và KI";
        item.level = level;
        item.stackable = true;
        item.picture = bean;
        // Levels 1 to 3 are green, 4 to 7 golden and 8 to 10 red.
        item.colour = level < 4 ? 0x7DB95F : level < 8 ? 0xE0B04F : 0xE4705A;
        // Level 1 has id 0, so the ten beans take ids 0 to 9, right below the first of the things
        // at 10.
        place(ranges, level - 1, item);
    }
}

// Makes an item for each type, race and tier, with ids counted up along the way. The nesting of
// the loops therefore fixes the ids: trousers of race 1 in tier 2 get 100 + 15 + 5 + 2 = 122.
// Swapping two loops would keep the ids in use but give them to other clothes.
void placeClothing(std::vector<ItemRange>& ranges) {
    int id = firstClothing;
    for (const ClothingRow& row : clothingRows) {
        for (int race = 0; race < raceCount; ++race) {
            for (int tier = 0; tier < clothingTiers; ++tier) {
                Item item;
                item.type = row.type;
                item.race = race;
                item.name = std::string(row.names[race]) + " " + tierNames[tier];
                item.description = row.description;
                item.level = tier + 1;
                item.powerRequired = tierPowers[tier];
                // Numbers the looks from 0 to 14, the five tiers of a race together: race 2 in
                // tier 3 gives 13.
                const int look = race * clothingTiers + tier;
                // Shirts and trousers alone change the body, each counting from its own first
                // part. The other types keep the default part.
                if (row.type == ItemType::shirt) item.part = firstClothingBody + look;
                if (row.type == ItemType::trousers) item.part = firstClothingLeg + look;
                item.picture = row.picture;
                item.colour = tierColours[tier];
                place(ranges, id++, item);
            }
        }
    }
}

}  // namespace

// Builds everything afresh on each call and returns it by value, so a caller that looks things up
// often should hold on to the result. The order of the two ranges matters, because itemTemplates
// sends them by index as parts 1 and 2.
std::vector<ItemRange> items() {
    std::vector<ItemRange> ranges{{0, {}}, {450, {}}};
    // The boxes must come first: place overwrites positions that exist and doesn't add any.
    for (int id = 0; id < 200; ++id) ranges[0].items.push_back(emptyItem(id));
    for (int id = 450; id < 460; ++id) ranges[1].items.push_back(emptyItem(id));
    placeBeans(ranges);
    placeClothing(ranges);
    for (const ThingRow& row : thingRows) {
        Item item;
        item.type = row.type;
        item.name = row.name;
        item.description = row.description;
        item.stackable = row.stackable;
        item.picture = row.picture;
        item.colour = row.colour;
        // A mount's part is its own id, so id 80 gives part 80.
        if (row.type == ItemType::mount) item.part = row.id;
        place(ranges, row.id, item);
    }
    return ranges;
}

// Returns a pointer into the given ranges, valid as long as they live and aren't changed; don't
// keep one that was found in a temporary list. Null means that the id lies outside the ranges. An
// unused id inside them, such as 455, gives its wooden box instead, so a result that isn't null
// doesn't prove that the id is a real item.
const Item* findItem(const std::vector<ItemRange>& ranges, int id) {
    for (const ItemRange& range : ranges) {
        const int at = id - range.firstId;
        if (at >= 0 && at < static_cast<int>(range.items.size()))
            return &range.items[static_cast<std::size_t>(at)];
    }
    return nullptr;
}

std::vector<ItemOption> itemOptions() {
    // Starts with a default option at every id, so the gaps between the rows still count and each
    // text stands at its id: the one for 14 at position 14, though its row is the fifth.
    std::vector<ItemOption> options(optionCount);
    for (const OptionRow& row : optionRows) options[static_cast<std::size_t>(row.id)] = {row.text, row.kind};
    return options;
}

}  // namespace practice
