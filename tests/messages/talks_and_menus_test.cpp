#include "automation/auto_features.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "tests/messages/message_fixture.h"
#include "ui/menu.h"
#include "ui/top_hint.h"
#include "world/people/npc_character.h"
#include "world/people/npc_template.h"
#include "world/scene.h"

using TalksAndMenus = MessageTest;

TEST_F(TalksAndMenus, OnlyTheStarMakerInFocusEndsTheStarWork) {
    client.autoFeatures->crystalliseStars = 6;
    const auto talk = [&](int npcId) {
        client.autoFeatures->crystalliseTargetStars = 9;
        client.menu->showing = false;
        receive(client, Cmd::npcMenuDialog, [&](ByteWriter& out) {
            out.writeShort(npcId);
            out.writeUTF("Vật phẩm đã đạt số sao pha lê tối đa");
            out.writeByte(1);
            out.writeUTF("Nâng cấp 1 lần");
        });
        EXPECT_TRUE(client.menu->showing);
        return client.autoFeatures->crystalliseTargetStars;
    };
    EXPECT_EQ(talk(21), 9) << "not on the map";
    const auto npc = std::make_shared<NpcCharacter>(client, 0, 0, 100, 100, 21, 0);
    npc->npcTemplate = std::make_shared<NpcTemplate>();
    npc->npcTemplate->id = 21;
    client.scene->npcs.push_back(npc);
    player.focusNpc = npc;
    EXPECT_EQ(talk(21), 6);
    EXPECT_EQ(talk(20), 9);
}

TEST_F(TalksAndMenus, WhateverAnNpcAnswersEndsTheWaitForIt) {
    for (const int options : {0, 2}) {
        client.topHint->showDefaultTopHint();
        receive(client, Cmd::npcMenuDialog, [&](ByteWriter& out) {
            out.writeShort(8);
            out.writeUTF("Hôm nay ta bận lắm.");
            out.writeByte(options);
            for (int i = 0; i < options; ++i) out.writeUTF("Vâng");
        });
        EXPECT_FALSE(client.topHint->active) << options;
    }
}

TEST_F(TalksAndMenus, WhoGetsNoMenuGoesOn) {
    const auto waitsFor = [&](int ms) {
        client.topHint->showDefaultTopHint();
        host.clock->advanceMs(ms);
        receive(client, Cmd::viewedCharPower, Bytes(12));  // of somebody else
        return client.topHint->active;
    };
    client.requests->openNpcMenu(8);
    EXPECT_TRUE(waitsFor(100));
    receive(client, Cmd::serverMessage, [](ByteWriter& out) { out.writeUTF("Chưa đủ sức mạnh."); });
    EXPECT_FALSE(waitsFor(100)) << "a dialog has come in its place";
    client.requests->openNpcMenu(8);
    EXPECT_FALSE(waitsFor(3000)) << "this one says nothing";
}
