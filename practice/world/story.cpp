/*
 * Puts together the tasks for one race and the list of achievements. tasks first asks landOf for
 * the maps, people and prey of that race, then hands this Land to lessons for the opening tasks
 * and appends the free ones, which use the same Land. So the wording is shared by all races, and
 * only the ids in the steps differ.
 */
#include "practice/world/tables.h"

namespace practice {

namespace {

/// Where a people lives and what disturbs it.
struct Land {
    // landOf fills these by position, so their order matters there.
    int slope, house, village, outskirts, fields;  ///< maps
    int elder, master;
    int prey;
};

// Works out the ids from the race, which must be 0 to 2, as nothing is checked here. Race 1 gets
// slope 40, house 22, village 7, outskirts 43, fields 8, elder 1 and master 14.
Land landOf(int race) {
    const int village = 7 * race;
    return {firstSlope + race, 21 + race, village, 42 + race, village + 1, race, 13 + race, preyOf(race)};
}

/// The client points at what each step needs.
std::vector<Task> lessons(const Land& land) {
    // basket is the item that the finding step counts; nobody marks steps in which the client has
    // no NPC to lead to.
    constexpr int basket = 73, nobody = -1;
    // In a step, the target is what the deed is about, and the map is where the client leads. The
    // two can differ: to arrive in the house, the player is led to the slope, because the door is
    // there. The closing text, where given, is what the greeted NPC answers.
    return {
        {lessonAtHome,
         "Về đến nhà",
         "Con đường quen dẫn về ngôi nhà cũ.",
         {{"Đi về phía ngôi nhà", "Chạm vào nơi muốn đến.", Deed::nearing, land.house, 1, nobody, land.slope},
          {"Vào nhà", "Cửa ở cuối đường.", Deed::arriving, land.house, 1, nobody, land.slope},
          {"Chào người nhà", "Lâu lắm mới gặp!", Deed::greeting, land.elder, 1, land.elder, land.house,
           "Về rồi đấy à! Trong rương có quà để dành cho cháu."},
          {"Lấy đồ trong rương", "Có quà để dành trong rương đấy.", Deed::unpacking, anything, 1, chestNpc,
           land.house},
          {"Hái đậu", "Đậu chín rồi, hái đi kẻo chim ăn.", Deed::harvesting, anything, 1, beanTreeNpc,
           land.house},
          {"Kể chuyện đi đường", "Người nhà đang đợi nghe.", Deed::greeting, land.elder, 1, land.elder,
           land.house, "Đường xa thế mà vẫn tươi tỉnh. Giỏi lắm!"}},
         100,
         200},
        {1,
         "Bù nhìn lười",
         "Mấy con bù nhìn ở cuối làng chỉ đứng ngủ. Gõ cho chúng tỉnh!",
         {{"Đánh thức bù nhìn", "Chạm hai lần để đánh.", Deed::hunting, scarecrow, 2, nobody, land.village},
          {"Về nhà báo tin", "Cửa nhà ở trong làng.", Deed::greeting, land.elder, 1, land.elder, land.house,
           "Bù nhìn tỉnh cả rồi à? Đêm nay chim khỏi ăn vụng."}},
         200,
         300},
        {2,
         "Tiếng động ngoài rìa làng",
         "Có gì sột soạt ở bên trái làng. Bản đồ chỉ đường đến đó.",
         {{"Xem ai phá phách", "Mở bản đồ, rồi đi theo bàn tay.", Deed::hunting, land.prey, 3, nobody,
           land.outskirts},
          {"Báo cho thầy", "Thầy đứng ở trong làng.", Deed::greeting, land.master, 1, land.master,
           land.village, "Thì ra là chúng! Hèn gì bánh trong bếp cứ vơi dần."}},
         300,
         400},
        {3,
         "Giỏ bánh bị lấy mất",
         "Lũ phá phách tha mất mấy giỏ bánh ú.",
         {{"Lấy lại giỏ bánh", "Tăng sức ở trang Kỹ Năng, rồi đuổi chúng!", Deed::finding, basket, 2, nobody,
           land.outskirts},
          {"Mang bánh cho thầy", "Thầy thích bánh ú lắm.", Deed::greeting, land.master, 1, land.master,
           land.village, "Bánh vẫn còn nóng! Để thầy chia cho cả làng."}},
         400,
         500},
    };
}

}  // namespace

std::vector<Task> tasks(int race) {
    // For the steps without an NPC, and for the stroll at the end, which is tied to no map.
    constexpr int nobody = -1, anywhere = -1;
    const Land land = landOf(race);
    std::vector<Task> all = lessons(land);
    // These carry the numbers 14 to 17, right after each other from firstFreeTask on. The last one
    // names no gold or potential, so both stay 0.
    const Task free[] = {
        {firstFreeTask,
         "Ngày đầu tiên",
         "Hãy đi một vòng và làm quen với mọi người.",
         {{"Chào hàng xóm", "Ai cũng vui khi có người mới đến.", Deed::greeting, anything, 1, land.master,
           land.village},
          {"Mặc áo mới", "Mở hành trang và chọn một bộ thật vừa.", Deed::dressing, anything, 1, nobody,
           land.village}},
         300,
         500},
        {firstFreeTask + 1,
         "Khu vườn bị giẫm nát",
         "Có ai đó đêm nào cũng vào vườn. Dấu chân nhỏ xíu.",
         {{"Đuổi lũ phá vườn", "Chúng ở ngay ngoài làng.", Deed::hunting, land.prey, 3, nobody, land.fields},
          {"Báo tin vui", "Thầy đang chờ ở làng.", Deed::greeting, land.master, 1, land.master, land.village,
           "Vườn yên rồi, mùa này được ăn rau no bụng!"}},
         600,
         1500},
        {firstFreeTask + 2,
         "Về thăm nhà",
         "Lâu rồi chưa ghé nhà, chắc người nhà mong lắm.",
         {{"Chào người nhà", "Nhà ở ngay trong làng.", Deed::greeting, land.elder, 1, land.elder, land.house,
           "Cả nhà nhắc cháu suốt. Ngồi xuống ăn cơm đã!"}},
         1000,
         2500},
        {firstFreeTask + 3,
         "Thong thả",
         "Không có việc gì gấp. Đi dạo thôi!",
         {{"Đi dạo", "Trời đẹp quá.", Deed::resting, anything, 1, nobody, anywhere}}},
    };
    // The lessons come first, so the numbers run 0 to 3 and then jump to 14. A task's place in the
    // vector is therefore not its number: number 14 stands at place 4.
    all.insert(all.end(), std::begin(free), std::end(free));
    return all;
}

// The last number is the reward in gems. What has to be done is told only in words here, so
// changing the three monsters in a text changes no rule.
std::vector<Achievement> achievements() {
    return {{"Bước chân đầu tiên", "Đến với ba cõi", 2},
            {"Ăn diện", "Mặc đủ năm món đồ", 3},
            {"Thợ săn nhí", "Hạ ba con quái vật", 5},
            {"Của để dành", "Có 10.000 vàng", 5}};
}

}  // namespace practice
