#pragma once

#include "net/records/ServerEventData.h"

struct ServerGlobalData;
struct StandInAccount;
struct StandInRefusal;

/// When one type of event runs: every `Every` seconds, counted from a Monday at midnight, UTC. Phones put off
/// a night's reminders until the morning. So the ends of events with reminders are spread over the day:
/// otherwise several reminders would come together.
struct CalendarRow {
    static constexpr std::int64_t Hour = 3600, Day = 24 * Hour, Week = 7 * Day;

    std::string Type;
    int FromLevel = 1;
    std::int64_t Every = Week, Begins = 0, Lasts = Week;
    Maybe<ItemCount> StartReward;

    /// The event's last run that has begun by `now`; it may be over. A run's id is the hour of its beginning,
    /// counted from 1970.
    ServerScheduleItem LastRun(std::int64_t now) const;
};

/// The stand-in server's timetable of live events. When a player connects, the server tells which events run,
/// and later sends a push whenever an event begins or ends. Each family of events, such as the cups,
/// registers its rows and the function that writes their runs into a player's data:
///
///     EventCalendar::Know({{.Type = "king", .FromLevel = 28, .Begins = 4 * Day, .Lasts = 3 * Day}},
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

    /// How many weeks of the timetable pass in a real week. Automatic play raises this number, to meet the
    /// beginning and end of many events.
    static inline int WeeksPerWeek = 1;

    static std::optional<ServerScheduleItem> Running(std::string_view type, std::int64_t now);
    /// The event's present run, or else its next one. Tests and screenshots set the clock by it.
    static ServerScheduleItem Upcoming(std::string_view type, std::int64_t now);
    /// The event's present run. Throws a StandInRefusal if the run with this id isn't on, so that no player
    /// joins it too late.
    static ServerScheduleItem Require(std::string_view type, int id, std::int64_t now);
    /// The refusal for a player who asks for an event after its end. Its text says "just ended" if the player
    /// may have sent the request before the end.
    static StandInRefusal Over(std::string_view type, std::int64_t now);

    /// Keeps a run in the player's list of events after its end, until `LetGo` is called. While a later run
    /// of the event is on, that one is listed instead. A device forgets events that aren't listed, but the
    /// player may still have a prize to fetch.
    static void KeepListed(StandInAccount& account, const ServerScheduleItem& run);
    static bool IsKeptListed(StandInAccount& account, const std::string& type);
    static void LetGo(StandInAccount& account, const std::string& type);

    /// Ends the present run for one player: the run isn't listed for them any more, and they can't join it
    /// again.
    static void Finish(StandInAccount& account, const ServerScheduleItem& run);
    static bool HasFinished(StandInAccount& account, const ServerScheduleItem& run);

    /// Writes the runs of all events that this player is to know of now.
    static void Tell(StandInAccount& account, std::int64_t now, ServerGlobalData& global);
    /// The events of the player's saved game, with their dates, for a device that takes this game. Without an
    /// event's dates the device would ignore the player's room in it.
    static Maybe<ServerGlobalData> SavedGame(StandInAccount& account, std::int64_t now);
};
