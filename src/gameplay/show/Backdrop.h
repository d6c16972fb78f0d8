#pragma once

#include "engine/scene/Object.h"

/// Keeps the whole height of the square picture beside it in view: on a tall screen its middle is shown, on a
/// wide one it is repeated.
class Backdrop : public Component {
    COMPONENT(Backdrop, Component)

public:
    void OnStart() override { OnRectChanged(); }
    void OnRectChanged() override;
};
