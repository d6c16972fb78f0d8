#pragma once

#include "foundation/GameTime.h"
#include "net/records/ServerRating.h"

// Records that most live events use: a schedule, which says when events run, and a room of players with their
// points.

using RewardsByPlace = MaybeMap<int, std::vector<ItemCount>>;

struct ServerScheduleItem {
    int Id = 0;
    std::int64_t TimeStart = 0, TimeEnd = 0;
    std::string Type;
    std::optional<int> LocationId, Level, LevelNeed;
    std::string MinVer;
    std::optional<int> BankPosition;
    std::optional<int> BankPositionLevel; ///< bank position that sells the Café Pass in a level, with moves
    Maybe<ItemCount> StartReward;

    bool IsActive() const { return TimeStart <= GameTime::Now() && GameTime::Now() <= TimeEnd; }
    bool HaveLevel() const;

    RECORD(ServerScheduleItem);
    static constexpr bool DropsNulls = true;
};

/// The schedule of one family of events. Records such as ServerRaces derive from it.
template <class Entry = ServerScheduleItem>
struct ServerScheduleData {
    MaybeList<Entry> Schedule;

    bool IsActiveInSchedule(int scheduleId) const {
        return std::ranges::any_of(Schedule, [&](const Entry& entry) {
            return entry.Id == scheduleId && entry.IsActive() && entry.HaveLevel();
        });
    }
    /// The running event of this type in the schedule; null if there is none.
    const Entry* GetActiveByType(std::string_view type) const {
        for (const Entry& entry : Schedule)
            if (entry.Type == type && entry.IsActive()) return &entry;
        return nullptr;
    }
};

struct EventRoomData {
    /// The id of the room's entry in the schedule. If it is below 1, the room has ended for the player.
    std::optional<int> ScheduleId;
    std::optional<std::int64_t> TimeStart, TimeEnd;
    MaybeMap<std::string, int> UsersScores;
    MaybeMap<std::string, std::int64_t> LastActive; ///< breaks a tie in points: the earlier time is ahead

    bool Enabled() const { return TimeEnd && GameTime::Now() < *TimeEnd; }

    RECORD(EventRoomData);
    static constexpr bool DropsNulls = true;
};
using LeagueRoom = EventRoomData;

/// One event that the player has joined.
struct ServerEventData {
    std::optional<int> Id; ///< below 1 means that the player no longer takes part
    Maybe<ServerSocketChannel> Channel;
    Maybe<EventRoomData> Room;
    Maybe<ServerUserRatingData> Users;

    /// Adds to the player's points in `Room`, if `Room` is set.
    void AddScores(int count);

    RECORD(ServerEventData);
    static constexpr bool DropsNulls = true;
};
