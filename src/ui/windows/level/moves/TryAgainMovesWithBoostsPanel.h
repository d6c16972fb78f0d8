#pragma once

#include "engine/scene/Object.h"

class Item;
class Text;
class UIChipView;

/// The moves that are on sale, and the bombs that come with them.
class TryAgainMovesWithBoostsPanel : public Component {
    COMPONENT(TryAgainMovesWithBoostsPanel, Component)
public:
    void Init(int moves, const std::vector<Item*>& boosters);

private:
    Ref<Text> _movesCount;
    Ref<UIChipView> _boostTemplate;
};
