#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/Maybe.h"

#include <optional>
#include <string>

class ServerItems;

/// The player's lives. Those up to the maximum aren't saved as a number: they follow from `TimeWhenEmpty`,
/// because lives come back one by one. Most functions need the player's items, which may raise the maximum.
struct ServerLiveInfo {
    std::int64_t TimeWhenEmpty = 0;
    int Bonus = 0;                      ///< lives above the maximum
    MaybeList<std::string> HelpedUsers; ///< names of players who have sent a life that isn't used yet
    // The results of `Max` and `Time` at the last call of `Add` or `Remove`.
    int SavedMax = 0;
    std::int64_t SavedTime = 0;

    /// The number of seconds in which one life comes back.
    static std::int64_t Time();
    /// Corrects a value of `TimeWhenEmpty`: returns 0 if the value is more than `Time` seconds ahead of the
    /// clock, such as after the clock was set back.
    static std::int64_t Since(std::int64_t timeWhenEmpty);
    static int Max(const ServerItems& items);
    int Count(const ServerItems& items) const;
    bool IsFull(const ServerItems& items) const { return Count(items) >= Max(items); }

    /// Adds lives up to the maximum. With `overAdd`, those beyond it are added to `Bonus`.
    void Add(const ServerItems& items, int count, bool overAdd);
    void AddFull(const ServerItems& items);
    /// Adds lives that other players have sent, and forgets as many senders.
    void UseNotUsedLive(const ServerItems& items, int count);
    /// Takes lives from the player, first those in `Bonus`. `byTime` is the time at which they were lost, if
    /// that isn't now.
    void Remove(const ServerItems& items, int count, std::optional<std::int64_t> byTime = {});
    void UpdateMax(const ServerItems& items) { SavedMax = Max(items); }

    void AddHelpUsers(const std::vector<std::string>& users);
    int GetHelpedUsersCount() const { return static_cast<int>(HelpedUsers.size()); }

    RECORD(ServerLiveInfo);
};
