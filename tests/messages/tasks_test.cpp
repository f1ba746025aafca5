/*
 * Follows one task through its messages: it is received with and without counts, its progress is
 * updated, and it moves on to the next step. Each message works on the task that the earlier ones
 * left behind.
 */
#include "practice/server/place_messages.h"
#include "requests/command_codes.h"
#include "tests/messages/message_fixture.h"
#include "world/data/task_record.h"
#include "world/scene.h"

using practice::writeShorts;

using Tasks = MessageTest;

TEST_F(Tasks, ATaskMayLeaveItsCountsOut) {
    const auto receiveTask = [&](std::initializer_list<int> counts) {
        receive(client, Cmd::taskGet, [&](ByteWriter& out) {
            out.writeShort(7);
            out.writeByte(1);
            out.writeUTF("Việc");
            out.writeUTF("Làm đi");
            out.writeByte(2);
            for (const char* name : {"Một", ""}) {
                out.writeUTF(name);
                out.writeByte(4);
                out.writeShort(21);
                out.writeUTF("Gợi ý");
            }
            writeShorts(out, counts);
        });
        return player.task;
    };
    EXPECT_EQ(receiveTask({})->stepCounts, (std::vector{-1, -1}));
    EXPECT_EQ(receiveTask({2, 5, 6})->stepCounts, (std::vector{5, 6}));
    // The first of the three counts is the progress, the 5 and 6 after it are the goals of the two
    // steps.
    EXPECT_EQ(player.task->count, 2);
    EXPECT_EQ(player.task->stepHints, (std::vector<std::string>{"Gợi ý", ""}));
    EXPECT_EQ(client.scene->taskMapIds, (std::vector{21, 21}));
    receive(client, Cmd::taskUpdate, [](ByteWriter& out) { out.writeShort(3); });
    EXPECT_EQ(player.task->count, 3);
    // The message has no payload. The progress of 3 belonged to the finished step, so it starts
    // again at 0.
    receive(client, Cmd::taskNext);
    EXPECT_EQ(player.task->count, 0) << "nothing of the next step is done yet";
}
