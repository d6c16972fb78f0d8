#pragma once

#include "engine/scene/Object.h"

/// Fades out a decoration behind a list when the list's rows cover more than half of it. Needs a CanvasGroup
/// on its object.
class BehindRows : public Component {
    COMPONENT(BehindRows, Component)
public:
    Ref<Object> rows;

    void OnLateUpdate() override;

private:
    bool _isPlaced = false;
};
