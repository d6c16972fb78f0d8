#pragma once

#include "engine/draw/SubtreeStyle.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/PointerHandlers.h"

class CanvasGroup;

/// Keeps a button from being used in its first 0.6 seconds on the screen, because the player can't have read
/// it yet. After a tap in that time, the button is pale and can't be used for at least 0.3 seconds.
class IgnoresHastyTaps : public SubtreeStyle, public PressHandler {
    COMPONENT(IgnoresHastyTaps, SubtreeStyle)
public:
    static constexpr float Seconds = 0.6f;

    void OnEnabled() override;
    void OnUpdate() override;
    void OnPointerDown(const PointerEvent&) override;
    void Apply(Subtree& below) const override;

private:
    void WaitUntil(double time);
    void OnTapTooSoon();

    Ref<CanvasGroup> _group;
    DelayedCall _wait;
    double _waitsUntil = 0;
    double _isPaleUntil = 0;
};
