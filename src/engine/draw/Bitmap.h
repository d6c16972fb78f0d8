#pragma once

#include "engine/core/Color.h"
#include "engine/core/Geometry.h"
#include "engine/draw/PixelMemory.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// Pixels in memory, 0xAARRGGBB with the colours already multiplied by the opacity, row 0 at the top. A clear
/// border of one pixel runs around them, so that a sampler may read half a pixel beyond every edge and turned
/// pictures get soft edges without any test.
class Bitmap : public std::enable_shared_from_this<Bitmap> {
public:
    /// As large as that, or a std::length_error: whoever draws into it counts on its size. Only a side of 0
    /// becomes 1.
    Bitmap(int width, int height);
    /// Places in a bitmap are counted in 1/65536 pixels, with 32 bits.
    static constexpr int LongestSide = 30'000;

    /// PNG or JPEG; nothing when the bytes are no picture, or not all of one.
    static std::shared_ptr<Bitmap> Decode(std::string_view bytes);
    /// What a PNG or JPEG says its size is, without decoding it; (0, 0) for anything else.
    static Vector2Int PhotoSize(std::string_view bytes);
    /// 4 bytes a pixel: red, green, blue, opacity, not multiplied.
    static std::shared_ptr<Bitmap> FromRgba(int width, int height, const std::uint8_t* bytes);
    std::vector<std::uint8_t> ToRgba() const;
    std::string EncodePng() const;

    int Width() const { return _width; }
    int Height() const { return _height; }
    int Stride() const { return _width + 2; }
    std::uint32_t* Row(int y) { return _pixels.data() + (y + 1) * Stride() + 1; }
    const std::uint32_t* Row(int y) const { return _pixels.data() + (y + 1) * Stride() + 1; }
    std::size_t Bytes() const { return _pixels.size() * sizeof(std::uint32_t); }

    /// The colour as it was before it was multiplied.
    Color At(int x, int y) const;

    /// A smaller or larger copy; shrinking takes the mean of what falls together.
    std::shared_ptr<Bitmap> Resized(int width, int height) const;

    /// Works out the facts below; call it when the pixels are complete.
    void Finish();
    /// Tells bitmaps apart for as long as the program runs, unlike their addresses. Painted tiles and
    /// textures are kept by it: a bitmap that has been drawn must not change.
    std::uint32_t Id() const { return _id; }
    bool Opaque() const { return _opaque; }
    /// Solid up to an edge, as the cells of a board are: neighbours must touch without a gap.
    bool Bleeds() const { return _bleeds; }

private:
    int _width;
    int _height;
    std::uint32_t _id;
    bool _opaque = false;
    bool _bleeds = false;
    std::vector<std::uint32_t, PixelMemory::Allocator<std::uint32_t>> _pixels;
};
