#pragma once

#include <string>
#include <vector>

class ClientInstance;

/// The local player's main task.
struct TaskRecord {
    TaskRecord() = default;
    /// Breaks the name and the description into lines of the game panel's width.
    TaskRecord(ClientInstance& client, int id, int step, const std::string& name,
               const std::string& description, std::vector<std::string> texts, std::vector<int> counts,
               int progress, std::vector<std::string> hints);

    int taskId = 0;
    int stepIndex = 0;
    int count = 0;                ///< progress of the current step
    std::vector<int> stepCounts;  ///< needed for each step
    std::vector<std::string> nameLines, descriptionLines;
    std::vector<std::string> stepTexts;  ///< lines of the task list; may be empty
    std::vector<std::string> stepHints;  ///< shown when a step is reached
};

/// A side goal: so many monsters of a kind.
struct InfoRecordSmall {
    static constexpr int kill = 0;

    int goalKind = kill;
    int goalCount = 0, goalTarget = 0;
    std::string title, description;
    int monsterTemplate = 0;
    int spareByte = 0;
};
