#pragma once

#include "gameplay/show/ChipFigure.h"

class SpriteRenderer;

/// The machine, and a loaf of one piece for each further cell, which is drawn into it.
class SlicerLook final : public ChipFigure {
    COMPONENT(SlicerLook, ChipFigure)
public:
    void Stretch(Vector2Int direction, int length, float seconds) override;
    /// Crumbs fall at the blade.
    void Hit() override;

private:
    void Build(Vector2Int direction, int length);

    Ref<Object> _innerContent;
    Ref<Object> _loaf;
    Ref<SpriteRenderer> _stub; ///< of the loaf, between the blade and the next cell
    int _startLength = 0;
};
