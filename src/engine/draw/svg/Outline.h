#pragma once

#include "engine/core/Geometry.h"

#include <string_view>
#include <vector>

/// A line that goes straight from point to point. Coordinates are pixels.
struct Polyline {
    /// How far a polyline may deviate from the curve that it replaces, in pixels.
    static constexpr float Tolerance = 0.05f;

    std::vector<Vector2> points;
    bool isClosed = false;

    /// Adds a point, unless it lies on the last one: a piece without length would have no direction.
    void Add(Vector2 point);
};

/// The border of a shape, in the shape's own units.
class Outline {
public:
    /// Reads the commands of an SVG path, as in its "d" attribute.
    static Outline OfPath(std::string_view commands);
    static Outline OfBox(const Rect& box, Vector2 cornerRadii);
    static Outline OfEllipse(Vector2 middle, Vector2 radii);

    Rect Bounds() const;
    std::vector<Polyline> Flattened(const Affine& toPixels) const;

private:
    friend class PathReader;

    /// A connected part of the border: its first point, and three more points for each Bézier curve.
    struct Run {
        std::vector<Vector2> points;
        bool isClosed = false;
    };

    Vector2 Pen() const;
    void MoveTo(Vector2 point);
    void LineTo(Vector2 end);
    void CurveTo(Vector2 first, Vector2 second, Vector2 end);
    void ArcTo(Vector2 radii, float degrees, bool isLarge, bool isClockwise, Vector2 end);
    /// Adds an arc of an ellipse. `ellipse` transforms the unit circle into it. On that circle, the arc
    /// begins at the angle `from` and has the length `angle`, both in radians.
    void Sweep(const Affine& ellipse, float from, float angle);
    void Close();

    std::vector<Run> _runs;
};
