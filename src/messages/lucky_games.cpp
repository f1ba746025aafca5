/*
 * Passes the messages of two games of chance on to their screens: the number spin to the world
 * screen, the wheel to its own. Both begin with a byte that selects the step, and a value not
 * handled here changes nothing.
 */
#include <string>
#include <vector>

#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "host/client_instance.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "screens/lucky_wheel_screen.h"
#include "screens/world/world_screen.h"

namespace {

void onLuckyNumber(ClientInstance& client, ByteReader& in) {
    const int kind = in.readByte();
    client.logger->debugLog("type quay= " + std::to_string(kind));
    if (kind == 0) {
        client.world->setSpinText(in.readUTF());
    } else if (kind == 1) {
        // Not used, but it stands before the digits and has to be read.
        in.readByte();
        const std::string digits = in.readUTF();
        client.world->startNumberSpin(digits, in.readUTF());
    }
}

void onLuckyWheel(ClientInstance& client, ByteReader& in) {
    constexpr int opens = 0, showsPrizes = 1;
    const int sub = in.readByte();
    if (sub != opens && sub != showsPrizes) return;
    const std::vector<int> icons = readList(in, in.readCount(), 2, [&](int) { return in.readShort(); });
    // Both steps begin with the icons, two bytes each; currency, price and the last short are read
    // only when the wheel opens.
    if (sub == showsPrizes) return client.luckyWheelScreen->setPrizes(icons);
    const int currency = in.readByte();
    const int price = in.readInt();
    client.luckyWheelScreen->startWheel(icons, currency, price, in.readShort());
}

constexpr MessageRow luckyGameTable[] = {
    {Cmd::luckyNumber, "LUCKY_NUMBER", onLuckyNumber, AnsweredBy::controller2},
    {Cmd::luckyWheel, "LUCKY_WHEEL", onLuckyWheel, AnsweredBy::controller2},
};

}  // namespace

const TopicRows luckyGameRows = luckyGameTable;
