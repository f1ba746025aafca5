/*
 * Talks to a practice server as a client would and checks the answers message by message. Caller
 * takes messages off in the order they arrive, so each answer has to be read before the next one
 * can be checked, and one unexpected message shifts all that follow. Where the wire does not show
 * enough, the tests look into the server's state through server.run. The last test needs no
 * connection: it compares the tables that clients store with the sums and versions noted here.
 */
#include "practice/server/server.h"

#include <gtest/gtest.h>

#include "platform/pixels.h"
#include "practice/server/session.h"
#include "practice/server/world_data.h"
#include "requests/auth_tag.h"
#include "tests/support/bare_caller.h"

namespace {

// Adds a next that checks the command. A method of that name hides the base's next(), which is why
// it is brought in by a using; the new one could not call it otherwise.
class Caller : public BareCaller {
public:
    using BareCaller::BareCaller;
    using BareCaller::next;

    /// The next message, which has to be this one.
    ByteReader next(int command) {
        // A wrong command is reported but does not stop the test: the reader then stands on the
        // payload of whatever message came.
        WireFrame frame = next();
        EXPECT_EQ(frame.command, command);
        return ByteReader(std::move(frame.payload));
    }
};

}  // namespace

TEST(PracticeServer, LeadsFromTheClientInformationToTheWorld) {
    practice::Server server({.resources = RESOURCE_FOLDER});
    Caller caller(server);
    caller.ask(Cmd::beforeLogin,
               [](ByteWriter& out) { out.writeByte(2), out.writeByte(4), out.writeByte(1); });
    ByteReader challenge = caller.next(Cmd::beforeLogin);
    EXPECT_EQ(challenge.readByte(), 3);
    // The challenge holds a length byte and then that many bytes. The tag made from them with the
    // server's secret goes back in the same form, which is why 32 is written before it below.
    const Bytes tag = authTag(server.authSecret, challenge.readBytes(challenge.readByte()));
    EXPECT_EQ(caller.next(Cmd::resource).readByte(), 0);
    caller.ask(Cmd::beforeLogin,
               [&](ByteWriter& out) { out.writeByte(4), out.writeByte(32), out.writeBytes(tag); });

    // Nobody has registered this name. The first login with it is accepted, and from then on its
    // password counts, as the end of this test shows.
    caller.login("binh", "mot hai");
    EXPECT_EQ(caller.next(Cmd::dataMessage).readByte(), 4);
    // Pairs of a sub command and the number of its answers. The last one is answered in four
    // messages, so six are taken off here; one left over would be mistaken for the answer to the
    // next request.
    for (const auto& [sub, answers] : {std::pair{6, 1}, {7, 1}, {8, 4}}) {
        caller.askSub(Cmd::dataMessage, sub);
        for (int i = 0; i < answers; ++i) EXPECT_EQ(caller.next(Cmd::dataMessage).readByte(), sub);
    }
    caller.ask(Cmd::resourceData);
    EXPECT_EQ(caller.next(Cmd::resourceData).buffer, practice::gameDataMessage());
    caller.askSub(Cmd::dataMessage, 13);
    for (const int command :
         {Cmd::tileTypes, Cmd::smallImageCheckBytes, Cmd::bgImageCheckBytes, Cmd::bgItemTemplates})
        caller.next(command);

    caller.ask(Cmd::selectCharacter);
    caller.next(Cmd::showCreateCharacter);
    // Only spaces, a leading space, bars, an emoji and a doubled space. Each is refused with a
    // message, and the connection must still be able to create a character afterwards.
    for (const char* unreadable : {"     ", " Sương", "|1|Đỏ|abc", "Sương 😀", "Sương  Mai"}) {
        caller.createCharacter(unreadable, 1, 9);
        caller.next(Cmd::serverMessage);
    }
    caller.createCharacter("Sương Mai", 1, 9);
    caller.enterAsFirstOf(caller.next(Cmd::characterList));
    EXPECT_EQ(caller.next(Cmd::ownCharacter).readByte(), 0);
    caller.next(Cmd::myStats);
    for (int bar = 0; bar < 3; ++bar) caller.next(Cmd::ownCharacter);
    caller.next(Cmd::taskGet);
    caller.next(Cmd::mapEnter);

    // The same account again, with the wrong password and with the right one.
    Caller later(server);
    // The capital letter makes no difference, so this is the account from above. The wrong
    // password brings only a message, and the same connection can try again.
    later.login("Binh", "ba bon");
    later.next(Cmd::serverMessage);
    later.login("Binh", "mot hai");
    later.next(Cmd::dataMessage);
    later.ask(Cmd::selectCharacter);
    ByteReader list = later.next(Cmd::characterList);
    EXPECT_EQ(list.readByte(), 1);
    list.readInt();
    EXPECT_EQ(list.readUTF(), "Sương Mai");
}

TEST(PracticeServer, RegistersWhoReadsThePicture) {
    practice::Server server;
    Caller caller(server);
    // Asks for a picture, checks that it can be decoded and returns its code. The code is taken
    // from the session, as the test cannot read pictures; front() is right because there is only
    // one connection.
    const auto requestPicture = [&] {
        caller.askSub(Cmd::beforeLogin, 5);
        ByteReader answer = caller.next(Cmd::beforeLogin);
        EXPECT_EQ(answer.readByte(), 5);
        EXPECT_EQ(answer.readUTF(), "picture");
        answer.readShort();
        EXPECT_TRUE(platform::decodePng(answer.readBytes(answer.readShort())));
        std::string code;
        server.run([&] { code = server.sessions.front()->captcha; });
        return code;
    };
    // Sends the key, the name, the same password twice and the code, and returns the server's yes
    // or no.
    const auto isAccepted = [&](const std::string& name, const std::string& code) {
        caller.ask(Cmd::beforeLogin, [&](ByteWriter& out) {
            out.writeByte(6);
            for (const std::string& text :
                 {std::string("picture"), name, std::string("abc_123"), std::string("abc_123"), code})
                out.writeUTF(text);
        });
        ByteReader answer = caller.next(Cmd::beforeLogin);
        EXPECT_EQ(answer.readByte(), 6);
        return answer.readBoolean();
    };
    // No picture has been asked for yet, so no code counts, not even an empty one.
    EXPECT_FALSE(isAccepted("binh_an", ""));
    requestPicture();
    EXPECT_FALSE(isAccepted("binh_an", "abcdef"));
    EXPECT_TRUE(isAccepted("binh_an", requestPicture()));
    // The code is right this time, so the refusal can only come from the name, which is the same
    // but for its capitals.
    EXPECT_FALSE(isAccepted("Binh_An", requestPicture())) << "taken";

    const auto askForGuest = [&] {
        caller.ask(Cmd::guestAccount, [](ByteWriter& out) { out.writeUTF(""), out.writeByte(1); });
    };
    askForGuest();
    EXPECT_FALSE(caller.next(Cmd::guestAccount).readUTF().empty());
    server.run([&] {
        // Ends only because each new name fills one more place. After that a guest gets a message
        // instead of a name.
        for (int i = 0; !server.accounts.isFull(); ++i) server.accounts.add("ten" + std::to_string(i), "");
    });
    askForGuest();
    caller.next(Cmd::serverMessage);
}

TEST(PracticeServer, WhoAsksQuicklyKeepsNobodyElseWaiting) {
    practice::Server server;
    // With the account in place, each login below has a real password to be compared with.
    server.run([&] { server.accounts.add("binh", "mot hai"); });
    Caller hasty(server);
    constexpr int tries = 100;  // each takes a while
    for (int i = 0; i < tries; ++i) hasty.login("binh", "ba bon");
    hasty.next(Cmd::serverMessage);  // by then all have come
    int handled = 0;
    // This run has to get its turn between the waiting logins. If the server worked off the whole
    // queue first, handled would be 100 here and not below 50.
    server.run([&] { handled = server.sessions.front()->handled; });
    EXPECT_LT(handled, tries / 2);
}

/// Clients keep what they have as long as its version stays.
TEST(PracticeServer, ATableThatHasChangedHasAnotherVersion) {
    const auto sumOf = [](std::initializer_list<Bytes> tables) {
        std::uint32_t sum = 2166136261;
        // The tables are summed as one run of bytes, so their order matters. The product wraps at
        // 32 bits, which is well defined for an unsigned type.
        for (const Bytes& table : tables)
            for (const std::uint8_t byte : table) sum = (sum ^ byte) * 16777619;
        return sum;
    };
    using practice::itemTemplates, practice::worldVersions;
    // Holds the current version and sum of each table beside those last noted. If an item changes,
    // its sum no longer fits: version 7 becomes 8 in WorldVersions, and then 8 and the new sum are
    // noted here.
    const struct {
        const char* name;
        int version, known;
        std::uint32_t sum, knownSum;
    } tables[] = {
        {"data", worldVersions.data, 3, sumOf({practice::gameDataMessage()}), 1735732420},
        {"map", worldVersions.map, 4, sumOf({practice::mapTemplates()}), 707399479},
        {"skill", worldVersions.skill, 5, sumOf({practice::skillTemplates()}), 214768833},
        {"item", worldVersions.item, 7,
         sumOf({itemTemplates(0), itemTemplates(1), itemTemplates(2), itemTemplates(100)}), 1211787588},
    };
    for (const auto& table : tables) {
        EXPECT_EQ(table.version, table.known) << table.name;
        EXPECT_EQ(table.sum, table.knownSum)
            << "The table \"" << table.name
            << "\" has changed: raise its version in WorldVersions, then note both here.";
    }
}
