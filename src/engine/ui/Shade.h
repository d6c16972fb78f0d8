#pragma once

#include "engine/ui/CanvasGraphic.h"

/// Darkens everything behind it except for a hole: the rectangle of another object. If that object is
/// inactive, there is no hole. Touches in the hole are caught, too.
class Shade final : public CanvasGraphic {
    COMPONENT(Shade, CanvasGraphic)

public:
    Shade() { color = {0, 0, 0, 0.7f}; }

    void Draw(DrawList& list) override;

private:
    Ref<Object> _hole;
};
