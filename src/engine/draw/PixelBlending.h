#pragma once

#include <cstdint>

class Bitmap;

/// Functions that blend, tint and sample rows of pixels (0xAARRGGBB, premultiplied opacity). Most of them
/// compute eight pixels at a time (SIMD).
namespace PixelBlending {
/// Draws `count` source pixels over the target's pixels (alpha blending).
void Blend(std::uint32_t* target, const std::uint32_t* source, int count);
/// Adds the source's colours to the target's (additive blending). The target keeps its opacity.
void Add(std::uint32_t* target, const std::uint32_t* source, int count);
/// Draws one colour, which may be translucent, over `count` pixels of the target.
void Fill(std::uint32_t* target, std::uint32_t color, int count);

/// Which points of a bitmap a row of screen pixels shows: the point for the first pixel, and the step to the
/// next one. Unit: 1/65536 of a pixel, counted from the centre of the bitmap's first pixel.
struct Walk {
    std::int32_t x, y;
    std::int32_t stepX, stepY;
};
/// Reads `count` pixels of the bitmap with bilinear filtering. All points of the walk must lie on the bitmap
/// or its transparent border: from -1 pixel to less than the bitmap's width or height.
void Sample(std::uint32_t* target, const Bitmap& bitmap, Walk walk, int count);
/// Writes the source's pixels to the target, each multiplied by a colour with premultiplied opacity.
void Tint(std::uint32_t* target, const std::uint32_t* source, std::uint32_t color, int count);
/// Multiplies the pixels by a colour that changes from one pixel to the next: it begins with `from`, and
/// `step` is added for each further pixel. Both hold blue, green, red and opacity, where 255 is the full
/// value.
void TintRunning(std::uint32_t* pixels, const float (&from)[4], const float (&step)[4], int count);
/// Turns the pixels into greyscale with less contrast.
void Grey(std::uint32_t* pixels, int count);
/// Mixes the pixels with an opaque colour, and keeps their opacity. `share` is the colour's part in the
/// result, from 0 to 256.
void Flash(std::uint32_t* pixels, std::uint32_t color, int share, int count);
} // namespace PixelBlending
