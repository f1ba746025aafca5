/*
 * Keeps short secrets sealed, either as a record of their own or as Base64 within a larger text.
 * The key comes from the platform's kept folder, apart from the records. Sealing makes a key when
 * none is stored, while opening only reads it.
 */
#include "base/sealed_records.h"

#include "base/crypto.h"
#include "base/record_store.h"
#include "host/client_instance.h"
#include "platform/folder.h"
#include "platform/platform.h"

namespace {

constexpr char keyFile[] = "record-key";

/// A key that only cannot be read at the moment stays: all that is sealed hangs on it.
Bytes sealingKey(const platform::Folder& folder) {
    const std::optional<Bytes> stored = folder.read(keyFile);
    if (stored && stored->size() == sealingKeySize) return *stored;
    if (!stored && folder.exists(keyFile))
        throw platform::FileError(folder.pathOf(keyFile) + " cannot be read");
    // Reached when the file is absent or of another length. The key is written before it is handed
    // out, ahead of anything sealed with it.
    const Bytes fresh = randomBytes(sealingKeySize);
    folder.write(keyFile, fresh);
    return fresh;
}

// Makes no key when there is none: a fresh one could not open what was sealed before.
std::optional<std::string> unsealed(const ClientInstance& client, const Bytes& sealed) {
    return unseal(client.platform().kept->read(keyFile).value_or(Bytes()), sealed);
}

}  // namespace

void saveSealedString(ClientInstance& client, const std::string& name, const std::string& secret) {
    client.records->saveRecord(name, seal(sealingKey(*client.platform().kept), secret));
}

std::optional<std::string> loadSealedString(ClientInstance& client, const std::string& name) {
    const std::optional<Bytes> sealed = client.records->loadRecord(name);
    return sealed ? unsealed(client, *sealed) : std::nullopt;
}

std::string sealText(ClientInstance& client, const std::string& secret) {
    return encodeBase64(seal(sealingKey(*client.platform().kept), secret));
}

std::optional<std::string> unsealText(ClientInstance& client, const std::string& sealed) {
    const std::optional<Bytes> bytes = decodeBase64(sealed);
    return bytes ? unsealed(client, *bytes) : std::nullopt;
}
