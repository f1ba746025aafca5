#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

/// The bar of a battle between two sides.
struct BattleZoneInfo {
    BattleZoneInfo(int zoneMap, const std::string& left, const std::string& right, int maximum, int seconds,
                   std::int64_t now)
        : mapId(zoneMap),
          leftName(left),
          rightName(right),
          maxScore(std::max(1, maximum)),
          durationSeconds(seconds),
          startTime(now) {}

    void setZoneScores(int zoneMode, int left, int right) {
        mode = zoneMode, leftScore = left, rightScore = right;
    }
    void setZoneMarks(int zoneMode, int left, int right) {
        mode = zoneMode, leftMarks = left, rightMarks = right;
    }
    void setZoneTimer(int zoneMode, int seconds, std::int64_t now) {
        mode = zoneMode, durationSeconds = seconds, startTime = now;
    }

    int mode = 0;  ///< the bar shows only while it is 0
    int mapId;     ///< ... and only on this map
    std::string leftName;
    std::string rightName;
    int maxScore;
    int leftScore = 0;
    int rightScore = 0;
    int leftColour = 4;  ///< chooses font and bar frame
    int rightColour = 6;
    int lifeCount = 1;
    int leftMarks = 0;
    int rightMarks = 0;
    int durationSeconds;
    std::int64_t startTime;
};
