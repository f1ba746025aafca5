#include "ui/info_popup.h"

#include "base/not_built.h"

void InfoPopup::update() {
    NOT_BUILT();
}

void InfoPopup::handleInput() {
    NOT_BUILT();
}

void InfoPopup::scrollBy(int) {
    NOT_BUILT();
}

void InfoPopup::perform(int, const CommandParam&) {
    NOT_BUILT();
}

void InfoPopups::showForNpc(const std::string&, const NpcPtr&) {
    NOT_BUILT();
}

void InfoPopups::showPagedText(const std::string&, int, const NpcPtr&) {
    NOT_BUILT();
}

void InfoPopups::showNpcText(const std::string&, int, const NpcPtr&) {
    NOT_BUILT();
}

InfoPopupPtr InfoPopups::create(const std::string&, int, const NpcPtr&) {
    NOT_BUILT();
}

InfoPopupPtr InfoPopups::createWithIcon(const std::string&, int, const NpcPtr&, int) {
    NOT_BUILT();
}
