/*
 * Keeps the player's task and its side goals in step with the server. onTaskGet builds a whole new
 * TaskRecord, onTaskNext moves it to the next step and onTaskUpdate sets its count; the latter two
 * do nothing to a player without a task. The objective handlers work on a separate list,
 * taskItems. The NPC and map of each step are kept in the scene, as lists parallel to the steps.
 */
#include <algorithm>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "base/server_limits.h"
#include "host/client_instance.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "world/data/task_record.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// Holds one step as it was read, until onTaskGet spreads it over parallel lists.
struct TaskStep {
    std::string name;
    int npcTemplateId = 0;
    int mapId = 0;
    std::string hint;
};

TaskStep readTaskStep(ByteReader& in) {
    TaskStep step;
    step.name = in.readUTF();
    step.npcTemplateId = in.readPlace();
    step.mapId = in.readShort();
    step.hint = in.readUTF();
    // The hint has to be read even if the step has no name, or the next step would begin at the
    // wrong byte; it is dropped afterwards.
    if (step.name.empty()) step.hint.clear();
    return step;
}

/// The NPC in focus may be the one that the step before led to.
void forgetMarkedNpc(ClientInstance& client) {
    if (client.players->getMyCharacter()->focusNpc) client.players->clearNpcTaskMarkers();
}

// Appends a goal to the list without looking for one of the same kind. Designated initialisers run
// in the order written, which is therefore the order of the bytes.
void onObjectiveAdd(ClientInstance& client, ByteReader& in) {
    const auto goal = std::make_shared<InfoRecordSmall>(InfoRecordSmall{.goalKind = in.readByte(),
                                                                        .goalCount = in.readShort(),
                                                                        .goalTarget = in.readShort(),
                                                                        .title = in.readUTF(),
                                                                        .description = in.readUTF(),
                                                                        .monsterTemplate = in.readPlace(),
                                                                        .spareByte = in.readByte()});
    serverLimits::add(client.players->getMyCharacter()->taskItems, goal, serverLimits::listedTexts);
}

void onObjectiveProgress(ClientInstance& client, ByteReader& in) {
    const int kind = in.readByte();
    const int count = in.readShort();
    const auto& goals = client.players->getMyCharacter()->taskItems;
    // Takes the first goal of the kind: with kinds 3, 5, 5 a message for 5 changes the second
    // entry and leaves the third. An unknown kind changes nothing.
    const auto goal = std::ranges::find(goals, kind, [](const auto& one) { return one->goalKind; });
    if (goal != goals.end()) (*goal)->goalCount = count;
}

void onTaskGet(ClientInstance& client, ByteReader& in) {
    // A step has at least 2 bytes for the length of its name, 1 for the NPC, 2 for the map and 2
    // for the length of its hint.
    constexpr int leastStepBytes = 7, unknownCount = -1;
    const int taskId = in.readShort();
    const int stepIndex = in.readByte();
    const std::string name = in.readUTF();
    const std::string description = in.readUTF();
    const std::vector<TaskStep> steps =
        readList(in, in.readCount(), leastStepBytes, [&](int) { return readTaskStep(in); });
    int progress = unknownCount;
    // One count per step, all -1 at first, so a count that the reading below doesn't reach stays
    // -1. With three steps and a message that ends after one count of 10, the list is 10, -1, -1.
    std::vector<int> counts(steps.size(), unknownCount);
    client.guard("Loi TASK_GET ", [&] {
        progress = in.readShort();
        for (int& count : counts) count = in.readShort();
    });

    std::vector<std::string> texts, hints;
    // Cleared after the steps were read, so a failure while reading them leaves the old lists
    // whole. Entry i of both lists belongs to step i.
    client.scene->taskNpcTemplates.clear();
    client.scene->taskMapIds.clear();
    for (const TaskStep& step : steps) {
        texts.push_back(step.name);
        hints.push_back(step.hint);
        client.scene->taskNpcTemplates.push_back(step.npcTemplateId);
        client.scene->taskMapIds.push_back(step.mapId);
    }
    client.players->getMyCharacter()->task =
        std::make_shared<TaskRecord>(client, taskId, stepIndex, name, description, std::move(texts),
                                     std::move(counts), progress, std::move(hints));
    forgetMarkedNpc(client);
    client.players->onTaskStep(false);
}

// The message brings no data: the client itself raises the step and starts its count at 0. Markers
// are cleared here whether or not an NPC is in focus.
void onTaskNext(ClientInstance& client, ByteReader&) {
    client.logger->debugLog("TASK NEXT");
    const std::shared_ptr<TaskRecord> task = client.players->getMyCharacter()->task;
    if (!task) return;
    ++task->stepIndex;
    task->count = 0;
    client.players->clearNpcTaskMarkers();
    client.players->onTaskStep(true);
}

void onTaskUpdate(ClientInstance& client, ByteReader& in) {
    constexpr int targetBytes = 4;
    Character& player = *client.players->getMyCharacter();
    const int count = in.readShort();
    if (!player.task) return;
    player.task->count = count;
    forgetMarkedNpc(client);
    // The target is two shorts. When fewer than 4 bytes are left, the former target stays.
    if (in.available() < targetBytes) return;
    player.taskTargetX = in.readShort();
    player.taskTargetY = in.readShort();
}

constexpr MessageRow taskTable[] = {
    {Cmd::objectiveAdd, "OBJECTIVE_ADD", onObjectiveAdd},
    {Cmd::objectiveProgress, "OBJECTIVE_PROGRESS", onObjectiveProgress},
    {Cmd::taskGet, "TASK_GET", onTaskGet},
    {Cmd::taskNext, "TASK_NEXT", onTaskNext},
    {Cmd::taskUpdate, "TASK_UPDATE", onTaskUpdate},
};

}  // namespace

const TopicRows taskRows = taskTable;
