#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/controls/buttons/BasicButton.h"

class Item;
class Text;
class UIChipView;

/// A booster that can be taken into the next level: locked, to be bought, owned, picked, or free for a while.
class LevelBoostButton : public BasicButton {
    COMPONENT(LevelBoostButton, BasicButton)

public:
    static constexpr float APPEAR_DURATION = 0.2f;

    Item* Boost = nullptr;

    /// A locked booster only says when it will come.
    void Init(Item* boost, Callback<> onClick, bool selected = false);
    void AppearAnim(float delay, float duration = APPEAR_DURATION) const;
    void UpdateVisual() const;

    bool IsSelected() const { return _isSelected; }
    void SetSelected(bool selected);
    bool IsAvailable() const;
    /// Its endless variant is running.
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
