#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Kind.h"

#include <memory>
#include <string>
#include <string_view>

class Bitmap;

/// How much of each edge keeps its size when a picture is stretched.
struct Margins {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;

    constexpr bool None() const { return left <= 0 && top <= 0 && right <= 0 && bottom <= 0; }
    constexpr bool operator==(const Margins&) const = default;
};

/// A shared handle to an image; copying it is cheap, and one without an image tests false. An SVG is drawn
/// anew for the size at which it appears, so that it is crisp on every screen and most drawing is plain
/// copying of pixels.
class Picture {
public:
    Picture() = default;

    /// assets/img/PATH.svg or .png, loaded once. A missing one gives nothing, silently; a broken one too,
    /// with a log line.
    static Picture Load(std::string_view path);
    /// From a PNG, JPEG or SVG file's bytes; nothing when they are no picture. Sizes are in pixels.
    static Picture Decode(std::string_view bytes);
    /// For bytes that anybody may have made: only PNG and JPEG, and none that is larger than a screen. Large
    /// ones are made smaller: keeping a camera's photo as it is would hold the game up for seconds.
    static Picture DecodeForeign(std::string_view bytes);
    static Picture From(std::shared_ptr<Bitmap> bitmap);
    /// Forgets the loaded files that nobody refers to.
    static void FreeUnused();

    explicit operator bool() const { return _shown != nullptr; }
    /// The same image, not an equal one.
    bool operator==(const Picture&) const = default;

    /// The path it was loaded by; "" when it was made by code.
    const std::string& Path() const;
    /// In its own pixels, which are canvas units.
    Vector2 Size() const;
    /// In world units.
    Vector2 WorldSize() const;
    float PixelsPerUnit() const;
    /// The point that lies on the object's place, as shares from the bottom left corner.
    Vector2 Pivot() const;
    const Margins& Slices() const;
    /// A small square of nothing but white, made to be tinted and stretched: it needs no pixels.
    bool IsBlank() const;

    /// The same image with values of its own.
    Picture With(Vector2 pivot, float pixelsPerUnit) const;
    Picture With(Margins slices) const;

    /// The pixels for drawing it with this many screen pixels to each of its own; they may be a little
    /// larger. Sizes that stay get pixels of their own after a few frames, passing ones share some steps.
    std::shared_ptr<const Bitmap> ForScale(float scale) const;
    /// The image in its own size, for reading and storing.
    std::shared_ptr<const Bitmap> Pixels() const;
    std::string EncodePng() const;

    /// Pixels that were not drawn for long go when all together take much room. Called between frames.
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
