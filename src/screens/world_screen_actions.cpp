/*
 * The action, menu and question entry points here consist of one NOT_BUILT() call each; their
 * parameters are unnamed, so no id, text or reader position is used or advanced in these bodies.
 */
#include "screens/world_screen.h"

#include "base/not_built.h"

void WorldScreen::performAction(int, const CommandParam&) {
    NOT_BUILT();
}

void WorldScreen::submit(const std::string&, const std::string&) {
    NOT_BUILT();
}

void WorldScreen::openGameMenu() {
    NOT_BUILT();
}

void WorldScreen::showReviveMenu() {
    NOT_BUILT();
}

void WorldScreen::showInviteQuestion(int, int, const std::string&, int) {
    NOT_BUILT();
}

void WorldScreen::showTradeQuestion(int) {
    NOT_BUILT();
}

void WorldScreen::readZoneList(ByteReader&) {
    NOT_BUILT();
}

void WorldScreen::setCharAction(int, int) {
    NOT_BUILT();
}
