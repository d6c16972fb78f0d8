#pragma once

#include "engine/time/DelayedCall.h"

class CanvasGroup;

/// Keeps a button that spends something from being used before people can have seen it: who still taps at
/// what was there before it pays nothing.
class TakesSecondLook : public Component {
    COMPONENT(TakesSecondLook, Component)
public:
    static constexpr float Seconds = 0.6f;

    void OnEnabled() override;

private:
    DelayedCall _wait;
};
