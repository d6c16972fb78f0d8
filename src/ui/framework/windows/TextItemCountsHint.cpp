/*
 * Fills the row of rewards before the base class shows the bubble, and empties it again after the
 * base class has hidden it.
 */
#include "ui/framework/windows/TextItemCountsHint.h"

#include "core/Util.h"
#include "ui/framework/controls/items/CardChancesView.h"
#include "ui/framework/controls/items/ItemCountViewWithTape.h"

COMPONENT_FIELDS(TextItemCountsHint, FIELD(_itemsContainer), FIELD(_itemCountViewTemplate),
                 FIELD(_cardChances).Optional());

void TextItemCountsHint::OnAwake() {
    Util::SetActive(_itemCountViewTemplate.Get(), false);
}

void TextItemCountsHint::Show(const Object* target, const std::string& title, const std::string& message,
                              const ItemCounts& itemCounts) {
    SetItemCounts(itemCounts);
    TextHint::Show(target, title, message);
}

void TextItemCountsHint::SetItemCounts(const ItemCounts& itemCounts) {
    if (!_itemsContainer || !_itemCountViewTemplate) return;
    _items.Fill(
        _itemCountViewTemplate.Get(), itemCounts,
        [](ItemCountViewWithTape* view, const ItemCount& one) { view->SetItemCount(one); }, _itemsContainer);
    // An empty list also hides the container, so that a bubble with text alone has no blank row.
    _itemsContainer->SetActive(!itemCounts.empty());
    // The chances get the same list, and it is left to that view what to make of it.
    if (_cardChances) _cardChances->Init(itemCounts);
}

void TextItemCountsHint::Hide() {
    TextHint::Hide();
    _items.Clear();
}
