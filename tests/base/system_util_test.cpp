/*
 * Checks small services of the client through a headless host: the app's clock, the support link,
 * the logger and the opening of resources. Each test builds its own host and reads the outcome
 * from what the host or the platform recorded.
 */
#include "base/system_util.h"

#include <gtest/gtest.h>

#include "base/logger.h"
#include "base/mod_config.h"
#include "base/resource_opener.h"
#include "platform/link_opener.h"
#include "tests/support/headless_client.h"

namespace {

/// The user sets the time while the program runs.
class ChangedClock : public platform::ManualClock {
public:
    // Only the wall time jumps by the change; whatever else the manual clock reports stays even.
    std::int64_t wallMs() const override { return ManualClock::wallMs() + change; }
    std::int64_t change = 0;
};

}  // namespace

TEST(SystemUtil, TheClockRunsOnEvenlyWhenTheUserSetsTheTime) {
    const auto clock = std::make_shared<ChangedClock>();
    platform::PlatformOptions options;
    options.display = platform::Display::headless;
    options.sound = platform::Sound::off;
    // Declared before the platform and the app, so it outlives both, which work in its folder.
    const ScratchFolder folder;
    options.dataFolder = folder.path;
    options.clock = clock;
    platform::Platform machine(options);
    App app(machine);
    const std::int64_t start = app.now();
    EXPECT_EQ(start, clock->wallMs());
    // One hour back. Wall time then reads start - 3,599,980 after the 20 ms, yet the app must say
    // start + 20.
    clock->change = -3'600'000;
    clock->advanceMs(20);
    EXPECT_EQ(app.now(), start + 20);
}

TEST(SystemUtil, OpensTheSupportPageByItsHostName) {
    HeadlessApp host;
    host.client().app.modConfig->supportLink = "help.example";
    host.client().system->openSupportLink();
    EXPECT_EQ(host.machine.links->lastLink(), "https://help.example");
}

TEST(Logger, WritesOnlyWhenItIsAsked) {
    HeadlessApp host;
    Logger& logger = *host.client().logger;
    // Drops what the start may have logged, so that the comparison below sees these calls alone.
    host.log.clear();
    logger.logInfo("unseen");
    EXPECT_TRUE(host.log.empty());
    logger.debugOutput = true;
    for (const char* line : {"a", "b", "c"}) logger.logInfo(line);
    logger.logWithCategory("d", 4);
    // Two prefixes take turns from line to line, and logWithCategory() adds none.
    EXPECT_EQ(host.log, (std::vector<std::string>{">>>--- a", "***--- b", ">>>--- c", "d"}));
}

TEST(ResourceOpener, GivesNoneForWhatIsMissing) {
    HeadlessApp host;
    EXPECT_FALSE(host.client().resources->openResourceStream("/mymap/none"));
    // A path that climbs out of the resources gives none as well, just like a missing one.
    EXPECT_FALSE(host.client().resources->openResourceStream("/../../../etc/passwd"));
}
