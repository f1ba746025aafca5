#include "ui/popup_markup.h"

#include "base/not_built.h"

MarkupLine parseMarkupLine(const std::string&, int&) {
    NOT_BUILT();
}
