#include "platform/folder.h"

#include <dirent.h>
#include <fcntl.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/statvfs.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <cstdio>
#include <cstring>
#include <memory>

#include "platform/descriptor.h"

namespace platform {

namespace {

constexpr mode_t ownFolder = 0700, ownFile = 0600;        // logins are kept here: nobody else reads them
constexpr std::string_view unfinishedFile = ".writing-";  // behind it the number of the thread that writes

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
};

/// Without a folder when there is none; `errno` says why.
Place placeOf(const std::string& root, Links links, const std::string& name) {
    const auto parts = partsOf(name);
    Place place;
    if (!parts) {
        errno = EACCES;
        return place;
    }
    place.folder = openFolder(AT_FDCWD, root, Links::followed);
    for (const std::string& part : *parts) {
        if (place.name != ".") {
            Descriptor below = openFolder(place.folder.get(), place.name, links);
            place.folder = std::move(below);
        }
        if (!place.folder) break;
        place.name = part;
    }
    return place;
}

std::vector<std::string> namesIn(int folder) {
    std::vector<std::string> names;
    const int again = ::openat(folder, ".", O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const std::unique_ptr<DIR, int (*)(DIR*)> entries(again < 0 ? nullptr : ::fdopendir(again), &::closedir);
    if (!entries) return names;
    while (const dirent* entry = ::readdir(entries.get())) {
        const std::string name = entry->d_name;
        if (name != "." && name != "..") names.push_back(name);
    }
    std::ranges::sort(names);
    return names;
}

/// Removes a link itself, never what it leads to.
bool removeTree(int folder, const std::string& name) {
    if (::unlinkat(folder, name.c_str(), 0) == 0 || errno == ENOENT) return true;
    if (errno != EISDIR && errno != EPERM) return false;
    if (const Descriptor below = openFolder(folder, name, Links::refused)) {
        for (const std::string& entry : namesIn(below.get())) {
            if (!removeTree(below.get(), entry)) return false;
        }
    }
    return ::unlinkat(folder, name.c_str(), AT_REMOVEDIR) == 0 || errno == ENOENT;
}

bool writeAll(int file, ByteView bytes) {
    while (!bytes.empty()) {
        const ssize_t count = ::write(file, bytes.data(), bytes.size());
        if (count < 0 && errno != EINTR) return false;
        if (count > 0) bytes = bytes.subspan(static_cast<std::size_t>(count));
    }
    return true;
}

}  // namespace

std::string Folder::pathOf(const std::string& name) const {
    const auto parts = partsOf(name);
    if (!parts) throw FileError("the name " + name + " leads out of " + root);
    std::string path = root;
    for (const std::string& part : *parts) path += "/" + part;
    return path;
}

void Folder::check(bool done, const char* what, const std::string& name) const {
    if (!done) throw FileError(root + "/" + name + " cannot be " + what + ": " + std::strerror(errno));
}

std::optional<Bytes> Folder::read(const std::string& name) const {
    const Place place = placeOf(root, links, name);
    // Without O_NONBLOCK a pipe of that name would hold the caller.
    const Descriptor file(::openat(place.folder.get(), place.name.c_str(),
                                   O_RDONLY | O_CLOEXEC | O_NONBLOCK | linkFlag(links)));
    struct stat about {};
    if (!file || ::fstat(file.get(), &about) != 0 || !S_ISREG(about.st_mode)) return std::nullopt;

    Bytes bytes(static_cast<std::size_t>(about.st_size));
    std::size_t filled = 0;
    while (filled < bytes.size()) {
        const ssize_t count = ::read(file.get(), bytes.data() + filled, bytes.size() - filled);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return std::nullopt;
        if (count == 0) break;
        filled += static_cast<std::size_t>(count);
    }
    bytes.resize(filled);
    return bytes;
}

bool Folder::exists(const std::string& name) const {
    const Place place = placeOf(root, links, name);
    struct stat about {};
    const int flags = links == Links::refused ? AT_SYMLINK_NOFOLLOW : 0;
    return place.folder && ::fstatat(place.folder.get(), place.name.c_str(), &about, flags) == 0 &&
           !S_ISLNK(about.st_mode);
}

std::vector<FolderEntry> Folder::list(const std::string& name) const {
    std::vector<FolderEntry> entries;
    const Place place = placeOf(root, links, name);
    const Descriptor folder = openFolder(place.folder.get(), place.name, links);
    if (!folder) return entries;
    for (std::string& entry : namesIn(folder.get())) {
        struct stat about {};
        const int flags = links == Links::refused ? AT_SYMLINK_NOFOLLOW : 0;
        if (::fstatat(folder.get(), entry.c_str(), &about, flags) != 0) continue;
        if (S_ISDIR(about.st_mode) || S_ISREG(about.st_mode))
            entries.push_back({std::move(entry), S_ISDIR(about.st_mode)});
    }
    return entries;
}

void Folder::write(const std::string& name, ByteView bytes, Flush flush) const {
    const Place place = placeOf(root, links, name);
    check(static_cast<bool>(place.folder), "written", name);
    // One thread writes one file at a time, so its number makes the name its own.
    const std::string beside = std::string(unfinishedFile) + std::to_string(::gettid());
    {
        const Descriptor file(::openat(place.folder.get(), beside.c_str(),
                                       O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC | O_NOFOLLOW, ownFile));
        check(static_cast<bool>(file), "written", name);
        const bool isWhole =
            writeAll(file.get(), bytes) && (flush == Flush::later || ::fsync(file.get()) == 0);
        if (!isWhole ||
            ::renameat(place.folder.get(), beside.c_str(), place.folder.get(), place.name.c_str()) != 0) {
            const int error = errno;
            ::unlinkat(place.folder.get(), beside.c_str(), 0);
            errno = error;
            check(false, "written", name);
        }
    }
    if (flush == Flush::toDisk) ::fsync(place.folder.get());
}

void Folder::append(const std::string& name, ByteView bytes) const {
    const Place place = placeOf(root, links, name);
    const Descriptor file(::openat(place.folder.get(), place.name.c_str(),
                                   O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC | linkFlag(links), ownFile));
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
    for (std::size_t slash = root.find('/', 1); slash != root.npos; slash = root.find('/', slash + 1))
        make(AT_FDCWD, root.substr(0, slash));
    make(AT_FDCWD, root);
    Descriptor folder = openFolder(AT_FDCWD, root, Links::followed);
    for (const std::string& part : *parts) {
        make(folder.get(), part);
        Descriptor below = openFolder(folder.get(), part, links);
        folder = std::move(below);
    }
    if (!folder && refusal != 0) errno = refusal;
    check(static_cast<bool>(folder), "made", name);
}

std::int64_t Folder::freeBytes() const {
    struct statvfs disk {};
    if (::statvfs(root.c_str(), &disk) != 0) return 0;
    return static_cast<std::int64_t>(disk.f_bavail) * static_cast<std::int64_t>(disk.f_frsize);
}

void Folder::removeUnfinished() const {
    const auto isLeftBehind = [](const std::string& name) {
        int writer = 0;
        if (!name.starts_with(unfinishedFile)) return false;
        std::from_chars(name.data() + unfinishedFile.size(), name.data() + name.size(), writer);
        return writer > 0 && ::kill(writer, 0) != 0 && errno == ESRCH;  // another client may be at it
    };
    const auto removeIn = [&](const std::string& path) {
        for (const FolderEntry& entry : list(path))
            if (!entry.isFolder && isLeftBehind(entry.name)) remove(path + "/" + entry.name);
    };
    removeIn("");
    for (const FolderEntry& entry : list())
        if (entry.isFolder) removeIn(entry.name);
}

void Folder::remove(const std::string& name) const {
    const Place place = placeOf(root, links, name);
    if (!place.folder && errno == ENOENT) return;
    if (place.name == ".") errno = EBUSY;  // the folder itself stays
    check(place.folder && place.name != "." && removeTree(place.folder.get(), place.name), "removed", name);
}

}  // namespace platform
