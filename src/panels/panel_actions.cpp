#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::perform(int, const CommandParam&) {
    NOT_BUILT();
}
