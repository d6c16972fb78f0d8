/*
 * Keeps the timetable of leagues and the one league that the player is in. Update takes both from
 * the server's records, creates the league at the first record that isn't a departure, and drops
 * it when the player has left. The schedule queries differ in whether an entry must be running,
 * must belong to the current place, or needs that place to be finished. Two static registrations
 * let the logs and the level data ask for the league's state.
 */
#include "events/leagues/GlobalLeagues.h"

#include "config/levels/LevelData.h"
#include "events/GlobalData.h"
#include "events/leagues/GlobalLeague.h"
#include "net/ServerLogs.h"
#include "net/operations/EventOperations.h"
#include "net/operations/LevelOperations.h"
#include "net/records/BaseApiResponse.h"
#include "profile/SendAndApply.h"
#include "profile/TellRefusal.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocations.h"

namespace {
const UserLocation* Place() {
    return Game::User && Game::User->Locations ? Game::User->Locations->Current : nullptr;
}

bool IsPlaceFinished() {
    return Place() && Place()->IsFinished;
}

bool HasNotEnded(const ServerScheduleItem& item) {
    return GameTime::Now() < item.TimeEnd;
}

bool Runs(const ServerScheduleItem& item) {
    // The start is included and the end isn't: a league from 100 to 200 runs at 100, but no longer
    // at 200.
    return item.TimeStart <= GameTime::Now() && HasNotEnded(item);
}

bool RunsHere(const ServerScheduleItem& item) {
    // Without a current place, this compares with an empty optional, so an entry that names a
    // place doesn't fit.
    return Runs(item) && item.LocationId == (Place() ? std::optional(Place()->Id()) : std::nullopt);
}

// The constant exists only so that the registration runs at program start. The lambda itself runs
// when it is asked, so it must cope with global data that doesn't exist yet.
const bool KNOWN = ServerLogs::GetLeague.Answer([] {
    using enum ServerLogs::League;
    if (!Game::Global || !Game::Global->Leagues) return Unknown;
    if (!GlobalLeagues::IsPlayerInLeague()) return NotJoined;
    const GlobalLeague* league = GlobalLeagues::Joined();
    return league && league->IsActive() ? Running : Joined;
});
} // namespace

// Null also for a league that is disposed but still referenced.
GlobalLeague* GlobalLeagues::Joined() {
    return IsPlayerInLeague() ? Game::Global->Leagues->CurrentLeague.Get() : nullptr;
}

bool GlobalLeagues::IsInLeague() const {
    return CurrentLeague && !CurrentLeague->IsDisposed;
}

static const bool asked = LevelData::IsPlayerInLeague.Answer(&GlobalLeagues::IsPlayerInLeague);
bool GlobalLeagues::IsPlayerInLeague() {
    return Game::Global && Game::Global->Leagues && Game::Global->Leagues->IsInLeague();
}

// The timetable's order decides if several entries fit. The pointer leads into `Schedule`, so it
// must not be kept across an update.
const ServerScheduleItem* GlobalLeagues::First(bool (*fits)(const ServerScheduleItem&)) const {
    const auto found = std::ranges::find_if(Schedule, fits);
    return found == Schedule.end() ? nullptr : &*found;
}

const ServerScheduleItem* GlobalLeagues::HasLeagueSchedule() const {
    return IsPlaceFinished() ? First(RunsHere) : nullptr;
}

const ServerScheduleItem* GlobalLeagues::HasActualLeagueSchedule() const {
    return IsPlaceFinished() ? First(Runs) : nullptr;
}

// Includes leagues that haven't started yet, and ignores the player's place.
const ServerScheduleItem* GlobalLeagues::HasAnyLeagueSchedule() const {
    return First(HasNotEnded);
}

// Prefers a league of the current place and falls back to one running elsewhere. Unlike the two
// queries that start with IsPlaceFinished, it doesn't need a finished place.
const ServerScheduleItem* GlobalLeagues::HasLeagueScheduleShow() const {
    const ServerScheduleItem* here = First(RunsHere);
    return here ? here : First(Runs);
}

void GlobalLeagues::Update(const ServerLeagues* record, bool byServer) {
    if (!record) return;
    // Read before the record is applied, so that the scene is reloaded only on joining or leaving,
    // not at each record.
    const bool wasInLeague = IsInLeague();
    // The timetable and the league's data are independent: a record with only one of them leaves
    // the other untouched.
    if (record->Schedule) Schedule = record->Schedule;
    if (const ServerLeague* league = record->LeagueData.Get()) {
        if (!EventRoom::IsLeft(*league)) {
            if (!CurrentLeague) CurrentLeague = Make<GlobalLeague>();
            CurrentLeague->Update(*league, byServer);
        } else {
            Leave();
        }
    }
    if (IsInLeague() != wasInLeague) ReloadLocation(); // the league has a scene of its own
    Updated.Raise();
}

Promise<> GlobalLeagues::InitLeague(int scheduleId) {
    const auto season = std::ranges::find(Schedule, scheduleId, &ServerScheduleItem::Id);
    // 0 if the league is no longer in the timetable.
    const std::int64_t timeEnd = season == Schedule.end() ? 0 : season->TimeEnd;
    // The end time was copied out above because `Schedule` may be replaced during this wait, which
    // would leave `season` dangling.
    co_await TellRefusal(SendAndApply(LeagueInitOperation(scheduleId)), "finish_league", timeEnd);
    SendAndApply(ClearLevelSectionsOperation());
    Inited.Raise();
    UserLocation::UpdateMainButtons();
}

void GlobalLeagues::Leave() {
    // Disposed before it is released, so that code still holding the league sees that it is over.
    if (CurrentLeague) CurrentLeague->Dispose();
    CurrentLeague = nullptr;
}

void GlobalLeagues::Dispose() {
    Leave();
    Schedule.clear();
    // Dispose drops the listeners without raising `Updated`, so they aren't told of the emptied
    // state.
    Updated.RemoveAll();
}
