#pragma once

#include "engine/time/DelayedCall.h"
#include "engine/ui/PointerHandlers.h"

class CanvasGroup;

/// Keeps a button that spends something, or answers a question, from being used before people can have seen
/// it: who still taps at what was there before it, however long, does nothing.
class TakesSecondLook : public Component, public PressHandler {
    COMPONENT(TakesSecondLook, Component)
public:
    static constexpr float Seconds = 0.6f;
    static constexpr float PauseOfReaders = 0.4f; ///< taps that follow each other sooner are not meant for it

    void OnEnabled() override;
    void OnUpdate() override;
    void OnPointerDown(const PointerEvent&) override;

private:
    void WaitUntil(double time);

    Ref<CanvasGroup> _group;
    DelayedCall _wait;
    double _waitsUntil = 0;
};
