#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"

#include <vector>

class UserQuest;

/// Whether the player can do something now. What is missing is offered in a window, where the caller asks for
/// that.
class GameChecks : public Counted {
public:
    bool HasConnect(bool showNoConnectionWindow) const;
    bool HasLives(bool openFreeLivesIfEmpty) const;
    /// With `real` what is still flying to the player counts too. Unknown items are never missing.
    bool EnoughItems(const ItemCount& needItem, bool needOpenBank, bool real = false) const;
    bool EnoughItems(const Item* item, int count, bool needOpenBank, bool real = false) const;
    bool EnoughItems(const std::vector<ItemCount>& needItems, bool needOpenBank, bool real = false) const;

    bool IsCommunityAvailable() const;
    bool IsCollectionsAvailable() const;
    bool IsCardCollectionsAvailable() const;
    bool IsLeaderboardAvailable() const;
    bool IsSocialAdvAvailable() const { return true; }
    bool NeedFb() const { return true; }

    /// Its location is finished with it.
    bool IsLastLocationQuest(const UserQuest* quest) const;

    /// The player has few enough to ask the team for more.
    bool RequestItemsLivesAllowedByAmount() const;
    bool RequestItemsCollectionsAllowedByAmount() const;

    static inline ScreenCall<void()> ShowNoMoreLives;
    static inline ScreenCall<void(const Item* missing)> ShowBank;
};
