/*
 * Holds, for three planets, where their maps lie on the planet's picture; the array is indexed by
 * region and then searched by map id.
 */
#pragma once

#include <array>
#include <span>

/// A map's place on the picture of its planet.
struct WorldMapMarker {
    int mapId;
    // Pixels from the picture's top left corner, before the list's corner is added.
    int x;
    int y;
};

// The order counts: world_map_view.cpp takes the fifth entry of a planet, here map 24, as the way
// to another planet.
inline constexpr WorldMapMarker firstPlanetMarkers[] = {
    {21, 39, 28},   {0, 42, 60},   {1, 105, 48},  {2, 93, 96},    {24, 61, 88},   {3, 93, 131},
    {4, 142, 136},  {5, 165, 95},  {6, 210, 32},  {27, 100, 200}, {28, 165, 189}, {29, 220, 167},
    {30, 233, 120}, {42, 10, 110}, {47, 125, 20}, {46, 125, 20},
};
inline constexpr WorldMapMarker secondPlanetMarkers[] = {
    {22, 55, 136},  {7, 30, 84},    {8, 93, 69},    {9, 80, 34},    {25, 24, 25},
    {11, 149, 42},  {12, 219, 32},  {13, 220, 110}, {10, 233, 192}, {31, 170, 70},
    {32, 148, 106}, {33, 195, 156}, {34, 148, 210}, {43, 10, 57},
};
inline constexpr WorldMapMarker thirdPlanetMarkers[] = {
    {23, 90, 10},   {14, 95, 43},   {15, 144, 20},  {16, 234, 36},  {26, 231, 69},
    {17, 122, 87},  {18, 176, 112}, {20, 158, 167}, {19, 205, 160}, {35, 54, 151},
    {36, 105, 173}, {37, 159, 207}, {38, 231, 194}, {44, 27, 29},
};

/// By planet. Where two markers share one point, the first one counts.
inline constexpr std::array<std::span<const WorldMapMarker>, 3> worldMapMarkers = {
    firstPlanetMarkers, secondPlanetMarkers, thirdPlanetMarkers};
