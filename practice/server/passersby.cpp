/*
 * Builds the people who live in the world from a fixed table: some only chat, some fight. Each
 * call makes a new list with the same ids, so callers can look somebody up by id at any time, but
 * changes to a returned person don't last.
 */
#include "practice/server/living_world.h"
#include "practice/world/looks.h"

namespace practice {

namespace {

// Head and outfit count from the first town head, body and leg; one outfit number picks both body
// and leg.
struct PasserbyRow {
    const char* name;
    int race, head, outfit;  ///< of the townspeople
    int map, column;
    bool isSparring;
    const char* lines[2];
    bool isBoss = false;
};

/// Who fights stands where no task sends anybody to hunt: a player who strikes on and on takes him, too.
constexpr PasserbyRow passerbyRows[] = {
    {"Tí Sáo", 0, 8, 3, 0, 22, false, {"Chiều nay đi thả diều không?", "Gió đẹp quá!"}},
    {"Cô Lụa", 0, 4, 1, 0, 19, false, {"Ai thấy cái giỏ của tôi đâu không?", "Trời xanh ghê."}},
    {"Võ Sinh Tre", 0, 7, 0, 24, 32, true, {"Đấu với ta vài chiêu nào!", "Đòn khá lắm."}},
    {"Bống", 0, 10, 6, 1, 21, false, {"Nấm ở đây nhún cao lắm.", "Tớ hái được ba cây rồi."}},
    {"Mây Con", 1, 5, 4, 7, 21, false, {"Suỵt, nghe gió kể chuyện kìa.", "Lạnh mà vui."}},
    {"Võ Sinh Gió", 1, 7, 4, 25, 32, true, {"Nhanh như gió, thử xem!", "Còn chậm lắm."}},
    {"Niêu Nhỏ", 2, 6, 5, 14, 22, false, {"Lò đang đỏ lửa đấy.", "Cẩn thận kẻo nóng."}},
    {"Võ Sinh Lửa", 2, 11, 5, 26, 32, true, {"Vào đây khởi động chút nào!", "Nóng người rồi!"}},
    {"Chị Chè", 0, 1, 7, 84, 20, false, {"Chè đậu xanh đây!", "Mua hai tặng một nụ cười."}},
    {"Bác Gánh", 1, 2, 3, 84, 30, false, {"Nhường đường cho tôi với!", "Chợ hôm nay đông vui."}},
    {"Chúa Tuyết Lở", 1, 3, 2, 9, 25, true, {"Ai dám lay ta dậy?", "Lạnh chưa?"}, true},
};

}  // namespace

std::vector<Passerby> passersby() {
    std::vector<Passerby> people;
    for (const PasserbyRow& row : passerbyRows) {
        Passerby who;
        // The id comes from the position in the whole table, also for a boss: the last row, at
        // position 10, gets firstFoe + 10. A row inserted in the middle shifts the ids of those
        // after it, and friend lists keep people by id.
        who.id = (row.isBoss ? firstFoe : firstPasserby) + static_cast<int>(people.size());
        who.name = row.name;
        who.race = row.race;
        who.head = firstTownHead + row.head;
        who.body = firstTownBody + row.outfit;
        who.leg = firstTownLeg + row.outfit;
        if (row.isSparring) who.fighting = who.usualFighting = Fighting::everybody;
        who.map = row.map;
        who.column = row.column;
        who.lines = {row.lines[0], row.lines[1]};
        people.push_back(who);
    }
    return people;
}

}  // namespace practice
