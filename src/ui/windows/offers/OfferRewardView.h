#pragma once

#include "config/items/ItemCount.h"
#include "engine/scene/Object.h"

class ItemCountView;

/// Shows a single reward as its item, and several rewards as a chest. Its template is Offers/Reward.
class OfferRewardView final : public Component {
    COMPONENT(OfferRewardView, Component)
public:
    void Show(const std::vector<ItemCount>& rewards);

private:
    Ref<ItemCountView> _single;
    Ref<Object> _chest;
};
