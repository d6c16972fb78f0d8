/*
 * Turns PNG, JPEG and raw RGBA bytes into premultiplied bitmaps, writes bitmaps as RGBA or PNG,
 * and resizes them. Decode takes the size from the header by PhotoSize, then filters or checks the
 * file, and only then lets SDL_image unpack it; FromSurface copies the result. Code that fills
 * pixels through Row ends with Finish, because Opaque and Bleeds are computed only there. Resized
 * takes the weights for both directions from SharesOf.
 */
#include "engine/draw/Bitmap.h"

#include <SDL_image.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <stdexcept>

namespace {
constexpr int LongestPhoto = 8192;
/// The most scans that a progressive JPEG may have; ten are usual. The decoder goes over the whole picture
/// for each scan, so a harmful file could keep it busy for long.
constexpr int MostScans = 100;

// Scales each colour part by the opacity and rounds to the nearest number: 200 at opacity 128
// gives (25600 + 127) / 255 = 100. At opacity 255 the parts stay unchanged.
std::uint32_t Premultiply(std::uint32_t r, std::uint32_t g, std::uint32_t b, std::uint32_t a) {
    const auto times = [a](std::uint32_t part) { return (part * a + 127) / 255; };
    return a << 24 | times(r) << 16 | times(g) << 8 | times(b);
}

// Takes over `surface` and frees it, so the caller must not use it afterwards. Null, as from a
// failed load, gives null.
std::shared_ptr<Bitmap> FromSurface(SDL_Surface* surface) {
    if (!surface) return nullptr;
    std::shared_ptr<Bitmap> bitmap;
    if (SDL_Surface* rgba = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0)) {
        bitmap = std::make_shared<Bitmap>(rgba->w, rgba->h);
        for (int y = 0; y < rgba->h; ++y) {
            const auto* from = static_cast<const std::uint8_t*>(rgba->pixels) + y * rgba->pitch;
            std::uint32_t* to = bitmap->Row(y);
            for (int x = 0; x < rgba->w; ++x, from += 4)
                to[x] = Premultiply(from[0], from[1], from[2], from[3]);
        }
        bitmap->Finish();
        SDL_FreeSurface(rgba);
    }
    SDL_FreeSurface(surface);
    return bitmap;
}

/// Reads a big-endian number of `length` bytes. Bytes beyond the end of the file are left out.
std::uint32_t Number(std::string_view bytes, std::size_t at, std::size_t length) {
    std::uint32_t value = 0;
    // The limit on `at` is needed because substr throws if the start is beyond the end. With it,
    // such a start gives an empty view and the result 0.
    for (const unsigned char byte : bytes.substr(std::min(at, bytes.size()), length))
        value = value << 8 | byte;
    return value;
}

bool IsPng(std::string_view bytes) {
    return bytes.starts_with("\x89PNG\r\n\x1A\n");
}

/// Returns a PNG with only its required chunks and its transparency: compressed texts in other chunks could
/// fill the memory. Empty if the chunk IEND is missing.
std::string DrawnChunks(std::string_view png) {
    // The length in bytes of a PNG's signature (`begin`), and of a chunk without its content (`frame`).
    constexpr std::size_t begin = 8, frame = 12;
    std::string drawn(png.substr(0, begin));
    for (std::size_t at = begin; at + frame <= png.size();) {
        // A chunk consists of a length, a name, the content and a checksum; the length counts only
        // the content. If it reaches beyond the end of the file, substr shortens the chunk.
        const std::string_view chunk = png.substr(at, frame + Number(png, at, 4)), name = chunk.substr(4, 4);
        // In a PNG, an uppercase first letter marks a required chunk. tRNS holds transparency but
        // starts in lowercase, so it is named here.
        if (name == "tRNS" || (name[0] >= 'A' && name[0] <= 'Z')) drawn += chunk;
        if (name == "IEND") return drawn;
        at += frame + Number(png, at, 4);
    }
    return "";
}

/// True if the JPEG has its end marker and not too many scans. Inside compressed data, each 0xFF is followed
/// by 0 or by a marker without a length.
bool IsWholeJpeg(std::string_view bytes) {
    int scans = 0;
    for (std::size_t at = 2; (at = bytes.find('\xFF', at)) != bytes.npos;) {
        const std::uint32_t mark = Number(bytes, ++at, 1);
        if (mark == 0xD9) return true;
        if (mark == 0xDA && ++scans > MostScans) return false;
        if (mark == 0xFF) continue;
        const bool standsAlone = mark <= 1 || (mark >= 0xD0 && mark <= 0xD7);
        // `at` is on the marker byte. A segment's length includes its own two bytes, so a length
        // of 16 moves on by 17, just behind the segment.
        at += standsAlone ? 1 : 1 + std::size_t{Number(bytes, at + 1, 2)};
    }
    return false;
}

/// An output stream for SDL that appends the written bytes to `text`.
struct TextSink : SDL_RWops {
    std::string text;

    // The sink can only grow: seek ignores its target and reports the end, read delivers nothing,
    // and close frees nothing because the sink belongs to its creator.
    TextSink()
        : SDL_RWops{} {
        type = SDL_RWOPS_UNKNOWN;
        size = [](SDL_RWops* self) { return static_cast<Sint64>(static_cast<TextSink*>(self)->text.size()); };
        seek = [](SDL_RWops* self, Sint64, int) {
            return static_cast<Sint64>(static_cast<TextSink*>(self)->text.size());
        };
        read = [](SDL_RWops*, void*, std::size_t, std::size_t) -> std::size_t { return 0; };
        write = [](SDL_RWops* self, const void* from, std::size_t each, std::size_t count) {
            static_cast<TextSink*>(self)->text.append(static_cast<const char*>(from), each * count);
            return count;
        };
        close = [](SDL_RWops*) { return 0; };
    }
};

int CheckedSide(int length) {
    if (length < 0 || length > Bitmap::LongestSide)
        throw std::length_error("No bitmap is " + std::to_string(length) + " pixels long");
    return std::max(length, 1);
}
} // namespace

Bitmap::Bitmap(int width, int height)
    : _width(CheckedSide(width))
    , _height(CheckedSide(height))
    , _pixels(static_cast<std::size_t>(_width + 2) * (_height + 2)) {
    // Atomic, so that bitmaps made on different threads get different numbers. The first number is
    // 1.
    static std::atomic<std::uint32_t> last = 0;
    _id = ++last;
}

std::shared_ptr<Bitmap> Bitmap::Decode(std::string_view bytes) {
    const Vector2Int size = PhotoSize(bytes);
    // Checked on the header alone, so that a small file that announces a huge picture is refused
    // before memory for its pixels is needed.
    if (std::min(size.x, size.y) < 1 || std::max(size.x, size.y) > LongestPhoto) return nullptr;
    const bool isPng = IsPng(bytes);
    const std::string chunks = isPng ? DrawnChunks(bytes) : "";
    // From here on `bytes` points into `chunks`, which must therefore live until the loader is
    // done.
    if (isPng) bytes = chunks;
    if (isPng ? bytes.empty() : !IsWholeJpeg(bytes)) return nullptr;
    // Calls the loader of this format, because SDL's general one would also try other formats.
    const auto load = isPng ? &IMG_LoadPNG_RW : &IMG_LoadJPG_RW;
    SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    SDL_Surface* surface = load(source);
    SDL_RWclose(source);
    return FromSurface(surface);
}

Vector2Int Bitmap::PhotoSize(std::string_view bytes) {
    const auto number = [&](std::size_t at, std::size_t length) {
        // Without the limit, a length above INT32_MAX would turn negative in the cast.
        return static_cast<int>(std::min<std::uint32_t>(Number(bytes, at, length), INT32_MAX));
    };
    // The signature takes 8 bytes and the chunk's length 4, so the name is at 12, the width at 16
    // and the height at 20.
    if (IsPng(bytes) && bytes.size() > 24 && bytes.substr(12, 4) == "IHDR")
        return {number(16, 4), number(20, 4)};
    if (!bytes.starts_with("\xFF\xD8")) return {};
    for (std::size_t at = 2; number(at, 1) == 0xFF;) {
        const int marker = number(at + 1, 1);
        // These markers start a frame header. The marker, the length and one byte for the
        // precision take 5 bytes; then come the height and the width.
        if (marker >= 0xC0 && marker <= 0xC2) return {number(at + 7, 2), number(at + 5, 2)};
        const bool isTableOrNote = marker == 0xC4 || marker == 0xDB || marker == 0xDD || marker >= 0xE0;
        if (!isTableOrNote) break;
        // A segment at 2 with a length of 16 is followed by the next one at 2 + 2 + 16 = 20. A
        // marker of 0xFF is padding, so only one byte is skipped.
        at += marker == 0xFF ? 1 : 2 + static_cast<std::size_t>(number(at + 2, 2));
    }
    return {};
}

std::shared_ptr<Bitmap> Bitmap::FromRgba(int width, int height, const std::uint8_t* bytes) {
    if (width < 1 || height < 1 || width > LongestSide || height > LongestSide) return nullptr;
    auto bitmap = std::make_shared<Bitmap>(width, height);
    for (int y = 0; y < height; ++y) {
        std::uint32_t* to = bitmap->Row(y);
        for (int x = 0; x < width; ++x, bytes += 4)
            to[x] = Premultiply(bytes[0], bytes[1], bytes[2], bytes[3]);
    }
    bitmap->Finish();
    return bitmap;
}

std::vector<std::uint8_t> Bitmap::ToRgba() const {
    std::vector<std::uint8_t> bytes;
    bytes.reserve(static_cast<std::size_t>(_width) * _height * 4);
    for (int y = 0; y < _height; ++y)
        for (int x = 0; x < _width; ++x) {
            const std::uint32_t pixel = Row(y)[x], a = pixel >> 24;
            for (const int shift : {16, 8, 0}) {
                const std::uint32_t part = pixel >> shift & 255;
                // Undoes Premultiply, with rounding: 100 at opacity 128 gives (25500 + 64) / 128 =
                // 199. The original may have been 200, so translucent colours don't survive
                // exactly. The limit of 255 is for a part that is greater than its opacity.
                bytes.push_back(static_cast<std::uint8_t>(a ? std::min(255u, (part * 255 + a / 2) / a) : 0));
            }
            bytes.push_back(static_cast<std::uint8_t>(a));
        }
    return bytes;
}

std::string Bitmap::EncodePng() const {
    std::vector<std::uint8_t> bytes = ToRgba();
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(bytes.data(), _width, _height, 32, _width * 4,
                                                              SDL_PIXELFORMAT_RGBA32);
    if (!surface) return {};
    TextSink sink;
    // The 0 tells SDL_image not to close the sink, which lives on the stack. `bytes` must outlive
    // the surface, which uses its memory without a copy.
    const bool written = IMG_SavePNG_RW(surface, &sink, 0) == 0;
    SDL_FreeSurface(surface);
    return written ? std::move(sink.text) : std::string();
}

Color Bitmap::At(int x, int y) const {
    if (x < 0 || y < 0 || x >= _width || y >= _height) return {0, 0, 0, 0};
    const std::uint32_t pixel = Row(y)[x];
    const auto a = static_cast<float>(pixel >> 24);
    if (a == 0) return {0, 0, 0, 0};
    const auto part = [&](int shift) { return std::min(1.f, static_cast<float>(pixel >> shift & 255) / a); };
    return {part(16), part(8), part(0), a / 255};
}

namespace {
/// How one pixel of a resized row is mixed: the weights of the source pixels from number `from` on.
struct Share {
    int from;
    std::vector<float> weights;
};

/// Computes how a row of `source` pixels is resized to `target` pixels.
std::vector<Share> SharesOf(int source, int target) {
    std::vector<Share> list(target);
    const float step = static_cast<float>(source) / target;
    // A smaller copy averages all that a target pixel covers. A larger one still looks at a width
    // of one source pixel and so blends neighbours: from 2 to 4 pixels, target pixel 1 has its
    // middle at 0.75 and takes 0.75 of source pixel 0 and 0.25 of pixel 1.
    const float reach = std::max(step, 1.f) / 2;
    for (int i = 0; i < target; ++i) {
        const float middle = (i + 0.5f) * step;
        const int from = std::clamp(static_cast<int>(middle - reach), 0, source - 1);
        const int to = std::clamp(static_cast<int>(std::ceil(middle + reach)), from + 1, source);
        list[i].from = from;
        float sum = 0;
        for (int k = from; k < to; ++k) {
            const float weight =
                std::max(0.f, std::min(k + 1.f, middle + reach) - std::max(float(k), middle - reach));
            list[i].weights.push_back(weight);
            sum += weight;
        }
        // At the picture's edge, part of the reach lies outside and has no weight. Dividing by the
        // sum makes the weights add up to 1 again, so that edges don't get darker or more
        // transparent.
        for (float& weight : list[i].weights) weight /= sum;
    }
    return list;
}
} // namespace

std::shared_ptr<Bitmap> Bitmap::Resized(int width, int height) const {
    auto result = std::make_shared<Bitmap>(width, height);
    width = result->_width;
    height = result->_height;
    // Changes the width first, and then the height.
    const std::vector<Share> across = SharesOf(_width, width), down = SharesOf(_height, height);
    // Has the new width but still the old height. The values stay fractions, so that rounding
    // happens only once, at the end. Mixing premultiplied parts keeps transparent pixels from
    // tinting their neighbours.
    std::vector<float> half(static_cast<std::size_t>(width) * _height * 4);
    for (int y = 0; y < _height; ++y)
        for (int x = 0; x < width; ++x)
            for (std::size_t k = 0; k < across[x].weights.size(); ++k) {
                const std::uint32_t pixel = Row(y)[across[x].from + k];
                float* to = &half[(static_cast<std::size_t>(y) * width + x) * 4];
                for (int c = 0; c < 4; ++c)
                    to[c] += across[x].weights[k] * static_cast<float>(pixel >> (c * 8) & 255);
            }
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // Starts at 0.5 because the cast below cuts off the fraction; together they round to
            // the nearest number.
            float sum[4] = {0.5f, 0.5f, 0.5f, 0.5f};
            for (std::size_t k = 0; k < down[y].weights.size(); ++k)
                for (int c = 0; c < 4; ++c)
                    sum[c] += down[y].weights[k] *
                              half[(static_cast<std::size_t>(down[y].from + k) * width + x) * 4 + c];
            std::uint32_t pixel = 0;
            for (int c = 0; c < 4; ++c)
                pixel |= std::min(255u, static_cast<std::uint32_t>(sum[c])) << (c * 8);
            result->Row(y)[x] = pixel;
        }
    result->Finish();
    return result;
}

void Bitmap::Finish() {
    // Opacity is the highest byte, so a single comparison tells whether it is 255.
    const auto solid = [](std::uint32_t pixel) { return pixel >= 0xff000000u; };
    _opaque = true;
    for (int y = 0; y < _height && _opaque; ++y) _opaque = std::all_of(Row(y), Row(y) + _width, solid);
    const int middleX = _width / 2, middleY = _height / 2;
    // One solid pixel in the middle of an edge is enough, so a panel with rounded, transparent
    // corners counts too.
    _bleeds = _opaque || solid(Row(middleY)[0]) || solid(Row(middleY)[_width - 1]) ||
              solid(Row(0)[middleX]) || solid(Row(_height - 1)[middleX]);
}
