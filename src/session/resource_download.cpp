/*
 * Follows the download of the server's pictures from the offer to the stored version. start() asks
 * for the data, begin() learns the number of parts, storePart() saves and counts them, and
 * finish() compares the two counts before it records the version.
 */
#include "session/resource_download.h"

#include "base/logger.h"
#include "base/record_store.h"
#include "base/system_util.h"
#include "base/text_util.h"
#include "gfx/draw_surface.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"

namespace {

constexpr const char* resourceVersionRecord = "ResVersion";

}  // namespace

int ResourceDownload::storedVersion() const {
    constexpr int noVersion = -1;
    // A missing record and one that is no number both give -1.
    return parseInteger(client.records->loadString(resourceVersionRecord).value_or("")).value_or(noVersion);
}

void ResourceDownload::offer() {
    stage = DownloadStage::offered;
    partsReceived = 0;
}

void ResourceDownload::start() {
    if (downloadStarted()) return;
    client.requests->requestResourceData();
    client.requests->requestResource(ResourceStep::start);
    stage = DownloadStage::running;
}

void ResourceDownload::end() {
    stage = DownloadStage::none;
    picturesMissing = isRefused = false;
}

void ResourceDownload::cancel() {
    end();
    // This must follow end(), which clears the flag.
    isRefused = true;
    client.records->deleteServerData();
}

void ResourceDownload::begin(int parts) {
    partsExpected = parts;
    partsReceived = 0;
    client.requests->requestResource(ResourceStep::sendParts);
}

/// Only what is stored counts as received, so that the end can tell whether a part is missing.
void ResourceDownload::storePart(const std::string& path, const Bytes& bytes) {
    // At zoom 2 the path "a/b/12.png" becomes "x212.png". Without a slash rfind() gives npos, and
    // adding 1 wraps to 0, so the whole path is used.
    const std::string name = "x" + std::to_string(client.surface->zoom) + path.substr(path.rfind('/') + 1);
    client.records->saveRecord(name, bytes);
    if (client.isPrimary()) client.records->saveRecordSecond(name, bytes);
    ++partsReceived;
}

bool ResourceDownload::finish(int version) {
    // With 40 parts expected and 38 stored, the stage stays at running and no version is written.
    if (partsReceived < partsExpected) {
        client.logger->platformWarning("the download lacks " + std::to_string(partsExpected - partsReceived) +
                                       " parts");
        return false;
    }
    stage = DownloadStage::none;
    const std::string text = std::to_string(version);
    // The version is written only after the parts, so a broken download doesn't pass for a
    // complete one.
    client.records->saveString(resourceVersionRecord, text);
    if (client.isPrimary()) client.records->saveStringSecond(resourceVersionRecord, text);
    client.requests->requestResource(ResourceStep::finished);
    client.system->freeMemory();
    return true;
}
