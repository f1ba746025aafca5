#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::layoutClanTab() {
    NOT_BUILT();
}

void GamePanel::refreshClanTab() {
    NOT_BUILT();
}

void GamePanel::paintClanTab(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::clanTabPointer() {
    NOT_BUILT();
}

void GamePanel::clanSubListPointer() {
    NOT_BUILT();
}

void GamePanel::updateClanTab() {
    NOT_BUILT();
}

void GamePanel::selectClanRow() {
    NOT_BUILT();
}

std::shared_ptr<TextNumRecord> GamePanel::selectedClanRecord() const {
    NOT_BUILT();
}

std::shared_ptr<ClanMember> GamePanel::selectedMemberRecord() const {
    NOT_BUILT();
}

std::shared_ptr<PanelListEntry> GamePanel::selectedMessageRecord() const {
    NOT_BUILT();
}

void GamePanel::showClanInfo(const TextNumRecord&) {
    NOT_BUILT();
}

void GamePanel::showMemberInfo(const ClanMember&) {
    NOT_BUILT();
}

void GamePanel::showMessageInfo(const PanelListEntry&) {
    NOT_BUILT();
}

void GamePanel::promptClanSearch() {
    NOT_BUILT();
}

void GamePanel::promptClanChat() {
    NOT_BUILT();
}

void GamePanel::promptClanCreate() {
    NOT_BUILT();
}

void GamePanel::promptClanSlogan() {
    NOT_BUILT();
}

void GamePanel::openClanIconChooser() {
    NOT_BUILT();
}
