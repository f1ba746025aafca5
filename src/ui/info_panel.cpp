#include "ui/info_panel.h"

#include "base/not_built.h"

void InfoPanel::setRequest(const std::string&, const CommandPtr&, const CommandPtr&) {
    NOT_BUILT();
}

void InfoPanel::layout() {
    NOT_BUILT();
}

void InfoPanel::paint(DrawSurface&) {
    NOT_BUILT();
}
