#pragma once

#include "engine/scene/Object.h"

class Item;
class Text;
class UIChipView;

/// Shows how many moves the window "out of moves" sells, and which bombs the player gets with them.
class TryAgainMovesWithBoostsPanel : public Component {
    COMPONENT(TryAgainMovesWithBoostsPanel, Component)
public:
    void Init(int moves, const std::vector<Item*>& boosters);

private:
    Ref<Text> _movesCount;
    Ref<UIChipView> _boostTemplate;
};
