#pragma once

#include "gameplay/show/ChipBaseLook.h"

#include <memory>
#include <vector>

class ChipBaseView;

/// Draws a ray from the position of its object to another point of the board.
class LightBallLineEffect : public Component {
    COMPONENT(LightBallLineEffect, Component)
public:
    /// Lets the ray grow to the target, which is given in the coordinates of the object's parent.
    void Show(Vector2 target, float seconds);
    /// Lets the ray shrink back to its start, and destroys it.
    void Hide();

private:
    void SetWidth(float from, float to, float seconds);
    void UpdateWidth(float length);

    Ref<Object> _line;
    Ref<Object> _lineEnd;
    float _length = 0;
};

/// Darkens the board as long as this object exists.
class LightBallShade;

/// Draws a light ball. While the ball works, the board is dark, and rays reach chips of one colour.
class LightBallLook : public ChipBaseLook {
    COMPONENT(LightBallLook, ChipBaseLook)
public:
    void Play(std::string_view clip, bool loop) override;
    void Collect(const Combination* hit) override;
    void OnDestroyed() override;
    void ShowRay(Vector2Int target, ChipType kind, bool makesBomb, float seconds) override;
    void HideRays() override;

protected:
    void SetShade(bool on);

private:
    /// Draws a chip above the shade until `HideRays` is called. Returns the chip's look; null if there is
    /// none.
    ChipBaseLook* Raise(const ChipBaseView* chip, int order);
    void RaiseBomb(Vector2Int target, float seconds);

    Template _ray;
    /// Shared by all light balls: two shades would make the board too dark.
    std::shared_ptr<LightBallShade> _shade;
    std::vector<Ref<LightBallLineEffect>> _rays;
    std::vector<Ref<ChipBaseLook>> _held; ///< the chips to which rays go, and what covers them
};

/// Draws two swapped light balls, which whirl faster and faster until they hit the whole board.
class DoubleLightLook final : public LightBallLook {
    COMPONENT(DoubleLightLook, LightBallLook)
public:
    void Collect(const Combination* hit) override;

private:
    Template _boom;
};
