#pragma once

#include "config/items/ItemCount.h"
#include "engine/scene/Component.h"

class Text;

/// Shows the chances of getting cards with one star, with two stars and so on from a box of cards. Hidden if
/// there is no such box among the rewards.
class CardChancesView : public Component {
    COMPONENT(CardChancesView, Component)
public:
    void Init(const std::vector<ItemCount>& rewards);

private:
    std::vector<Ref<Text>> _byStars; ///< the texts with the chances; the first is for cards with one star
};
