/*
 * Wraps libsodium for message tags, Base64, password hashes and the sealing of secrets under a
 * key. Input that cannot be decoded or unsealed gives an empty optional, while a lack of
 * randomness or memory throws. Sealed bytes are laid out as nonce, authentication tag and
 * ciphertext, and seal and unseal must keep to the same layout.
 */
#include "base/crypto.h"

#include <sodium.h>

#include <cstdint>
#include <stdexcept>

Bytes hmacSha256(const Bytes& key, const Bytes& data) {
    constexpr std::uint8_t nothing = 0;  // an empty key needs an address, too
    crypto_auth_hmacsha256_state state;
    crypto_auth_hmacsha256_init(&state, key.empty() ? &nothing : key.data(), key.size());
    crypto_auth_hmacsha256_update(&state, data.data(), data.size());
    Bytes tag(crypto_auth_hmacsha256_BYTES);
    crypto_auth_hmacsha256_final(&state, tag.data());
    return tag;
}

std::optional<Bytes> decodeBase64(const std::string& text) {
    Bytes bytes(text.size() + 1);  // never without memory of its own
    std::size_t length = 0;
    // No characters to ignore and no end pointer are given, so a line break or anything left over
    // after the Base64 makes the call fail.
    if (sodium_base642bin(bytes.data(), bytes.size(), text.data(), text.size(), nullptr, &length, nullptr,
                          sodium_base64_VARIANT_ORIGINAL) != 0)
        return std::nullopt;
    // Base64 yields at most 3 bytes for 4 characters, so the buffer was large enough and is now
    // cut to the real length.
    bytes.resize(length);
    return bytes;
}

std::string encodeBase64(const Bytes& bytes) {
    // The macro counts the terminator, too: 3 bytes ask for 5 places, of which 4 are returned.
    std::string text(sodium_base64_ENCODED_LEN(bytes.size(), sodium_base64_VARIANT_ORIGINAL), '\0');
    sodium_bin2base64(text.data(), text.size(), bytes.data(), bytes.size(), sodium_base64_VARIANT_ORIGINAL);
    text.pop_back();  // the closing zero
    return text;
}

Bytes randomBytes(std::size_t count) {
    // libsodium answers 0 the first time and 1 when it is already set up, so repeated calls are
    // fine and only a negative result is a failure.
    if (sodium_init() < 0) throw std::runtime_error("this machine gives no random numbers");
    Bytes bytes(count);
    randombytes_buf(bytes.data(), bytes.size());
    return bytes;
}

std::string hashPassword(const std::string& password) {
    constexpr unsigned long long rounds = 3;
    // This is 8 MiB. The salt, rounds and memory are stored within the hash, so hashes made
    // earlier can still be checked after these numbers change.
    constexpr std::size_t memory = 8 << 20;  // takes some hundredths of a second
    if (sodium_init() < 0) throw std::runtime_error("this machine gives no random numbers");
    char hash[crypto_pwhash_STRBYTES] = "";
    if (crypto_pwhash_str(hash, password.data(), password.size(), rounds, memory) != 0)
        throw std::runtime_error("no memory is left to hash a password");
    return hash;
}

bool isPassword(const std::string& password, const std::string& hash) {
    return crypto_pwhash_str_verify(hash.c_str(), password.data(), password.size()) == 0;
}

// The header gives the key size without including libsodium; this stops the build if the two ever
// differ.
static_assert(sealingKeySize == crypto_secretbox_KEYBYTES);

// The key must hold sealingKeySize bytes, because libsodium gets only its address and not its
// length.
Bytes seal(const Bytes& key, const std::string& secret) {
    Bytes sealed = randomBytes(crypto_secretbox_NONCEBYTES);
    // The buffer grows before its addresses are taken, since growing may move it. With a nonce of
    // 24 bytes and a tag of 16, a secret of 5 bytes gives 45.
    sealed.resize(sealed.size() + crypto_secretbox_MACBYTES + secret.size());
    crypto_secretbox_easy(sealed.data() + crypto_secretbox_NONCEBYTES,
                          reinterpret_cast<const unsigned char*>(secret.data()), secret.size(), sealed.data(),
                          key.data());
    return sealed;
}

std::optional<std::string> unseal(const Bytes& key, const Bytes& sealed) {
    constexpr std::size_t overhead = crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES;
    // The size is checked before the subtraction below, which would otherwise wrap round to a huge
    // length. Exactly `overhead` bytes can hold an empty secret.
    if (key.size() != sealingKeySize || sealed.size() < overhead) return std::nullopt;
    std::string secret(sealed.size() - overhead, '\0');
    if (crypto_secretbox_open_easy(
            reinterpret_cast<unsigned char*>(secret.data()), sealed.data() + crypto_secretbox_NONCEBYTES,
            sealed.size() - crypto_secretbox_NONCEBYTES, sealed.data(), key.data()) != 0)
        return std::nullopt;
    return secret;
}
