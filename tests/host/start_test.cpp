/*
 * Checks what a client makes of its stored records when it starts. Two of the tests use two
 * HeadlessApp objects one after the other on the same ScratchFolder: the first writes records and
 * is destroyed, the second starts from what was left there. The other one looks at a picture that
 * must be ready right after the start.
 */
#include <gtest/gtest.h>

#include "base/record_store.h"
#include "base/system_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image.h"
#include "screens/radar_screen.h"
#include "session/session_settings.h"
#include "tests/support/headless_client.h"

namespace {

constexpr int smallWindow = 1;

/// What a player has after a while: settings, a login, and what the server sent.
void fillRecords(RecordStore& records) {
    for (const char* name : {"acc", "VTmap", "x2button", "2Small7", "ResVersion"})
        records.saveString(name, "1");
}

// Lists the names that still load, in the fixed order of the array and with a space after each, so
// that one string comparison shows exactly which records are gone.
std::string keptRecords(RecordStore& records) {
    std::string kept;
    for (const char* name : {"acc", "VTmap", "x2button", "2Small7", "ResVersion"})
        if (records.loadRecord(name)) kept += std::string(name) + " ";
    return kept;
}

}  // namespace

TEST(Start, AnotherVersionOrZoomKeepsWhatIsThePlayers) {
    const ScratchFolder data;
    // The change is made after fillRecords, so it is the last thing the first run leaves behind.
    // The inner block ends that run before the second app opens the folder.
    const auto keptAfterStart = [&](auto&& change) {
        {
            HeadlessApp host(data.path);
            host.start();
            fillRecords(*host.client().records);
            change(*host.client().records);
        }
        HeadlessApp host(data.path);
        host.start();
        EXPECT_EQ(host.client().records->loadInt("lastZoomlevel"), host.client().surface->zoom);
        return keptRecords(*host.client().records);
    };
    // Each call has a new folder, so the cases do not add up. With no change all five names stay,
    // another window size leaves "acc" and "VTmap", and another version leaves "acc" alone.
    EXPECT_EQ(keptAfterStart([](RecordStore&) {}), "acc VTmap x2button 2Small7 ResVersion ");
    EXPECT_EQ(keptAfterStart([](RecordStore& records) { records.saveInt("levelScreenKN", smallWindow); }),
              "acc VTmap ");
    EXPECT_EQ(keptAfterStart([](RecordStore& records) { records.saveString("GameVersion", "4.9"); }), "acc ");
}

TEST(Start, HasThePicturesOfWhatIsOpenedLater) {
    HeadlessApp host;
    const ImagePtr window = host.start().radarScreen->pictures.window;
    ASSERT_TRUE(window);
    EXPECT_TRUE(window->place) << "its texts would stand alone until it is unpacked";
}

TEST(Start, ReadsTheSettings) {
    // The first three numbers are what is stored, with -1 for a record that is not written at all;
    // the rest is what the client must use. A stored type 5 is used as it is, but 9 falls back to
    // 4, the same as when nothing is stored.
    struct {
        int clientType, lowGraphic, screen;
        int usedType;
        bool usesLowGraphics;
        int width, height;
    } const rows[] = {
        {-1, -1, -1, 4, false, 512, 300},
        {5, 1, 1, 5, true, 720, 320},
        {9, 0, 0, 4, false, 512, 300},
    };
    for (const auto& row : rows) {
        const ScratchFolder data;
        {
            // This app is never started: it only serves to write the records, so the start below
            // is the first one to read them.
            HeadlessApp host(data.path);
            RecordStore& records = *host.client().records;
            // An older version's type would go: the server tells it again.
            records.saveString("GameVersion", host.client().settings->versionText);
            if (row.clientType != -1) records.saveInt("clienttype", row.clientType);
            if (row.lowGraphic != -1) records.saveInt("lowGraphic", row.lowGraphic);
            if (row.screen != -1) records.saveInt("levelScreenKN", row.screen);
        }
        HeadlessApp host(data.path);
        host.start();
        EXPECT_EQ(host.client().system->clientType, row.usedType);
        EXPECT_EQ(host.client().display->lowGraphics, row.usesLowGraphics);
        EXPECT_EQ(host.client().display->screenWidth, row.width);
        EXPECT_EQ(host.client().display->screenHeight, row.height);
    }
}
