#include "engine/data/Digest.h"

#include <bit>
#include <cmath>
#include <cstring>

namespace {
using Words = std::array<std::uint32_t, 4>;

/// floor(2^32 × |sin(i + 1)|), as the standard defines them.
const std::array<std::uint32_t, 64> Sines = [] {
    std::array<std::uint32_t, 64> sines;
    for (int i = 0; i < 64; ++i)
        sines[i] = static_cast<std::uint32_t>(std::fabs(std::sin(i + 1.0)) * 4294967296.0);
    return sines;
}();

void AddBlock(Words& state, const std::uint8_t* block) {
    static constexpr int Turns[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
    std::uint32_t words[16];
    for (int i = 0; i < 16; ++i)
        words[i] = block[i * 4] | block[i * 4 + 1] << 8 | block[i * 4 + 2] << 16 |
                   static_cast<std::uint32_t>(block[i * 4 + 3]) << 24;
    auto [a, b, c, d] = state;
    for (int i = 0; i < 64; ++i) {
        std::uint32_t mix;
        int word;
        switch (i / 16) {
        case 0:
            mix = (b & c) | (~b & d), word = i;
            break;
        case 1:
            mix = (d & b) | (~d & c), word = (5 * i + 1) % 16;
            break;
        case 2:
            mix = b ^ c ^ d, word = (3 * i + 5) % 16;
            break;
        default:
            mix = c ^ (b | ~d), word = 7 * i % 16;
            break;
        }
        const std::uint32_t next = b + std::rotl(a + mix + Sines[i] + words[word], Turns[i / 16][i % 4]);
        a = d, d = c, c = b, b = next;
    }
    state[0] += a, state[1] += b, state[2] += c, state[3] += d;
}

std::string Hexadecimal(std::string_view bytes, const char* digits) {
    std::string text;
    for (const std::uint8_t byte : Md5(bytes)) text.append({digits[byte >> 4], digits[byte & 15]});
    return text;
}
} // namespace

std::array<std::uint8_t, 16> Md5(std::string_view bytes) {
    Words state{0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
    const auto* data = reinterpret_cast<const std::uint8_t*>(bytes.data());
    const std::size_t whole = bytes.size() / 64 * 64;
    for (std::size_t i = 0; i < whole; i += 64) AddBlock(state, data + i);

    // The rest, a one bit, zeros, and the length in bits at the end of the last block.
    std::uint8_t end[128] = {};
    const std::size_t rest = bytes.size() - whole;
    if (rest) std::memcpy(end, data + whole, rest);
    end[rest] = 0x80;
    const std::size_t size = rest < 56 ? 64 : 128;
    const std::uint64_t bits = static_cast<std::uint64_t>(bytes.size()) * 8;
    for (int i = 0; i < 8; ++i) end[size - 8 + i] = static_cast<std::uint8_t>(bits >> (8 * i));
    for (std::size_t i = 0; i < size; i += 64) AddBlock(state, end + i);

    std::array<std::uint8_t, 16> digest;
    for (int i = 0; i < 16; ++i) digest[i] = static_cast<std::uint8_t>(state[i / 4] >> (8 * (i % 4)));
    return digest;
}

std::string Md5Text(std::string_view bytes) {
    return Hexadecimal(bytes, "0123456789abcdef");
}
std::string Md5TextInCapitals(std::string_view bytes) {
    return Hexadecimal(bytes, "0123456789ABCDEF");
}
