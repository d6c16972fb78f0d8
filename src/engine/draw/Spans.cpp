/*
 * Blends, tints and samples rows of premultiplied pixels. Most loops load four pixels as bytes,
 * widen them to two halves of 16-bit words so that products fit, and pack the results back into
 * bytes. EachFour feeds them groups of four and handles the remainder. Packing doesn't clamp, so
 * each formula has to keep its channels within 255 by itself.
 */
#include "engine/draw/Spans.h"

#include "engine/draw/Bitmap.h"

#include <algorithm>
#include <cstring>

namespace {
using Bytes = std::uint8_t __attribute__((vector_size(16)));
using Words = std::uint16_t __attribute__((vector_size(16)));
using Floats = float __attribute__((vector_size(16)));
using Ints = std::int32_t __attribute__((vector_size(16)));

Bytes Load(const std::uint32_t* pixels) {
    Bytes bytes;
    std::memcpy(&bytes, pixels, sizeof bytes);
    return bytes;
}
void Store(std::uint32_t* pixels, Bytes bytes) {
    std::memcpy(pixels, &bytes, sizeof bytes);
}
// Interleaves the first eight bytes with zeros, so that each word holds one channel of the first
// two pixels; High does the same for the other two.
Words Low(Bytes b) {
    return (Words)__builtin_shufflevector(b, Bytes{}, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23);
}
Words High(Bytes b) {
    return (Words)__builtin_shufflevector(b, Bytes{}, 8, 24, 9, 25, 10, 26, 11, 27, 12, 28, 13, 29, 14, 30,
                                          15, 31);
}
// Keeps the lower byte of each word and drops the rest: 256 would become 0, not 255.
Bytes Pack(Words low, Words high) {
    return __builtin_shufflevector((Bytes)low, (Bytes)high, 0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 26,
                                   28, 30);
}
/// a * b / 255, rounded.
Words Times(Words a, Words b) {
    // For 255 and 128: 32640 + 128 = 32768, plus 128 is 32896, and the shift gives 128. Even 255 *
    // 255 stays below 65536 here, so the words don't overflow.
    const Words product = a * b + 128;
    return (product + (product >> 8)) >> 8;
}
// Channels lie in the order blue, green, red, opacity, so words 3 and 7 are the opacities of the
// two pixels. Each is copied to all four channels of its pixel.
Words Opacity(Words pixels) {
    return __builtin_shufflevector(pixels, pixels, 3, 3, 3, 3, 7, 7, 7, 7);
}
Words Repeat(std::uint32_t pixel) {
    const std::uint32_t four[4] = {pixel, pixel, pixel, pixel};
    return Low(Load(four));
}

// Source plus what its opacity lets through of the target. The sum stays within 255 only because a
// premultiplied channel is never above its opacity; a brighter one could wrap round.
Bytes Over(Bytes target, Bytes source) {
    const Words low = Low(source), high = High(source);
    return Pack(low + Times(Low(target), 255 - Opacity(low)),
                high + Times(High(target), 255 - Opacity(high)));
}

/// Runs work(target, source) on four pixels at a time, and on a copy for the rest.
template <class Work>
void EachFour(std::uint32_t* target, const std::uint32_t* source, int count, Work work) {
    for (; count >= 4; count -= 4, target += 4, source += 4) work(target, source);
    if (count <= 0) return;
    // Whole vectors would reach past the end of the row, so the last one to three pixels go
    // through copies padded with zeros, and only count of them are written back.
    std::uint32_t restTarget[4] = {}, restSource[4] = {};
    std::copy_n(target, count, restTarget);
    std::copy_n(source, count, restSource);
    work(restTarget, restSource);
    std::copy_n(restTarget, count, target);
}
} // namespace

void Spans::Blend(std::uint32_t* target, const std::uint32_t* source, int count) {
    EachFour(target, source, count, [](std::uint32_t* to, const std::uint32_t* from) {
        // The AND reaches this value only if all four opacities are 255; then the target needn't
        // be read. Four pixels that are 0 are skipped altogether.
        if ((from[0] & from[1] & from[2] & from[3]) >= 0xff000000u)
            Store(to, Load(from));
        else if (from[0] | from[1] | from[2] | from[3])
            Store(to, Over(Load(to), Load(from)));
    });
}

void Spans::Add(std::uint32_t* target, const std::uint32_t* source, int count) {
    EachFour(target, source, count, [](std::uint32_t* to, const std::uint32_t* from) {
        // Clears the opacity bytes of the source, which keeps the target's opacity as it is.
        const Bytes light =
            Load(from) & Bytes{255, 255, 255, 0, 255, 255, 255, 0, 255, 255, 255, 0, 255, 255, 255, 0};
        // Bytes wrap round: 200 + 100 gives 44, which is less than 100, so the comparison sets all
        // bits and the channel becomes 255.
        const Bytes sum = Load(to) + light;
        Store(to, sum | (Bytes)(sum < light)); // a sum that ran over is full
    });
}

void Spans::Fill(std::uint32_t* target, std::uint32_t color, int count) {
    if (color >= 0xff000000u) {
        std::fill_n(target, count, color);
        return;
    }
    const std::uint32_t four[4] = {color, color, color, color};
    const Bytes source = Load(four);
    for (; count >= 4; count -= 4, target += 4) Store(target, Over(Load(target), source));
    // At most three pixels are left, so the four copies of the colour suffice as a source row.
    if (count > 0) Blend(target, four, count);
}

void Spans::Sample(std::uint32_t* target, const Bitmap& bitmap, Walk walk, int count) {
    const std::uint32_t* pixels = bitmap.Row(0);
    const std::ptrdiff_t stride = bitmap.Stride();
    for (int i = 0; i < count; ++i, walk.x += walk.stepX, walk.y += walk.stepY) {
        // The shift rounds down: x = -32768, half a pixel to the left, reads column -1 with a
        // fraction of 128. The right and lower neighbours are read even if their weight is 0, so
        // they must be readable too.
        const std::uint32_t* at = pixels + (walk.y >> 16) * stride + (walk.x >> 16);
        // Two neighbours in a row fill half a vector; both rows are mixed first, then the two columns.
        std::uint32_t four[4] = {at[0], at[1], at[stride], at[stride + 1]};
        const Bytes texels = Load(four);
        const std::uint16_t down = (walk.y >> 8) & 255, across = (walk.x >> 8) & 255;
        // Each pair of weights adds up to 256, so a mix is at most 255 * 256 = 65280 and fits into
        // a word.
        const std::uint16_t up = 256 - down, back = 256 - across;
        const Words column = (Low(texels) * up + High(texels) * down) >> 8;
        const Words weighted = column * Words{back, back, back, back, across, across, across, across};
        // Swapping the halves adds the left column to the right one. Both halves then hold the
        // same pixel, of which one copy is stored.
        const Words sum =
            (weighted + __builtin_shufflevector(weighted, weighted, 4, 5, 6, 7, 0, 1, 2, 3)) >> 8;
        const Bytes packed = Pack(sum, sum);
        std::memcpy(target + i, &packed, sizeof *target);
    }
}

void Spans::Tint(std::uint32_t* target, const std::uint32_t* source, std::uint32_t color, int count) {
    const Words tint = Repeat(color);
    EachFour(target, source, count, [tint](std::uint32_t* to, const std::uint32_t* from) {
        const Bytes pixels = Load(from);
        Store(to, Pack(Times(Low(pixels), tint), Times(High(pixels), tint)));
    });
}

void Spans::TintRunning(std::uint32_t* pixels, const float (&from)[4], const float (&step)[4], int count) {
    Floats color{from[0], from[1], from[2], from[3]};
    const Floats change{step[0], step[1], step[2], step[3]};
    for (int i = 0; i < count; ++i, color += change) {
        const std::uint32_t pixel = pixels[i];
        const Floats parts{float(pixel & 255), float(pixel >> 8 & 255), float(pixel >> 16 & 255),
                           float(pixel >> 24)};
        // Adding 0.5 before the conversion cuts off the fraction rounds to the nearest. The
        // running colour has to stay within 0 to 255, or a part would spill into the bits of its
        // neighbour.
        const Ints result = __builtin_convertvector(parts * color * (1 / 255.f) + 0.5f, Ints);
        pixels[i] =
            static_cast<std::uint32_t>(result[0] | result[1] << 8 | result[2] << 16 | result[3] << 24);
    }
}

void Spans::Grey(std::uint32_t* pixels, int count) {
    for (int i = 0; i < count; ++i) {
        const std::uint32_t pixel = pixels[i], a = pixel >> 24;
        // The weights add up to 256, so opaque white keeps a light of 255.
        const std::uint32_t light =
            ((pixel >> 16 & 255) * 77 + (pixel >> 8 & 255) * 150 + (pixel & 255) * 29) >> 8;
        // Opaque white becomes 244 and opaque black 39. The factors add up to less than 256, so
        // the grey never exceeds the opacity and the pixel stays premultiplied.
        const std::uint32_t soft = (light * 205 + a * 40) >> 8; // a little flatter and paler than plain grey
        pixels[i] = a << 24 | soft << 16 | soft << 8 | soft;
    }
}

void Spans::Flash(std::uint32_t* pixels, std::uint32_t color, int share, int count) {
    // Both shares add up to 256, which keeps the sums below 65536; a share outside 0 to 256 would
    // break that.
    const Words part = Words{} + static_cast<std::uint16_t>(share), rest = 256 - part, full = Repeat(color);
    EachFour(pixels, pixels, count, [=](std::uint32_t* to, const std::uint32_t* from) {
        const Words low = Low(Load(from)), high = High(Load(from));
        // The colour is first scaled to each pixel's own opacity, so transparent pixels stay
        // transparent. The opacity is kept only if the colour itself is opaque.
        Store(to, Pack((low * rest + Times(full, Opacity(low)) * part) >> 8,
                       (high * rest + Times(full, Opacity(high)) * part) >> 8));
    });
}
