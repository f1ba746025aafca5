#pragma once

#include <functional>
#include <string>

#include "platform/folder.h"
#include "practice/server/fact_file.h"

namespace practice {

class Accounts;
class Clans;

/// Keeps the players and their clans in a file of a folder, from one start of the server to the next.
class Memory {
public:
    using Log = std::function<void(const std::string&)>;

    /// Fills accounts and clans from the file. A damaged one is put aside.
    Memory(const std::string& dataFolder, Log lines, Accounts& allAccounts, Clans& allClans);

    void save();  ///< what has changed; a disk that refuses is told to the log

private:
    void recall();

    const platform::Folder folder;
    const std::string path;
    const Log log;
    Accounts& accounts;
    Clans& clans;
    std::unique_ptr<FactFile> file;  ///< none when it can't be used
    bool isRefused = false;          ///< the last time
};

}  // namespace practice
