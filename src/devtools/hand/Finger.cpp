/*
 * Computes where a thumb touches the screen during a tap or a swipe, and replays such a touch to
 * the pointer while frames run. Tap and Swipe only fill a list with one position per report, using
 * random numbers from `dice`, so the order of calls decides what a seed produces. Play takes any
 * such list and keeps a time of its own, in which reports and frames alternate.
 */
#include "devtools/hand/Finger.h"

#include "engine/device/Screen.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/ui/Pointer.h"

#include <numbers>

namespace {
constexpr int ReportMilliseconds = 8; ///< time between two reports of the touch screen

// Counts the report at time 0 too, so a way is never empty: 30 ms give 3 whole steps of 8 ms, and
// thus 4 reports.
std::size_t Reports(float milliseconds) {
    return static_cast<std::size_t>(milliseconds / ReportMilliseconds) + 1;
}

Vector2 Towards(float angle, float length) {
    return Vector2{std::cos(angle), std::sin(angle)} * length;
}
} // namespace

Vector2 Finger::WholePixel(Vector2 place) {
    return {std::round(place.x), std::round(place.y)};
}

float Finger::Millimetre() {
    return static_cast<float>(std::min(Screen::Width(), Screen::Height())) / PhoneWidth;
}

void Finger::RunFrames(int count) {
    Engine::RunFrames(count);
}

float Finger::Between(float low, float high) {
    return low + (high - low) * static_cast<float>(dice.Below(10001)) / 10000;
}

// Each of the twelve numbers has a variance of 1/12, so their sum has a variance of 1.
float Finger::Spread() {
    float sum = 0;
    for (int i = 0; i < 12; ++i) sum += Between(-0.5f, 0.5f);
    return std::clamp(sum, -3.f, 3.f);
}

/// Lets the thumb slip by up to 1.5 mm, and then some way back.
Finger::Way Finger::Tap(Vector2 middle, Vector2 size) {
    // The largest spread, 3 * 0.2 = 0.6, would lie outside the object, whose edge is at 0.5 from
    // its middle.
    const Vector2 start = middle + Vector2{std::clamp(Spread() * 0.2f, -0.48f, 0.48f),
                                           std::clamp(Spread() * 0.2f, -0.48f, 0.48f)} *
                                       size;
    const Vector2 roll = Towards(Between(0, 2 * std::numbers::pi_v<float>), Between(0, 1.5f) * Millimetre());
    const float back = Between(0, 1);
    Way way(Reports(Between(30, 180)));
    for (std::size_t i = 0; i < way.size(); ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(way.size());
        // Reaches the full slip halfway, then returns by the share `back`. With a `back` of 0.5,
        // the shares 0.25, 0.5 and 0.75 give 0.5, 1 and 0.75 of the slip.
        way[i] = WholePixel(start + roll * std::min(share * 2, 1 - back * std::max(share * 2 - 1, 0.f)));
    }
    return way;
}

/// Puts the positions on an arc, because a thumb turns around its joint.
Finger::Way Finger::Swipe(Vector2 middle, Vector2 size, Vector2Int towards) {
    const Vector2 start = middle + Vector2{std::clamp(Spread() * 0.17f, -0.48f, 0.48f),
                                           std::clamp(Spread() * 0.17f, -0.48f, 0.48f)} *
                                       size;
    const float angle =
        std::atan2(static_cast<float>(towards.y), static_cast<float>(towards.x)) + Spread() * 0.26f;
    const float bend = Spread() * 0.15f;
    // The exponential keeps the length above 0: usually about 1.1 widths, and from 0.39 to 3.2 at
    // the extremes.
    const float length = std::exp(0.1f + Spread() * 0.35f) * size.x;
    const float rest = dice.OneIn(3) ? Between(0, 80) : 0, moving = Between(35, 180);
    // The thumb's speed when it leaves the screen, as a share of its average speed.
    const float lift = Between(0.3f, 1);
    Way way(Reports(rest + moving));
    for (std::size_t i = 0; i < way.size(); ++i) {
        const float time = std::clamp((static_cast<float>(i * ReportMilliseconds) - rest) / moving, 0.f, 1.f);
        // Runs from 0 to 1 and ends with the slope `lift`. With a `lift` of 0.5, half of the time
        // covers 0.625 of the way.
        const float share = time * (2 - lift - (1 - lift) * time);
        way[i] = WholePixel(start + Towards(angle + bend * share, length * share));
    }
    return way;
}

void Finger::Play(const Way& way, int framesAPicture, const std::function<void(int)>& runFrames) {
    const double picture = 1.0 * framesAPicture / Clock::FrameRate(), began = Clock::UnscaledTime();
    // The first picture comes at a random moment, so reports and frames aren't aligned in the same
    // way each time.
    double shown = began + picture * Between(0, 1), now = began;
    const auto pass = [&] {
        now += ReportMilliseconds / 1000.0;
        for (; shown < now; shown += picture) runFrames(framesAPicture);
    };
    // Compares addresses, because a later position may equal the first one.
    for (const Vector2& place : way) {
        &place == &way.front() ? Pointer::Press(place, now) : Pointer::Move(place, now);
        pass();
    }
    Pointer::Release(now);
    runFrames(std::max(framesAPicture, 2)); // two frames, because the press and the release each need one
}
