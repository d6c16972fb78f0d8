#pragma once

#include "engine/time/Curve.h"

#include <memory>

/// An easing function, which defines how a movement speeds up and slows down: a standard one, chosen by name,
/// or a curve. The default is `OutQuad`.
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
        Own, ///< given by a `Curve`
    };

    Easing() = default;
    Easing(Name name)
        : _name(name) {}
    Easing(Curve curve)
        : _name(Own)
        , _curve(std::make_shared<const Curve>(std::move(curve))) {}

    Name Way() const { return _name; }
    const std::shared_ptr<const Curve>& OwnCurve() const { return _curve; }
    /// The share of the movement that is done after this share of the time. Easings that overshoot also give
    /// values below 0 or above 1.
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

/// Reads and writes an easing as its name, such as "OutBack" (ignoring case), or as the keys of a curve.
template <>
struct TextForm<Easing> {
    static bool Parse(Easing& easing, std::string_view text);
    static std::string Print(const Easing& easing);
};
