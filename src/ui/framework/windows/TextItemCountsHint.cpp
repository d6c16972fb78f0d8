#include "ui/framework/windows/TextItemCountsHint.h"

#include "core/Util.h"
#include "ui/framework/controls/items/ItemCountViewWithTape.h"

COMPONENT_FIELDS(TextItemCountsHint, FIELD(_itemsContainer), FIELD(_itemCountViewTemplate));

void TextItemCountsHint::OnAwake() {
    Util::SetActive(_itemCountViewTemplate.Get(), false);
}

void TextItemCountsHint::Show(const Object* target, const std::string& title, const std::string& message,
                              const ItemCounts& itemCounts) {
    SetItemCounts(itemCounts);
    TextHint::Show(target, title, message);
}

void TextItemCountsHint::SetItemCounts(const ItemCounts& itemCounts) {
    RemoveItems();
    if (!_itemsContainer || !_itemCountViewTemplate) return;
    for (const ItemCount& one : itemCounts) {
        Object* made = Object::Copy(_itemCountViewTemplate->Owner(), _itemsContainer);
        made->SetActive(true);
        made->Get<ItemCountViewWithTape>()->SetItemCount(one);
        _items.emplace_back(made);
    }
    _itemsContainer->SetActive(!itemCounts.empty());
}

void TextItemCountsHint::Hide() {
    TextHint::Hide();
    RemoveItems();
}

void TextItemCountsHint::RemoveItems() {
    for (Object* item : _items) {
        if (!item) continue;
        item->SetActive(false); // takes no more room
        item->Destroy();
    }
    _items.clear();
}
