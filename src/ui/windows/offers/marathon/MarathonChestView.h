#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class BasicButton;
class ItemCountList;

/// One of the three chests of the day.
class MarathonChestView final : public Component {
    COMPONENT(MarathonChestView, Component)
public:
    Ref<BasicButton> Button;

    /// It falls into its place.
    void Show();
    void SetReward(const std::vector<ItemCount>& reward);
    /// The player's own comes first, and shines.
    Promise<> Open(bool byUser);
    /// What it shows flies to the counters.
    void DropItems(const std::vector<ItemCount>& reward);

private:
    Ref<AbstractAnimationController> _figure;
    Ref<Object> _rewardsHolder; ///< the list fits its own scale to what it holds
    Ref<ItemCountList> _rewards;
    Ref<Object> _glow;
};
