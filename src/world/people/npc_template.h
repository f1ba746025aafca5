/*
 * Plain record of one NPC template: id, name, parts, menu texts.
 */
#pragma once

#include <string>
#include <vector>

struct NpcTemplate {
    int id = 0;
    std::string name;
    int headPart = 0;
    int bodyPart = 0;
    int legPart = 0;
    std::vector<std::vector<std::string>> menuTexts;
};
