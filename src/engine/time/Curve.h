#pragma once

#include "engine/core/Kind.h"

#include <initializer_list>
#include <vector>

/// One point of a curve, and how steeply the curve comes in and goes out there.
struct CurveKey {
    float time = 0;
    float value = 0;
    float inSlope = 0;
    float outSlope = 0;
    bool operator==(const CurveKey&) const = default;
};

/// A line drawn by hand: smooth (cubic) between its keys, constant before the first and after the last. An
/// infinite slope makes a step. Used for easings, texts on a curve and all that a template wants to shape.
class Curve {
public:
    Curve() = default;
    Curve(std::initializer_list<CurveKey> keys);
    explicit Curve(std::vector<CurveKey> keys);

    float At(float time) const;
    const std::vector<CurveKey>& Keys() const { return _keys; }
    bool operator==(const Curve&) const = default;

private:
    std::vector<CurveKey> _keys; ///< by time
};

/// Keys separated by ";", each "time,value,slope in,slope out"; with one slope it is used for both sides,
/// with none the curve is level there.
template <>
struct TextForm<Curve> {
    static bool Parse(Curve& curve, std::string_view text);
    static std::string Print(const Curve& curve);
};
