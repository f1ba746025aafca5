#include "messages/message_dispatcher.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "base/message.h"
#include "base/system_util.h"
#include "requests/command_codes.h"
#include "session/waiting.h"
#include "tests/support/headless_client.h"

namespace {

Bytes payload(const std::function<void(ByteWriter&)>& write) {
    ByteWriter out;
    write(out);
    return out.toByteArray();
}

}  // namespace

TEST(MessageTable, EachCommandHasOneRow) {
    std::set<int> commands;
    for (const auto topic : messageTopics())
        for (const MessageRow& row : topic) EXPECT_TRUE(commands.insert(row.command).second) << row.name;
    EXPECT_EQ(commands.size(), 178u);
}

TEST(MessageDispatcher, OneBadMessageCostsOneLineAndNothingElse) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    const auto receive = [&](int command, Bytes bytes) {
        Message message(command, std::move(bytes));
        client.dispatcher->onMessage(message);
    };
    client.waiting->loadingCountdown = 3;
    for (int i = 0; i < 3; ++i) {
        receive(5, {1, 2});                   // no such message
        receive(Cmd::advertId, {0, 9, 'a'});  // too short
        receive(Cmd::taskGet, {});
    }
    EXPECT_EQ(client.waiting->loadingCountdown, 15);
    for (const char* part : {"unknown message 5", "Controller2", "TASK_GET: "}) {
        const auto holdsPart = [&](const std::string& line) { return line.find(part) != line.npos; };
        EXPECT_EQ(std::ranges::count_if(host.log, holdsPart), 1) << part;
    }
    EXPECT_EQ(client.system->adPublicId, "");
    receive(Cmd::advertId, payload([](ByteWriter& out) { out.writeUTF("id"), out.writeUTF("text"); }));
    EXPECT_EQ(client.system->adPublicId, "id");
}
