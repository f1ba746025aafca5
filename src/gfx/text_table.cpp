#include "gfx/text_table.h"

#include "base/text_util.h"
#include "host/client_instance.h"

void TextTable::setLanguage(int index) {
    languageIndex = index;
    fillTexts();
    client.texts->textsLoaded = true;
}

std::string TextTable::replacePlaceholder(const std::string& text, const std::string& value) {
    return replace(text, "#", value);
}
