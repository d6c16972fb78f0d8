#pragma once

#include "engine/time/Curve.h"

#include <memory>

/// How a movement spends its time: one of the standard ways by name, or a curve of one's own from 0 to 1.
/// Where nothing is said it is OutQuad.
class Easing {
public:
    enum Name : std::uint8_t {
        Linear,
        InSine,
        OutSine,
        InOutSine,
        InQuad,
        OutQuad,
        InOutQuad,
        InCubic,
        OutCubic,
        InOutCubic,
        InQuart,
        OutQuart,
        InOutQuart,
        InQuint,
        OutQuint,
        InOutQuint,
        InExpo,
        OutExpo,
        InOutExpo,
        InCirc,
        OutCirc,
        InOutCirc,
        InElastic,
        OutElastic,
        InOutElastic,
        InBack,
        OutBack,
        InOutBack,
        InBounce,
        OutBounce,
        InOutBounce,
        Own, ///< the curve
    };

    Easing() = default;
    Easing(Name name)
        : _name(name) {}
    Easing(Curve curve)
        : _name(Own)
        , _curve(std::make_shared<const Curve>(std::move(curve))) {}

    Name Way() const { return _name; }
    const std::shared_ptr<const Curve>& OwnCurve() const { return _curve; }
    /// Where the movement is after this share of its time; beyond 0 and 1 for ways that overshoot.
    float At(float share) const { return _curve ? _curve->At(share) : At(_name, share); }
    static float At(Name name, float share);

    bool operator==(const Easing& other) const {
        return _name == other._name &&
               (_curve == other._curve || (_curve && other._curve && *_curve == *other._curve));
    }

private:
    Name _name = OutQuad;
    std::shared_ptr<const Curve> _curve;
};

/// "OutBack" (capitals don't matter), or the keys of a curve.
template <>
struct TextForm<Easing> {
    static bool Parse(Easing& easing, std::string_view text);
    static std::string Print(const Easing& easing);
};
