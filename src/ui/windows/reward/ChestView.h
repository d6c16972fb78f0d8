#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class ParticleSystem;

/// A chest that jumps, rattles until it is opened, and bursts: Kit/Chest, for whoever opens one. It takes its
/// sounds with it when it goes.
class ChestView final : public Component {
    COMPONENT(ChestView, Component)

public:
    static constexpr int Looks = 5;

    /// 0 to 4: wood, mint, blueberry, gold, and a wrapped present. Other numbers go round.
    void SetLook(int look);
    /// As it hits the ground or leaves it; from then on it rattles.
    void Jump();
    /// Resolved when the lid flies open: the moment for its contents to come out.
    Promise<> Open();
    void Disappear();

    void OnDisabled() override { StopRattling(); }

private:
    void StopRattling();

    Ref<AbstractAnimationController> _figure;
    Ref<Object> _burst;

    bool _isRattling = false;
};
