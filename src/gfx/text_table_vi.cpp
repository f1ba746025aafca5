/*
 * The body of fillTexts is NOT_BUILT alone; it sets no text itself.
 */
#include "gfx/text_table.h"

#include "base/not_built.h"

void TextTable::fillTexts() {
    NOT_BUILT();
}
