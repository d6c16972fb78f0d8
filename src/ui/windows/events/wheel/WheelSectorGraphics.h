#pragma once

#include "config/events/StaticWheel.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class CanvasGroup;
class Image;
class ItemCountView;
class Text;

/// One sector of the wheel of fortune: its prize, the prize's chance, and a light.
class WheelSectorGraphics final : public Component {
    COMPONENT(WheelSectorGraphics, Component)
public:
    static constexpr float APPEAR_ANIM_DUR = 0.5f;

    std::optional<WheelSection> TargetSection;

    /// Sets the sector's prize, and hides the sector until AppearAnimPlay() is called.
    void Init(const WheelSection& section);
    /// Replaces the prize. The sector is hidden for `delayChange` seconds.
    void AnimateUpdate(const WheelSection& section, float delayChange);
    /// Shows the chance of the prize: `share` is a part of all spins, from 0 to 1.
    void ShowChance(double share);
    void AppearAnimInit();
    void AppearAnimPlay();
    /// Switches the sector's light on or off, within `duration` seconds.
    void SetAlpha(bool visible, float duration);

private:
    void ShowReward(const ItemCount& reward);

    Ref<Image> prizeGraphics; ///< shown if the section has a picture of its own
    Ref<ItemCountView> prize;
    Ref<Text> chance;
    Ref<CanvasGroup> backGraphics;
    Tween _lightTween;
    bool _isLit = false;
};
