/*
 * Computes MD5 digests, keyed seals and random secrets, and writes them as hexadecimal text.
 * `Seal` runs `Sha256` twice and doesn't use MD5. Nothing is kept between calls.
 */
#include "engine/data/Digest.h"

#include <md5.h>
#include <random>
#include <sha2.h>

namespace {
using Digest = std::array<std::uint8_t, 16>;

// The high half of a byte comes first, so 0x3F gives "3f".
std::string Hexadecimal(const Digest& digest, const char* digits = "0123456789abcdef") {
    std::string text;
    for (const std::uint8_t byte : digest) text.append({digits[byte >> 4], digits[byte & 15]});
    return text;
}

std::string Sha256(std::string_view bytes) {
    SHA2_CTX context;
    SHA256Init(&context);
    SHA256Update(&context, reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size());
    std::string digest(SHA256_DIGEST_LENGTH, '\0');
    SHA256Final(reinterpret_cast<std::uint8_t*>(digest.data()), &context);
    return digest;
}
} // namespace

std::array<std::uint8_t, 16> Md5(std::string_view bytes) {
    MD5_CTX context;
    MD5Init(&context);
    MD5Update(&context, reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size());
    std::array<std::uint8_t, 16> digest;
    MD5Final(digest.data(), &context);
    return digest;
}

std::string Md5Text(std::string_view bytes) {
    return Hexadecimal(Md5(bytes));
}
std::string Md5TextInCapitals(std::string_view bytes) {
    return Hexadecimal(Md5(bytes), "0123456789ABCDEF");
}

std::string Seal(std::string_view secret, std::string_view text) {
    // The secret goes into both rounds: a single hash of secret and text could be continued to a
    // longer text without knowing the secret. `inner` is 32 raw bytes, and the first 16 bytes of
    // `whole` become the 32 digits.
    const std::string inner = Sha256(std::string(secret).append(1, '\n').append(text));
    const std::string whole = Sha256(std::string(secret).append(1, '\n').append(inner));
    Digest digest;
    std::copy_n(whole.begin(), digest.size(), digest.begin());
    return Hexadecimal(digest);
}

std::string NewSecret() {
    std::random_device source;
    Digest digest;
    for (std::uint8_t& byte : digest) byte = static_cast<std::uint8_t>(source());
    return Hexadecimal(digest);
}
