#pragma once

#include "engine/scene/Object.h"

/// Keeps the whole height of a wide wall in view: a tall screen shows its middle enlarged, a wide one more of
/// it.
class Backdrop : public Component {
    COMPONENT(Backdrop, Component)

public:
    void OnStart() override { OnRectChanged(); }
    void OnRectChanged() override;

private:
    Ref<Object> _wall;
};
