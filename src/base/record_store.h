#pragma once

#include <atomic>
#include <optional>
#include <string>

#include "base/byte_conv.h"

class ClientInstance;

/// Named records, one file each, in the instance's own folder. Other threads hand their work to the main
/// thread.
class RecordStore {
public:
    explicit RecordStore(ClientInstance& instance) : client(instance) {}

    void saveRecord(const std::string& name, const Bytes& bytes);
    std::optional<Bytes> loadRecord(const std::string& name);
    void saveString(const std::string& name, const std::string& text);
    std::optional<std::string> loadString(const std::string& name);
    void saveInt(const std::string& name, int value);  ///< one byte
    int loadInt(const std::string& name);              ///< -128..127; -1 when missing
    void deleteRecord(const std::string& name);
    void deleteAllRecords();
    void deletePreference(const std::string& key);
    void serviceMainThread();  ///< serves what another thread posted, one request a step

    std::string dataFolder() const;    ///< the app's
    std::string secondFolder() const;  ///< the secondary instance's
    std::string folder() const;        ///< this instance's

    // The primary instance writes some records for the secondary one, too. Main thread only.
    void saveRecordSecond(const std::string& name, const Bytes& bytes);
    void saveStringSecond(const std::string& name, const std::string& text);
    void saveIntSecond(const std::string& name, int value);
    void saveMusicFile(const std::string& name, const Bytes& bytes);

    static std::string bytesToHex(const Bytes& bytes);
    static Bytes hexToBytes(const std::string& text);

    ClientInstance& client;

private:
    enum class RequestState { idle, busy, save, load };

    void writeRecordFile(const std::string& name, const Bytes& bytes);
    std::optional<Bytes> readRecordFile(const std::string& name);
    void handOffSave(const std::string& name, const Bytes& bytes);
    std::optional<Bytes> handOffLoad(const std::string& name);

    std::atomic<RequestState> requestState = RequestState::idle;
    std::string pendingName;
    std::optional<Bytes> pendingData;
};
