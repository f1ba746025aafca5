/*
 * Expands one table of rows into the skills of the practice world. makeSkillKinds turns each row
 * into a SkillKind whose levels get running ids over the whole table, and skillKinds does this
 * once and keeps the result. skillOfPose searches that result, while skillId and skillCount walk
 * the raw rows and add up level counts. Their numbers agree with the built ids only because all of
 * them take the rows in the same order. The option texts and the power thresholds at the end stand
 * on their own.
 */
#include <algorithm>

#include "practice/world/looks.h"
#include "practice/world/tables.h"

namespace practice {

namespace {

// These go unchanged into SkillKind::kind, so they must keep the numbering given there.
constexpr int attack = 1, support = 2, self = 3, special = 4, notByHand = 0;
// How a row's mana is to be read. Only rows with amount have a manaStep; the others keep it at 0,
// so their cost is the same at each level.
constexpr int amount = 0, percentOfAll = 1, allKi = 2;

// One skill before its levels are spelled out: mana and damage hold for level 1, and the steps are
// added once for each further level. Changing levels in a row shifts the level ids, and so the
// poses, of all rows after it.
struct SkillRow {
    int id;
    int race;
    const char* name;
    int kind;
    int levels;
    int manaKind, mana, manaStep;
    int cooldown, rangeX;  ///< ms, pixels
    // The number behind the # in effect, so its unit depends on the row: a percentage for attacks,
    // but seconds for kind 6, which goes from 3 at level 1 to 9 at level 7.
    int damage, damageStep;
    const char* effect;
    const char* description;
};

// clang-format off
/// In the order of their levels' ids, which are also the numbers of their poses.
constexpr SkillRow skillRows[] = {
    {0, 0, "Quyền lá tre", attack, 7, amount, 0, 0, 500, 34, 100, 10, "Sức đánh #%", "Đấm nhanh như gió lùa bụi tre"},
    {1, 0, "Tia nắng sớm", attack, 7, amount, 5, 5, 1500, 180, 130, 15, "Sức đánh #%", "Bắn một tia nắng vào đối thủ ở xa"},
    {2, 1, "Gậy gió", attack, 7, amount, 0, 0, 480, 38, 95, 10, "Sức đánh #%", "Vụt gậy, gió theo sau"},
    {3, 1, "Mũi tên mây", attack, 7, amount, 6, 5, 1400, 200, 125, 15, "Sức đánh #%", "Kéo mây thành mũi tên"},
    {4, 2, "Đấm than hồng", attack, 7, amount, 0, 0, 520, 34, 110, 10, "Sức đánh #%", "Nắm đấm nóng rực"},
    {5, 2, "Cầu lửa nhỏ", attack, 7, amount, 6, 6, 1600, 170, 140, 15, "Sức đánh #%", "Ném một quả cầu lửa"},
    {6, 0, "Chớp đom đóm", self, 7, percentOfAll, 10, 0, 40000, 100, 3, 1, "Làm lóa mắt # giây", "Mọi người quanh đó phải nheo mắt"},
    {7, 1, "Gió lành", support, 7, percentOfAll, 20, 0, 30000, 200, 30, 5, "Hồi phục #% HP", "Chữa lành cho bạn bè"},
    {8, 2, "Sưởi ấm", self, 7, percentOfAll, 1, 0, 45000, 0, 3, 1, "Hồi phục #% mỗi giây", "Ngồi bên bếp lửa của chính mình"},
    {9, 0, "Rễ bung sức", attack, 7, amount, 10, 5, 900, 36, 180, 20, "Sức đánh #%", "Dùng một phần HP để đánh thật mạnh"},
    {10, 0, "Cầu hạt giống", attack, 7, allKi, 100, 0, 60000, 300, 300, 50, "Sức đánh #%", "Gom hạt giống của cả khu rừng"},
    {11, 1, "Tích gió", attack, 7, allKi, 100, 0, 60000, 300, 300, 50, "Sức đánh #%", "Nín thở, rồi thổi"},
    {12, 1, "Gọi chim én", self, 7, percentOfAll, 25, 0, 90000, 0, 10, 5, "Đàn én giúp # giây", "Chim én bay đến giúp"},
    {13, 2, "Hóa gấu lửa", self, 7, percentOfAll, 30, 0, 300000, 0, 40, 10, "HP +#%", "To lớn và ấm áp"},
    {14, 2, "Pháo hoa", self, 7, allKi, 100, 0, 120000, 200, 200, 30, "Sức đánh #%", "Một tiếng nổ đầy màu sắc"},
    {15, 2, "Tay gấu", notByHand, 1, amount, 0, 0, 500, 40, 150, 0, "Sức đánh #%", "Cú vả của gấu lửa"},
    {16, 2, "Gấu gầm", notByHand, 1, amount, 0, 0, 1500, 180, 160, 0, "Sức đánh #%", "Tiếng gầm của gấu lửa"},
    {17, 1, "Gió xoáy dồn dập", attack, 7, amount, 15, 5, 1200, 60, 170, 20, "Sức đánh #%", "Nhiều đòn trong một hơi thở"},
    {18, 1, "Bóng mây", self, 7, percentOfAll, 15, 0, 60000, 0, 5, 1, "Tàng hình # giây", "Tan vào trong mây"},
    {19, 0, "Khiên vỏ cây", self, 7, percentOfAll, 25, 0, 80000, 0, 10, 2, "Che chở # giây", "Không gì xuyên qua được"},
    {20, 0, "Bước lá cuốn", attack, 7, amount, 20, 5, 5000, 250, 150, 15, "Sức đánh #%", "Lao đến bên đối thủ"},
    {21, 2, "Khúc sáo trúc", self, 7, percentOfAll, 20, 0, 70000, 200, 20, 5, "Hồi phục #% HP và KI", "Tiếng sáo gọi bạn bè"},
    {22, 0, "Hương ngủ", attack, 7, percentOfAll, 20, 0, 70000, 150, 5, 1, "Ngủ # giây", "Mùi hương ru ngủ"},
    {23, 2, "Dây khói", attack, 7, percentOfAll, 20, 0, 70000, 150, 5, 1, "Trói # giây", "Khói quấn quanh đối thủ"},
    {24, 0, "Sông ánh sáng", special, 3, percentOfAll, 40, 0, 180000, 400, 500, 100, "Sức đánh #%", "Ánh sáng chảy thành dòng"},
    {25, 2, "Mưa sao lửa", special, 3, percentOfAll, 40, 0, 180000, 400, 500, 100, "Sức đánh #%", "Sao rơi thành mưa"},
    {26, 1, "Cầu vồng cuộn", special, 2, percentOfAll, 40, 0, 180000, 400, 500, 100, "Sức đánh #%", "Cuốn mọi thứ vào cầu vồng"},
    {27, 0, "Hóa cổ thụ", self, 1, percentOfAll, 50, 0, 300000, 0, 100, 0, "HP +#%", "Rễ sâu, tán rộng"},
    {28, 1, "Hóa cánh diều", self, 1, percentOfAll, 50, 0, 300000, 0, 100, 0, "KI +#%", "Nhẹ bẫng giữa trời"},
};
// clang-format on

constexpr std::int64_t levelPowers[] = {10, 200, 3000, 40000, 500000, 6000000};  // from the second one on

std::vector<SkillKind> makeSkillKinds() {
    std::vector<SkillKind> kinds;
    // Not reset between kinds, which keeps the level ids free of gaps: kind 0 gets 0 to 6, kind 1
    // starts at 7.
    int nextId = 0;
    for (const SkillRow& row : skillRows) {
        // Filled by position in the order of SkillKind, where manaKind comes before kind, the
        // other way round than in SkillRow. Both are int, so the compiler would not notice a swap.
        SkillKind kind{row.id,
                       row.race,
                       row.name,
                       row.levels,
                       row.manaKind,
                       row.kind,
                       pictures::skillIcons + row.id,
                       row.effect,
                       row.description,
                       {}};
        for (int level = 1; level <= row.levels; ++level) {
            // levelPowers starts with level 2, hence the index level - 2, and its six entries
            // allow for seven levels at most. The integer division makes later skills dearer in
            // groups of six: level 3 needs 200 for kind 5, but 400 for kind 6.
            const std::int64_t power = level == 1 ? lessonPrice : levelPowers[level - 2] * (1 + row.id / 6);
            kind.levels.push_back({nextId++, level, power, row.mana + row.manaStep * (level - 1),
                                   row.cooldown, row.rangeX, row.rangeX / 2 + 30,
                                   row.damage + row.damageStep * (level - 1),
                                   row.name + std::string(" cấp ") + std::to_string(level)});
        }
        kinds.push_back(std::move(kind));
    }
    return kinds;
}

}  // namespace

// Built on the first call and kept until the program ends, so references and pointers into it stay
// valid.
const std::vector<SkillKind>& skillKinds() {
    static const std::vector<SkillKind> kinds = makeSkillKinds();
    return kinds;
}

const SkillKind* skillOfPose(int pose) {
    // Compares the first level only: pose 7 finds kind 1, pose 8 finds nothing. front() needs
    // every row to have at least one level.
    const auto beginsWithPose = [pose](const SkillKind& kind) { return kind.levels.front().id == pose; };
    const auto found = std::ranges::find_if(skillKinds(), beginsWithPose);
    return found == skillKinds().end() ? nullptr : &*found;
}

int skillCount() {
    int count = 0;
    for (const SkillRow& row : skillRows) count += row.levels;
    return count;
}

// Adds up the levels of the rows before the wanted one, which repeats the count of nextId in
// makeSkillKinds. Kind 1 at level 3 gives 7 + 2 = 9.
int skillId(int kind, int level) {
    int id = 0;
    for (const SkillRow& row : skillRows) {
        if (row.id == kind) return level >= 1 && level <= row.levels ? id + level - 1 : -1;
        id += row.levels;
    }
    return -1;
}

std::vector<std::string> skillOptions() {
    return {"Sức đánh +#%", "Hồi chiêu -#%", "KI tiêu hao -#%"};
}

// Twenty thresholds, the first of them 0. After 1000 the factors 3 and 4 take turns: 1000, 3000,
// 12000, 36000, 144000. The last one is above five million millions, so 32 bits would not hold it.
std::vector<std::int64_t> levelThresholds() {
    std::vector<std::int64_t> thresholds;
    std::int64_t power = 1000;
    for (int level = 0; level < 20; ++level) {
        thresholds.push_back(level == 0 ? 0 : power);
        if (level > 0) power = power * (level % 2 ? 3 : 4);
    }
    return thresholds;
}

}  // namespace practice
