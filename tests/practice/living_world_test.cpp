/*
 * Plays against a real server in the same process, partly through messages as a client would send
 * them and partly by reaching into its state with server.run(). A Walker logs in, enters the map
 * and then waits for the messages a test names. Waiting discards the frames in between, so the
 * tests have to ask for messages in the order in which the server sends them. The code inside
 * run() sets up or reads what no message would show, such as hit points or gems.
 */
#include "practice/server/living_world.h"

#include <gtest/gtest.h>

#include "practice/server/session.h"
#include "tests/support/bare_caller.h"

namespace {

/// A player without a client, in the map where everybody of the first race begins.
class Walker : public BareCaller {
public:
    // Goes from login to a loaded map; the id has to be read from the list before a character can
    // be selected, and the tests later use it to recognise messages about this player.
    Walker(const practice::Server& server, const std::string& name) : BareCaller(server) {
        login(name, "");
        createCharacter("Sương " + name, 0, 64);
        ByteReader list = until(Cmd::characterList);
        list.readByte();
        id = list.readInt();
        ask(Cmd::selectCharacter, [this](ByteWriter& out) { out.writeInt(id); });
        until(Cmd::mapEnter);
        ask(Cmd::finishLoadMap);
    }

    /// What happens besides is of no interest.
    ByteReader until(int command) {
        WireFrame frame;
        do {
            frame = next();
            // Counted in passing, so heardOfBosses covers only the frames read so far.
            heardOfBosses += frame.command == Cmd::noticeText;
        } while (frame.command != command);
        return ByteReader(std::move(frame.payload));
    }
    ByteReader untilAbout(int command, int personId) {
        for (;;) {
            const ByteReader message = until(command);
            // The id is read from a copy, so the caller gets the message from its start and has to
            // read past the id itself.
            if (ByteReader(message).readInt() == personId) return message;
        }
    }
    void goTo(int x) {
        ask(Cmd::playerMove, [x](ByteWriter& out) { out.writeByte(0), out.writeShort(x); });
    }
    void attackFirstMonster() {
        ask(Cmd::playerAttackMonster, [](ByteWriter& out) { out.writeByte(0), out.writeByte(1); });
    }

    int id = 0, heardOfBosses = 0;
};

}  // namespace

TEST(LivingWorld, PlayersSeeWhatTheOthersDo) {
    practice::Server server({.resources = RESOURCE_FOLDER});
    Walker first(server, "mot");
    Walker second(server, "hai");
    first.untilAbout(Cmd::playerAdd, second.id);
    second.untilAbout(Cmd::playerAdd, first.id);
    first.goTo(500);
    ByteReader place = second.untilAbout(Cmd::playerMove, first.id);
    place.readInt();
    EXPECT_EQ(place.readShort(), 500);
    second.ask(Cmd::zoneList);
    ByteReader zones = second.until(Cmd::zoneList);
    zones.readBytes(3);  // how many there are, then the first one's number and colour
    EXPECT_EQ(zones.readByte(), 2);
    EXPECT_EQ(first.heardOfBosses, 1);
    EXPECT_EQ(second.heardOfBosses, 0) << "they came with the first player";
    second.ask(Cmd::charChat, [](ByteWriter& out) { out.writeUTF("Chào!"); });
    first.untilAbout(Cmd::charChat, second.id);

    first.goTo(10);
    first.ask(Cmd::changeMap);
    EXPECT_EQ(first.until(Cmd::mapEnter).readByte(), 42);
    second.untilAbout(Cmd::playerRemove, first.id);
}

TEST(LivingWorld, MonstersFallLeaveThingsAndStrikeBack) {
    practice::Server server({.resources = RESOURCE_FOLDER});
    Walker player(server, "mot");
    practice::Beast beast;
    std::int64_t potential = 0;
    server.run([&] {
        // A copy, so its hit points and home stay those from before the fight.
        beast = server.sessions.front()->visitor->place->beasts.front();
        EXPECT_EQ(beast.kind, practice::scarecrow);
        potential = server.sessions.front()->visitor->player->potential;
    });
    player.goTo(beast.home.x);
    // Reckons with 25 points a strike: 100 points, for example, would take 4 strikes. If a strike
    // took less, the wait for monsterDie would not end.
    const int strikes = beast.hp / 25;
    for (int i = 0; i < strikes; ++i) player.attackFirstMonster();
    ByteReader death = player.until(Cmd::monsterDie);
    death.readByte();
    death.readInt();
    // The comma drops one byte and compares the next. The short that follows is the number by
    // which the fallen thing is picked up.
    EXPECT_EQ((death.readByte(), death.readByte()), 1);
    const int drop = death.readShort();
    player.ask(Cmd::groundItemPickedByMe, [drop](ByteWriter& out) { out.writeShort(drop); });
    EXPECT_EQ(player.until(Cmd::groundItemPickedByMe).readShort(), drop);

    server.run([&] {
        practice::Visitor& visitor = *server.sessions.front()->visitor;
        EXPECT_EQ(visitor.player->potential, potential + beast.hpMax / 4) << "to be spent";
        visitor.hp = 1;
        EXPECT_EQ(visitor.place->beasts.front().enemyId, 0) << "a scarecrow strikes nobody";
        practice::Beast& risen = visitor.place->beasts.front();
        // Another kind, since a scarecrow does not strike. With 1000 points it survives the next
        // strike, and with the player at 1 point its answer kills him.
        risen.kind = practice::preyOf(0);
        risen.hp = 1000;
        risen.beatsToAct = 1;
    });
    player.attackFirstMonster();
    player.until(Cmd::monsterAttackMe);
    player.until(Cmd::meDie);
    // Without a gem the player stays dead; with one he rises and the gem is spent, so 0 are left
    // in both rounds.
    for (const int gems : {0, 1}) {
        server.run([&] { server.sessions.front()->visitor->player->gems = gems; });
        player.ask(Cmd::meRevive);
        // Its answer shows that the request to revive has been dealt with, even when that was
        // refused and nothing else would tell.
        player.ask(Cmd::zoneList);  // answered in order
        player.until(Cmd::zoneList);
        server.run([&] {
            practice::Visitor& visitor = *server.sessions.front()->visitor;
            EXPECT_EQ(visitor.hp > 0, gems > 0);
            EXPECT_EQ(visitor.player->gems, 0);
            // Leaves a dead player at 0 and brings a revived one down to 1, so that the next blow
            // kills him again.
            visitor.hp = std::min(visitor.hp, 1);
        });
    }
    player.attackFirstMonster();  // it may have forgotten him
    player.until(Cmd::meDie);
    player.ask(Cmd::returnTownFromDead);
    player.until(Cmd::meRevive);
    EXPECT_EQ(player.until(Cmd::mapEnter).readByte(), 21) << "in his own house, where the beans grow";
}

TEST(LivingWorld, WhoTravelsTwiceWithinOneAnswerStandsWhereHeIsSent) {
    practice::Server server({.resources = RESOURCE_FOLDER});
    Walker player(server, "mot");
    const auto placeAfter = [&](int x) {
        // The move goes out before the map is reported as loaded. That order is the point: a move
        // sent while an answer is still due must not count.
        player.goTo(x);
        player.ask(Cmd::finishLoadMap);
        player.ask(Cmd::zoneList);  // answered in order
        player.until(Cmd::zoneList);
        int shown = 0;
        server.run([&] { shown = server.sessions.front()->visitor->x; });
        return shown;
    };
    constexpr int onFirstMap = 77, onSecondMap = 99;
    placeAfter(onFirstMap);
    int sentTo = 0;
    server.run([&] {
        practice::Session& session = *server.sessions.front();
        // Two journeys without a pause, so two finishLoadMap answers are due. The place that
        // counts is the one after the second.
        for (const int map : {42, 24}) server.world->bring(session, map);
        sentTo = session.visitor->x;
    });
    player.ask(Cmd::finishLoadMap);  // the first of the two
    // The move to 77 still falls between the two answers and is ignored; placeAfter() then sends
    // the second answer, so the move to 99 below is taken.
    EXPECT_EQ(placeAfter(onFirstMap), sentTo);
    EXPECT_EQ(placeAfter(onSecondMap), onSecondMap) << "he was only on another screen";
}
