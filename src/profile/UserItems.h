#pragma once

#include "engine/core/Observable.h"

#include <map>

class Item;

/// What the player holds, by item. For timed items the value is the second at which they run out.
class UserItems : public Counted {
public:
    int operator[](int itemId) const;
    int operator[](const Item* item) const;
    void Set(int itemId, int value) { _items[itemId] = value; }
    /// Made with 0 when it is missing; null for no item. Lives as long as this object.
    Observable<int>* GetReactiveProperty(const Item* item);

private:
    std::map<int, Observable<int>> _items;
};
