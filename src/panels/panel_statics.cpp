#include "panels/panel_statics.h"

#include "base/not_built.h"

void PanelStatics::loadPanelImages() {
    NOT_BUILT();
}

bool PanelStatics::hasRoomForSecond() const {
    NOT_BUILT();
}

GamePanel& PanelStatics::makeSecondPanel() {
    NOT_BUILT();
}

void PanelStatics::dropSecondPanel() {
    NOT_BUILT();
}
