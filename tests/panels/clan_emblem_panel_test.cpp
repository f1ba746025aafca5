/*
 * Takes the emblem panel through its whole life without a screen: opened with nothing to choose,
 * opened again with emblems, moved by key, confirmed and slid out. The updates that a running game
 * would make are called by hand, and the outcome is read from the recorded requests.
 */
#include "panels/clan_emblem_panel.h"

#include <gtest/gtest.h>

#include "requests/command_codes.h"
#include "tests/support/headless_client.h"
#include "tests/support/sent_requests.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/key_map.h"
#include "world/data/icon_records.h"

TEST(ClanEmblemPanel, SendsTheChosenEmblemOnceAndSlidesOut) {
    HeadlessApp host;
    ClientInstance& client = host.start();
    SentRequests& sent = SentRequests::of(client);
    ClanEmblemPanel panel(client);
    panel.clanName = "Mây";
    panel.openEmblemPanel(false);
    panel.chooseCommand->perform();  // nothing is on offer
    EXPECT_EQ(sent.count(Cmd::clanCreateOrEdit), 0);

    for (const int id : {3, 5, 9}) {
        const auto emblem = std::make_shared<IdRecord>();
        emblem->recordId = id;
        emblem->recordName = id == 5 ? "" : "Lá";  // 5 is only the emblem of some clan
        client.idRecords->clanIcons.push_back(emblem);
    }
    panel.openEmblemPanel(false);
    for (int i = 0; i < 60; ++i) panel.emblemPanelUpdate();
    EXPECT_EQ(panel.slideX, 0);
    client.controls->keysPressed[keyState::up] = true;
    for (int i = 0; i < 3; ++i) panel.emblemPanelUpdateKeys();
    // Emblems 3 and 9 are on offer, so index 1 stands for 9, the id expected in the payload.
    EXPECT_EQ(panel.selectedIndex, 1);

    panel.chooseCommand->perform();
    panel.chooseCommand->perform();
    ASSERT_EQ(sent.count(Cmd::clanCreateOrEdit), 1);
    ByteReader payload = sent.lastPayload();
    EXPECT_EQ(payload.readByte(), 2);
    EXPECT_EQ(payload.readByte(), 9);
    EXPECT_EQ(payload.readUTF(), "Mây");
    // The bound makes a panel that never closes fail the test instead of hanging it.
    for (int i = 0; i < 60 && panel.isOpen; ++i) panel.emblemPanelUpdate();
    EXPECT_FALSE(panel.isOpen);
}
