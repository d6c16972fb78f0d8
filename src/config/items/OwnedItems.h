#pragma once

#include "core/UpCall.h"
#include "engine/core/Observable.h"

class Item;

/// What items ask about the player who may have them. Without a player there is nothing of anything.
struct OwnedItems {
    static inline ModelCall<std::int64_t(const Item*)> Amount;
    static inline ModelCall<Observable<std::int64_t>*(const Item*)> Reactive;
    /// What is missing is offered in the bank, where that is asked for.
    static inline ModelCall<bool(const Item*, int count, bool needOpenBank)> IsEnough;

    // Of the items that the player looks at once
    static inline ModelCall<bool(int itemId)> IsNotViewed;
    static inline ModelCall<void(int itemId, bool viewed)> SetViewed;
};
