#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/controls/buttons/BasicButton.h"

class Item;
class MoveRollEffect;
class Text;
class UIChipView;

/// The button of a booster below the board. Shows how many the player has, or that the booster is free, can
/// be bought, or is still locked.
class GameBoostButton : public BasicButton {
    COMPONENT(GameBoostButton, BasicButton)

public:
    Item* Boost = nullptr;
    /// True if the next use of this booster is free.
    bool IsFreeForTutor = false;

    /// Shows this booster. Taps don't call `onClick` while the booster is locked.
    void Init(Item* item, Callback<> onClick);
    bool IsAvailable() const;
    void SetSelected(bool value) const;
    void UpdateVisual() const;

private:
    void OnClick(const Callback<>& onClick) const;

    Ref<UIChipView> _chip;
    Ref<Object> _lockIcon, _countContainer, _buy, _selectedBack, _freeContent;
    Ref<Text> _count;
    Ref<MoveRollEffect> _rollEffect;
    Subscription _amount;
};
