#include "automation/bag_item_helper.h"

#include "base/not_built.h"

int BagItemHelper::bagIndexOfItem(int) const {
    NOT_BUILT();
}

ItemPtr BagItemHelper::bagItemAt(int) const {
    NOT_BUILT();
}

int BagItemHelper::bagIconOfItem(int) const {
    NOT_BUILT();
}

int BagItemHelper::bagItemIdOfIcon(int) const {
    NOT_BUILT();
}

void BagItemHelper::useItemById(int) {
    NOT_BUILT();
}

void BagItemHelper::useEarrings() {
    NOT_BUILT();
}

bool BagItemHelper::isAutoItemCandidate(const Item&) const {
    NOT_BUILT();
}

bool BagItemHelper::sellGoldStep() {
    NOT_BUILT();
}
