#pragma once

#include "net/records/ServerEventData.h"

struct ServerGlobalData;
struct StandInAccount;
struct StandInRefusal;

/// When one type of event runs: again and again, counted from a Monday at midnight, UTC. Reminders come with
/// the end and a day before, or at eight in the morning: so each that has some ends at an hour of its own.
struct CalendarRow {
    static constexpr std::int64_t Hour = 3600, Day = 24 * Hour, Week = 7 * Day;

    std::string Type;
    int FromLevel = 1;
    std::int64_t Every = Week, Begins = 0, Lasts = Week;
    Maybe<ItemCount> StartReward;

    /// The run that has begun last by then; it may be over. Its id is the hour of its beginning.
    ServerScheduleItem LastRun(std::int64_t now) const;
};

/// The stand-in server's timetable of live events. Players hear of what runs when they connect, and by a push
/// whenever something begins or ends. A family of events adds its rows, and says where their runs are listed:
///
///     EventCalendar::Know({{.Type = "king", .FromLevel = 28, .Begins = 4 * Day, .Lasts = 3 * Day}},
///                         [](EventCalendar::Runs runs, ServerGlobalData& global) {
///                             global.Cups.Make().Schedule = std::move(runs);
///                         })
class EventCalendar {
public:
    using Runs = std::vector<ServerScheduleItem>;
    /// Gets all that the player is to know of the family, also when that is nothing.
    using Publish = void (*)(Runs runs, ServerGlobalData& global);
    static bool Know(std::vector<CalendarRow> rows, Publish publish);

    /// So many weeks of the timetable pass in one: for runs that are to meet many beginnings and ends.
    static inline int WeeksPerWeek = 1;

    static std::optional<ServerScheduleItem> Running(std::string_view type, std::int64_t now);
    /// The one that runs, or else the next: for tests and moments, which set their clock by it.
    static ServerScheduleItem Upcoming(std::string_view type, std::int64_t now);
    /// For joining: a StandInRefusal unless this very run is on.
    static ServerScheduleItem Require(std::string_view type, int id, std::int64_t now);
    /// For whoever comes too late. It says whether the run was still on when they set out.
    static StandInRefusal Over(std::string_view type, std::int64_t now);

    /// A device forgets the events that aren't listed. So a run in which the player has something to fetch
    /// stays listed for them, until it is let go.
    static void KeepListed(StandInAccount& account, const ServerScheduleItem& run);
    static bool IsKeptListed(StandInAccount& account, const std::string& type);
    static void LetGo(StandInAccount& account, const std::string& type);

    /// The player is through with the run that is on: it is neither listed for them nor to be joined again.
    static void Finish(StandInAccount& account, const ServerScheduleItem& run);
    static bool HasFinished(StandInAccount& account, const ServerScheduleItem& run);

    /// Every family, as this player is to know it now.
    static void Tell(StandInAccount& account, std::int64_t now, ServerGlobalData& global);
    /// The events of the player's saved game, with their dates, for a device that takes this game. Without an
    /// event's dates the device would ignore the player's room in it.
    static Maybe<ServerGlobalData> SavedGame(StandInAccount& account, std::int64_t now);
};
