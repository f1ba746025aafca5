/*
 * Gives message tests a headless client with its fonts and texts already made, its player and the
 * requests it sends.
 */
#pragma once

#include <gtest/gtest.h>

#include "gfx/game_font.h"
#include "gfx/text_table.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "world/people/character.h"
#include "world/people/players.h"

/// A client that is told something, and what it answers.
class MessageTest : public testing::Test {
protected:
    MessageTest() {
        client.fonts->createFonts();
        client.texts->fillTexts();
    }

    // Declared first, because the references below are initialised from it in this order.
    HeadlessApp host;
    ClientInstance& client = host.client();
    Character& player = *client.players->getMyCharacter();
    SentRequests& sent = SentRequests::of(client);
};
