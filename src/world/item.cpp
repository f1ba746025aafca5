#include "world/item.h"

#include "base/not_built.h"

ItemOption::ItemOption(ClientInstance&, int, int) {
    NOT_BUILT();
}

std::string ItemOption::getOptionText() const {
    NOT_BUILT();
}

std::string ItemOption::getOptionBaseText() const {
    NOT_BUILT();
}

ItemPtr Item::clone() const {
    NOT_BUILT();
}

bool Item::hasOption(int) const {
    NOT_BUILT();
}

void Item::computePowerDelta(ClientInstance&) {
    NOT_BUILT();
}
