#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::submit(const std::string&, const std::string&) {
    NOT_BUILT();
}

void GamePanel::cancel() {
    NOT_BUILT();
}

void GamePanel::openPrompt(const std::string&, const std::string&, InputMode, int) {
    NOT_BUILT();
}

void GamePanel::confirmGemConsign(ConsignStep) {
    NOT_BUILT();
}

void GamePanel::askConsignPrice() {
    NOT_BUILT();
}
