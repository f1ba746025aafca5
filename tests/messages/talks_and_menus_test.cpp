/*
 * Checks how the client reacts when an NPC speaks: whether automatic star work stops, and whether
 * the hint shown while waiting goes away. Both tests send NPC menu messages through the shared
 * message fixture and then read the client's state.
 */
#include "automation/auto_features.h"
#include "requests/awaited.h"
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
    // Puts the target back to 9 and hides the menu before each message, so the result and the
    // `showing` check both belong to this call.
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
    const auto hearTheEcho = [&] { receive(client, Cmd::levelCaptions, Bytes{0}); };
    client.awaited->echo.begin(0);
    for (int proof = 0; proof < 2; ++proof) hearTheEcho();
    // An answer without any options has to end the wait just as one with two options does.
    for (const int options : {0, 2}) {
        client.requests->openNpcMenu(8);
        client.topHint->showDefaultTopHint();
        receive(client, Cmd::viewedCharPower, Bytes(12));  // of somebody else
        client.topHint->tick();
        // A message about something else must not be taken for the NPC's answer, so the hint still
        // stands after a tick.
        EXPECT_TRUE(client.topHint->sticky);
        receive(client, Cmd::npcMenuDialog, [&](ByteWriter& out) {
            out.writeShort(8);
            out.writeUTF("Hôm nay ta bận lắm.");
            out.writeByte(options);
            for (int i = 0; i < options; ++i) out.writeUTF("Vâng");
        });
        hearTheEcho();
        // The hint is examined after a tick, once both the answer and the echo have arrived.
        client.topHint->tick();
        EXPECT_FALSE(client.topHint->active) << options;
    }
}
