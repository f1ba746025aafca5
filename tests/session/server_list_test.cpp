/*
 * Checks how a ServerList reads its text and which server it ends up on. An entry is
 * name:host:port:language, and two numbers close the list: the language group and the default
 * index. Choices go through the client's records, so a second ServerList or ClientInstance built
 * on the same records stands for the next start of the program. The tests cover the first choice,
 * changed lists, malformed lists and the stored list text.
 */
#include "session/server_list.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "base/mod_config.h"
#include "base/record_store.h"
#include "base/text_scrambler.h"
#include "screens/front/start_menu_screen.h"
#include "session/session_settings.h"
#include "tests/support/headless_client.h"

namespace {

// The text ends with a comma, so a test completes it with the two closing numbers. The last octet
// of each host is the index plus one, which lets the first test derive the expected host.
constexpr const char* threeServers = "Sen:127.0.0.1:1:0,Cúc:127.0.0.2:2:0,Mai:127.0.0.3:40000:1,";

TEST(ServerList, ChoosesByRecordRegionAndDefault) {
    struct Case {
        const char* tail;  ///< language group, default index
        int stored, chosen;
    };
    // A stored index wins if it is in range: 2 beats the default 0, while 5 falls back to the
    // default 1. A default outside the list, such as -1 or 9, leaves the choice to the language
    // group: group 1 gives Mai at index 2, group 0 gives Sen at index 0.
    for (const Case& c : {Case{"1,-1", -1, 2}, Case{"1,0", -1, 0}, Case{"0,1", 5, 1}, Case{"0,0", 2, 2},
                          Case{"2,-1", -1, 0}, Case{"0,9", -1, 0}, Case{"0,-1", 7, 0}}) {
        HeadlessApp host;
        ClientInstance& client = host.client();
        // Here -1 means that no record is written.
        if (c.stored != -1) client.records->saveInt("svselect", c.stored);
        client.serverList->parseServerList(threeServers + std::string(c.tail));
        EXPECT_EQ(client.serverList->selectedIndex, c.chosen) << c.tail << " stored " << c.stored;
        EXPECT_EQ(client.records->loadInt("svselect"), c.chosen) << c.tail;
        EXPECT_EQ(client.settings->serverHost, "127.0.0." + std::to_string(c.chosen + 1));
    }
}

TEST(ServerList, ANewListLeavesThePlayerOnHisServer) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    client.serverList->parseServerList(threeServers + std::string("0,1"));
    // The first list put him on Cúc at index 1. In the new order index 1 is Sen and the default 0
    // is Mai, so only a search for the server itself leads to index 2.
    client.serverList->parseServerList("Mai:127.0.0.3:40000:1,Sen:127.0.0.1:1:0,Cúc:127.0.0.2:2:0,0,0");
    EXPECT_EQ(client.settings->serverHost, "127.0.0.2");
    EXPECT_EQ(client.serverList->selectedIndex, 2);
}

TEST(ServerList, ABadListChangesNothing) {
    HeadlessApp host;
    ServerList& list = *host.client().serverList;
    list.parseServerEntries(threeServers + std::string("0,0"));
    // In turn: no text, too few numbers, no entry, an entry with a field missing, a port above
    // 65535, a language out of range, and a comma too many at the end. The three servers read
    // before must survive each of them.
    for (const char* bad :
         {"", "0", "0,0", "Sen:a:1,0,0", "Sen:a:70000:0,0,0", "Sen:a:1:3,0,0", "Sen:a:1:0,0,0,"}) {
        EXPECT_THROW(list.parseServerList(bad), std::invalid_argument) << bad;
        EXPECT_EQ(list.size(), 3) << bad;
    }
}

TEST(ServerList, TheChosenServerIsFoundInAnyList) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    client.serverList->parseServerList("Sen:a:1:0,Mai:b:2:0,0,0");
    client.serverList->useServer(1);
    client.serverList->rememberServer();
    client.serverList->parseServerList("Moi:c:3:0,Sen:a:1:0,Mai:b:2:0,0,0");
    EXPECT_EQ(client.serverList->selectedName(), "Mai");
    for (const char* list :
         {"Moi:c:3:0,Sen:a:1:0,Mai:b:2:0,0,0", "Sen:a:1:0,Mai:b:2:0,0,0", "Mai:b:2:0,0,0"}) {
        // This list has nothing but the records to go by, as at a new start. Mai stands at index
        // 2, 1 and 0 in the three texts, and svselect has to follow.
        ServerList nextStart(client);
        nextStart.parseServerList(list);
        EXPECT_EQ(nextStart.selectedName(), "Mai") << list;
        EXPECT_EQ(client.records->loadInt("svselect"), nextStart.selectedIndex) << "an older client reads it";
    }
    client.serverList->parseServerList("Sen:a:1:0,Mai:b:2:0,0,0");
    // Mai moves while she is the chosen server, so she is recognised by name. At the next start
    // she has moved once more, and the name has to suffice again.
    client.serverList->parseServerList("Sen:a:1:0,Mai:moved:2:0,0,0");
    ServerList nextStart(client);
    nextStart.parseServerList("Moi:c:3:0,Sen:a:1:0,Mai:movedagain:2:0,0,0");
    EXPECT_EQ(nextStart.selectedName(), "Mai");

    client.serverList->parseServerList("Sen:a:1:0,Sen:b:2:0,0,0");
    client.serverList->useServer(1);
    client.serverList->rememberServer();
    ServerList startAfterBothMoved(client);
    // Both entries are called Sen and neither address is known any more, so only the old position
    // is left to decide.
    startAfterBothMoved.parseServerList("Sen:c:3:0,Sen:d:4:0,0,0");
    EXPECT_EQ(startAfterBothMoved.selectedIndex, 1);

    // Here the address fits both entries, so the name has to tell them apart, within one list
    // object as well as at the next start.
    const std::string sameAddress = "Sen:a:1:0,Mai:a:1:0,0,0";
    nextStart.parseServerList(sameAddress);
    nextStart.useServer(1);
    nextStart.rememberServer();
    nextStart.parseServerList(sameAddress);
    EXPECT_EQ(nextStart.selectedName(), "Mai");
    ServerList startAfterThat(client);
    startAfterThat.parseServerList(sameAddress);
    EXPECT_EQ(startAfterThat.selectedName(), "Mai");
}

TEST(ServerList, TheSecondGameStartsOnTheServerChosenInTheFirst) {
    HeadlessApp host;
    ClientInstance& client = host.start();
    client.serverList->parseServerList("Moi:c:3:0,Sen:a:1:0,Mai:b:2:0,0,0");
    // Index and selectServer() together do what the start menu does on a choice. The second
    // instance must then find Mai, although the list it loads is not the one parsed above.
    client.serverList->selectedIndex = 2;
    client.startMenuScreen->selectServer();
    ClientInstance second(host.app, InstanceRole::secondary);
    second.serverList->loadDefaultList();
    second.serverList->reparseServerList();
    EXPECT_EQ(second.serverList->selectedName(), "Mai");
}

TEST(ServerList, AChosenAddressCountsAtTheNextStart) {
    HeadlessApp host;
    ServerList& list = *host.client().serverList;
    list.loadDefaultList();
    const std::string configured = list.listText;
    list.commitServerListText("IP:a.example:1:0,0,0");
    list.loadDefaultList();
    EXPECT_EQ(list.listText, "IP:a.example:1:0,0,0");
    // A comma stands where the colon before the port belongs, so this text can't be parsed and the
    // configured list is used.
    list.commitServerListText("IP:a.example,1:0,0,0");
    list.loadDefaultList();
    EXPECT_EQ(list.listText, configured) << "no list";

    list.commitServerListText("IP:a.example:1:0,0,0");
    list.forgetStoredList();
    list.loadDefaultList();
    EXPECT_EQ(list.listText, configured);

    list.commitServerListText("IP:a.example:1:0,0,0");
    // The stored text was chosen while another default list was configured. Once the default
    // changes, the new default takes precedence over it.
    host.app.modConfig->defaultServerList = TextScrambler::scramble("Sen:b.example:1:0,0,0");
    list.loadDefaultList();
    EXPECT_EQ(list.listText, "Sen:b.example:1:0,0,0") << "the settings name another server now";
}

}  // namespace
