#pragma once

#include <optional>
#include <string>

#include "base/byte_conv.h"

/// HMAC-SHA256 (RFC 2104): 32 bytes.
Bytes hmacSha256(const Bytes& key, const Bytes& data);

/// Standard alphabet with padding; none when the text is anything else.
std::optional<Bytes> decodeBase64(const std::string& text);
