/*
 * Plays the server's part in the update of the game data: versions are announced, the client asks
 * for what it lacks, and the answers are handed in one by one. The helper turns the sent messages
 * into a short list of requests, which the tests compare with what the client's records should
 * make necessary. Records outlive a client when both are given the same folder, which is how a
 * second start is tested. The last tests cover a slow download, an incomplete one, and the loss of
 * the second connection while it still owes answers.
 */
#include <gtest/gtest.h>

#include "automation/mod_action_listener.h"
#include "base/record_store.h"
#include "gfx/game_font.h"
#include "gfx/picture_unpacker.h"
#include "practice/server/world_data.h"
#include "practice/world/tables.h"
#include "requests/command_codes.h"
#include "session/login.h"
#include "session/logout.h"
#include "session/server_link.h"
#include "session/waiting.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "ui/mod_actions.h"
#include "world/data/game_data.h"
#include "world/data/item_templates.h"
#include "world/map/bg_image_layer.h"
#include "world/map/map_tiles.h"

namespace {

// These bytes lead a data message in both directions: the client asks with them and the templates
// come back under the same one. The ready one reports that the client has all it needs.
constexpr int mapSub = 6, skillSub = 7, itemSub = 8, readySub = 13;

/// A client that has just logged in, with the server's answers given by hand.
class LoggedIn {
public:
    // The versions are announced at once, so a test begins with the requests already sent. Clients
    // that are given the same folder share their saved records.
    explicit LoggedIn(const std::string& dataFolder = "") : host(dataFolder) {
        client.fonts->createFonts();
        announceVersions();
    }

    // After the leading 4 come the versions the client compares with its records. The closing 2
    // counts the longs that follow, 0 and 3000, which are found again as level thresholds.
    void announceVersions() {
        receive(client, Cmd::dataMessage, [](ByteWriter& out) {
            const auto& [data, map, skill, item, resources] = practice::worldVersions;
            for (const int value : {4, data, map, skill, item, 0, 2}) out.writeByte(value);
            for (const int power : {0, 3000}) out.writeLong(power);
        });
    }
    void receiveTemplates(int sub, const Bytes& templates) {
        receive(client, Cmd::dataMessage,
                [&](ByteWriter& out) { out.writeByte(sub), out.writeBytes(templates); });
    }
    // Items come in several parts and need one message for each. Request 0 stands for the data
    // files, which travel under a command of their own.
    void receiveAnswer(int request) {
        if (request == 0)
            receive(client, Cmd::resourceData,
                    [](ByteWriter& out) { out.writeBytes(practice::gameDataMessage()); });
        if (request == mapSub) receiveTemplates(mapSub, practice::mapTemplates());
        if (request == skillSub) receiveTemplates(skillSub, practice::skillTemplates());
        if (request == itemSub)
            for (const int part : practice::itemParts)
                receiveTemplates(itemSub, practice::itemTemplates(part));
    }
    // Items come first although they are asked for last, so the client must cope with answers in
    // another order than that of its requests.
    void receiveAll() {
        for (const int request : {itemSub, 0, mapSub, skillSub}) receiveAnswer(request);
    }

    /// What was asked for since the last call: the subs of the data messages, 0 for the data files.
    std::vector<int> requests() {
        std::vector<int> subs;
        for (const MessagePtr& message : sent.messages) {
            if (message->command == Cmd::resourceData) subs.push_back(0);
            // The first byte of the payload tells what a data message asks for.
            if (message->command == Cmd::dataMessage)
                subs.push_back(ByteReader(message->writer.toByteArray()).readByte());
        }
        // Emptied so that the next call reports only what was sent in between.
        sent.messages.clear();
        return subs;
    }
    bool isWaiting() const {
        const Login& login = *client.login;
        return login.pendingData || login.pendingItems || login.pendingMapTemplates || login.pendingSkills;
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    SentRequests& sent = SentRequests::of(client);
};

}  // namespace

TEST(DataUpdate, AGuestWhoHasNotLoggedInIsNotForgotten) {
    LoggedIn at;
    at.client.login->setGuest("khach1");
    // The constructor has announced the versions once already. This second announcement finds a
    // guest name set, and must leave it alone.
    at.announceVersions();
    EXPECT_EQ(at.client.login->guest(), "khach1");
}

TEST(DataUpdate, DownloadsOnceAndIsReadyWhenAllIsThere) {
    const ScratchFolder folder;
    {
        // This client is gone at the end of the block, but the folder is not, so the second one
        // starts from what was saved.
        LoggedIn first(folder.path);
        EXPECT_EQ(first.requests(), (std::vector{0, mapSub, skillSub, itemSub}));
        EXPECT_EQ(first.client.gameData->levelThresholds, (std::vector<std::int64_t>{0, 3000}));
        first.receiveAll();
        EXPECT_EQ(first.requests(), std::vector{readySub});
        EXPECT_FALSE(first.isWaiting());
        EXPECT_EQ(first.client.gameData->skillAnimations.size(), practice::skillCount());
    }
    LoggedIn second(folder.path);
    // Nothing but the ready message goes out, as all versions match the records. The checks below
    // make sure that the data was really loaded from them and not merely left unrequested.
    EXPECT_EQ(second.requests(), std::vector{readySub});
    EXPECT_FALSE(second.isWaiting());
    const GameData& data = *second.client.gameData;
    EXPECT_EQ(data.skillAnimations.size(), practice::skillCount());
    EXPECT_EQ(data.dartKinds.size(), std::ssize(practice::dartKinds()));
    EXPECT_TRUE(second.client.itemTemplates->get(0));
    EXPECT_FALSE(second.client.map->mapNames.empty());
}

TEST(DataUpdate, AsksAgainForWhatIsMissingOrDamaged) {
    struct Case {
        const char* record;
        int request;
        // Stands for a record that cannot be read. The item version has bytes of its own instead:
        // one more than the version the server announces, hence a mismatch.
        Bytes damaged = {1, 1, 9};
    };
    LoggedIn login;
    RecordStore& records = *login.client.records;
    // Announces the versions again and expects exactly one request. The answer given at the end
    // also restores the record, so the next case starts with a complete set. The first call merely
    // discards what was sent before.
    const auto expectRequest = [&](int request) {
        login.requests();
        login.announceVersions();
        EXPECT_EQ(login.requests(), std::vector{request});
        EXPECT_TRUE(login.isWaiting());
        login.receiveAnswer(request);
        EXPECT_FALSE(login.isWaiting());
    };
    login.receiveAll();
    for (const Case& one : {Case{"VT_part", 0},
                            {"VTmap", mapSub},
                            {"VTskill", skillSub},
                            {"VTitem1", itemSub},
                            {"VTitem100", itemSub},
                            {"VTitemVersion", itemSub, {practice::worldVersions.item + 1}}}) {
        SCOPED_TRACE(one.record);
        records.deleteRecord(one.record);
        expectRequest(one.request);
        records.saveRecord(one.record, one.damaged);
        expectRequest(one.request);
    }
}

TEST(DataUpdate, MayTakeAsLongAsItKeepsComing) {
    LoggedIn login;
    // Passes whole seconds, and with isComing each of them brings a piece of data. 90 such seconds
    // do not end the login. Then 20 silent seconds are still borne, but 40 in a row are not: the
    // limit counts from the last piece, not from the start.
    const auto isLeftAfter = [&](int seconds, bool isComing) {
        for (; seconds > 0; --seconds) {
            login.host.pass(1000);
            if (isComing) login.client.serverLink->lastPieceTime = login.client.awakeMs();
            login.client.waiting->update();
        }
        return login.client.logout->resetPending;
    };
    login.client.waiting->startWatchdog();
    EXPECT_FALSE(isLeftAfter(90, true));
    EXPECT_FALSE(isLeftAfter(20, false));
    EXPECT_TRUE(isLeftAfter(20, false));
}

TEST(DataUpdate, KeepsNoVersionOfItemsThatCameInPart) {
    LoggedIn login;
    // One part in between is left out. Were the version saved all the same, the next login would
    // find it matching and not ask for the items it lacks.
    for (const int part : {0, 2}) login.receiveTemplates(itemSub, practice::itemTemplates(part));
    EXPECT_EQ(login.client.records->loadInt("VTitemVersion"), -1);
}

TEST(DataUpdate, AsksTheFirstServerForWhatTheSecondOneOwes) {
    HeadlessApp host;
    ClientInstance& client = host.start();
    SentRequests& first = SentRequests::of(client);
    SentRequests& second = SentRequests::of(client, ConnectionKind::second);
    const auto object = std::make_shared<BgImageLayer>(client);
    object->pictureId = 950;
    // Two debts are made, a background picture and the music resource. The picture is asked for
    // when the unpacker hands over, so that call has to come before the count, here and again
    // after the loss.
    client.bgImages->providePicture(object);
    client.unpacker->handOver();
    client.modActions->perform(modAction::switchMusic);
    const auto isAskedForAll = [](const SentRequests& server) {
        return server.count(Cmd::bgItemImage) == 1 && server.count(Cmd::resource) == 1;
    };
    EXPECT_TRUE(isAskedForAll(second));
    // Both flags together make up a dropped line. The update of the link notices it and passes the
    // open requests on to the first connection, where exactly one of each must then turn up.
    second.connected = false;
    second.disconnectedFlag = true;
    client.serverLink->update();
    client.unpacker->handOver();
    EXPECT_TRUE(isAskedForAll(first));
}
