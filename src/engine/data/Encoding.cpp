/*
 * Packs and unpacks gzip data through zlib, and turns bytes into Base64 or percent-encoded text.
 * Both gzip functions cut their input into blocks, hand each one over with `Give`, and let `Run`
 * collect the output before the next block follows. `MendAddress` picks the bytes that have to be
 * replaced and leaves the replacing to `EscapeAddress`.
 */
#include "engine/data/Encoding.h"

#include <stdexcept>
#include <zlib.h>

namespace {
constexpr std::size_t BlockSize = 4096;
constexpr int GzipFormat = 15 + 16;
constexpr std::string_view Base64Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// The stream keeps only a pointer, so the block's bytes must stay in place until `Run` has used
// them up.
void Give(z_stream& stream, std::string_view block) {
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(block.data()));
    stream.avail_in = static_cast<uInt>(block.size());
}

/// Calls `step` until zlib gives no more output, or until `output` is longer than `limit`. Returns zlib's
/// last result code.
template <class Step>
int Run(z_stream& stream, std::string& output, std::size_t limit, Step step) {
    char space[BlockSize];
    int answer;
    // A completely filled `space` may mean that zlib holds back more output, so `step` is called
    // again. Since the limit is checked after each piece, `output` can exceed it by up to
    // `BlockSize` bytes.
    do {
        stream.next_out = reinterpret_cast<Bytef*>(space);
        stream.avail_out = sizeof space;
        answer = step(&stream);
        output.append(space, sizeof space - stream.avail_out);
    } while (answer == Z_OK && stream.avail_out == 0 && output.size() <= limit);
    return answer;
}
} // namespace

std::string GzipPack(std::string_view bytes) {
    z_stream stream = {};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::runtime_error("Can't pack data");
    std::string packed;
    // Empty input still makes one round with `last` set, which gives a complete gzip stream
    // without content.
    for (bool last = false; !last;) {
        const std::string_view block = bytes.substr(0, BlockSize);
        bytes.remove_prefix(block.size());
        last = bytes.empty();
        Give(stream, block);
        Run(stream, packed, packed.max_size(),
            [&](z_stream* s) { return deflate(s, last ? Z_FINISH : Z_NO_FLUSH); });
    }
    deflateEnd(&stream);
    return packed;
}

std::optional<std::string> GzipUnpack(std::string_view packed, std::size_t limit) {
    z_stream stream = {};
    if (inflateInit2(&stream, GzipFormat) != Z_OK) return {};
    std::string bytes;
    int answer = Z_OK;
    // Only Z_STREAM_END counts as success below. Empty or cut input runs out while `answer` is
    // still Z_OK, and so gives nothing.
    while (answer == Z_OK && !packed.empty() && bytes.size() <= limit) {
        const std::string_view block = packed.substr(0, BlockSize);
        packed.remove_prefix(block.size());
        Give(stream, block);
        answer = Run(stream, bytes, limit, [](z_stream* s) { return inflate(s, Z_NO_FLUSH); });
        if (answer == Z_BUF_ERROR) answer = Z_OK; // no error: the block was used up
    }
    inflateEnd(&stream);
    if (answer != Z_STREAM_END || bytes.size() > limit) return {};
    return bytes;
}

std::string Base64(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        const std::string_view group = bytes.substr(i, 3);
        unsigned bits = 0;
        // Missing bytes count as 0, and "=" takes the place of letters without data. For "M"
        // (0x4D), `bits` is 0x4D0000: the first two letters are "T" and "Q", and the result is
        // "TQ==".
        for (std::size_t k = 0; k < 3; ++k)
            bits = bits << 8 | (k < group.size() ? static_cast<unsigned char>(group[k]) : 0);
        for (std::size_t k = 0; k < 4; ++k)
            text += k <= group.size() ? Base64Letters[bits >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::string EscapeAddress(std::string_view text) {
    std::string escaped;
    // The letter is unsigned because its halves serve as indexes: the byte 0xC3 gives "%C3".
    for (const unsigned char letter : text) {
        const bool plain = (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
                           (letter >= '0' && letter <= '9') ||
                           (letter && std::string_view("-._~").find(letter) != std::string_view::npos);
        if (plain)
            escaped += static_cast<char>(letter);
        else
            escaped.append({'%', "0123456789ABCDEF"[letter >> 4], "0123456789ABCDEF"[letter & 15]});
    }
    return escaped;
}

std::string MendAddress(std::string_view address) {
    std::string mended;
    for (const char letter : address) {
        // "%" fits, so that what is already encoded isn't encoded twice: "a b%20c" becomes
        // "a%20b%20c".
        const bool fits = letter > ' ' && letter < 0x7F &&
                          std::string_view("\"<>\\^`{|}").find(letter) == std::string_view::npos;
        if (fits)
            mended += letter;
        else
            mended += EscapeAddress({&letter, 1});
    }
    return mended;
}
