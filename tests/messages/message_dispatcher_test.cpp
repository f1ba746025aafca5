/*
 * Checks that the message table has no command twice and that bad messages are logged once without
 * disturbing those that follow.
 */
#include "messages/message_dispatcher.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "base/system_util.h"
#include "requests/command_codes.h"
#include "session/waiting.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"

TEST(MessageTable, EachCommandHasOneRow) {
    std::set<int> commands;
    // insert reports false for a command that is already in the set, so a second row for it fails
    // under its own name.
    for (const auto topic : messageTopics())
        for (const MessageRow& row : topic) EXPECT_TRUE(commands.insert(row.command).second) << row.name;
    EXPECT_EQ(commands.size(), 178u)
        << "a topic is missing in messageTopics(), or a new message has to be counted here";
}

TEST(MessageDispatcher, OneBadMessageCostsOneLineAndNothingElse) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    client.waiting->loadingCountdown = 3;
    // Every bad message is sent three times, yet each kind may leave just one line in the log.
    for (int i = 0; i < 3; ++i) {
        receive(client, 5, Bytes{1, 2});                   // no such message
        // The text claims nine bytes but only one follows, so the id must stay unset until the
        // complete message below.
        receive(client, Cmd::advertId, Bytes{0, 9, 'a'});  // too short
        receive(client, Cmd::taskGet);
    }
    EXPECT_EQ(client.waiting->loadingCountdown, 15);
    for (const char* part : {"unknown message 5", "Controller2", "TASK_GET: "}) {
        const auto holdsPart = [&](const std::string& line) { return line.find(part) != line.npos; };
        EXPECT_EQ(std::ranges::count_if(host.log, holdsPart), 1) << part;
    }
    EXPECT_EQ(client.system->adPublicId, "");
    receive(client, Cmd::advertId, [](ByteWriter& out) { out.writeUTF("id"), out.writeUTF("text"); });
    EXPECT_EQ(client.system->adPublicId, "id");
}
