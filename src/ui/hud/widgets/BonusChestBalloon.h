#pragma once

#include "config/SettingsRecords.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class ButtonText;
class CanvasGroup;

/// A balloon over the menu that offers a bonus chest. UserBonusChestData shows and hides the balloon. A
/// flying balloon takes no taps, because it may cover a button.
class BonusChestBalloon : public Component {
    COMPONENT(BonusChestBalloon, Component)
public:
    static constexpr float FLY_DURATION = 1;
    static constexpr float FLY_OUT_DURATION = 3;

    /// Lets the balloon for this chest fly in. If another balloon is still flying away, the new one comes
    /// afterwards.
    void Show(const BonusChestSettings* settings);
    void Hide();
    /// True from the moment when the balloon begins to fly in until it begins to fly away.
    bool IsVisible() const { return _isVisible; }
    /// Hides the balloon at once, without an animation.
    void Dispose();

    void OnCreated() override;

private:
    Tween FlyTo(float y, float seconds);

    std::vector<Ref<ButtonText>> _balloons; ///< in the order of BalloonType

    Ref<CanvasGroup> _touches;
    bool _isVisible = false;
    Ref<ButtonText> _current;
    Tween _flight;
    const BonusChestSettings* _next = nullptr; ///< the chest whose balloon comes when the present one is gone
};
