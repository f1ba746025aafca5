/*
 * Builds the texts of an item option from its template; the other functions consist of NOT_BUILT.
 */
#include "world/item.h"

#include "base/not_built.h"
#include "base/text_util.h"

ItemOption::ItemOption(ClientInstance&, int, int) {
    NOT_BUILT();
}

// With the value 5 a template text "HP +#" becomes "HP +5".
std::string ItemOption::getOptionText() const {
    return optionTemplate ? replace(optionTemplate->text, "#", std::to_string(value)) : "";
}

std::string ItemOption::getOptionBaseText() const {
    return optionTemplate ? replace(optionTemplate->text, "$", "") : "";
}

ItemPtr Item::clone() const {
    NOT_BUILT();
}

bool Item::hasOption(int) const {
    NOT_BUILT();
}

void Item::computePowerDelta(ClientInstance&) {
    NOT_BUILT();
}
