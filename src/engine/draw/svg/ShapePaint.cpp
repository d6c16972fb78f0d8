/*
 * Colours the pixels of a shape from a table of ready-made shades. The constructors fill the table
 * with premultiplied colours, one for a plain paint and up to 256 for a gradient, which also gets
 * the transform from pixels to table indices that At uses. Lay fades the shades by the coverage
 * and blends them over the bitmap, with shorter ways for single pixels and for runs of one shade.
 */
#include "engine/draw/svg/ShapePaint.h"

#include "engine/draw/PixelBlending.h"

namespace {
constexpr int MostShades = 256;

std::uint32_t PackShade(const Color& color) {
    // The colour parts are multiplied by alpha, as Over expects: half-transparent red becomes
    // 0x80800000. Parts beyond 1 would spill into the neighbouring byte.
    const auto part = [&](float value) { return static_cast<std::uint32_t>(value * color.a * 255 + 0.5f); };
    return part(1) << 24 | part(color.r) << 16 | part(color.g) << 8 | part(color.b);
}

/// Multiplies all four bytes of a pixel by share / 256, two of them at a time.
std::uint32_t Faded(std::uint32_t pixel, std::uint32_t share) {
    constexpr std::uint32_t two = 0x00ff00ff, halves = 0x00800080;
    // A share of 256 gives back the pixel unchanged, and 255 * 256 + 128 still fits into 16 bits,
    // so the two bytes don't mix.
    return (((pixel & two) * share + halves) >> 8 & two) | (((pixel >> 8 & two) * share + halves) & ~two);
}

/// Draws a pixel over another one (alpha blending). The rounding keeps opaque pixels opaque, and no byte
/// exceeds 255.
std::uint32_t Over(std::uint32_t below, std::uint32_t pixel) {
    constexpr std::uint32_t two = 0x00ff00ff, halves = 0x00800080;
    const auto rest = [clear = 255 - (pixel >> 24)](std::uint32_t parts) {
        const std::uint32_t product = (parts & two) * clear + halves;
        return (product + (product >> 8 & two)) >> 8 & two;
    };
    return pixel + (rest(below) | rest(below >> 8) << 8);
}
} // namespace

ShapePaint::ShapePaint(const Color& color)
    : _shades{PackShade(color)} {}

// The delegated constructor makes a plain paint of the last stop's colour, which remains if
// `toPixels` has no inverse.
ShapePaint::ShapePaint(Gradient gradient, const std::vector<Stop>& stops, float opacity,
                       const Affine& toPixels)
    : ShapePaint(stops.back().color * Color{1, 1, 1, opacity}) {
    Affine fromPixels;
    if (!toPixels.Inverse(fromPixels)) return;
    // Computes two shades for each pixel of the gradient's length, at most 256.
    const int last = static_cast<int>(std::min(MostShades - 2.f, toPixels.xAxis.Length() * 2)) + 1;
    _shades.resize(static_cast<std::size_t>(last) + 1);
    std::size_t next = 0;
    for (int i = 0; i <= last; ++i) {
        const float place = static_cast<float>(i) / static_cast<float>(last);
        while (next < stops.size() && stops[next].place <= place) ++next;
        const Stop& before = stops[next > 0 ? next - 1 : 0];
        const Stop& after = stops[std::min(next, stops.size() - 1)];
        // If the two stops differ, `after` lies beyond `place`, so the divisor is positive. With
        // stops at 0.2 and 0.6, place 0.3 mixes in a quarter of the second.
        const float share = &before == &after ? 0 : (place - before.place) / (after.place - before.place);
        _shades[i] = PackShade(Mix(before.color, after.color, share) * Color{1, 1, 1, opacity});
    }
    // Moves by half a pixel first, so that the gradient is sampled at pixel centres.
    _toShades = Affine::Scale(Vector2Int{last, last}) * fromPixels * Affine::Move({0.5f, 0.5f});
    _isRadial = gradient == Gradient::Radial;
    _changesInRow = _isRadial || std::abs(_toShades.xAxis.x) > 1e-5f;
}

std::uint32_t ShapePaint::At(int x, int y) const {
    if (_shades.size() == 1) return _shades[0];
    const Vector2 place = _toShades * Vector2(Vector2Int{x, y});
    const float shade =
        (_isRadial ? __builtin_elementwise_sqrt(place.x * place.x + place.y * place.y) : place.x) + 0.5f;
    const auto last = static_cast<float>(static_cast<int>(_shades.size()) - 1);
    // Places outside the gradient get its first or last shade.
    return _shades[static_cast<int>(std::min(std::max(0.f, shade), last))];
}

void ShapePaint::Lay(std::uint32_t* row, int y, int from, int to, std::uint32_t cover) const {
    if (to - from == 1) {
        row[from] = Over(row[from], Faded(At(from, y), cover));
        return;
    }
    if (!_changesInRow) return PixelBlending::Fill(row + from, Faded(At(from, y), cover), to - from);
    constexpr int atOnce = 128;
    std::uint32_t pixels[atOnce];
    for (; from < to; from += atOnce) {
        const int count = std::min(atOnce, to - from);
        for (int i = 0; i < count; ++i) pixels[i] = At(from + i, y);
        if (cover < 256)
            for (int i = 0; i < count; ++i) pixels[i] = Faded(pixels[i], cover);
        PixelBlending::Blend(row + from, pixels, count);
    }
}
