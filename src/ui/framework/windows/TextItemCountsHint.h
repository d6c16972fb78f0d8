#pragma once

#include "config/items/ItemCount.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/TextHint.h"

class CardChancesView;
class ItemCountViewWithTape;

/// A bubble with a row of rewards. For a box of cards, it also shows how likely cards with one star, two
/// stars and so on are.
class TextItemCountsHint : public TextHint {
    COMPONENT(TextItemCountsHint, TextHint)
public:
    using TextHint::Show;
    using ItemCounts = std::vector<ItemCount>;
    void Show(const Object* target, const ItemCounts& itemCounts) { Show(target, "", "", itemCounts); }
    void Show(const Object* target, const ItemCounts& itemCounts, const std::string& message) {
        Show(target, "", message, itemCounts);
    }
    void Show(const Object* target, const std::string& title, const std::string& message,
              const ItemCounts& itemCounts);
    void Hide() override;

protected:
    void OnAwake() override;
    bool StaysWhenTooWide() const override { return false; }

private:
    void SetItemCounts(const ItemCounts& itemCounts);

    Ref<Object> _itemsContainer;
    Ref<ItemCountViewWithTape> _itemCountViewTemplate;
    Ref<CardChancesView> _cardChances;
    PrototypeList<ItemCountViewWithTape> _items;
};
