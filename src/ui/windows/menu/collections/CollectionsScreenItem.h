#pragma once

#include "config/collections/StaticChipCollection.h"
#include "engine/core/Callback.h"
#include "engine/scene/Object.h"

class ButtonText;
class Image;

/// A cell for one upgraded bomb. It shows the finished bomb, a joker that replaces the bomb, or a button to
/// make the bomb.
class CollectionsScreenItem final : public Component {
    COMPONENT(CollectionsScreenItem, Component)

public:
    enum class ItemState { CraftClose = 0, CraftCloseJoker = 1, CraftOpen = 2, Use = 4 };

    /// The numbers of items that decide the state of a cell.
    struct Counts {
        int need;              ///< number of pieces that make one bomb
        std::int64_t in, out;  ///< the player's items to make bombs of, and finished bombs
        std::int64_t jokersIn; ///< jokers that can be used in place of missing items
        std::int64_t jokersOut;
    };
    /// Returns the state of the cell with this index in its row. Finished bombs fill a row from the left, and
    /// jokers from the right.
    static ItemState StateOf(int index, int maxIndex, const Counts& counts);

    void Set(const ChipCollectionCraftItem& chipItem, const Item* jokerOutItem, Callback<> onCraftClick,
             Callback<> onUseClick);
    void Show(ItemState state);

    /// The visible picture of the cell: the joker's if a joker fills it, and otherwise the bomb's.
    Image* ActualItemImage() const;

    ChipCollectionCraftItem ChipItem;
    ItemState LastState = ItemState::CraftClose;
    Ref<Image> ItemImage, JokerImage;
    Ref<ButtonText> CraftButton, UseButton;

private:
    Ref<Object> _shine;
};
