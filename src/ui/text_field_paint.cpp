#include "ui/text_field.h"

#include "base/not_built.h"

void TextField::paintField(DrawSurface&) {
    NOT_BUILT();
}

void TextField::paintFieldFrame(DrawSurface&, bool, int, int, int, int, int, int, const std::string&,
                                const std::string&) {
    NOT_BUILT();
}
