#pragma once

#include "devtools/hand/Dice.h"
#include "engine/core/Geometry.h"

#include <functional>
#include <vector>

/// A thumb on a phone, and how a game gets to hear of it. It rolls while it taps, slants and bends its
/// strokes, and lifts while it still moves. A touch screen reports it every few milliseconds, whatever the
/// frames do: a quick game hears of one place at a time, a slow one of a whole stroke at once.
class Finger {
public:
    /// What the touch screen tells of it, from the press to the last place before the release.
    using Way = std::vector<Vector2>;

    explicit Finger(std::uint64_t seed)
        : dice(seed) {}

    Dice dice;

    /// Meant for a thing of this size, in pixels.
    Way Tap(Vector2 middle, Vector2 size);
    /// From a thing of this size towards its neighbour: quick and short, or long and careless.
    Way Swipe(Vector2 middle, Vector2 size, Vector2Int towards);

    /// Runs the game meanwhile. A slow device shows only every second or fourth frame, and hears of what has
    /// happened as seldom.
    void Play(const Way& way, int framesAPicture = 1,
              const std::function<void(int)>& runFrames = &Finger::RunFrames);

    /// A pointer tells nothing finer, and so now and then lies exactly on the border of two things.
    static Vector2 WholePixel(Vector2 place);

    /// Pixels, on a phone of the usual width.
    static float Millimetre();
    static constexpr float PhoneWidth = 65; ///< millimetres

private:
    static void RunFrames(int count);
    float Between(float low, float high);
    /// Mostly near 0, and never beyond 3.
    float Spread();
};
