#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class AbstractAnimationController;

/// An arrow that points up at its own position. Rotate it to point in other directions.
class TutorArrow : public Component {
    COMPONENT(TutorArrow, Component)
public:
    static constexpr float INTENSIVE_DELTA = 25, INTENSIVE_DURATION = 0.4f;

    Promise<> ShowArrow();
    /// Shows the arrow, and also moves it back and forth all the time.
    Promise<> ShowArrowIntensive();
    void Stop();

private:
    Ref<AbstractAnimationController> _arrowGraphic;
    Tween _intensiveTween;
};
