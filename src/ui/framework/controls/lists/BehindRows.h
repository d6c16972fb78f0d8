#pragma once

#include "engine/scene/Object.h"

/// Stands behind a list, and fades out while the rows would leave less than half of it to be seen. Its
/// CanvasGroup is beside it.
class BehindRows : public Component {
    COMPONENT(BehindRows, Component)
public:
    Ref<Object> rows;

    void OnLateUpdate() override;

private:
    bool _isPlaced = false;
};
