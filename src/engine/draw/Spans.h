#pragma once

#include <cstdint>

class Bitmap;

/// Work on rows of pixels (0xAARRGGBB, multiplied by the opacity), the innermost loops of all drawing. They
/// are written with the compiler's portable vectors, for eight pixels at a time.
namespace Spans {
/// Lays count source pixels over the target ones.
void Blend(std::uint32_t* target, const std::uint32_t* source, int count);
/// Adds light: colours are summed, the target's opacity stays.
void Add(std::uint32_t* target, const std::uint32_t* source, int count);
/// Lays one colour over the target pixels.
void Fill(std::uint32_t* target, std::uint32_t color, int count);

/// Where a row reads its picture: the first pixel's middle and the step to the next, in 1/65536 pixels,
/// already moved by half a pixel.
struct Walk {
    std::int32_t x, y;
    std::int32_t stepX, stepY;
};
/// Reads between pixels. The whole walk must stay within one pixel around the bitmap.
void Sample(std::uint32_t* target, const Bitmap& bitmap, Walk walk, int count);
/// Multiplies every pixel by a colour that is itself multiplied by its opacity.
void Tint(std::uint32_t* target, const std::uint32_t* source, std::uint32_t color, int count);
/// The same with a colour that changes from pixel to pixel; parts in the order blue, green, red, opacity,
/// from 0 to 255.
void TintRunning(std::uint32_t* pixels, const float (&from)[4], const float (&step)[4], int count);
/// Takes colour away and lightens a little: the look of what can't be used now.
void Grey(std::uint32_t* pixels, int count);
/// Blends towards a colour without changing the opacity; share from 0 to 256.
void Flash(std::uint32_t* pixels, std::uint32_t color, int share, int count);
} // namespace Spans
