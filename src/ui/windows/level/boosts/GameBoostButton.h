#pragma once

#include "engine/core/Callback.h"
#include "ui/framework/controls/buttons/BasicButton.h"

class Item;
class MoveRollEffect;
class Text;
class UIChipView;

/// A booster below the board: how many the player has, or that it is free, to be bought, or still locked.
class GameBoostButton : public BasicButton {
    COMPONENT(GameBoostButton, BasicButton)

public:
    Item* Boost = nullptr;
    /// The level's lesson gives one.
    bool IsFreeForTutor = false;

    /// A locked booster only says when it will come.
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
