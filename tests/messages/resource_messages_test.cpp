/*
 * Covers what the server sends as files and pictures: the resource download, music, frame lists
 * and named pictures. Most tests play the server by hand through the fixture, whose messages begin
 * with a step: 0 tells the version, 1 the number of parts, 2 brings a part, 3 ends the download,
 * and 4 and 5 belong to music. The client's answers are read back from the sent messages, and the
 * files from its folders. One test runs the whole download against a practice server over a real
 * connection instead.
 */
#include <gtest/gtest.h>

#include "base/music_folder.h"
#include "base/record_store.h"
#include "base/text_scrambler.h"
#include "gfx/picture_unpacker.h"
#include "gfx/small_image_source.h"
#include "gfx/stored_image_cache.h"
#include "messages/message_dispatcher.h"
#include "platform/pixels.h"
#include "practice/server/server.h"
#include "practice/server/world_data.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "screens/front/register_screen.h"
#include "screens/front/select_char_screen.h"
#include "screens/front/splash_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/resource_download.h"
#include "session/server_link.h"
#include "session/session_settings.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "tests/support/wait_until.h"
#include "ui/dialogs.h"
#include "world/data/icon_records.h"
#include "world/people/notice_controller.h"

namespace {

class ResourceMessages : public testing::Test {
protected:
    void receiveNumber(int sub, int value) {
        receive(client, Cmd::resource, [&](ByteWriter& out) { out.writeByte(sub), out.writeInt(value); });
    }
    // Sets the stage by hand, as if the user had already agreed to the download, and then
    // announces the number of parts.
    void begin(int parts) {
        client.download->stage = DownloadStage::running;
        receive(client, Cmd::resource, [&](ByteWriter& out) { out.writeByte(1), out.writeShort(parts); });
    }
    // Three bytes follow whatever length is claimed, so any length other than 3 makes a message
    // that contradicts itself.
    void receiveFile(int sub, const std::string& path, int length = 3) {
        receive(client, Cmd::resource, [&](ByteWriter& out) {
            out.writeByte(sub);
            out.writeUTF(path);
            out.writeInt(length);
            out.writeBytes({1, 2, 3});
        });
    }
    /// The steps of the download that the client has asked for.
    std::vector<int> steps() const {
        // Takes the first byte of every message sent since the test began, so the list grows from
        // one download to the next.
        std::vector<int> result;
        for (const MessagePtr& message : sent.messages) result.push_back(message->getData().at(0));
        return result;
    }
    static bool isFile(const std::string& folder, const std::string& name) {
        return std::filesystem::exists(folder + "/" + name);
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    SentRequests& sent = SentRequests::of(client);
    StartMenuScreen& menu = *client.startMenuScreen;
};

}  // namespace

TEST_F(ResourceMessages, ADownloadCountsOnlyWhenEveryPartIsStored) {
    // Stored parts carry the zoom in front of their name, here x2. The folders in the path are
    // dropped: "/a/b/Big2" becomes x2Big2.
    client.surface->zoom = 2;
    const auto download = [&](int lengthOfLast) {
        begin(3);
        receiveFile(2, "/img/Big0");
        receiveFile(2, "Big1");
        // Two of three parts are 66 percent, rounded down.
        EXPECT_EQ(client.download->downloadPercent(), 66);
        receiveFile(2, "/a/b/Big2", lengthOfLast);
        receiveNumber(3, 7);
    };
    // A negative length, one byte too many and the largest int. Each time the last part is not
    // stored, so the version that follows must not be kept either, or the client would take a
    // broken set for a complete one.
    for (const int wrongLength : {-1, 4, 0x7FFFFFFF}) {
        download(wrongLength);
        EXPECT_EQ(client.download->storedVersion(), -1);
        EXPECT_FALSE(menu.menuMode());
    }
    // Each beginning is answered with step 2. Step 3 is missing because it is sent only once every
    // part has been stored, as after the good download below.
    EXPECT_EQ(steps(), (std::vector{2, 2, 2}));

    download(3);
    EXPECT_EQ(steps(), (std::vector{2, 2, 2, 2, 3}));
    EXPECT_TRUE(menu.menuMode() && client.download->downloadDone());
    EXPECT_EQ(client.download->storedVersion(), 7);
    // Every file, the version included, has to be in both folders.
    for (const char* name : {"x2Big0", "x2Big1", "x2Big2", "ResVersion"}) {
        EXPECT_TRUE(isFile(client.records->dataFolder(), name)) << name;
        EXPECT_TRUE(isFile(client.records->secondFolder(), name)) << name;
    }
}

TEST_F(ResourceMessages, ACancelledDownloadLeavesNothingBehind) {
    begin(2);
    receiveFile(2, "Big0");
    const std::string part = "x" + std::to_string(client.surface->zoom) + "Big0";
    ASSERT_TRUE(isFile(client.records->dataFolder(), part));
    menu.perform(startMenuAction::cancelDownload, {});
    EXPECT_FALSE(isFile(client.records->dataFolder(), part));
    // A part and the closing version may still arrive after the user has cancelled. Neither may be
    // stored, or half a download would be left behind.
    receiveFile(2, "Big0");  // was on its way
    receiveNumber(3, 7);
    EXPECT_FALSE(isFile(client.records->dataFolder(), part));
    EXPECT_EQ(client.download->storedVersion(), -1);
    EXPECT_FALSE(client.download->resourceDownloadActive()) << "a later loss would ask for a restart";
}

TEST_F(ResourceMessages, ThePicturesAreReadyWhenTheirVersionIsTheServers) {
    // Stores a version, goes back to the splash screen with no download under way, and lets the
    // server say 5. The start menu must come up in any case; the result tells whether it shows its
    // menu or still offers the download. Only "5" is ready, as text that is no number counts as
    // another version.
    const auto isReadyWith = [&](const std::string& stored) {
        client.records->saveString("ResVersion", stored);
        client.download->stage = DownloadStage::none;
        client.dialogs->currentScreen = client.splashScreen.get();
        receiveNumber(0, 5);
        EXPECT_EQ(client.dialogs->currentScreen, &menu);
        return menu.menuMode();
    };
    EXPECT_TRUE(isReadyWith("5"));
    EXPECT_FALSE(isReadyWith("6"));
    EXPECT_FALSE(isReadyWith("five"));
    // The stage is not reset this time, so the offer from the call before is still open, and a
    // matching version must not close it.
    client.records->saveString("ResVersion", "5");
    receiveNumber(0, 5);
    EXPECT_FALSE(menu.menuMode()) << "the user has not answered yet";
}

TEST_F(ResourceMessages, ALateVersionAnswerLeavesThePlayerWhereHeIs) {
    client.records->saveString("ResVersion", "5");
    for (Screen* screen : std::initializer_list<Screen*>{client.world.get(), client.registerScreen.get(),
                                                         client.selectCharScreen.get()})
        for (const int version : {5, 6}) {
            client.dialogs->currentScreen = screen;
            receiveNumber(0, version);
            EXPECT_EQ(client.dialogs->currentScreen, screen);
        }
    // A menu that was opened again would lose this choice, so the focus shows whether the answer
    // left it alone.
    menu.focusIndex = 2;
    client.dialogs->currentScreen = &menu;
    receiveNumber(0, 5);
    EXPECT_EQ(menu.focusIndex, 2) << "the second server tells it while the menu is in use";

    receiveNumber(0, 6);
    menu.switchToMe();
    EXPECT_FALSE(menu.menuMode()) << "the download is offered as soon as he is back";

    begin(2);
    receiveFile(2, "Big0");
    // Even a differing version must not start the count anew while a download is running.
    receiveNumber(0, 6);
    EXPECT_EQ(client.download->partsReceived, 1);
}

TEST_F(ResourceMessages, OnlyMusicThatWasAskedForGetsIntoTheMusicFolder) {
    // Sent before music was requested, so it must not be stored although its name is fine.
    receiveFile(4, "unasked.mp3");
    client.app.musicFolder->requested = true;
    // Names that contain a folder are refused, not shortened as those of the download parts are,
    // and so is a file that is not an mp3. Only the last name passes.
    for (const char* name : {"../a.mp3", "b.txt", "/tmp/c.mp3", "d.mp3"}) receiveFile(4, name);
    // One byte is claimed but three follow, so this file is dropped as well.
    receiveFile(4, "short.mp3", 1);
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::directory_iterator(client.records->dataFolder() + "/music"))
        files.push_back(entry.path().filename());
    EXPECT_EQ(files, std::vector<std::string>{"d.mp3"});
    // A single notice, so the refused files are not reported as successes.
    ASSERT_EQ(client.noticeMain->box.queue.size(), 1u);
    EXPECT_EQ(client.noticeMain->box.queue[0]->text, "Download d.mp3 success!");
    receive(client, Cmd::resource, [](ByteWriter& out) { out.writeByte(5); });
    EXPECT_FALSE(client.app.musicFolder->requested);
}

TEST_F(ResourceMessages, AClientWithoutResourcesKeepsWhatThePlayerSet) {
    client.records->saveString("acc", "player");
    // Stands for what was downloaded earlier. It has to go, while the account name beside it
    // stays.
    client.records->saveRecord("VT_image", {0, 0});
    receive(client, Cmd::clientType, [](ByteWriter& out) { out.writeByte(4); });
    EXPECT_EQ(client.records->loadString("acc"), "player");
    EXPECT_FALSE(client.records->loadRecord("VT_image"));
    EXPECT_TRUE(client.dialogs->currentDialog) << "must start again";
}

TEST_F(ResourceMessages, FramesAreTheLongIdsBehindTheShortOnes) {
    const auto frames = [](int id, int number, std::vector<int> icons) {
        return [=](ByteWriter& out) {
            out.writeByte(id);
            out.writeByte(static_cast<int>(icons.size()));
            // The short ids are all 7, so a reader that took them in place of the long ones would
            // be noticed. 70000 shows why the long ones are needed: it does not fit a short.
            for (std::size_t i = 0; i < icons.size(); ++i) out.writeShort(7);
            out.writeShort(number);
            for (const int icon : icons) out.writeInt(icon);
        };
    };
    const auto& bags = client.idRecords->bagFrames;
    receive(client, Cmd::bagFrames, frames(200, 3, {40, 70000}));
    // A list without icons must leave no entry, so bag 200 remains the only one.
    receive(client, Cmd::bagFrames, frames(201, 3, {}));
    ASSERT_EQ(bags.size(), 1u);
    EXPECT_EQ(bags.at(200)->recordId, 3);
    EXPECT_EQ(bags.at(200)->recordIcon, (std::vector{40, 70000}));

    const auto icon = std::make_shared<IdRecord>();
    icon->recordId = 9;
    client.idRecords->clanIcons = {icon};
    receive(client, Cmd::recordFrames, frames(0, 9, {41}));
    // No record has the number 10, so this message finds nothing to fill and the icon keeps 41.
    receive(client, Cmd::recordFrames, frames(0, 10, {42}));
    EXPECT_EQ(icon->recordIcon, std::vector{41});
}

TEST(ResourceDownload, BringsThePicturesFromTheServer) {
    ScratchFolder served;
    std::filesystem::create_directories(served.path + "/res/x1/img");
    // The served folder holds just one picture, under the name that the client keeps as its first
    // atlas.
    std::filesystem::copy(RESOURCE_FOLDER "/res/x4/mainImage/btn0mid.png",
                          served.path + "/res/x1/img/Big0.png");
    practice::Server server({.resources = served.path});
    HeadlessApp host;
    ClientInstance& client = host.client();
    // The listener has to be set before connecting, so that no answer arrives without anyone to
    // handle it.
    client.mainSession->setListener(client.dispatcher.get());
    client.settings->serverHost = "127.0.0.1";
    client.settings->serverPort = server.port();
    client.serverLink->connectMainServer();
    client.requests->sendClientInfo(client.settings->clientInfo());
    client.download->stage = DownloadStage::running;
    client.requests->requestResource(ResourceStep::start);
    ASSERT_TRUE(waitUntil([&] {
        // Received messages are handed on by this call, so the wait has to make it each time
        // round, or the download would never move on.
        client.mainSession->drainReceived();
        return client.download->downloadDone();
    }));
    EXPECT_EQ(client.download->storedVersion(), practice::worldVersions.resources);
    // The unpacked pictures have to be handed over before the atlas can be looked at.
    client.unpacker->handOver();
    EXPECT_TRUE(client.smallImages->atlasImages[0]);
}

TEST_F(ResourceMessages, NamedPicturesAreKept) {
    Bytes png = platform::encodePng(platform::Pixels(8, 8));
    // Tells whether the picture can be shown and whether it was also stored. It uses png by
    // reference, so the last call sends the flipped bytes. A picture with 0 frames is neither
    // shown nor stored.
    const auto receivePicture = [&](const std::string& name, int frames) {
        receive(client, Cmd::namedImage, [&](ByteWriter& out) {
            out.writeUTF(name);
            out.writeByte(frames);
            out.writeInt(static_cast<int>(png.size()));
            out.writeBytes(png);
        });
        return std::pair(client.storedImages->storedImages.containsKey(name),
                         client.records->loadRecord("1ImgByName_" + name).has_value());
    };
    EXPECT_EQ(receivePicture("banner_1", 2), std::pair(true, true));
    EXPECT_EQ(receivePicture("banner_2", 0), std::pair(false, false));
    EXPECT_EQ(receivePicture("../banner", 1), std::pair(true, false)) << "shown, but not stored";
    TextScrambler::imageByteFlip(png);
    EXPECT_EQ(receivePicture("banner_3", 1), std::pair(true, true)) << "some servers flip them";
}
