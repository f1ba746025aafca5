#pragma once

#include <optional>
#include <string>

#include "base/byte_conv.h"

/// HMAC-SHA256 (RFC 2104): 32 bytes.
Bytes hmacSha256(const Bytes& key, const Bytes& data);

/// Standard alphabet with padding; none when the text is anything else.
std::optional<Bytes> decodeBase64(const std::string& text);
std::string encodeBase64(const Bytes& bytes);

Bytes randomBytes(std::size_t count);

/// What can be kept to know a password again, but not to find it out. Another one each time.
std::string hashPassword(const std::string& password);
bool isPassword(const std::string& password, const std::string& hash);

inline constexpr std::size_t sealingKeySize = 32;
/// Nobody can read or change what is sealed without the key. Sealing the same text twice gives different
/// bytes.
Bytes seal(const Bytes& key, const std::string& secret);
/// None with another key, or when it was changed.
std::optional<std::string> unseal(const Bytes& key, const Bytes& sealed);
