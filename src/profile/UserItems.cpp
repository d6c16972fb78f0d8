#include "profile/UserItems.h"

#include "config/items/Item.h"

int UserItems::operator[](int itemId) const {
    const auto found = _items.find(itemId);
    return found == _items.end() ? 0 : found->second.Get();
}
int UserItems::operator[](const Item* item) const {
    return item ? (*this)[item->Id] : 0;
}

Observable<int>* UserItems::GetReactiveProperty(const Item* item) {
    return item ? &_items[item->Id] : nullptr;
}
