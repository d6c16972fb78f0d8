#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class AbstractAnimationController;

/// Points up at its own place; turn it for other directions. It is hidden at first.
class TutorArrow : public Component {
    COMPONENT(TutorArrow, Component)
public:
    static constexpr float INTENSIVE_DELTA = 25, INTENSIVE_DURATION = 0.4f;

    Promise<> ShowArrow();
    /// It also bobs far.
    Promise<> ShowArrowIntensive();
    void Stop();

private:
    Ref<AbstractAnimationController> _arrowGraphic;
    Tween _intensiveTween;
};
