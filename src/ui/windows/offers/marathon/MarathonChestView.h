#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class BasicButton;
class ItemCountList;

/// One of the three chests in the window of the daily reward.
class MarathonChestView final : public Component {
    COMPONENT(MarathonChestView, Component)
public:
    Ref<BasicButton> Button;

    /// Plays the animation in which the chest appears.
    void Show();
    void SetReward(const std::vector<ItemCount>& reward);
    /// Opens the chest. The one that the player has chosen opens first, and shines.
    Promise<> Open(bool byUser);
    /// Lets the items of this reward fly from the chest to their counters.
    void DropItems(const std::vector<ItemCount>& reward);

private:
    Ref<AbstractAnimationController> _figure;
    /// Scaled in place of `_rewards`, because that list scales itself to fit its items.
    Ref<Object> _rewardsHolder;
    Ref<ItemCountList> _rewards;
    Ref<Object> _glow;
};
