#include "base/crypto.h"

#include "base/not_built.h"

Bytes hmacSha256(const Bytes&, const Bytes&) {
    NOT_BUILT();
}

std::optional<Bytes> decodeBase64(const std::string&) {
    NOT_BUILT();
}
