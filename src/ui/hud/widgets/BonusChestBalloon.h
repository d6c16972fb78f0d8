#pragma once

#include "config/SettingsRecords.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class ButtonText;
class CanvasGroup;

/// Floats up into the menu while a bonus chest is on offer, and away when that ends. The chest's model says
/// when. On its way it passes over the play button, and takes no tap that was meant for that.
class BonusChestBalloon : public Component {
    COMPONENT(BonusChestBalloon, Component)
public:
    static constexpr float FLY_DURATION = 1;
    static constexpr float FLY_OUT_DURATION = 3;

    /// One that is flying away is let go first.
    void Show(const BonusChestSettings* settings);
    void Hide();
    /// From the start of its way in to the start of its way out.
    bool IsVisible() const { return _isVisible; }
    /// Takes it away at once.
    void Dispose();

    void OnCreated() override;

private:
    Tween FlyTo(float y, float seconds);

    std::vector<Ref<ButtonText>> _balloons; ///< in the order of BalloonType

    Ref<CanvasGroup> _touches;
    bool _isVisible = false;
    Ref<ButtonText> _current;
    Tween _flight;
    const BonusChestSettings* _next = nullptr; ///< waits for the end of the way out
};
