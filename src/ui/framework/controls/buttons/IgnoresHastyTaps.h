#pragma once

#include "engine/draw/SubtreeStyle.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/PointerHandlers.h"

class CanvasGroup;

/// Keeps a button that spends something, or answers a question, from being used before people can have seen
/// it. A tap that comes too soon makes it pale until it is ready. Of a player who taps on quickly at what was
/// there before it, no tap counts, however long that takes.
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
