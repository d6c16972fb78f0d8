#pragma once

#include "devtools/hand/Dice.h"
#include "engine/core/Geometry.h"

#include <functional>
#include <vector>

/// Simulates the thumb of a person who taps and swipes on a phone. The thumb slips a little, and its swipes
/// are slanted and bent. The touch screen reports the thumb's position every few milliseconds, whatever the
/// frame rate.
class Finger {
public:
    /// The positions that the touch screen reports, from the press to the last one before the release.
    using Way = std::vector<Vector2>;

    explicit Finger(std::uint64_t seed)
        : dice(seed) {}

    Dice dice;

    /// Makes the positions of a tap at an object with this middle and size, in pixels.
    Way Tap(Vector2 middle, Vector2 size);
    /// Makes the positions of a swipe, from an object of this size towards its neighbour.
    Way Swipe(Vector2 middle, Vector2 size, Vector2Int towards);

    /// Sends the positions to the game's pointer, and runs frames meanwhile. With a `framesAPicture` above 1,
    /// several frames run at once, as on a slow device.
    void Play(const Way& way, int framesAPicture = 1,
              const std::function<void(int)>& runFrames = &Finger::RunFrames);

    static Vector2 WholePixel(Vector2 place);

    /// The number of pixels in a millimetre, if the screen is as wide as that of a usual phone.
    static float Millimetre();
    static constexpr float PhoneWidth = 65; ///< usual width of a phone's screen, in millimetres

private:
    static void RunFrames(int count);
    float Between(float low, float high);
    /// A random number from -3 to 3, mostly near 0 (normal distribution).
    float Spread();
};
