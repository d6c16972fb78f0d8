#include "foundation/GesturesController.h"

#include "engine/time/Streams.h"
#include "engine/ui/Pointer.h"

GesturesController::GesturesController(float threshold, bool horizontal, bool vertical)
    : _threshold(threshold)
    , _horizontal(horizontal)
    , _vertical(vertical)
    , _observable(Streams::EveryFrame(this, [this] { Check(); })) {}

void GesturesController::Check() {
    if (Pointer::Pressed())
        _isSwipe = false;
    else if (Pointer::Released())
        CheckSwipe(true);
    else if (Pointer::Held())
        CheckSwipe(false);
}

void GesturesController::CheckSwipe(bool complete) {
    const Vector2 way = Pointer::PressPosition() - Pointer::Position();
    _isSwipe = _isSwipe || way.Length() > _threshold;
    if (!_isSwipe) return;
    const float dx = _horizontal ? std::abs(way.x) : 0;
    const float dy = _vertical ? std::abs(way.y) : 0;
    if (dx == dy) return;
    const GestureEvent event =
        dx > dy ? GestureEvent{way.x > 0 ? SwipeDirection::Right : SwipeDirection::Left, way.x}
                : GestureEvent{way.y > 0 ? SwipeDirection::Up : SwipeDirection::Down, way.y};
    (complete ? OnSwipeEnded : OnSwipe).Raise(event);
}
