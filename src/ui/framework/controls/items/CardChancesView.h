#pragma once

#include "config/items/ItemCount.h"
#include "engine/scene/Component.h"

class Text;

/// What a box of cards among some rewards may bring: each number of stars with its chance. It is hidden when
/// there is no box.
class CardChancesView : public Component {
    COMPONENT(CardChancesView, Component)
public:
    void Init(const std::vector<ItemCount>& rewards);

private:
    std::vector<Ref<Text>> _byStars; ///< the first is for cards with one star
};
