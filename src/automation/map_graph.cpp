#include "automation/map_graph.h"

#include "base/not_built.h"

void MapGraph::buildFromTables() {
    NOT_BUILT();
}

void MapGraph::addLinkRows() {
    NOT_BUILT();
}

void MapGraph::addChainRows() {
    NOT_BUILT();
}

void MapGraph::addHomeLinks() {
    NOT_BUILT();
}

void MapGraph::addStationLink() {
    NOT_BUILT();
}

void MapGraph::addTaskLink() {
    NOT_BUILT();
}

void MapGraph::addLink(int, int, MapNextType, const std::vector<int>&) {
    NOT_BUILT();
}

void MapGraph::ensureNode(int) {
    NOT_BUILT();
}

const std::vector<MapNext>* MapGraph::linksFrom(int) const {
    NOT_BUILT();
}

void MapGraph::refresh() {
    NOT_BUILT();
}
