/*
 * Item members of RequestSender; the bodies are NOT_BUILT() alone and use none of their arguments.
 * Lists of items come by const reference, so the caller's list is neither copied nor changed by
 * passing it.
 */
#include "protocol/request_sender.h"

#include "base/not_built.h"

void RequestSender::useItem(int, int, int, int) {
    NOT_BUILT();
}

void RequestSender::moveItem(int, int) {
    NOT_BUILT();
}

void RequestSender::buyItem(int, int, int) {
    NOT_BUILT();
}

void RequestSender::saleItem(int, int, int) {
    NOT_BUILT();
}

void RequestSender::combine(int, const std::vector<ItemPtr>&) {
    NOT_BUILT();
}

void RequestSender::tradeAction(int, int, int, int) {
    NOT_BUILT();
}

void RequestSender::consignAction(int, int, int, int, int) {
    NOT_BUILT();
}

void RequestSender::setLockInventory(int) {
    NOT_BUILT();
}

void RequestSender::pickItem(int) {
    NOT_BUILT();
}

void RequestSender::sendItemIndexList(const std::vector<ItemPtr>&) {
    NOT_BUILT();
}

// Has the same parameter list as petStatusAlt, so a call to the wrong one of the two compiles
// unnoticed.
void RequestSender::petStatus(int) {
    NOT_BUILT();
}

void RequestSender::petStatusAlt(int) {
    NOT_BUILT();
}

void RequestSender::requestPetInfo() {
    NOT_BUILT();
}

void RequestSender::requestPetInfoAlt() {
    NOT_BUILT();
}

void RequestSender::luckyWheel(int, int) {
    NOT_BUILT();
}
