/*
 * The constructor and methods here, for one popup as well as for the collection, consist of
 * NOT_BUILT() alone; the constructor stores the client first and leaves its other arguments
 * unnamed.
 */
#include "ui/map_popup.h"

#include "base/not_built.h"

MapPopup::MapPopup(ClientInstance& instance, const std::string&, int, int) : client(instance) {
    NOT_BUILT();
}

void MapPopup::setLines(const std::vector<std::string>&, int, int) {
    NOT_BUILT();
}

void MapPopup::place(int, int) {
    NOT_BUILT();
}

void MapPopup::update() {
    NOT_BUILT();
}

void MapPopup::paint(DrawSurface&) {
    NOT_BUILT();
}

void MapPopups::addText(int, int, const std::string&) {
    NOT_BUILT();
}

void MapPopups::loadImages() {
    NOT_BUILT();
}

void MapPopups::updateAll() {
    NOT_BUILT();
}

void MapPopups::paintAll(DrawSurface&) {
    NOT_BUILT();
}
