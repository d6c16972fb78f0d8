#pragma once

#include "engine/core/FieldTable.h"

#include <vector>

class Item;
class ShopItem;

/// An offer of more moves when they run out: what they cost, and what comes with them. Each further offer in
/// a level has a row of its own, "boost_five_moves" in sett.json.
class AddMovesSetting {
public:
    bool NeedAdvertOption = false;

    /// What may come with the moves.
    std::vector<Item*> AdditionalBoosts() const;
    ::ShopItem* ShopItem() const;

    RECORD(AddMovesSetting);

private:
    int _shopItemId = 0;
    int _dropId = 0;
};

struct AddMovesAdvertSetting {
    int ShopItemId = 0;

    RECORD(AddMovesAdvertSetting);
};
