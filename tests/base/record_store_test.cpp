/*
 * Tests the store that keeps named records as files: what it writes, which names it refuses, how
 * much room server data may take, and what a wipe leaves. Disk access belongs to the main thread;
 * other threads hand over a request and wait until serviceMainThread has carried it out, so a test
 * with a worker must keep calling that or expect a timeout. Two instances of the game can share
 * one data folder, the second with its own subfolder.
 */
#include "base/record_store.h"

#include <gtest/gtest.h>

#include <thread>

#include "platform/folder.h"
#include "tests/support/headless_client.h"

namespace {

// The first byte matters as well: loadInt reads a record's first byte, so a record of these bytes
// gives 1.
const Bytes someBytes = {1, 2, 3};

/// Runs the work on another thread while the main thread steps the store.
void onWorker(RecordStore& records, const std::function<void()>& work) {
    std::atomic<bool> done = false;
    // The work's store calls wait for the main thread, so joining at once would leave them
    // unanswered until they time out. The flag is set last, after which the loop can end.
    std::thread worker([&] {
        work();
        done = true;
    });
    while (!done) records.serviceMainThread();
    worker.join();
}

}  // namespace

TEST(RecordStore, KeepsBytesTextsAndSmallNumbers) {
    HeadlessApp host;
    RecordStore& records = *host.client().records;
    records.saveRecord("bytes", someBytes);
    EXPECT_EQ(records.loadRecord("bytes"), someBytes);
    records.saveString("text", "");
    // A text is stored behind a two-byte length, so an empty one is still two bytes and differs
    // from a missing record.
    EXPECT_EQ(records.loadRecord("text"), (Bytes{0, 0}));
    EXPECT_EQ(records.loadString("text"), "");
    const std::string separateMarks = "ma\u0323\u0302t kha\u0302\u0309u";
    records.saveString("text", separateMarks);
    EXPECT_EQ(records.loadString("text"), separateMarks) << "a password stays what it was";
    // A number takes a single signed byte, so 200 comes back as -56. That byte is also too short
    // for a text's length, so loadString finds nothing.
    records.saveInt("number", 200);
    EXPECT_EQ(records.loadInt("number"), -56);
    EXPECT_EQ(records.loadString("number"), std::nullopt);
    records.saveRecord("empty", {});
    EXPECT_EQ(records.loadInt("empty"), -1);
    records.deleteRecord("bytes");
    // Deleting a record that is already gone must do no harm.
    records.deleteRecord("bytes");
    EXPECT_EQ(records.loadRecord("bytes"), std::nullopt);
    EXPECT_EQ(RecordStore::bytesToHex(RecordStore::hexToBytes("0aFF")), "0AFF");
    EXPECT_THROW(RecordStore::hexToBytes("0AF"), std::invalid_argument);
}

TEST(RecordStore, RefusesNamesThatLeadElsewhere) {
    HeadlessApp host;
    RecordStore& records = *host.client().records;
    // A bad name makes saving throw, but loading finds nothing and deleting passes quietly, so
    // only writers have to expect the exception.
    for (const std::string name : {"", ".", "..", "a/b", "../a", "a\\b", "a\nb"}) {
        EXPECT_THROW(records.saveRecord(name, someBytes), std::invalid_argument) << name;
        EXPECT_EQ(records.loadRecord(name), std::nullopt);
        records.deleteRecord(name);
    }
    // Music is kept apart and has to pass a check of its ending too, besides the one for leading
    // out of the folder.
    EXPECT_THROW(records.saveMusicFile("song.sh", someBytes), std::invalid_argument);
    EXPECT_THROW(records.saveMusicFile("../song.mp3", someBytes), std::invalid_argument);
}

TEST(RecordStore, GivesItsFilesNamesThatEachDiskTakes) {
    HeadlessApp host;
    RecordStore& records = *host.client().records;
    // The colon becomes an underscore on disk, while callers go on using the name with the colon.
    // A file that still carries the colon is found and deleted under the same name.
    records.saveRecord("guest@sen.example:1", someBytes);
    EXPECT_TRUE(host.machine.data->exists("guest@sen.example_1"));
    host.machine.data->write("guest@mai.example:2", someBytes);
    EXPECT_EQ(records.loadRecord("guest@mai.example:2"), someBytes) << "as an older client has named it";
    records.deleteRecord("guest@mai.example:2");
    EXPECT_EQ(records.loadRecord("guest@mai.example:2"), std::nullopt);
}

TEST(RecordStore, ServersFillTheirShareOfTheDiskAndNoMore) {
    ScratchFolder folder;
    const Bytes kilobyte(1000);
    {
        // The block ends this client before a second one opens the same folder, so what follows is
        // read from disk by a fresh store.
        HeadlessApp host(folder.path);
        RecordStore& records = *host.start().records;
        // Room for exactly the three records of 1000 bytes below. A fourth, and a song as well,
        // would make 4000 and is refused; writing one of the three again at the same size is
        // allowed.
        records.mostKept = 3000;
        for (const char* name : {"2Small7", "VTmap", "x2button"}) records.saveRecord(name, kilobyte);
        EXPECT_THROW(records.saveRecord("2Small8", kilobyte), platform::FileError);
        records.saveRecord("VTmap", Bytes(1000, 7));  // takes no more room than the one before
        EXPECT_THROW(records.saveMusicFile("song.mp3", kilobyte), platform::FileError);
        // Goes through although the share is full, since the player's own records don't count
        // towards it.
        records.saveRecord("acc", kilobyte);
        EXPECT_EQ(records.loadRecord("acc"), kilobyte) << "the player's own";
        records.deleteServerData();
        for (const char* name : {"2Small7", "VTmap", "x2button"}) records.saveRecord(name, kilobyte);
    }
    HeadlessApp host(folder.path);
    RecordStore& records = *host.start().records;
    // Asked again after each step, because the thinning out may go on after thinOutServerData has
    // returned.
    const auto isThinnedOut = [&] { return !records.loadRecord("2Small7"); };
    records.thinOutServerData();
    EXPECT_FALSE(host.stepUntil(isThinnedOut, 20)) << "there is not too much yet";
    // The same 3000 bytes that were fine under the default limit now fill the share. Of the
    // server's records just 2Small7 goes.
    records.mostKept = 3000;
    records.thinOutServerData();
    EXPECT_TRUE(host.stepUntil(isThinnedOut)) << "which the server sends again";
    for (const char* name : {"VTmap", "x2button", "acc"}) EXPECT_TRUE(records.loadRecord(name)) << name;
}

TEST(RecordStore, TheMainThreadServesOthers) {
    HeadlessApp host;
    RecordStore& records = *host.client().records;
    onWorker(records, [&] {
        records.saveRecord("a", someBytes);
        EXPECT_EQ(records.loadRecord("a"), someBytes);
        records.saveRecord("second", someBytes);
        // 1 is the first byte of someBytes. The save of "second" before it fails because a folder
        // of that name belongs to the other instance.
        EXPECT_EQ(records.loadInt("a"), 1) << "a request that failed must not block the next";
        records.saveRecordSecond("a", someBytes);
    });
    EXPECT_FALSE(host.machine.data->exists("second/a"))
        << "written for the other instance by the main thread only";

    // A short wait, since nobody serves the store until the thread is joined: the save gives up
    // after 20 ms, and the load then fails at once because that request still holds the place.
    records.handOffPatience = std::chrono::milliseconds(20);
    host.log.clear();
    std::thread([&] {
        records.saveRecord("late", someBytes);
        EXPECT_EQ(records.loadRecord("a"), std::nullopt);
    }).join();
    ASSERT_EQ(host.log.size(), 2u);
    EXPECT_EQ(host.log[0], "TOO LONG TO SAVE RMS late");
    EXPECT_EQ(host.log[1], "Cannot load RMS a because current is loading late");
    // Giving up didn't withdraw the request. Once the main thread comes round, the late record is
    // written after all.
    records.serviceMainThread();
    EXPECT_EQ(records.loadRecord("late"), someBytes);
}

TEST(RecordStore, AWipeKeepsWhatItMust) {
    HeadlessApp host;
    RecordStore& records = *host.client().records;
    // Shares the app and so the data folder with the first client; its records lie under "second".
    ClientInstance second(host.app, InstanceRole::secondary);
    const platform::Folder& data = *host.machine.data;
    // Writes the same names for both instances, so the lists below show which folder a wipe has
    // reached.
    const auto fill = [&] {
        for (const char* name : {"acc", "clienttype", "VTlink2", "VT_dart", "ImageSource", "x2button",
                                 "2Small7", "ResVersion", "notice7"}) {
            records.saveRecord(name, someBytes);
            records.saveRecordSecond(name, someBytes);
        }
        records.saveMusicFile("song.MP3", someBytes);
    };
    // Lists folders along with files, which is why "music" and "second" turn up among the records
    // of the first instance.
    const auto names = [&](const char* folder) {
        std::string found;
        for (const platform::FolderEntry& entry : data.list(folder)) found += entry.name + " ";
        return found;
    };
    fill();
    // Takes x2button, 2Small7 and ResVersion, in both folders, since the first instance cleans for
    // the second too.
    records.deleteZoomPictures();
    EXPECT_EQ(names(""), "ImageSource VT_dart VTlink2 acc clienttype music notice7 second ");
    EXPECT_EQ(names("second"), "ImageSource VT_dart VTlink2 acc clienttype notice7 ");
    // Goes further and also takes ImageSource, VT_dart and clienttype. The account, VTlink2,
    // notice7 and the music stay.
    records.deleteServerData();
    EXPECT_EQ(names(""), "VTlink2 acc music notice7 second ");
    EXPECT_EQ(names("second"), "VTlink2 acc notice7 ");
    fill();
    // Called from the second instance the wipe stays in its own folder: the first still has its
    // VT_dart and the song.
    second.records->deleteServerData();
    EXPECT_EQ(names("second"), "VTlink2 acc notice7 ");
    EXPECT_EQ(records.loadRecord("VT_dart"), someBytes);
    EXPECT_EQ(names("music"), "song.MP3 ");
    second.records->saveIntFirst("levelScreenKN", 1);
    EXPECT_EQ(records.loadInt("levelScreenKN"), 1) << "the window is the first game's";
}
