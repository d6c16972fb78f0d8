#pragma once

#include "gameplay/show/ChipFigure.h"

#include <memory>
#include <vector>

class ChipBaseView;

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

/// Keeps the board dark while it lives.
class LightBallShade;

/// The light ball: the board grows dark, rays reach out to the chips that it takes and hold them until all go
/// at once.
class LightBallLook : public ChipFigure {
    COMPONENT(LightBallLook, ChipFigure)
public:
    void Play(std::string_view clip, bool loop) override;
    void Collect(const Combination* hit) override;
    void OnDestroyed() override;
    void ShowRay(Vector2Int target, ChipType kind, bool makesBomb, float seconds) override;
    void HideRays() override;

protected:
    void SetShade(bool on);

private:
    /// Over the shade, until the rays go. Null when nothing is seen of the chip.
    ChipFigure* Raise(const ChipBaseView* chip, int order);
    void RaiseBomb(Vector2Int target, float seconds);

    Template _ray;
    std::shared_ptr<LightBallShade> _shade; ///< one for all balls at work: two would turn the board black
    std::vector<Ref<LightBallLineEffect>> _rays;
    std::vector<Ref<ChipFigure>> _held; ///< the chips that rays have reached, and what covers them
};

/// Two light balls: they whirl about each other, faster and larger, until everything goes.
class DoubleLightLook final : public LightBallLook {
    COMPONENT(DoubleLightLook, LightBallLook)
public:
    void Collect(const Combination* hit) override;

private:
    Template _boom;
};
