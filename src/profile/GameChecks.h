#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"

#include <vector>

class UserQuest;

/// Checks whether the player can do something now. If not, and if the caller wants it, a window opens that
/// says what is missing or offers it.
class GameChecks : public Counted {
public:
    bool HasConnect(bool showNoConnectionWindow) const;
    bool HasLives(bool openFreeLivesIfEmpty) const;
    /// True if the player owns these items; an unknown item counts as owned. Rewards that the HUD doesn't
    /// show yet only count with `real`.
    bool EnoughItems(const ItemCount& needItem, bool needOpenBank, bool real = false) const;
    bool EnoughItems(const Item* item, int count, bool needOpenBank, bool real = false) const;
    bool EnoughItems(const std::vector<ItemCount>& needItems, bool needOpenBank, bool real = false) const;

    bool IsCommunityAvailable() const;
    bool IsCollectionsAvailable() const;
    bool IsCardCollectionsAvailable() const;
    bool IsLeaderboardAvailable() const;
    bool IsSocialAdvAvailable() const { return true; }
    bool NeedFb() const { return true; }

    /// True if all other quests of this quest's location are finished.
    bool IsLastLocationQuest(const UserQuest* quest) const;

    /// True if the player has few enough of the requested item to ask the team for more.
    bool RequestItemsLivesAllowedByAmount() const;
    bool RequestItemsCollectionsAllowedByAmount() const;

    static inline ScreenCall<void()> ShowNoMoreLives;
    static inline ScreenCall<void(const Item* missing)> ShowBank;
};
