/*
 * Computes the runs of events from the clock and the registered rows, so no timetable is stored.
 * An account saves only what differs for its player: runs kept after their end, runs finished
 * early, and the ids last told. `Tell` combines both through `RunsOf` and hands each family its
 * runs to publish. Once a player has been told, a check every second pushes the list again when
 * its ids change.
 */
#include "standin/events/EventCalendar.h"

#include "net/records/BaseApiResponse.h"
#include "standin/StandInServer.h"

namespace {
// Unix time begins on a Thursday, so the first Monday is four days later.
constexpr std::int64_t FirstMonday = 4 * CalendarRow::Day;

struct Family {
    std::vector<CalendarRow> rows;
    EventCalendar::Publish publish;
};
// A local static is built on first use, so `Know` can be called while other files' constants are
// still being initialised, in whatever order that happens.
std::vector<Family>& Families() {
    static std::vector<Family> families;
    return families;
}

const CalendarRow& RowOf(std::string_view type) {
    for (const Family& family : Families())
        for (const CalendarRow& row : family.rows)
            if (row.Type == type) return row;
    throw StandInRefusal("No such event");
}

struct SavedCalendar {
    static constexpr const char* Key = "calendar";
    /// Runs that stay listed after their end, by type of event.
    OrderedMap<std::string, ServerScheduleItem> Kept;
    /// Id of the last run that the player has finished, by type of event.
    OrderedMap<std::string, int> Finished;
    /// Ids of the runs that the player was last told of; nothing until `Tell` is called.
    std::optional<std::vector<int>> Told;

    RECORD(SavedCalendar);
};
RECORD_FIELDS(SavedCalendar, KEY("kept", Kept), KEY("finished", Finished), KEY("told", Told));

// Lists at most one run for each row. A finished run hides the kept one too, until the next run
// begins with a new id.
EventCalendar::Runs RunsOf(const Family& family, const SavedCalendar& saved, std::int64_t now) {
    EventCalendar::Runs runs;
    for (const CalendarRow& row : family.rows) {
        ServerScheduleItem run = row.LastRun(now);
        if (saved.Finished.Get(row.Type) == run.Id) continue;
        if (now < run.TimeEnd)
            runs.push_back(std::move(run));
        else if (const ServerScheduleItem* kept = saved.Kept.Find(row.Type))
            runs.push_back(*kept);
    }
    return runs;
}

std::vector<int> ListedIds(const SavedCalendar& saved, std::int64_t now) {
    std::vector<int> ids;
    for (const Family& family : Families())
        for (const ServerScheduleItem& run : RunsOf(family, saved, now)) ids.push_back(run.Id);
    return ids;
}

// Skips accounts that were never told of any runs. `Tell` renews `Told`, so each change is pushed
// once.
void PushChanges(StandInServer& server) {
    const std::int64_t now = StandInServer::Now();
    for (StandInAccount& account : server.Accounts.All) {
        const SavedCalendar& saved = account.Saved.Get<SavedCalendar>();
        if (!saved.Told || saved.Told == ListedIds(saved, now)) continue;
        BaseApiResponse news;
        EventCalendar::Tell(account, now, news.GetGlobal());
        server.Push(account.Channel().Name, news);
    }
}

const bool KNOWN[] = {
    StandInServer::OnInfo([](StandInCall& call, BaseApiResponse& answer) {
        EventCalendar::Tell(call.Account, call.Now, answer.GetGlobal());
    }),
    StandInServer::EverySecond(PushChanges),
};
} // namespace

ServerScheduleItem CalendarRow::LastRun(std::int64_t now) const {
    const int haste = EventCalendar::WeeksPerWeek;
    // The remainder is the time since the last start. For a row with `Begins` 324000, the first
    // start is 345600 + 324000 = 669600; at 700000 the remainder is 30400, which leads back to
    // 669600. `now` mustn't be earlier than the first start, because a negative remainder would
    // give a start in the future.
    const std::int64_t start = now - (now - FirstMonday - Begins / haste) % (Every / haste);
    // Multiplying by `haste` keeps the ids of successive runs apart when a shortened week lasts
    // less than an hour. Events of different types that start together share an id, so an id is
    // only meaningful with its type.
    return {.Id = static_cast<int>(start * haste / Hour),
            .TimeStart = start,
            .TimeEnd = start + Lasts / haste,
            .Type = Type,
            .LevelNeed = FromLevel,
            .StartReward = StartReward};
}

// The result only lets a constant's initialiser make the call.
bool EventCalendar::Know(std::vector<CalendarRow> rows, Publish publish) {
    Families().push_back({std::move(rows), publish});
    return true;
}

std::optional<ServerScheduleItem> EventCalendar::Running(std::string_view type, std::int64_t now) {
    const ServerScheduleItem run = RowOf(type).LastRun(now);
    return now < run.TimeEnd ? std::optional(run) : std::nullopt;
}

ServerScheduleItem EventCalendar::Upcoming(std::string_view type, std::int64_t now) {
    const CalendarRow& row = RowOf(type);
    // Runs are evenly spaced, so the last run begun by one period from now is the next one.
    return Running(type, now).value_or(row.LastRun(now + row.Every / WeeksPerWeek));
}

ServerScheduleItem EventCalendar::Require(std::string_view type, int id, std::int64_t now) {
    const auto run = Running(type, now);
    if (!run || run->Id != id) throw Over(type, now);
    return *run;
}

StandInRefusal EventCalendar::Over(std::string_view type, std::int64_t now) {
    constexpr std::int64_t LongestWay = 15; // seconds that a request may need to reach the server
    const auto before = Running(type, now - LongestWay);
    // A run that is still on was also on 15 seconds ago, and `Require` comes here for a wrong id
    // too, so the end must be checked. A request 10 seconds after the end gets "just ended", one
    // after 20 seconds gets "over".
    const bool hasJustEnded = before && before->TimeEnd <= now;
    return StandInRefusal(hasJustEnded ? "This event has just ended" : "This event is over");
}

// Rooms call this on joining; it shows no effect until the run ends.
void EventCalendar::KeepListed(StandInAccount& account, const ServerScheduleItem& run) {
    account.Saved.Get<SavedCalendar>().Kept[run.Type] = run;
}

bool EventCalendar::IsKeptListed(StandInAccount& account, const std::string& type) {
    return account.Saved.Get<SavedCalendar>().Kept.Has(type);
}

void EventCalendar::LetGo(StandInAccount& account, const std::string& type) {
    account.Saved.Get<SavedCalendar>().Kept.Remove(type);
}

// One id for each type is enough, because only the latest run can be listed.
void EventCalendar::Finish(StandInAccount& account, const ServerScheduleItem& run) {
    account.Saved.Get<SavedCalendar>().Finished[run.Type] = run.Id;
}

bool EventCalendar::HasFinished(StandInAccount& account, const ServerScheduleItem& run) {
    return account.Saved.Get<SavedCalendar>().Finished.Get(run.Type) == run.Id;
}

void EventCalendar::Tell(StandInAccount& account, std::int64_t now, ServerGlobalData& global) {
    SavedCalendar& saved = account.Saved.Get<SavedCalendar>();
    // Families without runs are published too, so that their old schedules are replaced by empty
    // ones.
    for (const Family& family : Families()) family.publish(RunsOf(family, saved, now), global);
    saved.Told = ListedIds(saved, now);
}

Maybe<ServerGlobalData> EventCalendar::SavedGame(StandInAccount& account, std::int64_t now) {
    Maybe<ServerGlobalData> global = account.Global;
    // Without a saved game, the player doesn't count as told.
    if (global) Tell(account, now, *global);
    return global;
}
