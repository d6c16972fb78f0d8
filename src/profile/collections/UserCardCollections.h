#pragma once

#include "core/UpCall.h"
#include "engine/core/OrderedMap.h"

class StaticCardCollection;
class StaticCardCollectionItem;
struct ServerUserCardCollections;

/// The albums whose reward the player has taken. The cards themselves are items.
class UserCardCollections : public Counted {
public:
    /// False for no record.
    bool Update(const ServerUserCardCollections* record);
    bool IsOppened(int collectionId) const { return _collections.Get(collectionId); }
    bool IsOppened(const StaticCardCollection* collection) const;

    /// Gives a wild card for this one, and shows the swap. Nothing without a wild card.
    Promise<> ChangeCard(StaticCardCollectionItem* toCard);
    /// On the tab of the albums it starts from the wild card, and scrolls to the card's album.
    static inline ScreenCall<void(StaticCardCollectionItem*)> ShowChangeCard;

private:
    OrderedMap<int, bool> _collections;
};
