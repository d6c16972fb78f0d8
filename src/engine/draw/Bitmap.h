#pragma once

#include "engine/core/Color.h"
#include "engine/core/Geometry.h"
#include "engine/draw/PixelMemory.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// An image in memory: pixels of 0xAARRGGBB with premultiplied opacity, row 0 at the top. A transparent
/// border of one pixel surrounds them, so that bilinear filtering can read beyond each edge.
class Bitmap : public std::enable_shared_from_this<Bitmap> {
public:
    /// Makes a transparent bitmap. A side of 0 becomes 1. Throws std::length_error if a side is negative or
    /// longer than LongestSide.
    Bitmap(int width, int height);
    /// The longest side in pixels. PixelBlending counts positions in 1/65536 of a pixel, which 32 bits can do
    /// up to 32,767 pixels.
    static constexpr int LongestSide = 30'000;

    /// Reads the bytes of a PNG or JPEG file. Null if that fails, or if a side is longer than 8192 pixels.
    static std::shared_ptr<Bitmap> Decode(std::string_view bytes);
    /// Reads width and height from the header of a PNG or JPEG file, without decoding it. (0, 0) if that
    /// fails.
    static Vector2Int PhotoSize(std::string_view bytes);
    /// Makes a bitmap from 4 bytes for each pixel: red, green, blue and opacity, not premultiplied. Null if a
    /// side is below 1 or longer than LongestSide.
    static std::shared_ptr<Bitmap> FromRgba(int width, int height, const std::uint8_t* bytes);
    std::vector<std::uint8_t> ToRgba() const;
    std::string EncodePng() const;

    int Width() const { return _width; }
    int Height() const { return _height; }
    int Stride() const { return _width + 2; }
    std::uint32_t* Row(int y) { return _pixels.data() + (y + 1) * Stride() + 1; }
    const std::uint32_t* Row(int y) const { return _pixels.data() + (y + 1) * Stride() + 1; }
    std::size_t Bytes() const { return _pixels.size() * sizeof(std::uint32_t); }

    /// The pixel's colour, not premultiplied. Transparent outside the bitmap.
    Color At(int x, int y) const;

    /// Returns a copy of another size. In a smaller copy, each pixel is the average of the pixels that it
    /// covers.
    std::shared_ptr<Bitmap> Resized(int width, int height) const;

    /// Computes the values of Opaque and Bleeds from the pixels. Until then, both are false.
    void Finish();
    /// The bitmap's own number. Painted tiles and textures are cached by it, so a bitmap must not change
    /// after it was drawn.
    std::uint32_t Id() const { return _id; }
    bool Opaque() const { return _opaque; }
    /// True if the bitmap is opaque at the middle of an edge. It must then touch its neighbour on the screen
    /// without a gap.
    bool Bleeds() const { return _bleeds; }

private:
    int _width;
    int _height;
    std::uint32_t _id;
    bool _opaque = false;
    bool _bleeds = false;
    std::vector<std::uint32_t, PixelMemory::Allocator<std::uint32_t>> _pixels;
};
