/*
 * Writes the requests for items, shop, trade, consignment, disciples and the wheel, all on the
 * main connection. Most begin with an action or kind byte that decides which fields follow, so
 * arguments that don't belong to the action are left out. Requests that use, move, buy, sell or
 * combine items are marked once(), which keeps a repeated click from asking twice while the first
 * is waiting.
 */
#include "base/logger.h"
#include "host/client_instance.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"

void RequestSender::useItem(int kind, int where, int index, int templateId) {
    constexpr int byTemplate = 255;
    client.logger->logInfo("USE ITEM! " + std::to_string(kind));
    Request request = send(Cmd::useItemQuestion);
    request.once().putByte(kind).putByte(where).putByte(index);
    // Compared as an unsigned byte, so -1 and 255 both mean "by template" and add the template id.
    // With index 3 the message ends after the index.
    if (toUnsignedByte(index) == byTemplate) request.putShort(templateId);
}

void RequestSender::moveItem(int kind, int index) {
    send(Cmd::moveItem).once().putByte(kind).putByte(index);
}

void RequestSender::buyItem(int kind, int itemId, int quantity) {
    Request request = send(Cmd::moneyUpdate);
    request.once().putByte(kind).putShort(itemId);
    // A single item is bought without a quantity: 1 adds nothing, 5 adds the short 5.
    if (quantity > 1) request.putShort(quantity);
}

// Has the same command and layout as buyItem with a quantity of 1, the place standing where the
// item id would be, so the kind has to tell them apart.
void RequestSender::takePresent(int kind, int place) {
    send(Cmd::moneyUpdate).once().putByte(kind).putShort(place);
}

void RequestSender::saleItem(int action, int kind, int value) {
    send(Cmd::sellConfirm).once().putByte(action).putByte(kind).putShort(value);
}

void RequestSender::combine(int action, const std::vector<int>& itemIndexes) {
    client.logger->debugLog("combine");
    Request request = send(Cmd::combine);
    request.once().putByte(action);
    // Returning still sends the request, with the action alone; the item list belongs to action 1.
    if (action != 1) return;
    request.putByte(static_cast<int>(itemIndexes.size()));
    for (const int index : itemIndexes) {
        client.logger->debugLog("gui id " + std::to_string(index));
        request.putByte(index);
    }
}

// Only the fields of the step are written. Offering money passes moneySlot as index: 2, 255, then
// the amount as an int. Cancel, lock and confirm consist of the action alone, and the defaults of
// -1 are never sent for them.
void RequestSender::tradeAction(int action, int charId, int index, int amount) {
    Request request = send(Cmd::trade);
    request.putByte(action);
    if (action == tradeStep::invite || action == tradeStep::accept) request.putInt(charId);
    if (action == tradeStep::offer) request.putByte(index).putInt(amount);
    if (action == tradeStep::takeBack) request.putByte(index);
}

void RequestSender::consignAction(int action, int id, int kind, int value, int count) {
    client.logger->debugLog("ki gui action= " + std::to_string(action));
    Request request = send(Cmd::consign);
    request.once().putByte(action);
    // The arguments change their meaning with the action: 0 sends all four, 3 leaves out the
    // count, 1, 2 and 5 need just the id, and 4 takes the kind as a tab and the value as a page.
    // Other actions travel without fields.
    switch (action) {
        case 0: request.putShort(id).putByte(kind).putInt(value).putInt(count); break;
        case 1:
        case 2:
        case 5: request.putShort(id); break;
        case 3: request.putShort(id).putByte(kind).putInt(value); break;
        case 4:
            client.logger->debugLog("currTab= " + std::to_string(kind) + " page= " + std::to_string(value));
            request.putByte(kind).putByte(value);
            break;
        default: break;
    }
}

void RequestSender::setLockInventory(int code) {
    client.logger->debugLog("------------setLockInventory:     ");
    send(Cmd::setLockInventory).putInt(code);
}

void RequestSender::pickItem(int mapItemId) {
    send(Cmd::groundItemPickedByMe).putShort(mapItemId);
}

void RequestSender::sendItemIndexList(const std::vector<int>& itemIndexes) {
    Request request = send(Cmd::itemIndexList);
    for (const int index : itemIndexes) request.putByte(index);
}

void RequestSender::petStatus(int status) {
    send(Cmd::petStatus).putByte(status);
}

// The leading 1 marks a change of status; requestPetInfoAlt sends 0 under the same command to ask
// for information.
void RequestSender::petStatusAlt(int status) {
    send(Cmd::secondDiscipleInfo).putByte(1).putByte(status);
}

void RequestSender::requestPetInfo() {
    send(Cmd::discipleInfo);
}

void RequestSender::requestPetInfoAlt() {
    send(Cmd::secondDiscipleInfo).putByte(0);
}

// Awaited but not once(), so an equal spin may be asked for while another is waiting.
void RequestSender::luckyWheel(int action, int value) {
    send(Cmd::luckyWheel).awaited().putByte(action).putByte(value);
}
