#include "gfx/text_table.h"

#include "base/not_built.h"

void TextTable::setLanguage(int) {
    NOT_BUILT();
}

std::string TextTable::replacePlaceholder(const std::string&, const std::string&) {
    NOT_BUILT();
}
