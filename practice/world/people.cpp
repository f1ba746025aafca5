/*
 * Holds the people, races and monsters of the practice world as lists in which the position serves
 * as the number. npcs() turns each row of npcRows into part numbers with the town bases from
 * looks.h, for which parts() provides the pictures. monsters() lists the ordinary kinds, fills up
 * to greatMonster and adds the four big ones; planOf() takes kinds from that list by index. Rows
 * must therefore not be moved or removed without changing what refers to them.
 */
#include <array>

#include "gfx/world_names.h"
#include "practice/world/looks.h"
#include "practice/world/tables.h"

namespace practice {

namespace {

struct NpcRow {
    const char* name;
    // Indexes into townspeople and townClothes: head from 0 to 11, outfit from 0 to 7. A head of
    // 12 would become part 82, which has no look of its own and shows the first head.
    int head, outfit;  ///< of the townspeople
};

// The one text that npcs() gives to every row alike, the chest and the sign included.
constexpr const char* chat = "Nói chuyện";

/// The client treats several places in its own way: 3 is a chest, 4 the bean tree, 5 the guide, 6 the sign
/// that names the zone, 7 to 9 the shops of the races, 10 to 12 their stations.
constexpr NpcRow npcRows[] = {{worldNames::gemGiver, 0, 3},
                              {"Bà Mây", 1, 4},
                              {"Chú Gốm", 2, 5},
                              {"Rương đồ", 0, 0},
                              {"Cây đậu thần", 0, 0},
                              {"Cún Mõ", 8, 6},
                              {"Khu vực", 0, 0},
                              {"Cô Mận", 4, 1},
                              {"Dì Sáo", 10, 4},
                              {"Anh Niêu", 6, 5},
                              {"Lái Phà Xanh", 3, 3},
                              {"Lái Phà Trắng", 9, 4},
                              {"Lái Phà Đỏ", 6, 5},
                              {worldNames::oldMaster, 0, 0},
                              {"Thầy Chong Chóng", 5, 4},
                              {"Thầy Lò Rèn", 11, 5},
                              {"Thím Bún", 1, 1},
                              {"Bé Nơ", 10, 6},
                              {"Người Gác Tháp", 3, 2},
                              {worldNames::ultimateMaster, 9, 4},
                              {"Thị Giả Sương", 5, 4},
                              {"Bà Hạt Tiêu", 1, 7},
                              {"Ông Đồ Nghiên", 0, 0},
                              {"Trọng Tài Còi", 7, 2},
                              {"Cậu Chổi", 8, 7},
                              {"Lính Gác Gỗ", 7, 2},
                              {"Lính Gác Đèn", 3, 2},
                              {"Thợ Kim Hoàn", 11, 6},
                              {"Hoa Tiêu Nhí", 8, 2},
                              {"Ông Lái Đò", 2, 3},
                              {"Chị Gánh Hàng", 10, 1},
                              {"Chú Thổi Sáo", 7, 0},
                              {"Bác Nuôi Ong", 2, 7},
                              {"Cô Thủ Thư", 4, 0},
                              {"Anh Bưu Tá", 8, 3},
                              {"Cụ Vẽ Bản Đồ", 0, 2},
                              {"Bác Lúa", 2, 7},
                              {"Bà Sen", 1, 0},
                              {"Kỹ Sư Mai Sau", 9, 2},
                              {worldNames::bookSeller, 10, 6},
                              {"Nhạc Công Đàn Bầu", 5, 0},
                              {"Thầy Đo Đạc", 11, 3},
                              {"Trưởng Hội Chợ", 11, 1},
                              {"Thợ May Tơ", 4, 1},
                              {"Người Canh Sao", 9, 0},
                              {"Bà Mụ Rừng", 1, 3},
                              {"Chủ Quán Chè", 2, 1},
                              {"Cây Thông Biết Nói", 3, 3},
                              {"Cậu Bé Diều", 8, 4},
                              {"Người Dẫn Núi", 7, 5},
                              {"Trứng Mây", 0, 0},
                              {"Quả Ủ", 0, 0},
                              {"Thợ Sửa Đồng Hồ", 0, 2},
                              {"Người Đưa Thư Cổ", 7, 0},
                              {"Chị Pha Trà", 4, 7},
                              {"Cụ Cờ Tướng", 0, 7},
                              {"Cô Hạt Dẻ", 10, 7},
                              {"Anh Trồng Sen", 8, 3},
                              {"Thuyền Trưởng Ốc", 11, 2},
                              {"Cậu Lặn Ngọc", 7, 3},
                              {"Sứ Giả Vỏ Sò", 5, 4},
                              {"Thợ Xây Rêu", 2, 5},
                              {"Bé Lúa", 10, 7},
                              {"Trưởng Trạm Mây", 9, 2},
                              {"Cô Gác Cối Xay", 4, 6},
                              {"Ông Kể Chuyện", 0, 0},
                              {"Thợ Đan Lưới", 2, 3},
                              {"Người Giữ Cổng Cổ", 3, 0},
                              {"Họa Sĩ Sương", 5, 0},
                              {"Cô Chăn Mây", 10, 4}};

}  // namespace

// Checks the range itself, so a number such as -1 gives an empty name instead of an access outside
// the list.
std::string raceName(int race) {
    return race >= 0 && race < raceCount ? worldNames::races[static_cast<std::size_t>(race)] : "";
}

std::vector<Npc> npcs() {
    std::vector<Npc> result;
    for (const NpcRow& row : npcRows) {
        // Row 7, with head 4 and outfit 1, becomes head 74, leg 141 and body 131. The leg goes
        // before the body here, the reverse of OutfitLook; both come from one outfit number, so
        // they match.
        result.push_back({row.name,
                          firstTownHead + row.head,
                          firstTownLeg + row.outfit,
                          firstTownBody + row.outfit,
                          {{chat}}});
    }
    return result;
}

// Unlike raceName() this throws for a race outside 0 to 2, because at() checks the index.
int preyOf(int race) {
    // As positions in monsters() these are the first mushroom, the snow bear and the clay crab,
    // the only kinds on maps 42, 43 and 44.
    constexpr std::array prey = {1, 5, 6};
    return prey.at(static_cast<std::size_t>(race));
}

std::vector<Monster> monsters() {
    using enum MonsterShape;
    // The position is the id in the map rows: {10, 30} on map 3 puts entry 10, the first golem, at
    // column 30. New ordinary kinds belong at the end, before the padding, or the map rows would
    // point to others.
    std::vector<Monster> kinds = {
        {"Bù nhìn rơm", dummy, 0xD9B36A, 0, 100, 0, 0, 0},
        {"Nấm nhún", mushroom, 0xD9675A, 1, 120, 40, 1, 0},
        {"Ốc lá", snail, 0x7DB95F, 1, 160, 30, 1, 0},
        {"Ếch bong bóng", frog, 0x5FB08A, 1, 220, 50, 2, 1},
        {"Chim giấy", bird, 0xF4EFE2, 4, 260, 60, 2, 2},
        {"Gấu bông tuyết", bear, 0xD9E6F0, 1, 340, 40, 1, 3},
        {"Cua gốm", crab, 0xC9663F, 1, 300, 40, 1, 4},
        {"Dơi than", bat, 0x6B5A70, 4, 380, 60, 2, 5},
        {"Tinh linh lửa", sprite, 0xF0A040, 5, 460, 50, 2, 6},
        {"Cá chuồn mây", fish, 0x7FB6DC, 5, 420, 60, 2, 7},
        {"Người đá rêu", golem, 0x8F9A7E, 1, 900, 30, 1, 8},
        {"Nấm tím", mushroom, 0x9A6BB5, 1, 520, 40, 1, 9},
        {"Ốc pha lê", snail, 0x8FC4D9, 1, 600, 30, 1, 10},
        {"Ếch vàng", frog, 0xE0B04F, 2, 700, 50, 2, 11},
        {"Sẻ lửa", bird, 0xE4795B, 4, 760, 60, 3, 12},
        {"Gấu trúc con", bear, 0xF4EFE2, 1, 1000, 40, 1, 13},
        {"Cua biển lam", crab, 0x4F8FC4, 1, 860, 40, 2, 14},
        {"Dơi trăng", bat, 0x8FA3D9, 4, 940, 60, 3, 15},
        {"Tinh linh nước", sprite, 0x5FB6D9, 5, 1100, 50, 2, 16},
        {"Người đất nung", golem, 0xC97B5A, 1, 1500, 30, 1, 17},
    };
    // Pads with default entries so that the next one gets the index greatMonster. The ordinary
    // kinds must not outnumber it, as resize() would then cut some off.
    kinds.resize(greatMonster);  // nameless: there are none of them
    // The big ones take greatMonster and the three numbers after it, in this order. Values left
    // out at the end fall back to the defaults of Monster.
    kinds.push_back({"Ốc núi", snail, 0x7FA65A, 0, 1800, 60, 3});
    kinds.push_back({"Người đá cổ", golem, 0x8F9A7E, 0, 3000});
    kinds.push_back({"Gấu hổ phách", bear, 0xE8913A, 0, 2400});
    kinds.push_back({"Ếch tím khổng lồ", frog, 0x8C5A9E, 0, 2000});
    return kinds;
}

}  // namespace practice
