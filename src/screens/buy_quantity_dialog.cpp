#include "screens/buy_quantity_dialog.h"

#include "base/not_built.h"

void BuyQuantityDialog::showBuyQuantity(int, const std::string&) {
    NOT_BUILT();
}

void BuyQuantityDialog::setBuyLimit(int, int, const std::string&) {
    NOT_BUILT();
}

void BuyQuantityDialog::layOut(const std::string&) {
    NOT_BUILT();
}

void BuyQuantityDialog::selectField(int) {
    NOT_BUILT();
}

void BuyQuantityDialog::submitFields() {
    NOT_BUILT();
}

bool BuyQuantityDialog::isFieldValid(int) {
    NOT_BUILT();
}

void BuyQuantityDialog::switchToMe() {
    NOT_BUILT();
}

void BuyQuantityDialog::keyPress(int) {
    NOT_BUILT();
}

void BuyQuantityDialog::update() {
    NOT_BUILT();
}

void BuyQuantityDialog::updateKey() {
    NOT_BUILT();
}

void BuyQuantityDialog::paint(DrawSurface&) {
    NOT_BUILT();
}

void BuyQuantityDialog::perform(int, const CommandParam&) {
    NOT_BUILT();
}
