#pragma once

#include "core/Service.h"
#include "core/UpCall.h"
#include "net/records/ServerEventData.h"

class GlobalLeague;
struct ServerLeagues;

/// The leagues take over when the places to rebuild have run out: their timetable, and the one that the
/// player is in.
class GlobalLeagues : public Counted {
public:
    Service<GlobalLeague> CurrentLeague;
    std::vector<ServerScheduleItem> Schedule;
    Event<> Updated;
    Event<> Inited;

    /// The player's league in the loaded game; null if there is none.
    static GlobalLeague* Joined();
    /// Whether the player plays the levels of a league now.
    bool IsInLeague() const;
    /// The same of the loaded game; false as long as nothing is known of leagues.
    static bool IsPlayerInLeague();

    // --- Each gives the first item that fits, or null ---

    /// It runs for the player's place, and that is finished.
    const ServerScheduleItem* HasLeagueSchedule() const;
    /// It runs, and the player's place is finished.
    const ServerScheduleItem* HasActualLeagueSchedule() const;
    /// It hasn't ended.
    const ServerScheduleItem* HasAnyLeagueSchedule() const;
    /// It runs, for the player's place if there is such a one.
    const ServerScheduleItem* HasLeagueScheduleShow() const;

    void Update(const ServerLeagues* record, bool byServer);
    Promise<> InitLeague(int scheduleId);
    void Dispose();

    /// The scene behind the menu changes to the league's, or back.
    static inline ScreenCall<void()> ReloadLocation;

private:
    const ServerScheduleItem* First(bool (*fits)(const ServerScheduleItem&)) const;
    void Leave();
};
