#pragma once

#include <string>

#include "base/byte_conv.h"

class ClientInstance;

enum class DownloadStage { none, offered, running };

/// The server's pictures, without which nobody plays: from their offer to the last part.
class ResourceDownload {
public:
    explicit ResourceDownload(ClientInstance& instance) : client(instance) {}

    int storedVersion() const;  ///< of the pictures that are there; -1: there are none
    void offer();
    void start();  ///< nothing while it runs
    void end();    ///< there is nothing to download, or not from this server
    void cancel();

    void begin(int parts);
    void storePart(const std::string& path, const Bytes& bytes);
    bool finish(int version);  ///< false when a part is missing

    int downloadPercent() const { return partsExpected > 0 ? partsReceived * 100 / partsExpected : 0; }
    bool offerPending() const { return stage == DownloadStage::offered; }
    bool downloadStarted() const { return stage == DownloadStage::running; }
    bool downloadDone() const { return stage == DownloadStage::none; }
    bool resourceDownloadActive() const { return downloadStarted() && partsReceived > 0; }

    ClientInstance& client;
    DownloadStage stage = DownloadStage::none;
    bool picturesMissing = false;  ///< the server has other ones than this client
    bool isRefused = false;        ///< the player has stopped it: it isn't offered again by itself
    int partsExpected = 0;
    int partsReceived = 0;
};
