#pragma once

#include "engine/scene/Component.h"

class DrawList;

/// Base class of effects that change the finished frame. An effect only adds the change to the DrawList; the
/// Painter or the graphics card carries it out.
class ScreenEffect : public Component {
    COMPONENT(ScreenEffect, Component)

public:
    /// Adds the effect to the list. Called for each frame that is drawn, after all graphics have been added.
    virtual void Apply(DrawList& list) = 0;

    void OnEnabled() override;
    void OnDisabled() override;
    static const std::vector<ScreenEffect*>& Active();
};
