#pragma once

#include <array>

/// The proper names of our world that the client's own texts mention.
namespace worldNames {

using Three = std::array<const char*, 3>;  ///< one for each race

inline constexpr Three races = {"Thanh Mộc", "Bạch Phong", "Xích Viêm"};
inline constexpr Three dragonRaces = {"Rồng đất", "Rồng xanh", "Rồng đỏ"};

inline constexpr const char* ultimateMaster = "Vân Hạc";  ///< teaches the ultimate skill
inline constexpr const char* ultimatePlanet = "hành tinh Sương";
inline constexpr const char* oldMaster = "Lão Trúc";
inline constexpr const char* bookSeller = "Bác Lúa";
inline constexpr const char* gemGiver = "Bà Sen";

/// What a new player may call his character.
inline constexpr std::array<Three, 3> characters = {{
    {"maitruc", "rungxanh", "choinon"},
    {"giosom", "maytrang", "canhdieu"},
    {"thanhong", "lualang", "naudong"},
}};
inline constexpr std::array<Three, 3> dragonCharacters = {{
    {"nuicao", "dongruong", "datlanh"},
    {"bienlam", "suoitrong", "muarao"},
    {"hoangho", "laphong", "sonson"},
}};

}  // namespace worldNames
