#pragma once

#include "config/items/ItemCount.h"
#include "engine/scene/Object.h"

class ItemCountView;

/// A reward in the room of one item: that item, or a chest for several. See Offers/Reward.
class OfferRewardView final : public Component {
    COMPONENT(OfferRewardView, Component)
public:
    void Show(const std::vector<ItemCount>& rewards);

private:
    Ref<ItemCountView> _single;
    Ref<Object> _chest;
};
