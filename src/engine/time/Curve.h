#pragma once

#include "engine/core/Kind.h"

#include <initializer_list>
#include <vector>

/// A point of a curve, with the curve's slope before and after it.
struct CurveKey {
    float time = 0;
    float value = 0;
    float inSlope = 0;
    float outSlope = 0;
    bool operator==(const CurveKey&) const = default;
};

/// A curve through its keys (a cubic Hermite spline), which is constant before the first key and after the
/// last. An infinite slope makes a step.
class Curve {
public:
    Curve() = default;
    Curve(std::initializer_list<CurveKey> keys);
    explicit Curve(std::vector<CurveKey> keys);

    float At(float time) const;
    const std::vector<CurveKey>& Keys() const { return _keys; }
    bool operator==(const Curve&) const = default;

private:
    std::vector<CurveKey> _keys; ///< sorted by time
};

/// Reads and writes a curve's keys, separated by ";". Each key is "time,value,slope before,slope after". A
/// single slope counts for both sides; without any, the curve is level at that key.
template <>
struct TextForm<Curve> {
    static bool Parse(Curve& curve, std::string_view text);
    static std::string Print(const Curve& curve);
};
