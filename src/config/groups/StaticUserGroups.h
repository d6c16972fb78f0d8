#pragma once

#include "config/StaticCollection.h"

#include <optional>

struct BaseApiResponse;
struct PlayerOutline;

/// A rule that moves players into the group `SetGroup`. Conditions that the file leaves out are met by every
/// player.
class StaticUserGroupsData : public StaticCollectionItemCode {
public:
    std::optional<int> CurrentGroup;
    std::optional<bool> IsPayer;
    std::optional<int> StartLevel;
    std::optional<int> EndLevel;
    std::optional<int> Divider; ///< the player's id, divided by this, must leave the remainder `Modulo`
    std::optional<int> Modulo;
    int SetGroup = 0;

    bool Fits(const PlayerOutline& player, int currentGroup) const;

    RECORD(StaticUserGroupsData);
};

/// The rules of the file "user_group". If several rules fit a player, the one with the lowest number is used.
class StaticUserGroups : public StaticCollection<StaticUserGroupsData> {
public:
    using StaticCollection::StaticCollection;

    /// Sets `nextGroup` to the group into which the rules move the player. If no rule fits, or the player's
    /// level isn't known yet, returns false and sets `nextGroup` to 1.
    bool TryGetNextGroup(const BaseApiResponse* profile, int currentGroup, int& nextGroup) const;
};
