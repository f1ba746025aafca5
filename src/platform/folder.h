#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "platform/bytes.h"

namespace platform {

class SystemLog;
class Worker;

class FileError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

enum class Links {
    refused,  ///< a symbolic link in the folder is as good as missing
    followed,
};

enum class Flush {
    toDisk,  ///< the new content survives a power cut
    behind,  ///< so does this one, but all others go first: for what comes in hundreds
    later,   ///< quick, for what can be fetched again; a power cut may bring the old file back or lose it
};

struct FolderEntry {
    std::string name;
    bool isFolder = false;
};

/// The files below one folder, and nothing else. Names are relative to it ("second/acc"; a slash in front
/// changes nothing); one with ".." leads nowhere. Any thread.
///
/// With a worker no caller waits for a flush: the old file keeps its name on the disk until the new one is
/// flushed, while this object shows the new one at once. Each file is kept or refused for itself: what
/// belongs together stands in one.
class Folder {
public:
    /// The log hears of what the disk refuses as the worker flushes.
    Folder(std::string rootPath, Links linkRule, Worker* flushingWorker = nullptr,
           const SystemLog* refusalLog = nullptr);
    ~Folder();  ///< when all is on the disk

    std::string pathOf(const std::string& name) const;  ///< the full path; throws FileError for a bad name

    std::optional<Bytes> read(const std::string& name) const;  ///< none when it is missing or no plain file
    bool exists(const std::string& name) const;
    std::vector<FolderEntry> list(const std::string& name = "") const;  ///< by name; empty when it is missing
    std::int64_t bytesOf(const std::string& name) const;  ///< of a file that is on the disk; else 0

    // These throw FileError when the disk refuses. When it does so only as the worker flushes what is written
    // `behind`, the next such write throws, and of what waited behind it nothing is written.
    /// The old content or the new, never half.
    void write(const std::string& name, ByteView bytes, Flush flush = Flush::toDisk) const;
    void append(const std::string& name, ByteView bytes) const;
    void makeFolder(const std::string& name = "") const;  ///< with those above it
    void remove(const std::string& name) const;  ///< a file, or a folder with all in it; missing is fine

    std::int64_t freeBytes() const;  ///< that this user may still fill on the folder's disk
    void removeUnfinished() const;   ///< what a program that was killed had begun to write, here and below

    const std::string root;

private:
    struct Unfinished;

    void check(bool done, const char* what, const std::string& name) const;
    void finish(const std::string& path, const std::string& beside, Flush flush) const;

    const Links links;
    Worker* const worker;
    const SystemLog* const log;
    const std::unique_ptr<Unfinished> unfinished;
};

}  // namespace platform
