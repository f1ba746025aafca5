#pragma once

#include <memory>
#include <string>

/// A row of the ranking list.
struct RankEntry {
    int headId = 0;
    int headIconId = -1;  ///< -1: the head part's own picture
    int legId = 0;
    int bodyId = 0;
    std::string name;
    std::string infoText;
    int playerId = 0;
    int rank = 0;
    std::string extraText;
};
using RankEntryPtr = std::shared_ptr<RankEntry>;
