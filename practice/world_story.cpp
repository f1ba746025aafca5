/*
 * Builds three tasks for a race and the list of achievements. The texts are the same for all
 * races; only the map, NPC and monster ids are worked out from the race number.
 */
#include "practice/world_tables.h"

namespace practice {

std::vector<Task> tasks(int race) {
    constexpr int firstMap = 0, mapsOfRace = 7, firstMaster = 13, firstHouse = 21;
    // Both are indexed by race without a check, so race must be 0 to 2. Each preyMap is the map
    // right after the village.
    constexpr int prey[] = {1, 5, 6}, preyMap[] = {1, 8, 15};  // by race
    // For race 2 this gives village 14 and master 15.
    const int village = firstMap + mapsOfRace * race, master = firstMaster + race;
    const auto place = static_cast<std::size_t>(race);
    return {
        {"Ngày đầu tiên",
         "Hãy đi một vòng và làm quen với mọi người.",
         {{"Chào hàng xóm", "Ai cũng vui khi có người mới đến.", Deed::greeting, master, 1, master, village},
          {"Mặc áo mới", "Mở hành trang và chọn một bộ thật vừa.", Deed::dressing, 0, 1, -1, village}},
         300,
         500},
        {"Khu vườn bị giẫm nát",
         "Có ai đó đêm nào cũng vào vườn. Dấu chân nhỏ xíu.",
         {{"Đuổi lũ phá vườn", "Chúng ở ngay ngoài làng.", Deed::hunting, prey[place], 3, -1, preyMap[place]},
          {"Báo tin vui", "Thầy đang chờ ở làng.", Deed::greeting, master, 1, master, village}},
         600,
         1500},
        {"Về thăm nhà",
         "Lâu rồi chưa ghé nhà, chắc ông bà mong lắm.",
         {{"Chào người nhà", "Nhà ở ngay trong làng.", Deed::greeting, race, 1, race, firstHouse + race}},
         1000,
         2500},
    };
}

// The number is the reward in gems; the conditions stand only in the texts.
std::vector<Achievement> achievements() {
    return {{"Bước chân đầu tiên", "Đến với ba cõi", 2},
            {"Ăn diện", "Mặc đủ năm món đồ", 3},
            {"Thợ săn nhí", "Hạ ba con quái vật", 5},
            {"Của để dành", "Có 10.000 vàng", 5}};
}

}  // namespace practice
