#pragma once

#include "engine/core/Event.h"
#include "engine/core/Geometry.h"

#include <cmath>

/// Named after the side that the movement brings into view: a finger that goes left swipes Right.
enum class SwipeDirection { Up = 0, Down = 1, Left = 2, Right = 3 };

struct GestureEvent {
    SwipeDirection Direction;
    float Distance; ///< pixels from where the finger is back to the start, along the swipe

    float AbsDistance() const { return std::abs(Distance); }
};

/// Recognises swipes and reports them while the finger moves and when it lifts. A press becomes a swipe once
/// it has gone farther than the threshold, and stays one.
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
