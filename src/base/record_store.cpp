/*
 * Keeps named records as files, in the data folder itself for the primary instance and in "second"
 * for the other. The main thread does the file work directly. Calls of loadRecord and saveRecord
 * from other threads go through handOff, which puts one Request into pending and waits until the
 * main thread has run serviceMainThread. The name alone tells what kind a record is, and that
 * decides whether it counts against the room for server data, how soon it is flushed and which
 * clean-up may delete it.
 */
#include "base/record_store.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <condition_variable>
#include <stdexcept>

#include "base/data_stream.h"
#include "base/logger.h"
#include "base/record_names.h"
#include "base/server_limits.h"
#include "base/text.h"
#include "base/text_util.h"
#include "host/client_instance.h"
#include "platform/folder.h"
#include "platform/platform.h"

/// File work that another thread asks for. It may outlive the patience of that thread.
struct RecordStore::Request {
    std::string name;
    std::optional<Bytes> toSave;  ///< none: load
    // Stays empty for a save, for a missing record and when the work failed.
    std::optional<Bytes> loaded = {};
    // Read and set under handOffLock; the wait tests it, as a condition variable can wake without
    // cause.
    bool isDone = false;
    std::condition_variable done = {};
};

namespace {

constexpr const char* secondPath = "second";
constexpr const char* musicPath = "music";

// Control characters and both slashes are refused, so a name stays a single entry of its folder. A
// colon passes, because pathIn replaces it.
bool isSafeName(const std::string& name) {
    return !name.empty() && name != "." && name != ".." && std::ranges::none_of(name, [](unsigned char c) {
        return c < ' ' || c == 0x7F || c == '/' || c == '\\';
    });
}

/// Disks of other systems refuse a colon, which each server's address has.
std::string pathIn(const std::string& folder, const std::string& name) {
    // "host:80" becomes "host_80". A refused name throws here, while readFile tests the name
    // beforehand and reports no record.
    if (!isSafeName(name)) throw std::invalid_argument("\"" + name + "\" is no name for a record");
    return folder + "/" + replace(name, ":", "_");
}

/// As older clients have named it.
std::string formerPathIn(const std::string& folder, const std::string& name) {
    return folder + "/" + name;
}

// An index past the end is simply no digit, so callers need not check the length. The cast is
// needed because isdigit is undefined for negative chars.
bool isDigitAt(const std::string& name, std::size_t index) {
    return index < name.size() && std::isdigit(static_cast<unsigned char>(name[index]));
}

/// Single pictures, which are asked for again one by one: "2Small17", "2bgItem5".
bool isSinglePicture(const std::string& name) {
    // Exactly one leading digit: "2Small17" matches, "12Small" does not.
    return isDigitAt(name, 0) && !isDigitAt(name, 1);
}

/// What the server remembers here. It does without when it is lost.
bool isServersNote(const std::string& name) {
    return name.starts_with("VTrecord");
}

/// "x2blend13layer1": made anew from its single picture.
bool isBlendedPicture(const std::string& name) {
    // An empty name is fine here, as name[0] of an empty string is the null character.
    return name[0] == 'x' && name.find("blend") == 2;
}

// These names may vanish at any time: thinOutServerData deletes them and writeFile lets their
// flush wait.
bool isReplaceable(const std::string& name) {
    return isSinglePicture(name) || isBlendedPicture(name) || isServersNote(name);
}

/// With the version of the downloaded resources ("x2button"): it vouches for them.
bool isZoomPicture(const std::string& name) {
    return isSinglePicture(name) || (name[0] == 'x' && isDigitAt(name, 1)) || name == "ResVersion";
}

bool isServerData(const std::string& name) {
    return isZoomPicture(name) || name.starts_with("VT") || name == "ImageSource" ||
           name == recordName::clientType;
}

/// The list of servers gives the player's choice its meaning: it stays.
bool isDeletable(const std::string& name) {
    // Also decides in writeFile which records count against mostKept.
    return isServerData(name) && !name.starts_with("VTlink");
}

Bytes encoded(const std::string& text) {
    DataWriter out;
    out.writeUTF(text);
    return out.toByteArray();
}

Bytes encoded(int value) {
    // Only the low byte is kept, so values from -128 to 127 come back unchanged from loadInt.
    return {static_cast<std::uint8_t>(value)};
}

}  // namespace

RecordStore::~RecordStore() {
    // Seen by the cleaning of thinOutServerData before its next file, where it stops.
    isEnding = true;
}

void RecordStore::saveRecord(const std::string& name, const Bytes& bytes) {
    // A failure on the main thread reaches the caller. From another thread it is caught by the
    // guard in serviceMainThread, and the caller learns nothing of it.
    if (isMainThread())
        writeFile(ownPath(), name, bytes);
    else
        handOff(name, bytes);
}

std::optional<Bytes> RecordStore::loadRecord(const std::string& name) {
    return isMainThread() ? readFile(name) : handOff(name, std::nullopt);
}

void RecordStore::saveString(const std::string& name, const std::string& text) {
    client.guard("Cannot save RMS: ", [&] { saveRecord(name, encoded(text)); });
}

std::optional<std::string> RecordStore::loadString(const std::string& name) {
    // Declared outside the guard, so a failed load or decoding returns no text.
    std::optional<std::string> text;
    client.guard("Cannot load RMS: ", [&] {
        if (auto bytes = loadRecord(name)) text = DataReader(std::move(*bytes)).readUTFAsItCame();
    });
    return text;
}

void RecordStore::saveInt(const std::string& name, int value) {
    client.guard("Cannot save RMS: ", [&] { saveRecord(name, encoded(value)); });
}

int RecordStore::loadInt(const std::string& name) {
    const auto bytes = loadRecord(name);
    // -1 stands for a missing or empty record, so a stored -1 cannot be told from none.
    return bytes && !bytes->empty() ? toSignedByte(bytes->front()) : -1;
}

void RecordStore::deleteRecord(const std::string& name) {
    client.guard("Cannot delete RMS: ", [&] {
        // Both spellings go, or readFile would find the former file after the deletion. pathIn
        // comes first and throws on a bad name before anything is removed.
        for (const std::string& path : {pathIn(ownPath(), name), formerPathIn(ownPath(), name)})
            client.platform().data->remove(path);
    });
}

void RecordStore::deleteServerData() {
    deleteRecords(isDeletable);
    // What writeFile counted here was chosen by the same isDeletable, so the count starts again.
    kept.data = 0;
}

/// Beside the game: some disks take long to look at thousands of files.
void RecordStore::thinOutServerData() {
    // The path and the limit are worked out on the calling thread and copied into the task.
    cleaning.start([this, path = ownPath(), most = mostKept / 2] {
        const platform::Folder& data = *client.platform().data;
        std::vector<std::string> replaceable;
        std::int64_t bytes = 0;
        for (const platform::FolderEntry& entry : data.list(path)) {
            if (isEnding) return;
            const std::string name = path + "/" + entry.name;
            // The sum covers more than what is deleted: "x2button" adds to the bytes but is not
            // thinned out.
            if (isDeletable(entry.name)) bytes += data.bytesOf(name);
            if (isReplaceable(entry.name)) replaceable.push_back(name);
        }
        // Up to half of mostKept nothing happens. Beyond it all the replaceable files go, not just
        // enough of them to get below the half.
        if (bytes <= most) return;
        for (const std::string& name : replaceable) {
            if (isEnding) return;
            client.guard("Cannot delete RMS: ", [&] { data.remove(name); });
            platform::sleepMs(1);  // in which the game gets at its own files
        }
    });
}

void RecordStore::deleteZoomPictures() {
    deleteRecords(isZoomPicture);
}

void RecordStore::deleteRecords(bool (*isMeant)(const std::string& name)) {
    const platform::Folder& data = *client.platform().data;
    const auto deleteIn = [&](const std::string& path) {
        for (const platform::FolderEntry& entry : data.list(path)) {
            // Each removal has its own guard, so one file that cannot be deleted doesn't keep the
            // others.
            if (!entry.isFolder && isMeant(entry.name))
                client.guard("Cannot delete RMS: ", [&] { data.remove(path + "/" + entry.name); });
        }
    };
    deleteIn(secondPath);
    // The primary instance clears both folders, the second one only its own.
    if (client.isPrimary()) deleteIn("");
}

void RecordStore::serviceMainThread() {
    std::shared_ptr<Request> request;
    {
        const std::lock_guard lock(handOffLock);
        // Copied under the lock, but the file work runs without it, so a waiting thread can still
        // time out. pending stays set meanwhile and turns other requests away.
        request = pending;
    }
    if (!request) return;
    std::optional<Bytes> loaded;
    // A failure ends inside the guard, so the steps below still run and release the waiting
    // thread.
    client.guard("Cannot save RMS: ", [&] {
        if (request->toSave)
            writeFile(ownPath(), request->name, *request->toSave);
        else
            loaded = readFile(request->name);
    });
    const std::lock_guard lock(handOffLock);
    request->loaded = std::move(loaded);
    request->isDone = true;
    request->done.notify_all();
    // Only here does the slot become free, even if the asking thread gave up long ago.
    pending.reset();
}

std::optional<Bytes> RecordStore::handOff(const std::string& name, std::optional<Bytes> toSave) {
    const bool isSave = toSave.has_value();
    std::unique_lock lock(handOffLock);
    // There is one slot and no queue: a second request is logged and dropped, and a dropped load
    // looks like a missing record.
    if (pending) {
        client.logger->platformError("Cannot " + std::string(isSave ? "save" : "load") + " RMS " + name +
                                     " because current is " + (isSave ? "saving " : "loading ") +
                                     pending->name);
        return std::nullopt;
    }
    const auto request = std::make_shared<Request>();
    request->name = name;
    request->toSave = std::move(toSave);
    pending = request;
    // The wait gives up the lock, which serviceMainThread needs to take the request. After a
    // timeout the request stays pending, so a save may still be written later, while a load
    // returns nothing.
    if (!request->done.wait_for(lock, handOffPatience, [&] { return request->isDone; }))
        client.logger->platformError("TOO LONG TO " + std::string(isSave ? "SAVE" : "LOAD") + " RMS " + name);
    // The lock is held again here, so the main thread cannot be filling loaded at the same time.
    return std::move(request->loaded);
}

std::string RecordStore::dataFolder() const {
    return client.platform().data->root;
}

std::string RecordStore::secondFolder() const {
    return dataFolder() + "/" + secondPath;
}

void RecordStore::saveRecordSecond(const std::string& name, const Bytes& bytes) {
    // This folder has no hand-off: a call from another thread writes nothing.
    if (isMainThread()) writeFile(secondPath, name, bytes);
}

void RecordStore::saveStringSecond(const std::string& name, const std::string& text) {
    client.guard("Cannot save RMS: ", [&] { saveRecordSecond(name, encoded(text)); });
}

void RecordStore::saveIntSecond(const std::string& name, int value) {
    client.guard("Cannot save RMS: ", [&] { saveRecordSecond(name, encoded(value)); });
}

void RecordStore::saveIntFirst(const std::string& name, int value) {
    // Goes to the data folder itself, whichever instance calls.
    client.guard("Cannot save RMS: ", [&] { writeFile("", name, encoded(value)); });
}

void RecordStore::saveMusicFile(const std::string& name, const Bytes& bytes) {
    if (!isMainThread()) return;
    // The same ending that MusicFolder looks for, in either case of letters.
    if (!lowerCase(name).ends_with(".mp3")) throw std::invalid_argument("\"" + name + "\" is no music file");
    writeFile(musicPath, name, bytes);
}

std::string RecordStore::bytesToHex(const Bytes& bytes) {
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string text;
    for (const int byte : bytes) {
        // The high half comes first: 47 gives "2F".
        text += digits[static_cast<std::size_t>(byte >> 4)];
        text += digits[static_cast<std::size_t>(byte & 15)];
    }
    return text;
}

Bytes RecordStore::hexToBytes(const std::string& text) {
    Bytes bytes;
    for (std::size_t i = 0; i < text.size(); i += 2) {
        const char* const end = text.data() + std::min(i + 2, text.size());
        std::uint8_t byte = 0;
        // An odd length leaves one character at the end and throws. So does a pair such as "4G",
        // where parsing stops before the end.
        if (end - (text.data() + i) != 2 || std::from_chars(text.data() + i, end, byte, 16).ptr != end)
            throw std::invalid_argument("no hex digits");
        bytes.push_back(byte);
    }
    return bytes;
}

void RecordStore::writeFile(const std::string& folder, const std::string& name, const Bytes& bytes) {
    const std::string path = pathIn(folder, name);
    const platform::Folder& data = *client.platform().data;
    const std::optional<Bytes> replaced = data.read(path);
    // Unchanged content is not written again. A missing file never equals the bytes, so even an
    // empty record is created.
    if (replaced == bytes) return;
    // Only music and deletable server data are limited; the player's own settings are written
    // without this check.
    if (folder == musicPath || isDeletable(name)) {
        // Only the difference counts: 100 bytes in place of 300 add -200.
        const std::int64_t added = std::ssize(bytes) - (replaced ? std::ssize(*replaced) : 0);
        // Tested before the counts change, so a refused file leaves them as they were.
        if (data.freeBytes() < serverLimits::megabytesLeftFree * 1'000'000 ||
            kept.data + kept.music + added > mostKept)
            throw platform::FileError("there is no room for what servers send: " + path + " is not kept");
        (folder == musicPath ? kept.music : kept.data) += added;
    }
    data.makeFolder(folder);
    const bool mayBeLost = folder == musicPath || isReplaceable(name);
    // The order of the tests matters, since single pictures are deletable too: "2Small17" is
    // flushed later, "x2button" behind, and "svselect" goes to disk.
    data.write(path, bytes,
               mayBeLost ? platform::Flush::later
               : isDeletable(name)
                   ? platform::Flush::behind  // what the player has chosen doesn't wait for it
                   : platform::Flush::toDisk);
}

std::optional<Bytes> RecordStore::readFile(const std::string& name) {
    if (!isSafeName(name)) return std::nullopt;
    const platform::Folder& data = *client.platform().data;
    std::optional<Bytes> bytes = data.read(pathIn(ownPath(), name));
    // The colon-free name is tried first; the former spelling is read only if that file is missing
    // and the name has a colon.
    return bytes || name.find(':') == name.npos ? bytes : data.read(formerPathIn(ownPath(), name));
}

std::string RecordStore::ownPath() const {
    return client.isPrimary() ? "" : secondPath;
}
