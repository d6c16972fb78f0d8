#pragma once

#include "engine/core/Event.h"
#include "ui/windows/menu/collections/CollectionsScreenItem.h"

class BasicButton;
class ChatItemRequestBtn;

/// One collection as a pyramid of three rows, counted from below: its pieces, the good bombs made of them,
/// and the best one. The rows follow what the player has.
class CollectionsMainCraft final : public Component {
    COMPONENT(CollectionsMainCraft, Component)

public:
    /// Gets the cell and the number of its recipe.
    using CellAction = Callback<void(CollectionsScreenItem*, int recipe)>;

    void Init(CellAction onCraftClick, CellAction onUseClick);
    /// It has two recipes.
    void SetTokens(const StaticChipCollection& collection);
    void UpdateTokens();
    void UpdateRow(int rowIndex);
    void OnShow();
    /// While a better one runs.
    void SpareGoodItems(bool isSpared);

    /// What is seen in the two lower rows, jokers included.
    std::vector<Image*> Level1Objects() const;
    std::vector<Image*> Level2Objects() const;
    /// The first that holds nothing made; the last when the row is full.
    CollectionsScreenItem* FreeLevel2Item() const;

    /// The show redraws the rows at its own pace. Whatever comes of it, they follow the counts again then.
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
    StaticChipCollection _collection; ///< without recipes until one is shown
};
