#include "base/sealed_records.h"

#include "base/crypto.h"
#include "base/record_store.h"
#include "host/client_instance.h"
#include "platform/folder.h"
#include "platform/platform.h"

namespace {

constexpr char keyFile[] = "record-key";

Bytes sealingKey(const platform::Folder& folder) {
    if (std::optional<Bytes> stored = folder.read(keyFile); stored && stored->size() == sealingKeySize)
        return *stored;
    const Bytes fresh = randomBytes(sealingKeySize);
    folder.write(keyFile, fresh);
    return fresh;
}

}  // namespace

void saveSealedString(ClientInstance& client, const std::string& name, const std::string& secret) {
    client.records->saveRecord(name, seal(sealingKey(*client.platform().kept), secret));
}

std::optional<std::string> loadSealedString(ClientInstance& client, const std::string& name) {
    const std::optional<Bytes> sealed = client.records->loadRecord(name);
    return sealed ? unseal(sealingKey(*client.platform().kept), *sealed) : std::nullopt;
}

std::string sealText(ClientInstance& client, const std::string& secret) {
    return encodeBase64(seal(sealingKey(*client.platform().kept), secret));
}

std::optional<std::string> unsealText(ClientInstance& client, const std::string& sealed) {
    const std::optional<Bytes> bytes = decodeBase64(sealed);
    return bytes ? unseal(sealingKey(*client.platform().kept), *bytes) : std::nullopt;
}
