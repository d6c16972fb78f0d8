#pragma once

#include "gameplay/show/ChipFigure.h"

#include <vector>

/// A beam between two places of the board, from its object along x.
class LightBallLineEffect : public Component {
    COMPONENT(LightBallLineEffect, Component)
public:
    /// Grows to the place, as the object's parent sees it.
    void Show(Vector2 target, float seconds);
    /// Shrinks back and ends.
    void Hide();

private:
    void SetWidth(float from, float to, float seconds);
    void UpdateWidth(float length);

    Ref<Object> _line;
    Ref<Object> _lineEnd;
    float _length = 0;
};

/// The light ball: rays reach out to the chips that it takes, and hold them until all go at once.
class LightBallLook final : public ChipFigure {
    COMPONENT(LightBallLook, ChipFigure)
public:
    void ShowRay(Vector2Int target, ChipType kind, bool makesBomb, float seconds) override;
    void HideRays() override;

private:
    Template _ray;
    std::vector<Ref<LightBallLineEffect>> _rays;
    std::vector<Ref<Object>> _held; ///< the chips that shake
};
