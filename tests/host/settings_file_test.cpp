/*
 * Feeds settings text to readSettings and checks both what arrives in a headless app's ModConfig
 * and which complaints come back through the callback. The config lives as long as the fixture,
 * while the complaints are cleared before each read. The server list is kept scrambled, so it is
 * compared only after unscrambling.
 */
#include "host/settings_file.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <vector>

#include "base/mod_config.h"
#include "base/text_scrambler.h"
#include "tests/support/headless_client.h"

namespace {

struct SettingsFile : testing::Test {
    void read(const std::string& text) {
        complaints.clear();
        readSettings(text, config, [this](const std::string& line) { complaints.push_back(line); });
    }
    std::string servers() const { return TextScrambler::unscramble(config.defaultServerList); }

    HeadlessApp host;
    ModConfig& config = *host.app.modConfig;
    std::vector<std::string> complaints;
};

TEST_F(SettingsFile, SaysWhereTheServersAre) {
    const std::string today = servers();
    read("support = \"nhóm Sen\"\nsecond-instance = true\n");
    EXPECT_EQ(servers(), today);
    EXPECT_EQ(config.supportLink, "nhóm Sen");
    EXPECT_TRUE(config.secondInstanceEntries);
    // The first entry gives no region and gets 0, the second keeps its 1. The list text ends in
    // ",0,0" after the last server.
    read(
        "[[servers]]\nname = \"Sen\"\naddress = \"10.0.0.5\"\nport = 14445\n"
        "[[servers]]\nname = \"Cúc\"\naddress = \"cuc.example\"\nport = 2\nregion = 1\n");
    EXPECT_EQ(servers(), "Sen:10.0.0.5:14445:0,Cúc:cuc.example:2:1,0,0");
    EXPECT_TRUE(complaints.empty());
}

TEST_F(SettingsFile, AWrongEntryIsNamedAndTheRestCounts) {
    read(
        "support = 5\naddress-code = \"abcd\nwhat = 1\ntop-up-page = \"http://a.example/\"\n"
        "[[servers]]\nname = \"a:b\"\naddress = \"x\"\nport = 1\n"
        "[[servers]]\nname = \"Sen\"\naddress = \"x\"\nport = 1\n");
    ASSERT_EQ(complaints.size(), 4u);
    const auto names = [&](const char* line) {
        return std::ranges::any_of(complaints, [&](const auto& one) { return one.starts_with(line); });
    };
    for (const char* line : {"line 1:", "line 2:", "line 3:", "line 5:"}) EXPECT_TRUE(names(line)) << line;
    EXPECT_EQ(config.supportLink, "localhost");
    EXPECT_EQ(config.topUpPage, "http://a.example/");
    EXPECT_EQ(servers(), "Sen:x:1:0,0,0");

    read("[[servers]]\nname = \"Sen\"\naddress = \"x\"\nport = 1\n\nsecond-instance = true\n");
    ASSERT_EQ(complaints.size(), 1u);
    EXPECT_TRUE(names("line 6: second-instance")) << complaints[0];
}

}  // namespace
