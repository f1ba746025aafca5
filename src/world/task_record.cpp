/*
 * Takes the constructor's arguments unnamed and unused, then runs only NOT_BUILT().
 */
#include "world/task_record.h"

#include "base/not_built.h"

TaskRecord::TaskRecord(ClientInstance&, int, int, const std::string&, const std::string&,
                       std::vector<std::string>, std::vector<int>, int, std::vector<std::string>) {
    NOT_BUILT();
}
