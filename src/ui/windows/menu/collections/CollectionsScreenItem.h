#pragma once

#include "config/collections/StaticChipCollection.h"
#include "engine/core/Callback.h"
#include "engine/scene/Object.h"

class ButtonText;
class Image;

/// A place for what a recipe makes: empty, ready to be made, taken by a joker, or ready to be used.
class CollectionsScreenItem final : public Component {
    COMPONENT(CollectionsScreenItem, Component)

public:
    enum class ItemState { CraftClose = 0, CraftCloseJoker = 1, CraftOpen = 2, Use = 4 };

    /// What the player has, as far as a row cares.
    struct Counts {
        int need;              ///< of what goes in
        std::int64_t in, out;  ///< what goes in, and what comes out
        std::int64_t jokersIn; ///< 0 while they don't count
        std::int64_t jokersOut;
    };
    /// Made things fill a row from the left, jokers from the right.
    static ItemState StateOf(int index, int maxIndex, const Counts& counts);

    void Set(const ChipCollectionCraftItem& chipItem, const Item* jokerOutItem, Callback<> onCraftClick,
             Callback<> onUseClick);
    void Show(ItemState state);

    /// The joker's while that stands in.
    Image* ActualItemImage() const;

    ChipCollectionCraftItem ChipItem;
    ItemState LastState = ItemState::CraftClose;
    Ref<Image> ItemImage, JokerImage;
    Ref<ButtonText> CraftButton, UseButton;

private:
    Ref<Object> _shine;
};
