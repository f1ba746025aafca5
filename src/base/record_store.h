#pragma once

#include <atomic>
#include <chrono>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

#include "base/byte_conv.h"
#include "base/server_limits.h"
#include "platform/threads.h"

class ClientInstance;

/// Named records, one file each, in the instance's own folder. Other threads hand their work to the main
/// thread. A name that could lead out of the folder is refused: saving throws, loading finds nothing.
class RecordStore {
public:
    explicit RecordStore(ClientInstance& instance) : client(instance) {}
    ~RecordStore();

    void saveRecord(const std::string& name, const Bytes& bytes);  ///< throws when the disk refuses
    std::optional<Bytes> loadRecord(const std::string& name);
    void saveString(const std::string& name, const std::string& text);
    std::optional<std::string> loadString(const std::string& name);
    void saveInt(const std::string& name, int value);  ///< one byte
    int loadInt(const std::string& name);              ///< -128..127; -1 when missing
    void deleteRecord(const std::string& name);
    void serviceMainThread();  ///< serves what another thread posted, one request a step

    // What the primary instance deletes goes from the secondary one's folder, too. The music folder stays.
    void deleteServerData();  ///< what the server sends again when it is missing, as for a new client version
    void thinOutServerData();   ///< when there is far too much of it
    void deleteZoomPictures();  ///< the part of it that was kept for a zoom: when that has changed

    std::string dataFolder() const;    ///< the app's
    std::string secondFolder() const;  ///< the secondary instance's

    // The primary instance writes some records for the secondary one, too. Main thread only, else nothing
    // happens.
    void saveRecordSecond(const std::string& name, const Bytes& bytes);
    void saveStringSecond(const std::string& name, const std::string& text);
    void saveIntSecond(const std::string& name, int value);
    void saveIntFirst(const std::string& name, int value);  ///< the first game sets the window for both
    void saveMusicFile(const std::string& name, const Bytes& bytes);  ///< an .mp3 file

    static std::string bytesToHex(const Bytes& bytes);  ///< upper case
    static Bytes hexToBytes(const std::string& text);

    ClientInstance& client;
    std::chrono::milliseconds handOffPatience{2500};  ///< how long another thread waits for the main one
    std::int64_t mostKept = serverLimits::keptBytes;

private:
    struct Request;

    std::string ownPath() const;  ///< of this instance's records in the data folder
    void writeFile(const std::string& folder, const std::string& name, const Bytes& bytes);
    std::optional<Bytes> readFile(const std::string& name);
    std::optional<Bytes> handOff(const std::string& name, std::optional<Bytes> toSave);
    void deleteRecords(bool (*isMeant)(const std::string& name));

    bool isMainThread() const { return std::this_thread::get_id() == mainThread; }

    struct {
        std::int64_t data = 0, music = 0;
    } kept;  ///< bytes for servers, in this run
    const std::thread::id mainThread = std::this_thread::get_id();
    std::mutex handOffLock;
    std::shared_ptr<Request> pending;  ///< posted or being served; one at a time
    std::atomic<bool> isEnding = false;
    platform::ThreadGroup cleaning;  ///< waits for its threads, which use all the others
};
