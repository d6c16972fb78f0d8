#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Object.h"
#include "offers/kinds/UserOfferLadder.h"

class AbstractAnimationController;
class BasicButton;
class ButtonText;
class ItemCountList;

/// One step in the ladder's window: its items, its price, and a padlock until its turn has come.
class LadderOfferItemPanel final : public Component {
    COMPONENT(LadderOfferItemPanel, Component)
public:
    static constexpr std::size_t MAX_ITEMS_IN_ROW = 3, MAX_ITEMS_IN_CHEST = 5;

    struct Layout {
        std::vector<ItemCount> Shown, Boxed;
    };
    /// A few items are all seen, four or five lie in a chest, and of more the best stand beside it.
    static Layout LayOut(const std::vector<ItemCount>& items);

    /// Locked. `onTake` hears of taps once it is unlocked.
    void Init(const LadderStep& step, Callback<> onTake);
    const LadderStep& Step() const { return _step; }
    BasicButton* Button() const;
    void Unlock(bool atOnce);
    /// The button gives way to a tick.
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
