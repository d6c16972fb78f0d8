#pragma once

#include "core/UpCall.h"
#include "engine/core/OrderedMap.h"

class StaticCardCollection;
class StaticCardCollectionItem;
struct ServerUserCardCollections;

/// The albums of cards whose reward the player has already taken. The cards themselves are items of the
/// player.
class UserCardCollections : public Counted {
public:
    /// Takes over the record. False if it is null.
    bool Update(const ServerUserCardCollections* record);
    bool IsOppened(int collectionId) const { return _collections.Get(collectionId); }
    bool IsOppened(const StaticCardCollection* collection) const;

    /// Swaps one of the player's golden cards (`WILD_CARD`) for `toCard`, and shows that in a window. Does
    /// nothing if the player has no golden card.
    Promise<> ChangeCard(StaticCardCollectionItem* toCard);
    /// Opens a window in which a golden card turns into the new card.
    static inline ScreenCall<void(StaticCardCollectionItem*)> ShowChangeCard;

private:
    OrderedMap<int, bool> _collections;
};
