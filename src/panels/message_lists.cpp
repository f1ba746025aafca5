#include "panels/game_panel.h"

#include "base/not_built.h"

void GamePanel::addMessage(const std::shared_ptr<ChatEntry>& entry) {
    constexpr std::size_t mostMessages = 20;
    messageList.insert(messageList.begin(), entry);
    if (messageList.size() > mostMessages) messageList.pop_back();
}

void GamePanel::openMessages() {
    NOT_BUILT();
}

void GamePanel::resetMessages() {
    NOT_BUILT();
}

void GamePanel::layoutMessages() {
    NOT_BUILT();
}

void GamePanel::selectMessage() {
    NOT_BUILT();
}

void GamePanel::showMessagePopup(const ChatEntry&) {
    NOT_BUILT();
}

void GamePanel::paintMessages(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::openTopList(int) {
    NOT_BUILT();
}

void GamePanel::layoutTopList() {
    NOT_BUILT();
}

void GamePanel::selectTopEntry() {
    NOT_BUILT();
}

void GamePanel::showRankEntryPopup(const RankEntry&) {
    NOT_BUILT();
}

void GamePanel::paintTopList(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::openNotices() {
    NOT_BUILT();
}

void GamePanel::selectNotice() {
    NOT_BUILT();
}

void GamePanel::openNoticeText() {
    NOT_BUILT();
}

void GamePanel::paintNotices(DrawSurface&) {
    NOT_BUILT();
}

void GamePanel::paintNoticeText(DrawSurface&) {
    NOT_BUILT();
}
