/*
 * Builds requests that add items or money or carry a pass action; an item is given as a ready
 * ItemCount or as a pointer and a number.
 */
#pragma once

#include "config/items/ItemCount.h"
#include "net/operations/Operation.h"

// Operations for developers and testers.

struct AddItemsTestOperation : Operation {
    struct Request : BaseApiRequest {
        int ItemId = 0;
        int Count = 0;
        RECORD(Request);
    };
    explicit AddItemsTestOperation(const ItemCount& items)
        : AddItemsTestOperation(Request{.ItemId = items.ItemId, .Count = items.Count}) {}
    // Wraps both arguments in an ItemCount, from which the constructor above copies ItemId and
    // Count.
    AddItemsTestOperation(const Item* item, int count)
        : AddItemsTestOperation(ItemCount(item, count)) {}
    OPERATION(AddItemsTestOperation);
};

struct AddMoneyTestOperation : Operation {
    PLAIN_OPERATION(AddMoneyTestOperation);
};

enum class PassCheatAction { Clear = 0, Scores = 1, EndTime = 2, Active = 3 };

struct PassCheatOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        // Braces that leave this member out give it the value 0, which is Clear.
        PassCheatAction CheatAction;
        std::int64_t Data = 0;
        RECORD(Request);
    };
    OPERATION(PassCheatOperation);
};
