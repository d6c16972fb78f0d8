#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Kind.h"

#include <memory>
#include <string>
#include <string_view>

class Bitmap;

/// The margins of a nine-slice picture, in pixels of the picture. DrawList::DrawSliced stretches the middle
/// between them.
struct Margins {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;

    constexpr bool None() const { return left <= 0 && top <= 0 && right <= 0 && bottom <= 0; }
    constexpr bool operator==(const Margins&) const = default;
};

/// A shared handle to an image, cheap to copy. A handle without an image tests false. An SVG is usually
/// rendered in the size at which it appears, so that it is sharp.
class Picture {
public:
    Picture() = default;

    /// Loads the asset img/PATH.svg or img/PATH.png, and caches it. Returns an empty picture if that fails.
    static Picture Load(std::string_view path);
    /// Decodes a PNG, JPEG or SVG file. Returns an empty picture if that fails.
    static Picture Decode(std::string_view bytes);
    /// Decodes a downloaded PNG or JPEG, such as a player's photo. Returns an empty picture if that fails, or
    /// if a side is longer than 2048 pixels. If a side is longer than 512, the picture is scaled down to
    /// that, because saving a large picture takes long.
    static Picture DecodeForeign(std::string_view bytes);
    static Picture From(std::shared_ptr<Bitmap> bitmap);
    /// Frees all cached pictures that are used nowhere.
    static void FreeUnused();

    explicit operator bool() const { return _shown != nullptr; }
    /// True if both handles are copies of the same one, or both are empty.
    bool operator==(const Picture&) const = default;

    /// The path that was given to Load; empty for any other picture.
    const std::string& Path() const;
    /// Width and height in the image's own pixels.
    Vector2 Size() const;
    /// Width and height in world units.
    Vector2 WorldSize() const;
    float PixelsPerUnit() const;
    /// The point of the picture that a SpriteRenderer puts on its object's position: (0, 0) is the bottom
    /// left corner, (1, 1) the top right one.
    Vector2 Pivot() const;
    const Margins& Slices() const;
    /// True for a small SVG that is completely white. Tinting it gives a plain colour.
    bool IsBlank() const;

    /// Returns a handle to the same image with another pivot and scale, or with other slices.
    Picture With(Vector2 pivot, float pixelsPerUnit) const;
    Picture With(Margins slices) const;

    /// Returns a bitmap for drawing the picture with `scale` screen pixels per pixel of its own. The bitmap
    /// may have another size, and the caller must then stretch it.
    std::shared_ptr<const Bitmap> ForScale(float scale) const;
    /// Returns the image in its own size, for reading its pixels or saving them.
    std::shared_ptr<const Bitmap> Pixels() const;
    std::string EncodePng() const;

    /// Frees rendered bitmaps that weren't drawn for a long time, and more of them if all together take too
    /// much memory. Called in each frame.
    static void DropOld();

private:
    struct File;
    struct Shown;
    explicit Picture(std::shared_ptr<const Shown> shown)
        : _shown(std::move(shown)) {}

    std::shared_ptr<const Shown> _shown;
};

template <>
struct TextForm<Picture> {
    static bool Parse(Picture& picture, std::string_view path) {
        picture = Picture::Load(path);
        return picture || path.empty();
    }
    static std::string Print(const Picture& picture) { return picture.Path(); }
};
