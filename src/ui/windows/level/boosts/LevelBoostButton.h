#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/controls/buttons/BasicButton.h"

class Item;
class Text;
class UIChipView;

/// The button of a booster that the player can choose for the next attempt at a level. Shows whether the
/// booster is locked, can be bought, is owned, is chosen, or is endless for some time.
class LevelBoostButton : public BasicButton {
    COMPONENT(LevelBoostButton, BasicButton)

public:
    static constexpr float APPEAR_DURATION = 0.2f;

    Item* Boost = nullptr;

    /// Shows this booster. `onClick` is called when the player taps the button, unless the booster is locked.
    void Init(Item* boost, Callback<> onClick, bool selected = false);
    void AppearAnim(float delay, float duration = APPEAR_DURATION) const;
    void UpdateVisual() const;

    bool IsSelected() const { return _isSelected; }
    void SetSelected(bool selected);
    bool IsAvailable() const;
    /// True while the endless variant of this booster is active.
    bool IsUnlimited() const { return GetTimeLeft() > 0; }
    std::int64_t GetTimeLeft() const;
    std::string GetBoostAmount() const;

private:
    void OnClick(const Callback<>& onClick) const;

    Ref<UIChipView> _chip;
    Ref<Object> _lockIcon, _countContainer, _selected, _buy, _timer, _yellowBack, _greenBack;
    Ref<Text> _count, _timeCount;
    Subscription _timerObserver;
    bool _isSelected = false;
};
