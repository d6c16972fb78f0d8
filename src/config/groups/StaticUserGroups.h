#pragma once

#include "config/StaticCollection.h"

#include <optional>

struct BaseApiResponse;
struct PlayerOutline;

/// A rule that moves players to another group. What isn't given doesn't matter.
class StaticUserGroupsData : public StaticCollectionItemCode {
public:
    std::optional<int> CurrentGroup;
    std::optional<bool> IsPayer;
    std::optional<int> StartLevel;
    std::optional<int> EndLevel;
    std::optional<int> Divider; ///< of the player's id, which must leave Modulo
    std::optional<int> Modulo;
    int SetGroup = 0;

    bool Fits(const PlayerOutline& player, int currentGroup) const;

    RECORD(StaticUserGroupsData);
};

/// The rules of the file "user_group". The one with the lowest number that fits holds.
class StaticUserGroups : public StaticCollection<StaticUserGroupsData> {
public:
    using StaticCollection::StaticCollection;

    /// False, and group 1, when no rule fits or the profile isn't loaded.
    bool TryGetNextGroup(const BaseApiResponse* profile, int currentGroup, int& nextGroup) const;
};
