#pragma once

#include "engine/core/Event.h"
#include "engine/core/Geometry.h"

#include <cmath>

/// The direction of a swipe, named after the side that comes into view: a finger that moves to the left makes
/// a swipe to the right.
enum class SwipeDirection { Up = 0, Down = 1, Left = 2, Right = 3 };

struct GestureEvent {
    SwipeDirection Direction;
    float Distance; ///< the finger's distance from its start, in pixels; negative for Left and Down

    float AbsDistance() const { return std::abs(Distance); }
};

/// Recognises horizontal swipes, vertical ones, or both. A swipe begins when the finger is more than
/// `threshold` pixels away from its start. `OnSwipe` is raised while the finger is down, and `OnSwipeEnded`
/// when the finger is lifted.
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
