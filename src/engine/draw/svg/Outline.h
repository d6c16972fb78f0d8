#pragma once

#include "engine/core/Geometry.h"

#include <string_view>
#include <vector>

/// Straight lines from point to point, in pixels.
struct Polyline {
    /// How far, in pixels, such lines may stray from the curve that they stand for.
    static constexpr float Tolerance = 0.05f;

    std::vector<Vector2> points;
    bool isClosed = false;

    /// Leaves out a point that lies on the last one: every line has a direction.
    void Add(Vector2 point);
};

/// The border of a shape in its own units. Lines and arcs are kept as cubic curves too, so that there is one
/// kind of piece.
class Outline {
public:
    /// From the "d" of a path, as far as that makes sense.
    static Outline OfPath(std::string_view commands);
    static Outline OfBox(const Rect& box, Vector2 cornerRadii);
    static Outline OfEllipse(Vector2 middle, Vector2 radii);

    Rect Bounds() const;
    std::vector<Polyline> Flattened(const Affine& toPixels) const;

private:
    friend class PathReader;

    /// Its first point, then three for each curve.
    struct Run {
        std::vector<Vector2> points;
        bool isClosed = false;
    };

    Vector2 Pen() const;
    void MoveTo(Vector2 point);
    void LineTo(Vector2 end);
    void CurveTo(Vector2 first, Vector2 second, Vector2 end);
    void ArcTo(Vector2 radii, float degrees, bool isLarge, bool isClockwise, Vector2 end);
    /// Along the unit circle as `ellipse` shows it.
    void Sweep(const Affine& ellipse, float from, float angle);
    void Close();

    std::vector<Run> _runs;
};
