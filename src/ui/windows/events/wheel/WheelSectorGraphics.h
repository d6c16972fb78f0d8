#pragma once

#include "config/events/StaticWheel.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class CanvasGroup;
class Image;
class ItemCountView;
class Text;

/// One slice of the wheel: its prize, how often that comes up, and the light that it gets under the pointer.
class WheelSectorGraphics final : public Component {
    COMPONENT(WheelSectorGraphics, Component)
public:
    static constexpr float APPEAR_ANIM_DUR = 0.5f;

    std::optional<WheelSection> TargetSection;

    /// It stays hidden until AppearAnimPlay.
    void Init(const WheelSection& section);
    /// Comes back with another prize; more or less of the same one is counted to.
    void AnimateUpdate(const WheelSection& section, float delayChange);
    /// Of all spins, from 0 to 1.
    void ShowChance(double share);
    void AppearAnimInit();
    void AppearAnimPlay();
    /// Lights the slice up, or puts its light out.
    void SetAlpha(bool visible, float duration);

private:
    void ShowReward(const ItemCount& reward);

    Ref<Image> prizeGraphics; ///< for sections with a picture of their own
    Ref<ItemCountView> prize;
    Ref<Text> chance;
    Ref<CanvasGroup> backGraphics;
    Tween _lightTween;
    bool _isLit = false;
};
