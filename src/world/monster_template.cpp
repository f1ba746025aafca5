#include "world/monster_template.h"

#include "base/not_built.h"

bool MonsterTemplates::isMapTemplateId(const std::string&) const {
    NOT_BUILT();
}

void MonsterTemplates::purgeTemplateFrames() {
    NOT_BUILT();
}

void MonsterTemplates::loadImages() {
    NOT_BUILT();
}
