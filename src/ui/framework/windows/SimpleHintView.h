#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

/// A small bubble with information or buttons. It appears beside its target, points at it, and disappears
/// when the player presses elsewhere.
class SimpleHintView : public Component {
    COMPONENT(SimpleHintView, Component)
public:
    /// Resolved when the bubble is hidden; empty before the bubble is first shown.
    Promise<> ClosePromise;
    bool IsShown() const { return _isShown; }

    /// Places the bubble above or below its target's pivot.
    virtual void SetPosition(const Object* toTransform);
    virtual void Show();
    virtual void Hide();

    void OnCreated() override;

protected:
    /// The vertical distance between the target's pivot and the bubble's, in canvas units.
    virtual float DELTA_OFFSET_Y() const { return 220; }
    /// True if a press on the bubble itself closes the bubble, too.
    virtual bool CloseOnAnyMouseDown() const { return false; }
    virtual void OnAwake() {}
    /// Moves the bubble below a target in the upper half of the screen, or above one in the lower half.
    virtual void CheckFlip();

    Ref<Object> topPipka;
    Ref<Object> botPipka;

private:
    void HideByPress();

    Tween _showTween;
    bool _isShown = false;
    std::int64_t _shownInFrame = -1;
};
