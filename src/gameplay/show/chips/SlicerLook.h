#pragma once

#include "gameplay/show/ChipBaseLook.h"

class SpriteRenderer;

/// Draws a slicer, which pulls its loaf in piece by piece.
class SlicerLook final : public ChipBaseLook {
    COMPONENT(SlicerLook, ChipBaseLook)
public:
    void Stretch(Vector2Int direction, int length, float seconds) override;
    /// Lets crumbs fall at the slicer's blade.
    void Hit() override;

private:
    void Build(Vector2Int direction, int length);

    Ref<Object> _innerContent;
    Ref<Object> _loaf;
    Ref<SpriteRenderer> _stub; ///< the part of the loaf between the blade and the next cell
    int _startLength = 0;
};
