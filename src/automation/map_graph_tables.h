#pragma once

#include <array>

/// A way that an NPC offers: its template id and the menu options to choose, -1 for none.
struct NpcLinkRow {
    int from;
    int to;
    int npc;
    int option;
    int nextOption = -1;
};

/// Some rows stand twice. The order of a map's links decides between routes of one length.
inline constexpr NpcLinkRow npcLinkRows[] = {
    {24, 25, 10, 0},  {25, 24, 11, 0},  {45, 48, 19, 3},    {48, 45, 20, 3, 0}, {48, 50, 20, 3, 1},
    {50, 48, 44, 0},  {24, 26, 10, 1},  {26, 24, 12, 0},    {25, 26, 11, 1},    {26, 25, 12, 1},
    {24, 84, 10, 2},  {25, 84, 11, 2},  {26, 84, 12, 2},    {19, 68, 12, 1},    {68, 19, 12, 0},
    {80, 131, 60, 0}, {27, 102, 38, 1}, {28, 102, 38, 1},   {29, 102, 38, 1},   {102, 24, 38, 1},
    {27, 53, 25, 0},  {52, 129, 23, 3}, {0, 149, 67, 3, 0}, {45, 48, 19, 3},    {50, 48, 44, 0},
    {139, 25, 63, 1}, {139, 26, 63, 2}, {24, 139, 63, 0},   {139, 24, 63, 0},   {19, 126, 53, 0},
    {126, 19, 53, 0}, {24, 139, 63, 0}, {139, 24, 63, 0},   {19, 126, 53, 0},   {126, 19, 53, 0},
    {0, 122, 49, 0},  {80, 160, 60, 0},
};

// clang-format off

/// Maps that lie side by side, linked both ways by their exits; chainEnd closes each chain.
inline constexpr int chainEnd = -1;
inline constexpr int mapChains[] = {
    42, 0, 1, 2, 3, 4, 5, 6, chainEnd,
    3, 27, 28, 29, 30, chainEnd,
    2, 24, chainEnd,
    1, 47, 46, 45, chainEnd,
    5, 29, chainEnd,
    47, 111, chainEnd,
    53, 58, 59, 60, 61, 62, 55, 56, 54, 57, chainEnd,
    53, 27, chainEnd,
    43, 7, 8, 9, 11, 12, 13, 10, chainEnd,
    11, 31, 32, 33, 34, chainEnd,
    9, 25, chainEnd,
    13, 33, chainEnd,
    52, 44, 14, 15, 16, 17, 18, 20, 19, chainEnd,
    17, 35, 36, 37, 38, chainEnd,
    16, 26, chainEnd,
    20, 37, chainEnd,
    68, 69, 70, 71, 72, 64, 65, 63, 66, 67, 73, 74, 75, 76, 77, 81, 82, 83, 79, 80, chainEnd,
    102, 92, 93, 94, 96, 97, 98, 99, 100, 103, chainEnd,
    109, 108, 107, 110, 106, chainEnd,
    109, 105, chainEnd,
    109, 106, chainEnd,
    106, 107, chainEnd,
    108, 105, chainEnd,
    131, 132, 133, chainEnd,
    80, 105, chainEnd,
    160, 161, 162, 163, chainEnd,
    139, 140, chainEnd,
    149, 147, 152, 151, 148, chainEnd,
    122, 123, 124, chainEnd,
};

/// The maps of each region in the order of the travel menu; chainEnd closes each region.
inline constexpr int regionMaps[] = {
    44, 23, 14, 15, 16, 17, 18, 20, 19, 35, 36, 37, 38, 26, 52, 84, 129, chainEnd,
    42, 21, 0, 1, 2, 3, 4, 5, 6, 27, 28, 29, 30, 47, 46, 45, 48, 50, 111, 24,
        53, 58, 59, 60, 61, 62, 55, 56, 54, 57, chainEnd,
    43, 22, 7, 8, 9, 11, 12, 13, 10, 31, 32, 33, 34, 25, chainEnd,
    68, 69, 70, 71, 72, 64, 65, 63, 66, 67, 73, 74, 75, 76, 77, 81, 82, 83, 79, 80, 131, 132, 133, chainEnd,
    102, 92, 93, 94, 96, 97, 98, 99, 100, 103, chainEnd,
    109, 108, 107, 110, 106, 105, chainEnd,
    122, 123, 124, chainEnd,
};

inline constexpr std::array<const char*, 7> regionCaptions = {
    "Hành tinh\nXích Viêm", "Hành tinh\nThanh Mộc", "Hành tinh\nBạch Phong",
    "Vùng\nxa", "Vùng\ntương lai", "Vùng\ntuyết", "Vùng\nnúi"};

// clang-format on
