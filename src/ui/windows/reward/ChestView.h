#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class ParticleSystem;

/// An animated chest. It jumps, rattles until it is opened, and then bursts open.
class ChestView final : public Component {
    COMPONENT(ChestView, Component)

public:
    static constexpr int Looks = 5;

    /// Chooses the chest's picture by a number from 0 to 4. Higher numbers begin again with the first
    /// picture.
    void SetLook(int look);
    /// Lets the chest jump, and then rattle until it is opened.
    void Jump();
    /// Opens the chest. Resolved when the lid flies open, which is the moment to show the contents.
    Promise<> Open();
    void Disappear();

    void OnDisabled() override { StopRattling(); }

private:
    void StopRattling();

    Ref<AbstractAnimationController> _figure;
    Ref<Object> _burst;

    bool _isRattling = false;
};
