#include "engine/data/Digest.h"

#include <md5.h>

namespace {
std::string Hexadecimal(std::string_view bytes, const char* digits) {
    std::string text;
    for (const std::uint8_t byte : Md5(bytes)) text.append({digits[byte >> 4], digits[byte & 15]});
    return text;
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
    return Hexadecimal(bytes, "0123456789abcdef");
}
std::string Md5TextInCapitals(std::string_view bytes) {
    return Hexadecimal(bytes, "0123456789ABCDEF");
}
