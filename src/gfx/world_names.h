/*
 * Gives the names of races, people, places and maps as constants fixed at compile time. The lists
 * are read by position: one index means the same race in races, raceLabels and dragonRaces, and
 * the position in maps is the map's id, so an inserted or removed entry shifts the names of all
 * maps after it. The entries "95" and "101" stand at their own ids, which helps when counting.
 * Some of the single names occur again within maps, written out a second time, so a renaming has
 * to be done in both places.
 */
#pragma once

#include <array>

/// The proper names of our world that the client's own texts mention.
namespace worldNames {

using Three = std::array<const char*, 3>;  ///< one for each race

// The order here is the race index that the next two lists follow: index 0 is "Thanh Mộc" here and
// "TM" in raceLabels.
inline constexpr Three races = {"Thanh Mộc", "Bạch Phong", "Xích Viêm"};
// The initials of the names in races, as "Bạch Phong" gives "BP". They are not derived, so a
// renamed race needs its label changed by hand.
inline constexpr Three raceLabels = {"TM", "BP", "XV"};
inline constexpr Three dragonRaces = {"Rồng đất", "Rồng xanh", "Rồng đỏ"};

// These names point to string literals, which last as long as the program and must not be freed.
// An accented letter takes several bytes in UTF-8, so a byte count is not a letter count.
inline constexpr const char* ultimateMaster = "Vân Hạc";  ///< teaches the ultimate skill
// The same words as entry 45 of maps.
inline constexpr const char* ultimatePlace = "Đỉnh Tháp Mây";
// Also part of entry 133 of maps, "Đáy Vịnh Ngọc".
inline constexpr const char* reefPlanet = "Vịnh Ngọc";  ///< maps 131 to 133
inline constexpr const char* oldMaster = "Thầy Măng";
inline constexpr const char* bookSeller = "Cô Bán Đèn";
// Also part of entry 21 of maps, "Nhà Ông Trúc".
inline constexpr const char* gemGiver = "Ông Trúc";
// Also part of entry 128 of maps, "Bụng Cá Mây".
inline constexpr const char* swallowingBoss = "Cá Mây";  ///< takes players into its belly

/// What a new player may call his character.
inline constexpr std::array<Three, 3> characters = {{
    {"maitruc", "rungxanh", "choinon"},
    {"giosom", "maytrang", "canhdieu"},
    {"thanhong", "lualang", "naudong"},
}};
// Has the same shape as characters, so one pair of indices works for both: [1][2] is "canhdieu"
// there and "muarao" here. In both tables the names are six to nine lower-case letters without
// accents or spaces.
inline constexpr std::array<Three, 3> dragonCharacters = {{
    {"nuicao", "dongruong", "datlanh"},
    {"bienlam", "suoitrong", "muarao"},
    {"hoangho", "laphong", "sonson"},
}};

// clang-format off

/// Every map's name by its id, as menus, exits and the travel list show it. Some maps share one.
inline constexpr std::array<const char*, 165> maps = {
    "Làng Trúc Xanh", "Đồi Cỏ May", "Bờ Suối Reo", "Rừng Tre Già", "Thung Lũng Nấm", "Ghềnh Lau Trắng",
    "Vực Sương Mai", "Làng Cánh Diều", "Đồng Hoa Tuyết", "Dốc Gió Hú", "Tháp Chuông Gió", "Ngã Ba Mây",
    "Vườn Mơ Trắng", "Cầu Dây Mây", "Làng Gốm Đỏ", "Ruộng Đất Nung", "Hẻm Than Hồng", "Đồi Lò Gạch",
    "Suối Nước Ấm", "Thành Đá Son", "Bãi Tro Mềm", "Nhà Ông Trúc", "Nhà Bà Mây", "Nhà Chú Gốm",
    "Trạm tàu vũ trụ", "Trạm tàu vũ trụ", "Trạm tàu vũ trụ", "Rừng Lá Bàng", "Rừng Đom Đóm", "Đảo Vịt Ngủ",
    "Bến Thuyền Thúng", "Đồi Thông Gió", "Hồ Gương Sáng", "Thảo Nguyên Sáo Trúc", "Mỏm Đá Chim Én",
    "Hang Lân Tinh", "Rừng đá", "Hồ Muối Hồng", "Vách Đất Đỏ", "Sườn Núi Trúc", "Sườn Núi Tuyết",
    "Sườn Núi Son", "Sườn Núi Trúc", "Sườn Núi Tuyết", "Bậc Thang Gốm", "Đỉnh Tháp Mây", "Lưng Tháp Mây",
    "Chân Tháp Mây", "Vườn Trên Mây", "Phòng Gương Nước", "Đài Sao Khuya", "Sân Đình Thi Võ",
    "Hội Võ Làng", "Trạm Gác Gỗ Lim", "Kho Trống Đồng", "Hành Lang Đèn Lồng", "Phòng Máy Nước",
    "Gác Chuông Cũ", "Lối Mòn Gỗ Lim", "Bãi Gỗ Trôi", "Xưởng Bánh Răng", "Hầm Than Đá", "Cổng Sắt Rỉ",
    "Đồng Cát Lặng", "Cồn Cát Vàng", "Ốc Đảo Chà Là", "Hẻm Gió Cát", "Thành Cát Cổ", "Thị Trấn Bụi Sao",
    "Đường Ray Cũ", "Bãi Thiên Thạch", "Khe Nứt Tím", "Rừng Pha Lê", "Hồ Bạc Lỏng", "Cánh Đồng Ăng-ten",
    "Đồi Kính Vỡ", "Vòng Cung Đá", "Rừng đá", "Vườn Đá Nổi", "Đỉnh Gương Trời", "Cửa Sông Sao",
    "Thung Lũng Vọng", "Bậc Đá Tím", "Cao Nguyên Sao Rơi", "Chợ Trời Ba Cõi", "Biển Lặng Một",
    "Biển Lặng Hai", "Biển Lặng Ba", "Biển Lặng Bốn", "Biển Lặng Năm", "Biển Lặng Sáu", "Biển Lặng Bảy",
    "Phố Mưa Neon", "Công Viên Kính", "Cầu Vượt Xanh", "95", "Vườn Mái Nhà", "Nhà Ga Cuối Phố",
    "Khu Nhà Container", "Bến Tàu Điện", "Tháp Đồng Hồ", "101", "Quảng Trường Mai Sau", "Sân Bay Mây",
    "Xưởng Người Máy", "Đồng Băng", "Rừng Thông Băng", "Hang Băng Xanh", "Sông Đóng Băng", "Cửa Ải Tuyết",
    "Đỉnh Bông Tuyết", "Rừng Sương Mỏng", "Sân Tập Đêm", "Hội Võ Làng", "Cổng Mộng Mơ", "Mộng Tầng Một",
    "Đài Sao Khuya", "Mộng Tầng Hai", "Mộng Tầng Ba", "Mộng Tầng Bốn", "Mộng Tầng Năm", "Sân Đình Thi Võ",
    "Núi Ba Tầng", "Núi Ba Tầng", "Núi Ba Tầng", "Vườn Đèn Trời", "Thành Cổ Vọng", "Cổng Mộng Mơ",
    "Bụng Cá Mây", "Hội Võ Làng", "Sân Khấu Trăng", "Làng Vỏ Sò", "Rạn San Hô", "Đáy Vịnh Ngọc",
    "Đảo Thử Sức", "Bãi Luyện Rễ", "Bãi Luyện Gió", "Khoảng Không", "Phòng Sương Xám", "Trạm Mây Trôi",
    "Vườn Cối Xay Gió", "Thung Lũng Đom Đóm", "Thung Lũng Đom Đóm", "Thung Lũng Đom Đóm", "Rừng Lá Phong",
    "Đồi Bồ Công Anh", "Vườn Bí Ngô", "Phố Cổ Gạch Rêu", "Cổng Thành Rêu", "Thành Cổ Vọng",
    "Vườn Thượng Uyển", "Giếng Đá Ong", "Chợ Phiên Cổ", "Sân Họp Bang", "Núi Mây Thiêng", "Đền Mưa",
    "Bãi Sú", "Rừng Đước", "Cửa Biển Lặng", "Làng Chài Đêm", "Bờ Lau Tím", "Đầm Sen Khổng Lồ", "Cầu Ngói",
    "Đỉnh Mưa Sao", "Sân Sao Hôm",
};

// clang-format on

}  // namespace worldNames
