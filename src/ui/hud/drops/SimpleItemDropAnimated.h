#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "ui/hud/IItemDropAnimated.h"

/// Lets any object serve as the target of flying rewards. The object is squashed for a moment when a reward
/// arrives.
class SimpleItemDropAnimated final : public Component, public IItemDropAnimated {
    COMPONENT(SimpleItemDropAnimated, Component)

public:
    void OnItemDropArrival() override;
    Vector3 GetPositionGlobal() const override { return Owner()->Position(); }

    void OnCreated() override { _baseScale = Owner()->Scale(); }

private:
    Vector3 _baseScale{1, 1, 1};
    Tween _selectTween;
};
