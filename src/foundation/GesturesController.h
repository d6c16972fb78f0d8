#pragma once

#include "engine/core/Event.h"
#include "engine/core/Geometry.h"

#include <cmath>

/// The direction of a swipe, named after the side that comes into view: a finger that moves to the left makes
/// a swipe to the right.
enum class SwipeDirection { Up = 0, Down = 1, Left = 2, Right = 3 };

struct GestureEvent {
    SwipeDirection Direction;
    float Distance; ///< pixels from the finger back to its start; negative for Left and Down

    float AbsDistance() const { return std::abs(Distance); }
};

/// Recognises swipes. A touch becomes a swipe when the finger is more than `threshold` pixels away from its
/// start. `OnSwipe` is then raised until the finger is lifted, and `OnSwipeEnded` after that.
class GesturesController : public Counted {
public:
    GesturesController(float threshold, bool horizontal, bool vertical);

    Event<const GestureEvent&> OnSwipe;
    Event<const GestureEvent&> OnSwipeEnded;

    void Dispose() { _observable.End(); }

private:
    void Check();
    void CheckSwipe(bool complete);

    float _threshold;
    bool _horizontal;
    bool _vertical;
    bool _isSwipe = false;
    Subscription _observable;
};
