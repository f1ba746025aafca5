/*
 * Takes in what the server sends around login and keeps the result on the client instance. The
 * character list goes straight to the selection screen, while a control message goes by its first
 * byte to a row of beforeLoginMessages. Handlers read their fields in wire order from one shared
 * reader, so moving a read changes what the later fields mean. What has to outlast the run, such
 * as the list lock, is written to the client's records.
 */
#include "messages/dispatch_login.h"

#include <utility>

#include "automation/mod_settings.h"
#include "base/logger.h"
#include "base/mod_config.h"
#include "base/read_list.h"
#include "base/record_store.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/message_table.h"
#include "net/server_connection.h"
#include "requests/auth_tag.h"
#include "requests/command_codes.h"
#include "requests/request.h"
#include "screens/front/register_screen.h"
#include "screens/front/select_char_screen.h"
#include "session/server_list.h"

namespace {

// An entry without its last field takes 4 bytes of id, 2 of name length, 6 for the three shorts
// and 8 of power: the 20 that handleCharacterList names as the shortest entry.
CharacterEntry readCharacter(ByteReader& in) {
    CharacterEntry entry;
    entry.id = in.readInt();
    entry.name = in.readUTF();
    entry.headId = in.readShort();
    entry.bodyId = in.readShort();
    entry.legId = in.readShort();
    entry.power = in.readLong();
    entry.race = in.available() > 0 ? readRace(in) : 0;  // older servers leave the last one out
    return entry;
}

/// Made when the player first wants to register: the answers before that are nobody's.
bool isRegistering(const ClientInstance& client) {
    return client.registerScreen->inputs[RegisterScreen::account] != nullptr;
}

}  // namespace

void handleCharacterList(ClientInstance& client, ByteReader& in) {
    constexpr int shortestEntry = 20;
    std::vector<CharacterEntry> list =
        readList(in, in.readByte(), shortestEntry, [&](int) { return readCharacter(in); });
    const int count = static_cast<int>(list.size());
    client.logger->debugLog("[LEN] sl nguoi choi " + std::to_string(count));
    // The size was taken before this move, which hands the entries over. The list is stored first
    // because buildRows gets only a count.
    client.selectCharScreen->characterList = std::move(list);
    client.selectCharScreen->switchToMe();
    client.selectCharScreen->buildRows(count);
}

void handleClientControlMessage(ClientInstance& client, ByteReader& in) {
    // Read unsigned, so codes from 128 to 255 don't turn negative before the lookup.
    runRow(beforeLoginMessages, in.readUnsignedByte(), client, in);
}

/// A list that comes with a lock is the last one that this client takes from that server.
void onServerList(ClientInstance& client, ByteReader& in) {
    constexpr int locked = 1;
    const std::string list = in.readUTF();
    const std::string server = client.mainSession->address();
    // A lock counts only for the address it was saved with; one saved for another server doesn't
    // stop this list.
    const bool isOwnLock = client.records->loadString("AdminLinkServer").value_or("") == server;
    if (isOwnLock && client.records->loadInt("AdminLink") == locked) return;
    client.serverList->parseServerList(list);
    // The lock is the second of two optional trailing bytes. Without both of them the list is
    // still used and the stored lock stays as it was.
    if (in.available() < 2) return;
    in.readByte();
    client.records->saveInt("AdminLink", in.readByte());
    client.records->saveString("AdminLinkServer", server);
}

void onAuthChallenge(ClientInstance& client, ByteReader& in) {
    constexpr int longestChallenge = 128;
    constexpr int answer = 4;
    const int length = in.readUnsignedByte();
    // An empty or overlong challenge gets no answer at all, and neither does one for which
    // makeAuthTag gives nothing. The reply is built after both checks, so no half-filled one
    // exists.
    if (length == 0 || length > longestChallenge) return;
    const Bytes tag = makeAuthTag(client, in.readBytes(length));
    if (tag.empty()) return;
    Request reply(*client.mainSession, Cmd::beforeLogin);
    // A tag of 32 bytes goes out as 4, 32 and then the 32 bytes.
    reply.putByte(answer).putByte(static_cast<int>(tag.size()));
    for (const int byte : tag) reply.putByte(byte);
}

void onImageFlip(ClientInstance& client, ByteReader& in) {
    // The setting hangs on the app and not on this instance, so only the primary one may change
    // it.
    if (!client.isPrimary()) return;
    client.app.modConfig->imageFlip = in.readBoolean();
    client.modSettings->saveSettings();
    client.records->saveString("imageFlipServer", client.mainSession->address());
}

void onRegisterCaptcha(ClientInstance& client, ByteReader& in) {
    if (isRegistering(client)) client.registerScreen->onCaptchaImage(in);
}

void onRegisterAnswer(ClientInstance& client, ByteReader& in) {
    if (isRegistering(client)) client.registerScreen->onRegisterResult(in);
}
