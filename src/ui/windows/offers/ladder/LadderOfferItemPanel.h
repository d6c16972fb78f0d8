#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Object.h"
#include "offers/kinds/UserOfferLadder.h"

class AbstractAnimationController;
class BasicButton;
class ButtonText;
class ItemCountList;

/// One step in the window of the ladder offer: its items, its price, and a padlock until the player can take
/// it.
class LadderOfferItemPanel final : public Component {
    COMPONENT(LadderOfferItemPanel, Component)
public:
    static constexpr std::size_t MAX_ITEMS_IN_ROW = 3, MAX_ITEMS_IN_CHEST = 5;

    struct Layout {
        std::vector<ItemCount> Shown, Boxed;
    };
    /// Decides which items are visible and which lie in a chest. Up to three items are all visible; four or
    /// five all lie in the chest. Of more than five, the coins and a few others stand beside the chest.
    static Layout LayOut(const std::vector<ItemCount>& items);

    /// Shows the step with its padlock. `onTake` is called when the player taps the button after `Unlock`.
    void Init(const LadderStep& step, Callback<> onTake);
    const LadderStep& Step() const { return _step; }
    BasicButton* Button() const;
    void Unlock(bool atOnce);
    /// Replaces the button by a tick, with an animation.
    Promise<> InitForAnimDone();

private:
    LadderStep _step;
    bool _isLocked = true;

    Ref<ItemCountList> _items;
    Ref<BasicButton> _chest;
    Ref<ButtonText> _btnTake;
    Ref<AbstractAnimationController> _lock, _checkMark;
    Ref<Object> _frame;
};
