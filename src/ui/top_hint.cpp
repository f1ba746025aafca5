#include "ui/top_hint.h"

#include "base/not_built.h"

void TopHint::show(const std::string&, const std::string&, int) {
    NOT_BUILT();
}

void TopHint::showDefaultTopHint() {
    NOT_BUILT();
}

void TopHint::showStickyHint(const std::string&) {
    NOT_BUILT();
}

void TopHint::clearTopHint() {
    NOT_BUILT();
}

void TopHint::tick() {
    NOT_BUILT();
}

void TopHint::paint(DrawSurface&) {
    NOT_BUILT();
}
