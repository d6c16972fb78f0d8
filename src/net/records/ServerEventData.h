#pragma once

#include "foundation/GameTime.h"
#include "net/records/ServerRating.h"

// What all live events are made of: a schedule that says when they run, and a room of players with scores.

using RewardsByPlace = MaybeMap<int, std::vector<ItemCount>>;

struct ServerScheduleItem {
    int Id = 0;
    std::int64_t TimeStart = 0, TimeEnd = 0;
    std::string Type;
    std::optional<int> LocationId, Level, LevelNeed;
    std::string MinVer;
    std::optional<int> BankPosition;
    std::optional<int> BankPositionLevel; ///< sells moves during the event
    Maybe<ItemCount> StartReward;

    bool IsActive() const { return TimeStart <= GameTime::Now() && GameTime::Now() <= TimeEnd; }
    bool HaveLevel() const;

    RECORD(ServerScheduleItem);
    static constexpr bool DropsNulls = true;
};

/// The base of the families of events.
template <class Entry = ServerScheduleItem>
struct ServerScheduleData {
    MaybeList<Entry> Schedule;

    bool IsActiveInSchedule(int scheduleId) const {
        return std::ranges::any_of(Schedule, [&](const Entry& entry) {
            return entry.Id == scheduleId && entry.IsActive() && entry.HaveLevel();
        });
    }
    /// Null if none is running.
    const Entry* GetActiveByType(std::string_view type) const {
        for (const Entry& entry : Schedule)
            if (entry.Type == type && entry.IsActive()) return &entry;
        return nullptr;
    }
};

struct EventRoomData {
    std::optional<int> ScheduleId; ///< negative once the room has ended
    std::optional<std::int64_t> TimeStart, TimeEnd;
    MaybeMap<std::string, int> UsersScores;
    MaybeMap<std::string, std::int64_t> LastActive; ///< when each player last scored

    bool Enabled() const { return TimeEnd && GameTime::Now() < *TimeEnd; }

    RECORD(EventRoomData);
    static constexpr bool DropsNulls = true;
};
using LeagueRoom = EventRoomData;

/// The player's part in one event.
struct ServerEventData {
    std::optional<int> Id; ///< negative once it has ended
    Maybe<ServerSocketChannel> Channel;
    Maybe<EventRoomData> Room;
    Maybe<ServerUserRatingData> Users;

    /// Nothing without a room.
    void AddScores(int count);

    RECORD(ServerEventData);
    static constexpr bool DropsNulls = true;
};
