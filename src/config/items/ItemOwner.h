#pragma once

#include "core/UpCall.h"
#include "engine/core/Observable.h"

class Item;

/// Callbacks by which items use the player's data. The code in `profile` provides them.
struct ItemOwner {
    static inline ModelCall<std::int64_t(const Item*)> Amount;
    static inline ModelCall<Observable<std::int64_t>*(const Item*)> Reactive;
    /// True if the player has enough of an item. If not, `needOpenBank` decides whether the shop opens.
    static inline ModelCall<bool(const Item*, int count, bool needOpenBank)> IsEnough;

    // Whether the player has already looked at a new card, avatar or frame.
    static inline ModelCall<bool(int itemId)> IsNotViewed;
    static inline ModelCall<void(int itemId, bool viewed)> SetViewed;
};
