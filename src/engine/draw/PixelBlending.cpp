#include "engine/draw/PixelBlending.h"

#include "engine/draw/Bitmap.h"

#include <algorithm>
#include <cstring>

// On x86-64, a function marked WIDE is compiled twice, with and without AVX2. The program uses the version
// that suits its processor. With the thread sanitizer, this choice would crash the program.
#if defined(__x86_64__) && !__has_feature(thread_sanitizer)
#define WIDE [[gnu::target_clones("avx2", "default")]]
#else
#define WIDE
#endif
#pragma clang diagnostic ignored "-Wpsabi" // harmless: functions that take vectors are inlined
/// Inlines a helper into the WIDE functions that call it, so that it can use AVX2, too.
#define INLINE [[gnu::always_inline]] inline

namespace {
constexpr int Lanes = 8;
using Pixels = std::uint32_t __attribute__((vector_size(4 * Lanes)));
using Words = std::uint16_t __attribute__((vector_size(4 * Lanes)));
using Bytes = std::uint8_t __attribute__((vector_size(4 * Lanes)));
using Pairs = std::uint64_t __attribute__((vector_size(4 * Lanes)));
using Floats = float __attribute__((vector_size(16)));
using Ints = std::int32_t __attribute__((vector_size(16)));

/// Pixels whose four bytes are spread over 16-bit words, which have room for the product of two bytes.
struct Parts {
    Words blueAndRed, greenAndOpacity;
};
INLINE Parts Split(Pixels pixels) {
    return {(Words)pixels & 255, (Words)pixels >> 8};
}
INLINE Pixels Join(const Parts& parts) {
    return (Pixels)(parts.blueAndRed | parts.greenAndOpacity << 8);
}
/// Copies each pixel's factor into both halves of the pixel's 32 bits, as `Times` and `Mix` need it.
INLINE Words Twice(Pixels numbers) {
    return (Words)(numbers | numbers << 16);
}
/// Computes a * b / 255 for each word, rounded.
INLINE Words Times(Words a, Words b) {
    const Words product = a * b + 128;
    return (product + (product >> 8)) >> 8;
}
INLINE Parts Times(const Parts& parts, Words factor) {
    return {Times(parts.blueAndRed, factor), Times(parts.greenAndOpacity, factor)};
}
/// Mixes `a` and `b`. `share` is the part of `b` in the result, from 0 to 256.
INLINE Parts Mix(const Parts& a, const Parts& b, Words share) {
    const Words rest = 256 - share;
    return {(a.blueAndRed * rest + b.blueAndRed * share) >> 8,
            (a.greenAndOpacity * rest + b.greenAndOpacity * share) >> 8};
}
INLINE bool IsZero(Pixels pixels) {
    return __builtin_reduce_or(pixels) == 0;
}
INLINE Pixels Over(Pixels target, Pixels source) {
    return (Pixels)((Bytes)source + (Bytes)Join(Times(Split(target), Twice(~source >> 24))));
}

/// Sets each target pixel to Work(target, source, values…): eight pixels at a time, then the rest one by one.
template <auto Work, class... Values>
INLINE void Each(std::uint32_t* target, const std::uint32_t* source, int count, Values... values) {
    for (; count >= Lanes; count -= Lanes, target += Lanes, source += Lanes) {
        Pixels to, from;
        std::memcpy(&to, target, sizeof to);
        std::memcpy(&from, source, sizeof from);
        to = Work(to, from, values...);
        std::memcpy(target, &to, sizeof to);
    }
    for (int i = 0; i < count; ++i) target[i] = Work(Pixels{target[i]}, Pixels{source[i]}, values...)[0];
}

INLINE Pixels Blended(Pixels target, Pixels source) {
    if (IsZero(~source & 0xff000000)) return source;
    return IsZero(source) ? target : Over(target, source);
}
INLINE Pixels Lit(Pixels target, Pixels source) {
    return (Pixels)__builtin_elementwise_add_sat((Bytes)target, (Bytes)(source & 0xffffff));
}
INLINE Pixels Filled(Pixels target, Pixels, std::uint32_t color) {
    return color >= 0xff000000 ? Pixels{} + color : Over(target, Pixels{} + color);
}
INLINE Pixels Tinted(Pixels, Pixels source, std::uint32_t color) {
    const Parts parts = Split(source), tint = Split(Pixels{} + color);
    return Join(
        {Times(parts.blueAndRed, tint.blueAndRed), Times(parts.greenAndOpacity, tint.greenAndOpacity)});
}
INLINE Pixels Greyed(Pixels, Pixels source) {
    const Pixels opacity = source >> 24;
    const Pixels light = ((source >> 16 & 255) * 77 + (source >> 8 & 255) * 150 + (source & 255) * 29) >> 8;
    // Reduces the contrast, and lightens dark pixels a little.
    const Pixels soft = (light * 205 + opacity * 40) >> 8;
    return opacity << 24 | soft << 16 | soft << 8 | soft;
}
INLINE Pixels Flashed(Pixels, Pixels source, std::uint32_t color, std::uint32_t share) {
    const Parts flash = Times(Split(Pixels{} + color), Twice(source >> 24));
    return Join(Mix(Split(source), flash, Twice(Pixels{} + share)));
}

/// Reads the eight pixels at these offsets from `row`, and mixes each with its neighbour to the right.
INLINE Parts MixInRow(const std::uint32_t* row, const std::ptrdiff_t (&offsets)[Lanes], Words across) {
    const auto pair = [&](int lane) {
        std::uint64_t both;
        std::memcpy(&both, row + offsets[lane], sizeof both);
        return both;
    };
    // With the pairs in this order, each shuffle below compiles to a single instruction where AVX2 is used.
    const auto a = (Pixels)Pairs{pair(0), pair(1), pair(4), pair(5)};
    const auto b = (Pixels)Pairs{pair(2), pair(3), pair(6), pair(7)};
    return Mix(Split(__builtin_shufflevector(a, b, 0, 2, 8, 10, 4, 6, 12, 14)),
               Split(__builtin_shufflevector(a, b, 1, 3, 9, 11, 5, 7, 13, 15)), across);
}

/// Samples `count` pixels, at most eight. The lanes that aren't needed repeat the last pixel's point, so that
/// they never read beyond the bitmap.
INLINE void SampleLanes(std::uint32_t* target, const Bitmap& bitmap, const PixelBlending::Walk& walk,
                        int count) {
    std::ptrdiff_t offsets[Lanes];
#pragma unroll
    for (int lane = 0; lane < Lanes; ++lane) {
        const int steps = std::min(lane, count - 1);
        offsets[lane] =
            ((walk.y + steps * walk.stepY) >> 16) * bitmap.Stride() + ((walk.x + steps * walk.stepX) >> 16);
    }
    const Pixels steps{0, 1, 2, 3, 4, 5, 6, 7};
    const Words across = Twice((steps * std::uint32_t(walk.stepX) + std::uint32_t(walk.x)) >> 8 & 255);
    const Words down = Twice((steps * std::uint32_t(walk.stepY) + std::uint32_t(walk.y)) >> 8 & 255);
    const Pixels result =
        Join(Mix(MixInRow(bitmap.Row(0), offsets, across), MixInRow(bitmap.Row(1), offsets, across), down));
    std::memcpy(target, &result, count * sizeof *target);
}

INLINE void SampleRow(std::uint32_t* target, const Bitmap& bitmap, PixelBlending::Walk walk, int count) {
    for (; count > Lanes; count -= Lanes, target += Lanes) {
        SampleLanes(target, bitmap, walk, Lanes);
        walk.x += Lanes * walk.stepX;
        walk.y += Lanes * walk.stepY;
    }
    if (count == Lanes) return SampleLanes(target, bitmap, walk, Lanes);
    if (count > 0) SampleLanes(target, bitmap, walk, count);
}
} // namespace

WIDE void PixelBlending::Blend(std::uint32_t* target, const std::uint32_t* source, int count) {
    Each<Blended>(target, source, count);
}

WIDE void PixelBlending::Add(std::uint32_t* target, const std::uint32_t* source, int count) {
    Each<Lit>(target, source, count);
}

WIDE void PixelBlending::Fill(std::uint32_t* target, std::uint32_t color, int count) {
    Each<Filled>(target, target, count, color);
}

WIDE void PixelBlending::Sample(std::uint32_t* target, const Bitmap& bitmap, Walk walk, int count) {
    // Most graphics aren't rotated. If `stepY` is the constant 0, the compiler leaves out a part of the
    // address computations.
    if (walk.stepY == 0) return SampleRow(target, bitmap, {walk.x, walk.y, walk.stepX, 0}, count);
    SampleRow(target, bitmap, walk, count);
}

WIDE void PixelBlending::Tint(std::uint32_t* target, const std::uint32_t* source, std::uint32_t color,
                              int count) {
    Each<Tinted>(target, source, count, color);
}

void PixelBlending::TintRunning(std::uint32_t* pixels, const float (&from)[4], const float (&step)[4],
                                int count) {
    Floats color{from[0], from[1], from[2], from[3]};
    const Floats change{step[0], step[1], step[2], step[3]};
    for (int i = 0; i < count; ++i, color += change) {
        const std::uint32_t pixel = pixels[i];
        const Floats parts{float(pixel & 255), float(pixel >> 8 & 255), float(pixel >> 16 & 255),
                           float(pixel >> 24)};
        const Ints result = __builtin_convertvector(parts * color * (1 / 255.f) + 0.5f, Ints);
        pixels[i] =
            static_cast<std::uint32_t>(result[0] | result[1] << 8 | result[2] << 16 | result[3] << 24);
    }
}

WIDE void PixelBlending::Grey(std::uint32_t* pixels, int count) {
    Each<Greyed>(pixels, pixels, count);
}

WIDE void PixelBlending::Flash(std::uint32_t* pixels, std::uint32_t color, int share, int count) {
    Each<Flashed>(pixels, pixels, count, color, static_cast<std::uint32_t>(share));
}
