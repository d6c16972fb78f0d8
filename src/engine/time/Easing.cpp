/*
 * Turns a share of time into a share of movement through a table of functions, and converts
 * easings to and from text. Only the "In" forms are written out, and two templates mirror them
 * into the others. `Easing::Name` indexes both `ways` and `names`, so all three must keep the same
 * order. `Parse` tries the names first and then reads the text as curve keys.
 */
#include "engine/time/Easing.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <iterator>
#include <numbers>

namespace {
constexpr float Pi = std::numbers::pi_v<float>;
constexpr float Overshoot = 1.70158f;

// The functions below are the "In" easings. The templates `Out` and `InOut` make the "Out" and "InOut"
// easings from them.
using Way = float (*)(float);
float Sine(float t) {
    return 1 - std::cos(t * Pi / 2);
}
float Quad(float t) {
    return t * t;
}
float Cubic(float t) {
    return t * t * t;
}
float Quart(float t) {
    return t * t * t * t;
}
float Quint(float t) {
    return t * t * t * t * t;
}
float Expo(float t) {
    // The power alone would give about 0.001 at t = 0, so 0 is returned there to begin exactly at
    // the start.
    return t <= 0 ? 0 : std::exp2(10 * (t - 1));
}
float Circ(float t) {
    // The lower bound keeps the root from becoming NaN when t lies outside -1 to 1.
    return 1 - std::sqrt(std::max(1 - t * t, 0.f));
}
float ElasticOf(float t, float period) {
    // With a period of 0.3 the formula leaves about -0.0005 at t = 0. Returning t makes both ends
    // exact.
    if (t <= 0 || t >= 1) return t;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * Pi / period);
}
float BackOf(float t, float overshoot) {
    // Gives 0 at t = 0 and 1 at t = 1, but is negative in between at first: with an overshoot of
    // 1.70158, t = 0.5 gives about -0.088.
    return t * t * ((overshoot + 1) * t - overshoot);
}
float Elastic(float t) {
    return ElasticOf(t, 0.3f);
}
float Back(float t) {
    return BackOf(t, Overshoot);
}
// ElasticInHalves swings more slowly than `Elastic`, and BackInHalves overshoots further than `Back`. This
// makes up for `InOut`, which halves both the time and the movement.
float ElasticInHalves(float t) {
    return ElasticOf(t, 0.45f);
}
float BackInHalves(float t) {
    return BackOf(t, Overshoot * 1.525f);
}
float Bounce(float t) {
    // The hops are laid out from the end of the movement backwards, so t = 1 is the top of the
    // largest hop. Neighbouring hops meet at 0: at left = 1 / 2.75 both the first and the second
    // give 0.
    const float left = 1 - t;
    const auto hop = [left](float middle, float height) {
        return 1 - (7.5625f * (left - middle) * (left - middle) + height);
    };
    if (left < 1 / 2.75f) return hop(0, 0);
    if (left < 2 / 2.75f) return hop(1.5f / 2.75f, 0.75f);
    if (left < 2.5f / 2.75f) return hop(2.25f / 2.75f, 0.9375f);
    return hop(2.625f / 2.75f, 0.984375f);
}

template <Way way>
float Out(float t) {
    // Mirrors time and movement: `Out<Quad>` at 0.25 is 1 - 0.75 * 0.75 = 0.4375.
    return 1 - way(1 - t);
}
template <Way way>
float InOut(float t) {
    // Each half runs the whole easing at half size, the second one mirrored: `InOut<Quad>` gives
    // 0.125 at 0.25 and 0.875 at 0.75.
    return t < 0.5f ? way(2 * t) / 2 : 1 - way(2 - 2 * t) / 2;
}

constexpr Way ways[] = {
    [](float t) { return t; },
    Sine,
    Out<Sine>,
    InOut<Sine>,
    Quad,
    Out<Quad>,
    InOut<Quad>,
    Cubic,
    Out<Cubic>,
    InOut<Cubic>,
    Quart,
    Out<Quart>,
    InOut<Quart>,
    Quint,
    Out<Quint>,
    InOut<Quint>,
    Expo,
    Out<Expo>,
    InOut<Expo>,
    Circ,
    Out<Circ>,
    InOut<Circ>,
    Elastic,
    Out<Elastic>,
    InOut<ElasticInHalves>,
    Back,
    Out<Back>,
    InOut<BackInHalves>,
    Bounce,
    Out<Bounce>,
    InOut<Bounce>,
};
constexpr const char* names[] = {
    "Linear",    "InSine",     "OutSine",     "InOutSine",    "InQuad",    "OutQuad",    "InOutQuad",
    "InCubic",   "OutCubic",   "InOutCubic",  "InQuart",      "OutQuart",  "InOutQuart", "InQuint",
    "OutQuint",  "InOutQuint", "InExpo",      "OutExpo",      "InOutExpo", "InCirc",     "OutCirc",
    "InOutCirc", "InElastic",  "OutElastic",  "InOutElastic", "InBack",    "OutBack",    "InOutBack",
    "InBounce",  "OutBounce",  "InOutBounce",
};
// Catches a missing or surplus entry, but not two entries in the wrong order.
static_assert(std::size(ways) == Easing::Own && std::size(names) == Easing::Own);

bool SameLetters(std::string_view a, std::string_view b) {
    // Texts of different lengths are unequal, because both ends are passed. The characters are
    // taken as unsigned because `tolower` is undefined for negative values other than EOF.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}
} // namespace

float Easing::At(Name name, float share) {
    // `Own` has no entry in the table, so without its curve it counts as linear.
    return name < Own ? ways[name](share) : share;
}

bool TextForm<Easing>::Parse(Easing& easing, std::string_view text) {
    for (std::size_t i = 0; i < std::size(names); ++i)
        if (SameLetters(text, names[i])) return easing = static_cast<Easing::Name>(i), true;
    Curve curve;
    if (!TextForm<Curve>::Parse(curve, text)) return false;
    easing = std::move(curve);
    return true;
}

std::string TextForm<Easing>::Print(const Easing& easing) {
    return easing.OwnCurve() ? TextForm<Curve>::Print(*easing.OwnCurve()) : names[easing.Way()];
}
