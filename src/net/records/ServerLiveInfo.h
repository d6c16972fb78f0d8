#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/Maybe.h"

#include <optional>
#include <string>

class ServerItems;

/// Lives are not counted: they come back one by one since the moment at which there were none. Most
/// operations take the player's items, which may hold something that raises the maximum.
struct ServerLiveInfo {
    std::int64_t TimeWhenEmpty = 0;
    int Bonus = 0;                      ///< lives above the maximum
    MaybeList<std::string> HelpedUsers; ///< who sent a life that is not used yet
    // Max and Time as they were at the last change.
    int SavedMax = 0;
    std::int64_t SavedTime = 0;

    /// Seconds for one life.
    static std::int64_t Time();
    /// Since when lives come back. What lies further ahead than one life was noted by a clock that has been
    /// set right since, and would keep them away for as long: then they are all back.
    static std::int64_t Since(std::int64_t timeWhenEmpty);
    static int Max(const ServerItems& items);
    int Count(const ServerItems& items) const;
    bool IsFull(const ServerItems& items) const { return Count(items) >= Max(items); }

    /// With `overAdd`, what doesn't fit becomes a bonus.
    void Add(const ServerItems& items, int count, bool overAdd);
    void AddFull(const ServerItems& items);
    /// Takes lives that others have sent.
    void UseNotUsedLive(const ServerItems& items, int count);
    /// `byTime` is when they were spent, if that was not now.
    void Remove(const ServerItems& items, int count, std::optional<std::int64_t> byTime = {});
    void UpdateMax(const ServerItems& items) { SavedMax = Max(items); }

    void AddHelpUsers(const std::vector<std::string>& users);
    int GetHelpedUsersCount() const { return static_cast<int>(HelpedUsers.size()); }

    RECORD(ServerLiveInfo);
};
