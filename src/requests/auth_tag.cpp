/*
 * Answers a challenge with an HMAC-SHA256 tag. makeAuthTag loads the secret from the packaged
 * resource, decodes it and passes it with the challenge to authTag, which does the computation
 * without touching the client. A missing or empty secret is logged and gives an empty tag.
 */
#include "requests/auth_tag.h"

#include <optional>

#include "base/crypto.h"
#include "base/logger.h"
#include "base/resource_opener.h"
#include "base/text.h"
#include "host/client_instance.h"

namespace {

constexpr char tagLabel[] = "langmay client tag";  // with its closing zero

/// The text of the resource: Base64, perhaps with white space around it.
std::optional<Bytes> packagedSecret(ClientInstance& client) {
    // The resource is opened anew on each call; the decoded secret is not kept between calls.
    const std::optional<DataReader> text = client.resources->openReader("AuthSecret");
    if (!text) return std::nullopt;
    // White space is trimmed first, so a line break at the end of the resource does not reach the
    // decoder.
    return decodeBase64(trimmed(std::string(text->buffer.begin(), text->buffer.end())));
}

}  // namespace

// Label first, challenge second: the server must join them in the same order to get the same tag.
Bytes authTag(const Bytes& secret, const Bytes& challenge) {
    // std::end of the array lies behind the closing zero, so the label gives 19 bytes, 18
    // characters and the zero. With a challenge of 32 bytes the input is 51 bytes long.
    Bytes input(std::begin(tagLabel), std::end(tagLabel));
    input.insert(input.end(), challenge.begin(), challenge.end());
    return hmacSha256(secret, input);
}

Bytes makeAuthTag(ClientInstance& client, const Bytes& challenge) {
    const std::optional<Bytes> secret = packagedSecret(client);
    // An empty secret counts as none; HMAC would accept an empty key and give a tag that anyone
    // could compute.
    if (secret && !secret->empty()) return authTag(*secret, challenge);
    client.logger->logFailure("authentication: ", "the resource AuthSecret holds no key");
    // A real tag has 32 bytes, so a caller can tell this result by its being empty.
    return {};
}
