#pragma once

#include "engine/core/FieldTable.h"

#include <vector>

class Item;
class ShopItem;

/// One offer of more moves to a player who has run out of them: what it costs, and which boosters come with
/// it. The table "boost_five_moves" in sett.json lists these offers.
class AddMovesSetting {
public:
    bool NeedAdvertOption = false;

    /// The boosters that come with bought moves.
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
