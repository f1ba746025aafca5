/*
 * Reads, writes, lists and removes files below one root folder and refuses names with ".." in
 * them. write() puts the bytes into a file beside the wanted one and notes it in
 * Unfinished::names; finish(), on the caller's thread or the worker's, then renames it into place,
 * after a flush unless that is left for later. Until then read(), exists(), list() and append()
 * consult names, under its lock, to meet the newest state. A failure on the worker goes to the log
 * or, for Flush::behind, is kept for a later write to throw.
 */
#include "platform/folder.h"

#include <dirent.h>
#include <fcntl.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/statvfs.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <charconv>
#include <cstdio>
#include <cstring>
#include <map>
#include <mutex>
#include <utility>

#include "platform/descriptor.h"
#include "platform/system_log.h"
#include "platform/threads.h"

namespace platform {

namespace {

constexpr mode_t ownFolder = 0700, ownFile = 0600;        // logins are kept here: nobody else reads them
constexpr std::string_view unfinishedFile = ".writing-";  // behind it the number of the program that writes

// Drops empty parts and single dots: "/a//./b/" gives a and b, and "" gives no parts, which means
// the root itself. A zero byte is refused because the system calls would end the name there and
// use another one than was checked.
std::optional<std::vector<std::string>> partsOf(const std::string& name) {
    std::vector<std::string> parts;
    if (name.find('\0') != name.npos) return std::nullopt;
    for (std::size_t from = 0; from <= name.size();) {
        const std::size_t end = std::min(name.find('/', from), name.size());
        std::string part = name.substr(from, end - from);
        if (part == "..") return std::nullopt;
        if (!part.empty() && part != ".") parts.push_back(std::move(part));
        from = end + 1;
    }
    return parts;
}

std::string joined(const std::vector<std::string>& parts) {
    std::string path;
    for (const std::string& part : parts) path += "/" + part;
    return path;
}

// O_NOFOLLOW heeds only the last part of a path, which is why placeOf() opens the folders one by
// one.
int linkFlag(Links links) {
    return links == Links::refused ? O_NOFOLLOW : 0;
}

Descriptor openFolder(int above, const std::string& name, Links links) {
    return Descriptor(::openat(above, name.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC | linkFlag(links)));
}

/// A file's folder, held open so that nothing can be put in its way, and its name there.
struct Place {
    Descriptor folder;
    std::string name = ".";
    std::string path = {};  ///< below the root, the same however it was written
};

/// Without a folder when there is none; `errno` says why.
Place placeOf(const std::string& root, Links links, const std::string& name) {
    const auto parts = partsOf(name);
    Place place;
    if (!parts) {
        errno = EACCES;
        return place;
    }
    place.path = joined(*parts);
    place.folder = openFolder(AT_FDCWD, root, Links::followed);
    // Runs one part behind: each round opens the folder that the round before has named. For
    // "a/b/c" it opens a and b and leaves c as the name. Without parts the name stays ".".
    for (const std::string& part : *parts) {
        if (place.name != ".") {
            Descriptor below = openFolder(place.folder.get(), place.name, links);
            // This swaps the two, so below closes the upper folder at the end of the block. Its
            // destructor keeps errno, so a failed open still tells why.
            place.folder = std::move(below);
        }
        if (!place.folder) break;
        place.name = part;
    }
    return place;
}

struct Found {
    std::string name;
    mode_t kind = 0;  ///< 0 where the disk doesn't tell
};

/// By name. To look at each of them would take long where there are many.
std::vector<Found> entriesIn(int folder) {
    std::vector<Found> found;
    // Opened anew because closedir() also closes the descriptor it was given, and the caller still
    // needs its own. A folder that cannot be opened counts as empty.
    const int again = ::openat(folder, ".", O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const std::unique_ptr<DIR, int (*)(DIR*)> entries(again < 0 ? nullptr : ::fdopendir(again), &::closedir);
    if (!entries) return found;
    while (const dirent* entry = ::readdir(entries.get())) {
        std::string name = entry->d_name;
        if (name != "." && name != "..")
            found.push_back({std::move(name), static_cast<mode_t>(DTTOIF(entry->d_type))});
    }
    std::ranges::sort(found, {}, &Found::name);
    return found;
}

/// All zero when nothing is there.
struct stat lookAt(int folder, const std::string& name, Links links) {
    struct stat about {};
    const int flags = links == Links::refused ? AT_SYMLINK_NOFOLLOW : 0;
    if (::fstatat(folder, name.c_str(), &about, flags) != 0) return {};
    return about;
}

/// Removes a link itself, never what it leads to.
bool removeTree(int folder, const std::string& name) {
    // Tried as a file first, which also removes links. The system refuses this for a folder with
    // EISDIR or EPERM, and only then are its entries removed. What is already gone counts as
    // removed.
    if (::unlinkat(folder, name.c_str(), 0) == 0 || errno == ENOENT) return true;
    if (errno != EISDIR && errno != EPERM) return false;
    if (const Descriptor below = openFolder(folder, name, Links::refused)) {
        for (const Found& entry : entriesIn(below.get())) {
            if (!removeTree(below.get(), entry.name)) return false;
        }
    }
    return ::unlinkat(folder, name.c_str(), AT_REMOVEDIR) == 0 || errno == ENOENT;
}

bool writeAll(int file, ByteView bytes) {
    while (!bytes.empty()) {
        // May take only some of the bytes; the loop goes on with the rest.
        const ssize_t count = ::write(file, bytes.data(), bytes.size());
        if (count < 0 && errno != EINTR) return false;
        if (count > 0) bytes = bytes.subspan(static_cast<std::size_t>(count));
    }
    return true;
}

/// Leaves nothing behind; `errno` still says why.
void removeRefused(int folder, const std::string& name) {
    const int error = errno;
    ::unlinkat(folder, name.c_str(), 0);
    errno = error;
}

}  // namespace

/// Files that are whole, but don't have their names yet.
struct Folder::Unfinished {
    /// Where the newest content stands. Hold the lock until it is open.
    const std::string& newestName(const std::string& path, const std::string& name) const {
        const auto found = names.find(path);
        return found == names.end() ? name : found->second;
    }

    /// Until all that waited behind it is given up, so that no record vouches for one that is missing.
    void tellRefusal() {
        const std::lock_guard guard(lock);
        if (!refusal) return;
        // A copy, since the reset below destroys the text. While files still wait in names the
        // refusal stays, and further writes with Flush::behind throw it again.
        const FileError told(*refusal);
        if (names.empty()) refusal.reset();
        throw told;
    }

    // Atomic because write() draws numbers without holding the lock.
    std::atomic<int> lastNumber = 0;
    std::mutex lock;                           ///< guards what follows
    std::map<std::string, std::string> names;  ///< by the path that each will have
    std::optional<std::string> refusal;        ///< of what was written `behind`, when the caller had gone on
};

Folder::Folder(std::string rootPath, Links linkRule, Worker* flushingWorker, const SystemLog* refusalLog)
    : root(std::move(rootPath)),
      links(linkRule),
      worker(flushingWorker),
      log(refusalLog),
      unfinished(std::make_unique<Unfinished>()) {}

Folder::~Folder() {
    // The jobs that write() posts use this object, so they have to end before its members go.
    if (worker) worker->wait();
}

std::string Folder::pathOf(const std::string& name) const {
    const auto parts = partsOf(name);
    if (!parts) throw FileError("the name " + name + " leads out of " + root);
    return root + joined(*parts);
}

// Takes the reason from errno, so nothing that may change errno can stand between the failed step
// and this call.
void Folder::check(bool done, const char* what, const std::string& name) const {
    if (!done) throw FileError(root + "/" + name + " cannot be " + what + ": " + std::strerror(errno));
}

std::optional<Bytes> Folder::read(const std::string& name) const {
    const Place place = placeOf(root, links, name);
    // Held from the look into names until the file is open, or finish() could rename it in
    // between. Once open, the descriptor keeps its content whatever happens to the name.
    std::unique_lock guard(unfinished->lock);
    // Without O_NONBLOCK a pipe of that name would hold the caller.
    const Descriptor file(::openat(place.folder.get(), unfinished->newestName(place.path, place.name).c_str(),
                                   O_RDONLY | O_CLOEXEC | O_NONBLOCK | linkFlag(links)));
    guard.unlock();
    struct stat about {};
    if (!file || ::fstat(file.get(), &about) != 0 || !S_ISREG(about.st_mode)) return std::nullopt;

    Bytes bytes(static_cast<std::size_t>(about.st_size));
    std::size_t filled = 0;
    while (filled < bytes.size()) {
        const ssize_t count = ::read(file.get(), bytes.data() + filled, bytes.size() - filled);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return std::nullopt;
        // The file has become shorter since its size was taken; the resize below cuts the buffer
        // to what was read.
        if (count == 0) break;
        filled += static_cast<std::size_t>(count);
    }
    bytes.resize(filled);
    return bytes;
}

bool Folder::exists(const std::string& name) const {
    const Place place = placeOf(root, links, name);
    const std::lock_guard guard(unfinished->lock);
    const std::string& newest = unfinished->newestName(place.path, place.name);
    const mode_t kind = lookAt(place.folder.get(), newest, links).st_mode;
    // A link shows up here only where links are refused, and then it counts as missing, as it does
    // for read().
    return kind != 0 && !S_ISLNK(kind);
}

std::vector<FolderEntry> Folder::list(const std::string& name) const {
    std::vector<FolderEntry> entries;
    const Place place = placeOf(root, links, name);
    const Descriptor folder = openFolder(place.folder.get(), place.name, links);
    if (!folder) return entries;

    // finish() renames under the same lock, so a new file is found either in names or on the disk
    // and cannot slip through between the two.
    std::unique_lock guard(unfinished->lock);
    std::vector<Found> found = entriesIn(folder.get());
    // The path "/a/b" is split into "/a", compared with the listed folder, and "b". For "/b" the
    // first half is empty, as is the root's path.
    for (const auto& [path, unfinishedName] : unfinished->names)
        if (path.substr(0, path.rfind('/')) == place.path)
            found.push_back({path.substr(path.rfind('/') + 1), S_IFREG});
    guard.unlock();
    std::ranges::stable_sort(found, {}, &Found::name);

    for (Found& entry : found) {
        // A file that is being written anew comes up twice, from the disk and from names. Sorting
        // has put both side by side, and the second is dropped.
        const bool isKnown = !entries.empty() && entries.back().name == entry.name;
        if (isKnown || entry.name.starts_with(unfinishedFile)) continue;
        const bool isTold = S_ISDIR(entry.kind) || S_ISREG(entry.kind);
        if (!isTold) entry.kind = lookAt(folder.get(), entry.name, links).st_mode;
        if (S_ISDIR(entry.kind) || S_ISREG(entry.kind))
            entries.push_back({std::move(entry.name), S_ISDIR(entry.kind)});
    }
    return entries;
}

std::int64_t Folder::bytesOf(const std::string& name) const {
    const Place place = placeOf(root, links, name);
    const struct stat about = lookAt(place.folder.get(), place.name, links);
    return S_ISREG(about.st_mode) ? about.st_size : 0;
}

void Folder::write(const std::string& name, ByteView bytes, Flush flush) const {
    const Place place = placeOf(root, links, name);
    check(static_cast<bool>(place.folder), "written", name);
    // The next check fails when a folder of that name can be opened. Such a success sets no errno,
    // so the reason is put there beforehand.
    errno = EISDIR;
    check(!openFolder(place.folder.get(), place.name, Links::refused), "written", name);
    if (flush == Flush::behind) unfinished->tellRefusal();

    std::string beside;
    Descriptor file;
    // O_EXCL never opens a file that exists. One left by an earlier program with the same number
    // only leads to the next try.
    while (!file) {
        beside = std::string(unfinishedFile) + std::to_string(::getpid()) + "-" +
                 std::to_string(++unfinished->lastNumber);
        file = Descriptor(::openat(place.folder.get(), beside.c_str(),
                                   O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC | O_NOFOLLOW, ownFile));
        check(file || errno == EEXIST, "written", name);
    }
    if (!writeAll(file.get(), bytes)) {
        removeRefused(place.folder.get(), beside);
        check(false, "written", name);
    }
    {
        const std::lock_guard guard(unfinished->lock);
        // Replaces the entry of an earlier write that still waits. If its finish() hasn't begun,
        // it will see that its file is no longer wanted and delete it.
        unfinished->names[place.path] = beside;
    }
    // Finished on the caller's thread, so a failure is thrown to the caller.
    if (!worker || flush == Flush::later) return finish(place.path, beside, flush);
    // Runs after write() has returned, so it holds copies of the names, and it catches the error
    // because no caller is left to receive it.
    const auto flushAndFinish = [this, path = place.path, beside, flush] {
        try {
            finish(path, beside, flush);
        } catch (const FileError& refused) {
            const std::lock_guard guard(unfinished->lock);
            if (flush == Flush::behind)
                unfinished->refusal = refused.what();
            else if (log)
                log->error(refused.what());
        }
    };
    worker->post(flushAndFinish, flush == Flush::behind ? Turn::last : Turn::next);
}

/// Gives a whole file its name, unless it was removed or had been written anew. What is written anew only
/// during the flush takes it all the same: else a file that is written without end would never reach the
/// disk.
void Folder::finish(const std::string& path, const std::string& beside, Flush flush) const {
    const Place place = placeOf(root, links, path);
    const int folder = place.folder.get();
    std::unique_lock guard(unfinished->lock);
    // The empty name matches no file, so a path that was removed from names isn't wanted either.
    bool isWanted = unfinished->newestName(path, "") == beside, isDone = true;
    // A flush can take long, and readers shouldn't wait for it.
    guard.unlock();
    if (isWanted && flush != Flush::later) {
        const Descriptor file(::openat(folder, beside.c_str(), O_RDONLY | O_CLOEXEC | O_NOFOLLOW));
        isDone = ::fsync(file.get()) == 0;
    }
    guard.lock();
    const auto newest = unfinished->names.find(path);
    isWanted = isWanted && newest != unfinished->names.end();
    // An entry that by now names a newer file stays, for that file's own finish() to take.
    if (isWanted && newest->second == beside) unfinished->names.erase(newest);
    // After one refusal the files written behind it are deleted too, until tellRefusal() has
    // cleared it.
    if (!isWanted || (flush == Flush::behind && unfinished->refusal)) {
        ::unlinkat(folder, beside.c_str(), 0);
        return;
    }
    // Still under the lock: the entry is gone from names, so a reader let in before the rename
    // would find the old content or none.
    isDone = isDone && ::renameat(folder, beside.c_str(), folder, place.name.c_str()) == 0;
    if (!isDone) removeRefused(folder, beside);
    guard.unlock();
    check(isDone, "written", path);
    // The new name is kept in the folder, so it needs a flush of its own.
    if (flush != Flush::later) ::fsync(folder);
}

void Folder::append(const std::string& name, ByteView bytes) const {
    const Place place = placeOf(root, links, name);
    std::unique_lock guard(unfinished->lock);
    // Adds to the unfinished file if there is one, since the rename would replace whatever was
    // added to the old one.
    const Descriptor file(::openat(place.folder.get(), unfinished->newestName(place.path, place.name).c_str(),
                                   O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC | linkFlag(links), ownFile));
    guard.unlock();
    check(file && writeAll(file.get(), bytes), "written", name);
}

void Folder::makeFolder(const std::string& name) const {
    const auto parts = partsOf(name);
    if (!parts) throw FileError("the name " + name + " leads out of " + root);
    int refusal = 0;  // the first one tells the reason: all below it is only missing
    const auto make = [&](int above, const std::string& path) {
        if (::mkdirat(above, path.c_str(), ownFolder) != 0 && errno != EEXIST && refusal == 0)
            refusal = errno;
    };
    // Starts behind the leading slash: for "/x/y/z" it makes "/x" and "/x/y", and the line after
    // the loop makes the whole.
    for (std::size_t slash = root.find('/', 1); slash != root.npos; slash = root.find('/', slash + 1))
        make(AT_FDCWD, root.substr(0, slash));
    make(AT_FDCWD, root);
    Descriptor folder = openFolder(AT_FDCWD, root, Links::followed);
    for (const std::string& part : *parts) {
        make(folder.get(), part);
        Descriptor below = openFolder(folder.get(), part, links);
        folder = std::move(below);
    }
    // Only the last open decides. A folder that couldn't be made but is there, as on a disk that
    // is only read, is no failure.
    if (!folder && refusal != 0) errno = refusal;
    check(static_cast<bool>(folder), "made", name);
}

std::int64_t Folder::freeBytes() const {
    struct statvfs disk {};
    if (::statvfs(root.c_str(), &disk) != 0) return 0;
    // Counts the blocks open to ordinary users: 1000 blocks of 4096 bytes give 4,096,000. A failed
    // query gives 0, like a full disk.
    return static_cast<std::int64_t>(disk.f_bavail) * static_cast<std::int64_t>(disk.f_frsize);
}

void Folder::removeUnfinished() const {
    const auto isLeftBehind = [](const std::string& name) {
        int writer = 0;
        if (!name.starts_with(unfinishedFile)) return false;
        // Reading stops at the second dash: ".writing-4711-3" gives 4711. Without a number writer
        // stays 0, and the file is kept.
        std::from_chars(name.data() + unfinishedFile.size(), name.data() + name.size(), writer);
        // Signal 0 only asks whether the process exists. Another error than ESRCH, such as EPERM,
        // means that it does. Zero and negative numbers would address groups of processes.
        return writer > 0 && ::kill(writer, 0) != 0 && errno == ESRCH;  // another client may be at it
    };
    const auto removeIn = [&](const std::string& path) {
        const Place place = placeOf(root, links, path);
        const Descriptor folder = openFolder(place.folder.get(), place.name, links);
        for (const Found& entry : entriesIn(folder.get()))
            if (isLeftBehind(entry.name)) removeTree(folder.get(), entry.name);
    };
    removeIn("");
    // Goes one level down: the root and the folders directly in it are searched, deeper ones are
    // not.
    for (const FolderEntry& entry : list())
        if (entry.isFolder) removeIn(entry.name);
}

void Folder::remove(const std::string& name) const {
    const Place place = placeOf(root, links, name);
    if (!place.folder && errno == ENOENT) return;
    if (place.name == ".") errno = EBUSY;  // the folder itself stays
    check(place.folder && place.name != ".", "removed", name);
    // Held through both steps, or finish() could rename a waiting file into place after the
    // removal and bring it back.
    const std::lock_guard guard(unfinished->lock);
    // The slash keeps neighbours apart: removing "a" also forgets "/a/b", but not "/ab".
    std::erase_if(unfinished->names, [&](const auto& one) {
        return one.first == place.path || one.first.starts_with(place.path + "/");
    });
    check(removeTree(place.folder.get(), place.name), "removed", name);
}

}  // namespace platform
