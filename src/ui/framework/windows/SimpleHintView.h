#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

/// A small bubble that says more about what was tapped. It pops up beside its target, points at it, and goes
/// with the next press elsewhere or turn of the wheel. Windows have bubbles of their own kinds; the general
/// ones come from HintFactory.
class SimpleHintView : public Component {
    COMPONENT(SimpleHintView, Component)
public:
    /// The end of the present showing; no promise before the first one.
    Promise<> ClosePromise;
    bool IsShown() const { return _isShown; }

    /// At the middle of its target, then above or below it.
    virtual void SetPosition(const Object* toTransform);
    virtual void Show();
    virtual void Hide();

    void OnCreated() override;

protected:
    /// From the target to the bubble, in the bubble's own units.
    virtual float DELTA_OFFSET_Y() const { return 220; }
    /// A press on the bubble itself closes it as well.
    virtual bool CloseOnAnyMouseDown() const { return false; }
    virtual void OnAwake() {}
    /// Below targets of the upper half, above those of the lower half.
    virtual void CheckFlip();

    Ref<Object> topPipka;
    Ref<Object> botPipka;

private:
    void HideByPress();

    Tween _showTween;
    bool _isShown = false;
    std::int64_t _shownInFrame = -1;
};
