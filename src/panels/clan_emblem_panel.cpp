#include "panels/clan_emblem_panel.h"

#include "base/not_built.h"

ClanEmblemPanel::ClanEmblemPanel(ClientInstance& instance) : client(instance) {
    NOT_BUILT();
}

void ClanEmblemPanel::openEmblemPanel(bool) {
    NOT_BUILT();
}

void ClanEmblemPanel::layout() {
    NOT_BUILT();
}

void ClanEmblemPanel::emblemPanelUpdate() {
    NOT_BUILT();
}

void ClanEmblemPanel::emblemPanelUpdateKeys() {
    NOT_BUILT();
}

void ClanEmblemPanel::emblemPanelPaint(DrawSurface&) {
    NOT_BUILT();
}

void ClanEmblemPanel::perform(int, const CommandParam&) {
    NOT_BUILT();
}

void ClanEmblemPanel::paintRows(DrawSurface&) {
    NOT_BUILT();
}
