#pragma once

#include "engine/scene/Object.h"

/// Keeps its rectangle inside what no notch covers; for a child that fills a root canvas.
class SafeArea final : public Component {
    COMPONENT(SafeArea, Component)

public:
    void OnCreated() override;

private:
    void Fit();
};
