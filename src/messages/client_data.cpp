/*
 * Brings the stored game data level with the versions the server announces, and handles some
 * smaller messages about records, dialogs and hints. A version answer compares four data sets with
 * what is loaded or stored; a set that is behind is marked as pending and requested. Each reply is
 * read and stored, and the last record of a set makes that set current. As soon as no set is
 * behind, the data files are loaded and the server is asked for the map template data. Between
 * messages the progress is kept in GameData::versions, GameData::announced and the pending flags
 * of Login.
 */
#include <algorithm>
#include <array>
#include <iterator>
#include <optional>
#include <span>
#include <string>
#include <utility>

#include "base/byte_reader.h"
#include "base/crypto.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "base/system_util.h"
#include "gfx/draw_surface.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/map_entry.h"
#include "messages/message_topics.h"
#include "messages/template_readers.h"
#include "net/server_connection.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "screens/card_top_up_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/login.h"
#include "session/logout.h"
#include "session/map_change.h"
#include "session/waiting.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "world/data/game_data.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

namespace {

using TemplateReader = void (*)(ClientInstance& client, ByteReader& in);

// Kept in DataVersions for a set that is behind, so that no announced byte, not even 0, compares
// equal to it.
constexpr int outOfDate = 256;  // no version that a byte can tell
// The blocks of a download are read, saved and hashed in this order. Changing it would put blocks
// under the wrong names and make the stored check fail.
constexpr const char* dataRecords[] = {"VT_dart", "VT_arrow", "VT_effect", "VT_image", "VT_part", "VT_skill"};
constexpr const char* dataCheckRecord = "VTdataCheck";
constexpr const char* mapRecords[] = {"VTmap"};
constexpr const char* skillRecords[] = {"VTskill"};
// The last name has a special role: updateTemplates takes the arrival of VTitem2 as the end of the
// set, so VTitem100 has to stay in front of it.
constexpr const char* itemRecords[] = {"VTitem0", "VTitem1", "VTitem100", "VTitem2"};

/// What has a version of its own.
struct DataSet {
    // Pointers to members let bringUpToDate and updateTemplates serve every set with the same
    // code.
    int DataVersions::*version;
    // Holds the version as an int, and is written only after the records of the set are in place.
    const char* versionRecord;
    std::span<const char* const> records;  ///< in the order in which they come
    TemplateReader read;  ///< none for the data files, which are loaded when all else is there
    // True from the request until the set has fully arrived.
    bool Login::*pending;
    void (RequestSender::*request)();
};

constexpr DataSet dataFiles = {&DataVersions::data, "VTdataVersion",
                               dataRecords,         nullptr,
                               &Login::pendingData, &RequestSender::requestResourceData};

constexpr DataSet mapTemplates = {&DataVersions::map,
                                  "VTmapVersion",
                                  mapRecords,
                                  readMapTemplates,
                                  &Login::pendingMapTemplates,
                                  &RequestSender::requestMapData};

constexpr DataSet skillTemplates = {&DataVersions::skill,  "VTskillVersion",
                                    skillRecords,          readSkillTemplates,
                                    &Login::pendingSkills, &RequestSender::requestSkillData};

constexpr DataSet itemTemplates = {&DataVersions::item,  "VTitemVersion",
                                   itemRecords,          readItemTemplates,
                                   &Login::pendingItems, &RequestSender::requestItemData};

// bringUpToDate goes through the sets in this order, so requests for the data files leave first.
constexpr const DataSet* dataSets[] = {&dataFiles, &mapTemplates, &skillTemplates, &itemTemplates};

/// Stored templates, behind their version byte. None when they are missing or of another version.
std::optional<ByteReader> openRecord(ClientInstance& client, const char* name, int version) {
    std::optional<Bytes> record = client.records->loadRecord(name);
    // An empty record has no version byte to read, so it counts as missing.
    if (!record || record->empty()) return {};
    ByteReader in(std::move(*record));
    // The wanted version was also read with readByte, so both sides have the same sign treatment
    // and can be compared directly.
    if (in.readByte() != version) return {};
    return in;
}

// Reads the records back instead of relying on the saves, whose failures updateTemplates only
// logs. If VTitem1 could not be written but VTitem2 could, this is false and VTitemVersion is not
// renewed.
bool isStored(ClientInstance& client, const DataSet& set, int version) {
    return std::ranges::all_of(
        set.records, [&](const char* name) { return openRecord(client, name, version).has_value(); });
}

// One digest over all blocks joined in the given order; saving and checking must both pass them in
// the order of dataRecords.
Bytes dataCheck(std::span<const Bytes> blocks) {
    Bytes all;
    for (const Bytes& block : blocks) all.insert(all.end(), block.begin(), block.end());
    return hmacSha256({}, all);
}

/// Damaged data files would leave people and skills unseen, and nothing else would tell. An older client has
/// kept no check.
bool areDataFilesWhole(ClientInstance& client) {
    std::array<Bytes, std::size(dataRecords)> blocks;
    // A missing record becomes an empty block, so one test below covers both cases.
    for (std::size_t i = 0; i < blocks.size(); ++i)
        blocks[i] = client.records->loadRecord(dataRecords[i]).value_or(Bytes());
    const std::optional<Bytes> check = client.records->loadRecord(dataCheckRecord);
    return std::ranges::none_of(blocks, &Bytes::empty) && (!check || check == dataCheck(blocks));
}

// Does more than check: for templates, a true result means they have also been read into the game
// data. With version 7 wanted, VTitem0 at 7 and VTitem1 at 6, VTitem0 is read, VTitem1 stops the
// loop and the whole set is requested again.
bool loadStored(ClientInstance& client, const DataSet& set, int version) {
    if (client.records->loadInt(set.versionRecord) != version) return false;
    if (!set.read) return areDataFilesWhole(client);
    return std::ranges::all_of(set.records, [&](const char* name) {
        auto in = openRecord(client, name, version);
        // A failure while reading makes guard return false, so a damaged record leads to a
        // download instead of ending the exchange.
        return in && client.guard("stored templates are damaged: ", [&] { set.read(client, *in); });
    });
}

void bringUpToDate(ClientInstance& client, const DataSet& set) {
    GameData& data = *client.gameData;
    int& version = data.versions.*set.version;
    const int wanted = data.announced.*set.version;
    // After the world has been shown, a matching version means the set is still in memory and the
    // disk need not be read.
    const bool isLoaded = client.world->worldShownOnce && version == wanted;
    const bool isCurrent = isLoaded || loadStored(client, set, wanted);
    // The version and the flag are set before the request goes out, so the set counts as behind
    // until its reply has been handled.
    version = isCurrent ? wanted : outOfDate;
    (*client.login).*set.pending = !isCurrent;
    if (isCurrent) return;
    // From here on memory no longer counts as loaded. If the maps are behind, the skills and items
    // that follow in the loop are taken from their records again, even when their versions match.
    client.world->worldShownOnce = false;
    ((*client.requests).*set.request)();
}

/// Loads the darts, strips, arrows and skill poses from their records.
void loadDataFiles(ClientInstance& client) {
    client.gameData->readDartData();
    client.gameData->readEffectData();
    client.gameData->readArrowData();
    client.gameData->readSkillData();
}

/// When nothing is out of date any more: loads the data files and tells the server that the client is ready.
void checkDataReady(ClientInstance& client) {
    // Runs after each finished set, so the replies may come in any order: whichever completes the
    // last set gets past this line.
    if (!client.gameData->isUpToDate()) return;
    loadDataFiles(client);
    client.requests->requestMapTemplateData();
}

/// Takes over the templates of a message, which becomes their record. A disk that refuses it costs the next
/// start a download, not this session.
void updateTemplates(ClientInstance& client, ByteReader& in, const DataSet& set, const std::string& name) {
    // The version byte stays in the record, because openRecord expects it in front.
    const Bytes record = in.readBytes(in.available());
    ByteReader templates(record);
    const int version = templates.readByte();
    client.waiting->startWatchdog();  // the server is at work
    // Reading comes before saving: if it throws, the message does not become a record.
    set.read(client, templates);
    client.guard("ERR save: ", [&] { client.records->saveRecord(name, record); });
    // Items come in several messages. VTitem0, VTitem1 and VTitem100 end here, and only VTitem2
    // goes on to complete the set.
    if (name != set.records.back()) return;
    if (isStored(client, set, version)) client.records->saveInt(set.versionRecord, version);
    // Set even when saving failed, because the templates are in memory and can serve this session.
    client.gameData->versions.*set.version = version;
    (*client.login).*set.pending = false;
    checkDataReady(client);
}

/// A name of its own, so that what the server stores never meets the client's records, nor those of another
/// server. It goes with the server's other data.
std::string serverRecord(const ClientInstance& client, int number) {
    // Number 5 gives "VTrecord5@" followed by the sender of the main session.
    return "VTrecord" + std::to_string(number) + "@" + client.mainSession->sender();
}

/// Begins the exchange that makes the stored data equal to the server's: what is up to date is loaded, the
/// rest is asked for.
void onVersionAnswer(ClientInstance& client, ByteReader& in) {
    GameData& data = *client.gameData;
    // A braced list is evaluated from left to right, so the bytes reach the members in their
    // declared order.
    const DataVersions announced = {in.readByte(), in.readByte(), in.readByte(), in.readByte()};
    in.readByte();  // means nothing
    data.levelThresholds = readList(in, in.readCount(), 8, [&](int) { return in.readLong(); });
    // Taken over after the last read, so a message that breaks off with an exception leaves the
    // earlier announcement in force.
    data.announced = announced;

    client.guard("ERR save login: ", [&] { client.login->rememberTypedLogin(); });
    client.waiting->startWatchdog();
    client.players->autoFight.on = client.players->autoFight.allowed = false;
    client.login->dataUpdateRequested = true;
    for (const DataSet* set : dataSets) bringUpToDate(client, *set);
    // Something was requested; the replies carry on through checkDataReady.
    if (!data.isUpToDate()) return;
    // If the world was shown before and no set was behind, the data files are still loaded.
    if (!client.world->worldShownOnce) loadDataFiles(client);
    client.requests->requestMapTemplateData();
}

void onMapTemplates(ClientInstance& client, ByteReader& in) {
    updateTemplates(client, in, mapTemplates, mapRecords[0]);
}

void onSkillTemplates(ClientInstance& client, ByteReader& in) {
    updateTemplates(client, in, skillTemplates, skillRecords[0]);
}

void onItemTemplates(ClientInstance& client, ByteReader& in) {
    client.logger->debugLog("GET UPDATE_ITEM " + std::to_string(in.available()) + " bytes");
    // Looks ahead for the record number, then goes back, so that updateTemplates gets the message
    // from its version byte on. Bytes 7 and 100 give "VTitem100" at version 7; the number stays in
    // the record.
    in.mark();
    in.readByte();  // the version
    const std::string name = "VTitem" + std::to_string(in.readByte());
    in.reset();
    // A number without a record name in the list is ignored.
    if (std::ranges::count(itemRecords, name)) updateTemplates(client, in, itemTemplates, name);
}

void onOpenCardTopUp(ClientInstance& client, ByteReader&) {
    client.cardTopUpScreen->switchToMe();
}

void onTaskDropped(ClientInstance& client, ByteReader&) {
    client.players->clearTask();
}

void onRenamePrompt(ClientInstance& client, ByteReader& in) {
    const int charId = in.readInt();
    client.mapChange->stopWaiting();
    client.players->mapLoading = false;
    client.dialogs->closeDialog();
    // The command carries the character's id, so the answer can be matched to the character it
    // names.
    const auto answer = client.dialogs->makeCommand(textKey::ok, canvasAction::promptAnswer, charId);
    client.infoDialog->open(client.texts->text(textKey::characterNeedsName), answer, InputMode::text);
}

void onAggressivePoints(ClientInstance& client, ByteReader& in) {
    const int points = in.readByte();
    client.players->getMyCharacter()->deathKind = points;
    client.noticeMain->addChatHint(client.texts->text(textKey::pointsOfHostility) + std::to_string(points));
}

void onDataNotice(ClientInstance& client, ByteReader& in) {
    const std::string text = in.readUTF();
    client.dialogs->closeDialog();
    client.world->resetCommands();
    client.noticeMain->addChatHint(text);
}

// The key is the first byte of the message, read by handleDataMessage.
constexpr MessageRow dataMessages[] = {
    {4, "VERSION_ANSWER", onVersionAnswer},        {6, "MAP_TEMPLATES", onMapTemplates},
    {7, "SKILL_TEMPLATES", onSkillTemplates},      {8, "ITEM_TEMPLATES", onItemTemplates},
    {10, "MAP_TILE_DATA", onMapTileData},          {16, "OPEN_CARD_TOP_UP", onOpenCardTopUp},
    {17, "TASK_DROPPED", onTaskDropped},           {18, "RENAME_PROMPT", onRenamePrompt},
    {20, "AGGRESSIVE_POINTS", onAggressivePoints}, {35, "DATA_NOTICE", onDataNotice},
};

void handleDataMessage(ClientInstance& client, ByteReader& in) {
    runRow(dataMessages, in.readByte(), client, in);
}

/// The packed game data files; stored block by block. False when the disk refuses them.
bool readDataBlocks(ClientInstance& client, ByteReader& in) {
    const int version = in.readByte();
    std::array<Bytes, std::size(dataRecords)> blocks;
    // Each block has its length in front as an int. All blocks are read before the first one is
    // saved, so an exception here leaves the records as they were.
    for (Bytes& block : blocks) block = in.readBytes(in.readInt());
    const bool isStored = client.guard("ERR save: ", [&] {
        for (std::size_t i = 0; i < blocks.size(); ++i) client.records->saveRecord(dataRecords[i], blocks[i]);
        // The check is saved last. If a block fails to save, an earlier check stays and does not
        // match the changed blocks, which areDataFilesWhole then notices.
        client.records->saveRecord(dataCheckRecord, dataCheck(blocks));
    });
    if (!isStored) return false;
    client.records->deleteRecord("VTdata");
    client.gameData->versions.data = version;
    client.gameData->reloadPartData();
    // Images cached from the previous data must not outlive it.
    client.smallImages->clearCache();
    return true;
}

/// A client without downloaded resources drops what an older one may have left, and must start again.
void onClientType(ClientInstance& client, ByteReader& in) {
    const int type = in.readByte();
    client.system->clientType = type;
    const bool isFresh = !client.records->loadString("ResVersion");
    // Comes before the two saves below, so that it cannot remove what they write.
    if (isFresh) client.records->deleteServerData();
    client.records->saveInt(recordName::clientType, type);
    client.records->saveInt(recordName::zoom, client.surface->zoom);
    if (isFresh) client.dialogs->askToRestart(textKey::restartForNewData);
}

void onResourceData(ClientInstance& client, ByteReader& in) {
    client.waiting->startWatchdog();    // the server is at work
    if (!readDataBlocks(client, in)) {  // the game reads them from there
        client.logout->resetToLoginScreen(*client.startMenuScreen);
        return tellOfFullDisk(client);
    }
    // Reached only when the blocks are stored; after a failed save the version record stays
    // unchanged and the set stays pending.
    client.records->saveInt("VTdataVersion", client.gameData->versions.data);
    client.login->pendingData = false;
    checkDataReady(client);
}

void onStoredRecord(ClientInstance& client, ByteReader& in) {
    const int action = in.readByte();
    if (action == 0) {
        // Read in a statement of its own, because C++ does not fix the order in which arguments
        // are evaluated: inside the call the length could be read first.
        const int number = in.readInt();
        client.records->saveRecord(serverRecord(client, number), in.readBytes(in.readShort()));
    } else if (action == 1) {
        const int number = in.readInt();
        const auto stored = client.records->loadRecord(serverRecord(client, number));
        // A record that is not there is answered with -1 and no data. The pointer leads into the
        // local copy, so it is valid only during this call.
        client.requests->sendStoredRecord(1, stored ? number : -1, stored ? &*stored : nullptr);
    }
}

constexpr MessageRow clientDataTable[] = {
    {Cmd::dataMessage, "DATA_MESSAGE", handleDataMessage},
    {Cmd::clientType, "CLIENT_TYPE", onClientType},
    {Cmd::resourceData, "RESOURCE_DATA", onResourceData},
    {Cmd::storedRecord, "STORED_RECORD", onStoredRecord, AnsweredBy::controller2},
};

}  // namespace

const TopicRows clientDataRows = clientDataTable;
