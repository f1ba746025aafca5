#pragma once

#include <limits>
#include <map>
#include <utility>
#include <vector>

#include "automation/mod_action_listener.h"
#include "automation/mod_settings.h"
#include "practice/server/world_data.h"
#include "requests/request_sender.h"
#include "tests/support/headless_client.h"
#include "tests/support/practice_road.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"

/// What the practice server says to a client that plays.
struct PracticePlay {
    std::vector<WireFrame> road;      ///< from the login into the first map
    std::vector<WireFrame> messages;  ///< all kinds that came, a few of each

    /// The ids of the player, twice, and of the others whom he has met.
    std::vector<int> people() const {
        std::vector<int> ids;
        for (const WireFrame& message : messages) {
            ByteReader in(message.payload);
            if (message.command == Cmd::playerAdd) ids.push_back(in.readInt());
            if (message.command == Cmd::ownCharacter && in.readByte() == 0)
                ids.insert(ids.end(), 2, in.readInt());
        }
        return ids;
    }
};

/// Painting takes most of a step's time.
inline void stopPainting(ClientInstance& client) {
    client.main->paintsDone = std::numeric_limits<int>::max();
}

using Deed = void (*)(RequestSender& ask);

/// Each needs what the ones before it have led to.
inline constexpr Deed deeds[] = {
    [](RequestSender& ask) { ask.moveItem(4, 0); },  // puts a shirt on
    [](RequestSender& ask) { ask.useItem(0, 1, 3, -1); },
    [](RequestSender& ask) { ask.openNpcMenu(3); },  // the chest
    [](RequestSender& ask) { ask.openNpcMenu(14); },
    [](RequestSender& ask) { ask.openNpcMenu(8); },  // a shop
    [](RequestSender& ask) { ask.confirmNpcMenu(8, 0); },
    [](RequestSender& ask) { ask.buyItem(0, 1, 1); },
    [](RequestSender& ask) { ask.saleItem(0, 1, 1); },
    [](RequestSender& ask) { ask.saleItem(1, 1, 1); },
    [](RequestSender& ask) { ask.openNpcMenu(27); },  // the jeweller
    [](RequestSender& ask) { ask.confirmNpcMenu(27, 0); },
    [](RequestSender& ask) { ask.openNpcMenu(42); },  // the fair
    [](RequestSender& ask) { ask.confirmNpcMenu(42, 0); },
    [](RequestSender& ask) { ask.luckyWheel(2, 3); },
    [](RequestSender& ask) { ask.radarAction(0, -1); },
    [](RequestSender& ask) { ask.radarAction(1, 3); },
    [](RequestSender& ask) { ask.searchClan(""); },
    [](RequestSender& ask) { ask.requestClanMembers(1); },
    [](RequestSender& ask) { ask.sendClanMessage(2, "", 1); },
    [](RequestSender& ask) { ask.sendClanMessage(0, "Chào cả bang!", 0); },
    [](RequestSender& ask) { ask.clanCreateOrEdit(1, 0, ""); },
    [](RequestSender& ask) { ask.friendAction(0, -1); },
    [](RequestSender& ask) { ask.enemyAction(0, -1); },
    [](RequestSender& ask) { ask.requestTopList("", 0); },
    [](RequestSender& ask) { ask.requestPetInfo(); },
    [](RequestSender& ask) { ask.petStatus(1); },
    [](RequestSender& ask) { ask.addPotentialPoints(16, 0, 1); },
    [](RequestSender& ask) { ask.claimAchievementGems(0); },
    [](RequestSender& ask) { ask.requestLevelCaptions(0); },
    [](RequestSender& ask) { ask.chat("Chào!"); },
    [](RequestSender& ask) { ask.chatWorld("Chào cả nhà!"); },
    [](RequestSender& ask) { ask.leaveClan(); },
    [](RequestSender& ask) { ask.useItem(0, 1, 4, 194); },  // a capsule that travels
    [](RequestSender& ask) { ask.requestMapTransport(1); },
};

/// A client that talks to the server through a bare caller, so that nothing is lost between them.
class PracticePlayer {
public:
    PracticePlay play() {
        stopPainting(client);
        for (const WireFrame& frame : messagesToTheWorld(caller)) {
            result.road.push_back(frame);
            take(frame);
        }
        for (const Deed deed : deeds) {
            deed(*client.requests);
            goOn(2);
        }
        client.modSettings->setAddOnButtonsEnabled(true);
        constexpr int fightMonsters = 11, pickUp = 31;
        for (const int action : {fightMonsters, pickUp}) client.modActions->perform(action);
        for (int round = 0; round < 30; ++round) goOn(10);
        return std::move(result);
    }

private:
    void take(const WireFrame& frame) {
        constexpr int mostOfAKind = 3;
        const int sub = frame.payload.empty() ? -1 : frame.payload[0];
        if (seen[{frame.command, sub}]++ < mostOfAKind) result.messages.push_back(frame);
        receive(client, frame.command, frame.payload);
    }

    /// The server answers in order: with the list of zones all before it is here.
    void goOn(int steps) {
        host.step(steps);
        for (const MessagePtr& request : std::exchange(sent.messages, {}))
            caller.ask(request->command, [&](ByteWriter& out) { out.writeBytes(request->getData()); });
        caller.ask(Cmd::zoneList);
        for (WireFrame frame = caller.next();; frame = caller.next()) {
            take(frame);
            if (frame.command == Cmd::zoneList) break;
        }
    }

    const practice::Server server{{.resources = RESOURCE_FOLDER}};
    BareCaller caller{server};
    HeadlessApp host;
    ClientInstance& client = host.start();
    SentRequests& sent = SentRequests::of(client);
    std::map<std::pair<int, int>, int> seen;
    PracticePlay result;
};
