#pragma once

#include "net/records/ServerEventData.h"

struct ServerGlobalData;
struct StandInAccount;
struct StandInRefusal;

/// When one type of event runs: once in `Every` seconds, for `Lasts` seconds. `Begins` is counted from a
/// Monday at midnight, UTC. Events with reminders end at different times, so that their reminders aren't due
/// together.
struct CalendarRow {
    static constexpr std::int64_t Hour = 3600, Day = 24 * Hour, Week = 7 * Day;

    std::string Type;
    int FromLevel = 1;
    std::int64_t Every = Week, Begins = 0, Lasts = Week;
    Maybe<ItemCount> StartReward;

    /// The event's last run that has begun by `now`; it may be over.
    ServerScheduleItem LastRun(std::int64_t now) const;
};

/// The stand-in server's timetable of live events. The server tells each player which events run, and pushes
/// changes. Each family of events, such as the cups, registers its rows and the function that writes their
/// runs into a player's data:
///
///     EventCalendar::Know({{.Type = "king", .FromLevel = 28, …}},
///                         [](EventCalendar::Runs runs, ServerGlobalData& global) {
///                             global.Cups.Make().Schedule = std::move(runs);
///                         })
class EventCalendar {
public:
    using Runs = std::vector<ServerScheduleItem>;
    /// Writes the runs of a family of events into a player's data. `runs` has those that the player is to
    /// know of, and may be empty.
    using Publish = void (*)(Runs runs, ServerGlobalData& global);
    static bool Know(std::vector<CalendarRow> rows, Publish publish);

    /// How many weeks of the timetable pass in a real week. Automatic play raises this number to meet many
    /// events.
    static inline int WeeksPerWeek = 1;

    static std::optional<ServerScheduleItem> Running(std::string_view type, std::int64_t now);
    /// The event's present run, or else its next one.
    static ServerScheduleItem Upcoming(std::string_view type, std::int64_t now);
    /// The event's present run. Throws a StandInRefusal if the run with this id isn't on.
    static ServerScheduleItem Require(std::string_view type, int id, std::int64_t now);
    /// The refusal for a player who asks for an event after its end. Its text says "just ended" if the player
    /// may have sent the request before the end.
    static StandInRefusal Over(std::string_view type, std::int64_t now);

    /// Keeps a run in the player's list of events after its end, until `LetGo` is called, because the player
    /// may still have a prize to fetch. While a later run of the event is on, that one is listed instead.
    static void KeepListed(StandInAccount& account, const ServerScheduleItem& run);
    static bool IsKeptListed(StandInAccount& account, const std::string& type);
    static void LetGo(StandInAccount& account, const std::string& type);

    /// Ends the present run for one player: the run isn't listed for them any more.
    static void Finish(StandInAccount& account, const ServerScheduleItem& run);
    static bool HasFinished(StandInAccount& account, const ServerScheduleItem& run);

    /// Writes the runs of all events that this player is to know of now.
    static void Tell(StandInAccount& account, std::int64_t now, ServerGlobalData& global);
    /// Returns the events of the player's saved game, with the present timetable.
    static Maybe<ServerGlobalData> SavedGame(StandInAccount& account, std::int64_t now);
};
