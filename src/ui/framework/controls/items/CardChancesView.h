#pragma once

#include "config/items/ItemCount.h"
#include "engine/scene/Component.h"

class Text;

/// Shows how likely it is that a card from a box has one star, two stars, and so on. Hidden if there is no
/// box of cards among the rewards.
class CardChancesView : public Component {
    COMPONENT(CardChancesView, Component)
public:
    void Init(const std::vector<ItemCount>& rewards);

private:
    std::vector<Ref<Text>> _byStars; ///< the texts with the chances; the first is for cards with one star
};
