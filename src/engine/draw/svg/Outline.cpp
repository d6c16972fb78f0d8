/*
 * Turns SVG paths, boxes and ellipses into runs of cubic Bézier curves, and these into polylines
 * in pixels. Lines, quadratic curves and arcs end up in CurveTo too, so that a run is one point
 * plus three for each curve, which Bounds and Flattened rely on. New pieces start at the pen: the
 * end of the last run or, once that is closed, its first point. Path text goes through PathReader,
 * which stops at the first command it can't follow and keeps what it has read.
 */
#include "engine/draw/svg/Outline.h"

#include "engine/draw/svg/SvgNumbers.h"

#include <cctype>
#include <numbers>

namespace {
constexpr float Pi = std::numbers::pi_v<float>;
constexpr float FarAway = 1e5f;
constexpr float MostSteps = 200;

Vector2 OnCurve(const Vector2* p, float t) {
    const float u = 1 - t;
    return p[0] * (u * u * u) + p[1] * (3 * u * u * t) + p[2] * (3 * u * t * t) + p[3] * (t * t * t);
}

float Square(Vector2 v) {
    return v.x * v.x + v.y * v.y;
}

/// Returns how many straight pieces a Bézier curve is divided into.
int StepsFor(const Vector2* p) {
    // With n equal steps, the deviation is at most 0.75 * bend / n², where `bend` is the larger
    // second difference of the control points. A bend of 10 pixels gives sqrt(7.5 / 0.05) = 12.2
    // and so 13 steps; a line made by LineTo has hardly any bend and needs one.
    const float bend = std::sqrt(std::max(Square(p[0] - p[1] * 2 + p[2]), Square(p[1] - p[2] * 2 + p[3])));
    return static_cast<int>(std::min(std::sqrt(bend * 0.75f / Polyline::Tolerance), MostSteps)) + 1;
}

/// Limits a point's coordinates, so that huge numbers in a file can't break later computations. Also replaces
/// NaN.
Vector2 WithinReach(Vector2 point) {
    // NaN fails the comparison and becomes -FarAway.
    const auto near = [](float value) { return value > -FarAway ? std::min(value, FarAway) : -FarAway; };
    return {near(point.x), near(point.y)};
}
} // namespace

void Polyline::Add(Vector2 point) {
    if (points.empty() || Square(point - points.back()) > 1e-5f) points.push_back(point);
}

/// Reads the commands of an SVG path. Points of a lower-case command are relative to the pen, and a repeated
/// command may leave out its letter.
class PathReader {
public:
    explicit PathReader(std::string_view commands)
        : _text(commands) {}

    Outline Read() {
        for (char command = _text.NextSign(); Follow(command);)
            if (!_text.IsAtNumber() || command == 'z' || command == 'Z')
                command = _text.NextSign();
            else if (command == 'm' || command == 'M')
                command = command == 'm' ? 'l' : 'L';
        return std::move(_outline);
    }

private:
    bool Follow(char command) {
        const Vector2 pen = _outline.Pen();
        const int kind = std::toupper(static_cast<unsigned char>(command));
        // An upper-case letter equals its own kind and counts from zero, a lower-case one from the
        // pen.
        _origin = kind == command ? Vector2() : pen;
        if (kind != 'Z' && !_text.IsAtNumber()) return false;
        switch (kind) {
        case 'M':
            _outline.MoveTo(Point());
            break;
        case 'L':
            _outline.LineTo(Point());
            break;
        case 'H':
            _outline.LineTo({_origin.x + Number(), pen.y});
            break;
        case 'V':
            _outline.LineTo({pen.x, _origin.y + Number()});
            break;
        case 'C':
            Cubic(Point());
            break;
        case 'S':
            // Mirrors the last control point at the pen: pen (10, 0) and handle (8, 3) give (12,
            // -3). After another kind of command, the pen itself is the control point. `_last`
            // still holds the previous command here.
            Cubic(_last == 'C' || _last == 'S' ? pen * 2 - _handle : pen);
            break;
        case 'Q':
            Quadratic(pen, Point());
            break;
        case 'T':
            Quadratic(pen, _last == 'Q' || _last == 'T' ? pen * 2 - _handle : pen);
            break;
        case 'A':
            Arc();
            break;
        case 'Z':
            _outline.Close();
            break;
        default:
            return false;
        }
        _last = kind;
        return true;
    }

    void Cubic(Vector2 first) {
        _handle = Point();
        _outline.CurveTo(first, _handle, Point());
    }

    void Quadratic(Vector2 pen, Vector2 handle) {
        _handle = handle;
        const Vector2 end = Point();
        _outline.CurveTo((pen + handle * 2) / 3, (end + handle * 2) / 3, end);
    }

    void Arc() {
        const Vector2 radii{std::abs(Number()), std::abs(Number())};
        const float degrees = Number();
        // The flags are read as signs, not as numbers, because SVG lets them stand together
        // without a space, as in "01".
        const bool isLarge = _text.NextSign() == '1';
        const bool isClockwise = _text.NextSign() == '1';
        _outline.ArcTo(radii, degrees, isLarge, isClockwise, Point());
    }

    float Number() { return _text.Next().value_or(0); }
    // The braces guarantee that x is read before y; function arguments would have no fixed order.
    Vector2 Point() { return _origin + Vector2{Number(), Number()}; }

    SvgNumbers _text;
    Outline _outline;
    Vector2 _origin;
    Vector2 _handle; ///< last control point, which the commands S and T mirror
    int _last = 0;
};

Outline Outline::OfPath(std::string_view commands) {
    return PathReader(commands).Read();
}

Outline Outline::OfBox(const Rect& box, Vector2 cornerRadii) {
    Outline outline;
    if (box.Empty()) return outline;
    const Vector2 radii{std::clamp(cornerRadii.x, 0.f, box.width / 2),
                        std::clamp(cornerRadii.y, 0.f, box.height / 2)};
    // The corner arcs have their middles this far from the box's centre. A box of 100 x 60 at the
    // origin with radii of 10 has its first one at (50 + 40, 30 - 20) = (90, 10), so its top side
    // ends at (90, 0).
    const Vector2 reach = box.Size() / 2 - radii;
    constexpr Vector2 corners[] = {{1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
    constexpr Vector2 sides[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
    outline.MoveTo({box.x + radii.x, box.y});
    for (int i = 0; i < 4; ++i) {
        const Affine corner = Affine::Place(box.Center() + reach * corners[i], 0, radii);
        outline.LineTo(corner * sides[i]);
        if (radii != Vector2()) outline.Sweep(corner, static_cast<float>(i - 1) * Pi / 2, Pi / 2);
    }
    outline.Close();
    return outline;
}

Outline Outline::OfEllipse(Vector2 middle, Vector2 radii) {
    Outline outline;
    if (radii.x <= 0 || radii.y <= 0) return outline;
    outline.MoveTo(middle + Vector2(radii.x, 0));
    outline.Sweep(Affine::Place(middle, 0, radii), 0, 2 * Pi);
    outline.Close();
    return outline;
}

Vector2 Outline::Pen() const {
    if (_runs.empty()) return {};
    return _runs.back().isClosed ? _runs.back().points.front() : _runs.back().points.back();
}

void Outline::MoveTo(Vector2 point) {
    _runs.emplace_back().points.push_back(point);
}

void Outline::LineTo(Vector2 end) {
    const Vector2 third = (end - Pen()) / 3;
    CurveTo(Pen() + third, end - third, end);
}

void Outline::CurveTo(Vector2 first, Vector2 second, Vector2 end) {
    if (_runs.empty() || _runs.back().isClosed) MoveTo(Pen());
    _runs.back().points.insert(_runs.back().points.end(), {first, second, end});
}

void Outline::ArcTo(Vector2 radii, float degrees, bool isLarge, bool isClockwise, Vector2 end) {
    // Uses coordinates in which the ellipse is a circle, and the origin lies halfway between the arc's ends.
    Affine ellipse = Affine::Place((Pen() + end) / 2, degrees, radii);
    const Vector2 start = ellipse.Undo(Pen());
    const float half = start.Length();
    // Without a usable ellipse, or with both ends at nearly the same point, a line takes the arc's
    // place. The negated form also catches NaN.
    if (ellipse.Determinant() == 0 || !(half > 1e-6f && half < FarAway)) return LineTo(end);
    const float radius = std::max(half, 1.f); // enlarges an ellipse that can't reach both ends
    // This is a factor for the perpendicular to `start`, which has the length `half`. With half =
    // 0.6 and radius 1 it is 0.8 / 0.6, which puts the circle's middle 0.8 from the origin.
    const float aside = std::sqrt(radius * radius - half * half) / half;
    const Vector2 middle = Vector2(start.y, -start.x) * (isLarge == isClockwise ? -aside : aside);
    const float small = 2 * std::asin(half / radius);
    const float angle = isLarge ? 2 * Pi - small : small;
    Sweep(ellipse * Affine::Place(middle, 0, {radius, radius}),
          std::atan2(start.y - middle.y, start.x - middle.x), isClockwise ? angle : -angle);
    // Removes rounding errors, so that the next command starts exactly at the given end.
    _runs.back().points.back() = end;
}

// CurveTo starts at the pen, so the caller must have put it at the arc's beginning.
void Outline::Sweep(const Affine& ellipse, float from, float angle) {
    // The small addition keeps rounding from splitting an exact quarter: Pi / 2 yields one piece,
    // a full circle four.
    const int quarters = static_cast<int>(std::abs(angle) / (Pi / 2 + 1e-3f)) + 1;
    const float step = angle / static_cast<float>(quarters);
    // For a quarter this is about 0.5523, the usual value for circles made of Bézier curves. A
    // negative angle makes it negative too, so the control points follow the direction of the arc.
    const float handle = std::tan(step / 4) * 4 / 3;
    for (int i = 0; i < quarters; ++i, from += step) {
        const Vector2 a(std::cos(from), std::sin(from)), b(std::cos(from + step), std::sin(from + step));
        CurveTo(ellipse * (a + Vector2(-a.y, a.x) * handle), ellipse * (b - Vector2(-b.y, b.x) * handle),
                ellipse * b);
    }
}

void Outline::Close() {
    if (!_runs.empty()) _runs.back().isClosed = true;
}

Rect Outline::Bounds() const {
    constexpr int steps = 8;
    // Without a curve these values stay, and the size comes out negative.
    Vector2 low(FarAway, FarAway), high = -low;
    for (const Run& run : _runs)
        for (std::size_t i = 0; i + 3 < run.points.size(); i += 3)
            for (int step = 0; step <= steps; ++step) {
                const Vector2 point = OnCurve(&run.points[i], static_cast<float>(step) / steps);
                low = {std::min(low.x, point.x), std::min(low.y, point.y)};
                high = {std::max(high.x, point.x), std::max(high.y, point.y)};
            }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

std::vector<Polyline> Outline::Flattened(const Affine& toPixels) const {
    std::vector<Polyline> lines;
    for (const Run& run : _runs) {
        if (run.points.size() < 4) continue;
        Polyline& line = lines.emplace_back();
        line.Add(WithinReach(toPixels * run.points[0]));
        for (std::size_t i = 0; i + 3 < run.points.size(); i += 3) {
            Vector2 curve[4];
            // Transforming the control points first makes the tolerance count in pixels.
            for (std::size_t k = 0; k < 4; ++k) curve[k] = WithinReach(toPixels * run.points[i + k]);
            const int steps = StepsFor(curve);
            for (int step = 1; step <= steps; ++step)
                line.Add(OnCurve(curve, static_cast<float>(step) / static_cast<float>(steps)));
        }
        // The closing piece is implied, so an end point that repeats the first would add a piece
        // of nearly no length. If one point is left, the line counts as open.
        while (run.isClosed && line.points.size() > 1 &&
               Square(line.points.back() - line.points.front()) < 1e-3f)
            line.points.pop_back();
        line.isClosed = run.isClosed && line.points.size() > 1;
    }
    return lines;
}
