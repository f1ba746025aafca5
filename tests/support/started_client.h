#pragma once

#include <gtest/gtest.h>

#include "screens/world/world_screen.h"
#include "tests/support/headless_client.h"
#include "tests/support/sent_requests.h"
#include "world/people/character.h"
#include "world/people/players.h"

/// A started game whose requests are kept, and what tests of the world touch most.
class StartedClient : public testing::Test {
protected:
    HeadlessApp host;
    ClientInstance& client = host.start();
    SentRequests& sent = SentRequests::of(client);
    WorldScreen& world = *client.world;
    Character& player = *client.players->getMyCharacter();
};
