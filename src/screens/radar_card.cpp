#include "screens/radar_card.h"

#include "base/not_built.h"

void RadarCard::setCard(int, int, int, int, bool, int, const std::string&, const std::string&, const CharacterPtr&, std::vector<ItemOption>) {
    NOT_BUILT();
}

void RadarCard::setLevel(int) {
    NOT_BUILT();
}

void RadarCard::setInUse(bool) {
    NOT_BUILT();
}

void RadarCard::buildInfoText() {
    NOT_BUILT();
}

CharacterPtr RadarCard::newLookCharacter(ClientInstance&, int, int, int, int) {
    NOT_BUILT();
}

void RadarCard::paintIcon(DrawSurface&, int, int) {
    NOT_BUILT();
}

void RadarCard::paintSparkles(DrawSurface&, int, int) {
    NOT_BUILT();
}

RadarCardPtr findRadarCard(const std::vector<RadarCardPtr>&, int) {
    NOT_BUILT();
}
