#pragma once

#include "engine/core/FieldTable.h"

#include <memory>
#include <string>

/// So many of one item: a reward, a price, a stack.
struct ItemCount {
    int ItemId = 0;
    int Count = 0;
    std::string ReplaceIconPath;
    std::shared_ptr<ItemCount> AlternativeItemCount; ///< given instead when the player has the item

    RECORD(ItemCount);
    static constexpr bool DropsNulls = true;
};
