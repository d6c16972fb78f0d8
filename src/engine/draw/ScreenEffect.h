#pragma once

#include "engine/scene/Component.h"

class DrawList;

/// Changes the whole picture after it was drawn, such as a drop that bends what lies behind it. It only says
/// what is to be done, so that the painter and the graphics card can each do it their way.
class ScreenEffect : public Component {
    COMPONENT(ScreenEffect, Component)

public:
    /// Called when all graphics are in the list.
    virtual void Apply(DrawList& list) = 0;

    void OnEnabled() override;
    void OnDisabled() override;
    static const std::vector<ScreenEffect*>& Active();
};
