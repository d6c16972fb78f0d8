#pragma once

#include "engine/scene/Object.h"

/// Keeps an object inside the part of the screen that no notch covers. The object's parent must cover the
/// whole screen.
class SafeArea final : public Component {
    COMPONENT(SafeArea, Component)

public:
    void OnCreated() override;

private:
    void Fit();
};
