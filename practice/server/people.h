#pragma once

#include <cstdint>
#include <string>

#include "practice/world/looks.h"

namespace practice {

class Server;

/// How somebody appears in lists: a player, or one of those who live here.
struct Portrait {
    int id = 0;
    std::string name;
    int head = 0, body = 0, leg = 0;  ///< part ids
    std::int64_t power = 0;
    bool isHere = false;
};
Portrait portraitOf(Server& server, int id);

/// Every player's first disciple.
constexpr const char* discipleName = "Mầm Nhỏ";
constexpr int discipleHead = firstTownHead + 8;

}  // namespace practice
