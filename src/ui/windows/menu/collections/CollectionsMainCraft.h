#pragma once

#include "engine/core/Event.h"
#include "ui/windows/menu/collections/CollectionsScreenItem.h"

class BasicButton;
class ChatItemRequestBtn;

/// Shows the upgrades of one kind of bomb in three rows. From the bottom up, these have the pieces, the good
/// bombs that are made of pieces, and the best bomb, which is made of good ones.
class CollectionsMainCraft final : public Component {
    COMPONENT(CollectionsMainCraft, Component)

public:
    /// A function that gets the cell of the bomb to make or use, and the index of the bomb's recipe.
    using CellAction = Callback<void(CollectionsScreenItem*, int recipe)>;

    void Init(CellAction onCraftClick, CellAction onUseClick);
    /// Shows this collection, which must have two crafting steps.
    void SetTokens(const StaticChipCollection& collection);
    void UpdateTokens();
    void UpdateRow(int rowIndex);
    void OnShow();
    /// Greys out the "Use" buttons of the middle row if `isSpared` is true.
    void SpareGoodItems(bool isSpared);

    /// The pictures that the player sees in the two lower rows, including those of jokers.
    std::vector<Image*> Level1Objects() const;
    std::vector<Image*> Level2Objects() const;
    /// The first cell of the middle row without a finished bomb. If all cells have one, the last cell.
    CollectionsScreenItem* FreeLevel2Item() const;

    /// Runs an animation that redraws the rows itself. Until its end, changes of the player's items don't
    /// redraw them.
    Promise<> HoldRowsFor(const std::function<Promise<>()>& show);
    Ref<CollectionsScreenItem> Level3Item;

private:
    void PreloadTokens();
    void SetJoker(ButtonText* button, const Item* joker);
    void OnCountChanged();
    void UpdatePieces();
    void UpdateGoodItems();
    void UpdateBestItem();

    std::vector<Ref<Image>> _level1Items, _level1JokerItems;
    std::vector<Ref<CollectionsScreenItem>> _level2Items;
    Ref<ChatItemRequestBtn> _btnRequestCollection;
    Ref<ButtonText> _joker1Button, _joker2Button;
    Ref<BasicButton> _infoButton;

    bool BlockReactiveRowsUpdate = false;
    CellAction _onCraftClick, _onUseClick;
    StaticChipCollection _collection; ///< empty until the first `SetTokens`
};
