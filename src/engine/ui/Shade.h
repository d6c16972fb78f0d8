#pragma once

#include "engine/ui/CanvasGraphic.h"

/// Darkens what lies below, all but a hole: the shade of a tutorial. The hole is another object's rectangle,
/// and there is none while that object is hidden. Touches are caught in the hole as well.
class Shade final : public CanvasGraphic {
    COMPONENT(Shade, CanvasGraphic)

public:
    Shade() { color = {0, 0, 0, 0.7f}; }

    void Draw(DrawList& list) override;

private:
    Ref<Object> _hole;
};
