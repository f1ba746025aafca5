/*
 * Puts Folder, which keeps records by name below one path, through writing, reading, listing and
 * removing on a real disk. Given a Worker, a Folder leaves the writing to that thread and answers
 * from what still waits; a second Folder on the same path without a Worker shows what has reached
 * the disk. Tests hold the worker up with a job that waits on a promise, queue writes behind it,
 * then let it go. The last test checks that names and symbolic links do not lead outside.
 */
#include "platform/folder.h"

#include <gtest/gtest.h>

#include <unistd.h>

#include <atomic>
#include <fstream>
#include <future>
#include <thread>

#include "platform/system_log.h"
#include "platform/threads.h"
#include "temporary_folder.h"

using namespace platform;
namespace fs = std::filesystem;

namespace {

Bytes bytesOf(std::string_view text) {
    return {text.begin(), text.end()};
}

}  // namespace

TEST(Folder, KeepsRecordsAndNeverShowsAHalfWrittenOne) {
    const TemporaryFolder place;
    const Folder folder(place.path + "/new/data", Links::refused);
    folder.makeFolder("second");
    folder.write("/second/acc", bytesOf("one"));
    EXPECT_EQ(folder.read("second/acc"), bytesOf("one"));
    folder.append("second/acc", bytesOf(" two"));
    EXPECT_EQ(folder.read("second//acc"), bytesOf("one two"));
    // Reading what is missing, or is a folder, gives an empty result, while writing into a missing
    // folder throws.
    EXPECT_EQ(folder.read("missing"), std::nullopt);
    EXPECT_EQ(folder.read("second"), std::nullopt);
    EXPECT_THROW(folder.write("missing/acc", {}), FileError);

    // Length and letter both differ, so a cut or mixed record equals neither version, and neither
    // does an empty result.
    const Bytes versions[] = {Bytes(200'000, 'a'), Bytes(100'000, 'b')};
    folder.write("big", versions[0]);
    std::atomic<bool> done = false;
    std::thread writer([&] {
        for (int i = 0; i < 200; ++i) folder.write("big", versions[i % 2], Flush::later);
        done = true;
    });
    while (!done) {
        const auto seen = folder.read("big");
        ASSERT_TRUE(seen == versions[0] || seen == versions[1]);
    }
    writer.join();

    const auto isOwners = [&](const char* name, unsigned mode) {
        return fs::status(folder.pathOf(name)).permissions() == static_cast<fs::perms>(mode);
    };
    EXPECT_TRUE(isOwners("big", 0600) && isOwners("second", 0700)) << "logins are kept here";

    // A killed program leaves a begun file behind; one that another program writes right now stays.
    const std::string ours = ".writing-" + std::to_string(::getpid());
    // The name ends in the writer's process id; Linux hands out none as high as 999999999.
    for (const std::string& name : {std::string("second/.writing-999999999"), ours}) folder.append(name, {});
    folder.removeUnfinished();
    EXPECT_FALSE(folder.exists("second/.writing-999999999"));
    EXPECT_TRUE(folder.exists(ours));
    folder.remove(ours);

    const auto entries = folder.list();
    ASSERT_EQ(entries.size(), 2u) << "nothing is left beside the records";
    EXPECT_EQ(entries[0].name, "big");
    EXPECT_TRUE(entries[1].isFolder);
    folder.remove("second");
    folder.remove("second");
    EXPECT_FALSE(folder.exists("second/acc"));
}

TEST(Folder, ShowsWhatTheDiskHasNotFlushedYet) {
    const TemporaryFolder place;
    Worker disk;
    const Folder folder(place.path, Links::refused, &disk), onDisk(place.path, Links::refused);
    std::promise<void> busy;
    // A promise can be fulfilled only once, so each round needs a new one. Every keepBusy needs
    // its finish, or the worker would wait for ever.
    const auto keepBusy = [&] {
        busy = {};
        disk.post([&] { busy.get_future().wait(); });
    };
    const auto finish = [&] {
        busy.set_value();
        disk.wait();
    };
    const auto names = [](const Folder& of) {
        std::string found;
        for (const FolderEntry& entry : of.list()) found += entry.name + " ";
        return found;
    };
    folder.write("acc", bytesOf("old"));
    folder.write("gone", bytesOf("old"));
    disk.wait();

    keepBusy();
    // All of this piles up behind the waiting job: "acc" changes twice and the last text counts,
    // "gone" is on the disk already and has to leave it, and "short-lived" must not turn up there.
    for (const char* text : {"newer", "new"}) folder.write("acc", bytesOf(text));
    for (const char* name : {"fresh", "gone", "short-lived"}) folder.write(name, bytesOf("new"));
    for (const char* name : {"gone", "short-lived"}) folder.remove(name);
    EXPECT_EQ(folder.read("/acc"), bytesOf("new"));
    EXPECT_EQ(onDisk.read("acc"), bytesOf("old")) << "a power cut would leave it";
    EXPECT_TRUE(folder.exists("fresh"));
    EXPECT_EQ(names(folder), "acc fresh ");
    finish();
    EXPECT_EQ(onDisk.read("acc"), bytesOf("new"));
    EXPECT_EQ(names(onDisk), "acc fresh ");
    EXPECT_EQ(std::distance(fs::directory_iterator(place.path), {}), 2) << "nothing is left beside them";

    keepBusy();
    folder.write("part", bytesOf("new"), Flush::behind);
    folder.write("version that vouches for it", bytesOf("new"), Flush::behind);
    folder.write("acc", bytesOf("newest"));
    onDisk.makeFolder("part");  // so that the disk refuses it later
    finish();
    // The refused "part" takes with it what was queued behind it, or a version on the disk would
    // vouch for a part that isn't there. The plain write of "acc" goes ahead.
    EXPECT_FALSE(folder.exists("version that vouches for it"));
    EXPECT_EQ(onDisk.read("acc"), bytesOf("newest")) << "that was no part of it";
    // The refusal happened on the worker's thread, so the next write with Flush::behind throws it.
    // It does so once: the same write works straight after.
    EXPECT_THROW(folder.write("version", {}, Flush::behind), FileError) << "the caller hears of it";
    folder.write("version", bytesOf("newest"), Flush::behind);
    EXPECT_EQ(folder.read("version"), bytesOf("newest"));

    keepBusy();
    for (const char* name : {"downloaded", "next"}) folder.write(name, bytesOf("new"), Flush::behind);
    // Starts as true, so that a job that never ran would fail the check. The job below is posted
    // after "downloaded" was queued and still has to run before that is written.
    bool isDownloaded = true;
    folder.write("acc", bytesOf("chosen"));
    disk.post([&] { isDownloaded = onDisk.exists("downloaded"); });
    finish();
    EXPECT_FALSE(isDownloaded) << "what the player saves doesn't wait for a download";
    EXPECT_EQ(names(onDisk), "acc downloaded fresh next part version ");
}

TEST(Folder, KeepsEachRecordThatTheDiskTakes) {
    const TemporaryFolder place;
    std::string told;
    const SystemLog log([&](LogLevel, std::string_view line) { told = line; });
    Worker disk;
    const Folder folder(place.path, Links::refused, &disk, &log), onDisk(place.path, Links::refused);
    std::promise<void> isReady;
    disk.post([&] { isReady.get_future().wait(); });
    for (const char* name : {"before", "refused", "after"}) folder.write(name, bytesOf("new"));
    onDisk.makeFolder("refused");
    isReady.set_value();
    disk.wait();
    EXPECT_NE(told.find("refused cannot be written"), told.npos);
    for (const char* name : {"before", "after"}) EXPECT_TRUE(onDisk.exists(name)) << name;
    folder.write("acc", bytesOf("he"));
    disk.wait();
    EXPECT_EQ(onDisk.read("acc"), bytesOf("he")) << "one refusal costs no later record";

    constexpr int most = 100'000;
    // Nothing waits for the disk here, so a new text may replace one that is still queued. The
    // limit ends the loop if "draft" never arrives.
    for (int i = 0; i < most && !onDisk.exists("draft"); ++i)
        folder.write("draft", bytesOf(std::to_string(i)));
    EXPECT_TRUE(onDisk.exists("draft")) << "though it is written anew without end";
}

TEST(Folder, LeadsNowhereElse) {
    const TemporaryFolder place;
    const Folder folder(place.path + "/data", Links::refused);
    folder.makeFolder("inner");
    fs::create_directory(place.path + "/other");
    std::ofstream(place.path + "/other/file") << "precious";
    fs::create_directory_symlink(place.path + "/other", place.path + "/data/inner/link");
    fs::create_symlink(place.path + "/other/file", place.path + "/data/file");

    // Two ways up and out, one through a linked folder, and one that is itself a link.
    for (const std::string name : {"../other/file", "inner/../../other/file", "inner/link/file", "file"}) {
        EXPECT_EQ(folder.read(name), std::nullopt) << name;
        EXPECT_FALSE(folder.exists(name)) << name;
        EXPECT_THROW(folder.append(name, bytesOf("x")), FileError) << name;
    }
    EXPECT_THROW(folder.remove("../other"), FileError);
    EXPECT_THROW(folder.remove(""), FileError);
    EXPECT_THROW(folder.makeFolder("inner/link/more"), FileError);
    // The same name can be read once links are followed, so the refusals above come from the rule
    // and not from a missing file.
    EXPECT_EQ(Folder(place.path + "/data", Links::followed).read("file"), bytesOf("precious"));

    folder.write("file", bytesOf("own"));  // takes the link's place
    // The link inside goes too, but what it leads to must stay, as the last check shows.
    folder.remove("inner");
    EXPECT_FALSE(folder.exists("inner"));
    std::string content;
    std::ifstream(place.path + "/other/file") >> content;
    EXPECT_EQ(content, "precious");
}
