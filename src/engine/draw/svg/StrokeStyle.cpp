/*
 * Turns lines into the borders of their strokes, which can then be filled like other shapes.
 * StrokeStyle::Trace passes a line to a Tracer directly, or through TraceDashes, which cuts it
 * into dashes first. The tracer walks along one side, reverses the points and walks back along the
 * other: an open line gives one border with a cap at both ends, a closed line two rings in
 * opposite directions.
 */
#include "engine/draw/svg/StrokeStyle.h"

#include <numbers>
#include <numeric>

namespace {
constexpr float LongestMiter = 4; ///< in half widths of the pen; a longer tip is cut off
constexpr float WidestPen = 1e4f;

/// Direction and length from one point of a line to the next.
struct Step {
    Vector2 direction;
    float length;

    Step(Vector2 from, Vector2 to)
        : direction(to - from)
        , length(std::sqrt(direction.x * direction.x + direction.y * direction.y)) {
        direction = length > 0 ? direction / length : Vector2(1, 0);
    }
};

/// Computes the border of a stroke: follows the line at half the pen's width to its left, and then back along
/// the other side.
class Tracer {
public:
    Tracer(const StrokeStyle& pen, float radius)
        : _pen(pen)
        , _radius(radius) {}

    void Trace(Polyline line) {
        _borders.emplace_back();
        Side(line);
        if (line.isClosed) _borders.emplace_back();
        std::ranges::reverse(line.points);
        Side(line);
    }

    std::vector<Polyline> TakeBorders() { return std::move(_borders); }

private:
    void Side(const Polyline& line) {
        const std::vector<Vector2>& points = line.points;
        // A single point gets two caps that face away from each other, so it becomes a dot if the
        // caps are round or square.
        if (points.size() == 1) return End(points[0], {_borders.back().points.empty() ? 1.f : -1.f, 0});
        Step in = line.isClosed ? Step(points.back(), points[0]) : Step(points[0], points[1]);
        for (std::size_t i = line.isClosed ? 0 : 1; i + 1 < points.size(); ++i) {
            const Step out(points[i], points[i + 1]);
            Corner(points[i], in, out);
            in = out;
        }
        if (line.isClosed)
            Corner(points.back(), in, {points.back(), points[0]});
        else
            End(points.back(), in.direction);
    }

    void Corner(Vector2 at, const Step& in, const Step& out) {
        const Vector2 before = Aside(in.direction), after = Aside(out.direction);
        const float cosine = in.direction.x * out.direction.x + in.direction.y * out.direction.y;
        const float sine = in.direction.x * out.direction.y - in.direction.y * out.direction.x;
        const bool isInner = sine < 0;
        // The inner meeting point lies radius * tan(angle / 2) back along both steps, and -sine /
        // (1 + cosine) is that tangent. It must not pass the middle of the shorter step.
        const bool hasRoom = -sine * _radius <= (1 + cosine) * std::min(in.length, out.length) / 2;
        const float longest =
            _pen.join == StrokeStyle::Join::Miter ? LongestMiter : 1 + Polyline::Tolerance / _radius;
        // The tip lies sqrt(2 / (1 + cosine)) half widths from the line, 1.41 for a right angle.
        // Round and bevel joins use it on the outer side only if it protrudes by no more than the
        // tolerance. Near a U-turn the divisor approaches 0, so such corners are excluded.
        if (cosine > -0.99f && (isInner ? hasRoom : 2 <= (1 + cosine) * longest * longest))
            return Add(at + (before + after) / (1 + cosine));
        Add(at + before);
        if (isInner)
            Add(at); // makes a small loop, which the stroke hides
        else if (_pen.join == StrokeStyle::Join::Round)
            Around(at, before, std::atan2(std::abs(sine), cosine));
        Add(at + after);
    }

    void End(Vector2 at, Vector2 direction) {
        if (_pen.cap == StrokeStyle::Cap::Square) at += direction * _radius;
        Add(at + Aside(direction));
        if (_pen.cap == StrokeStyle::Cap::Round) Around(at, Aside(direction), std::numbers::pi_v<float>);
        Add(at - Aside(direction));
    }

    /// Adds the points of an arc, without its first and last one.
    void Around(Vector2 middle, Vector2 arm, float angle) {
        // A chord over the angle s deviates by about radius * s² / 8, which gives the number of
        // steps. A half circle of radius 10 takes 3.14 * 5 = 15.7 and so 16.
        const int steps = static_cast<int>(angle * std::sqrt(_radius / (8 * Polyline::Tolerance))) + 1;
        const float cosine = std::cos(angle / static_cast<float>(steps));
        const float sine = std::sin(angle / static_cast<float>(steps));
        for (int i = 1; i < steps; ++i) {
            arm = {arm.x * cosine - arm.y * sine, arm.x * sine + arm.y * cosine};
            Add(middle + arm);
        }
    }

    Vector2 Aside(Vector2 direction) const { return Vector2(direction.y, -direction.x) * _radius; }
    void Add(Vector2 point) { _borders.back().points.push_back(point); }

    const StrokeStyle& _pen;
    float _radius;
    std::vector<Polyline> _borders;
};

float LengthOf(const std::vector<Polyline>& lines) {
    float length = 0;
    for (const Polyline& line : lines)
        for (std::size_t i = line.isClosed ? 0 : 1; i < line.points.size(); ++i)
            length += Step(i > 0 ? line.points[i - 1] : line.points.back(), line.points[i]).length;
    return length;
}

void TraceDashes(Tracer& tracer, Polyline line, const std::vector<float>& lengths, float scale) {
    // Makes the closing piece an ordinary one; the dashes themselves are open lines.
    if (line.isClosed) line.points.push_back(line.points.front());
    std::size_t turn = 0;
    float left = lengths[0] * scale;
    Polyline dash{{line.points[0]}};
    for (std::size_t i = 1; i < line.points.size(); ++i) {
        const Step step(line.points[i - 1], line.points[i]);
        // `left` is the distance from the start of this step to the next cut. With dashes 4 and 2,
        // a step of 10 is cut at 4 and 6, and the cut at 10 falls to the next step. The lengths
        // must add up to more than 0, or the loop would not end.
        for (; left < step.length; left += lengths[++turn % lengths.size()] * scale) {
            const Vector2 cut = line.points[i - 1] + step.direction * left;
            dash.Add(cut);
            // `turn` isn't wrapped, so with an odd number of lengths, ink and gaps swap roles in
            // each round, as SVG wants.
            if (turn % 2 == 0) tracer.Trace(dash);
            dash.points = {cut};
        }
        left -= step.length;
        dash.Add(line.points[i]);
    }
    if (turn % 2 == 0) tracer.Trace(dash);
}
} // namespace

float StrokeStyle::CountDashes(const std::vector<Polyline>& lines, float scale) const {
    const float pattern = std::accumulate(dashes.begin(), dashes.end(), 0.f) * scale;
    const float pairs = static_cast<float>(dashes.size()) / 2;
    // A dash and its gap must together exceed one pixel on average. Dashes 4 and 2 on a line of 60
    // pixels give 60 / 6 * 1 = 10.
    return pattern > pairs ? LengthOf(lines) / pattern * pairs : 0;
}

std::vector<Polyline> StrokeStyle::Trace(const std::vector<Polyline>& lines, float scale) const {
    // The negated form also rejects a width that is NaN.
    if (!(width * scale > 0.01f && width * scale < WidestPen)) return {};
    Tracer tracer(*this, width * scale / 2);
    for (const Polyline& line : lines) {
        if (dashes.empty())
            tracer.Trace(line);
        else
            TraceDashes(tracer, line, dashes, scale);
    }
    return tracer.TakeBorders();
}
