#pragma once

#include "core/Service.h"
#include "core/UpCall.h"
#include "net/records/ServerEventData.h"

class GlobalLeague;
struct ServerLeagues;

/// The timetable of the leagues, and the league that the player has joined.
class GlobalLeagues : public Counted {
public:
    Service<GlobalLeague> CurrentLeague;
    std::vector<ServerScheduleItem> Schedule;
    Event<> Updated;
    Event<> Inited;

    /// The league that the player has joined; null if there is none, or if no game is loaded.
    static GlobalLeague* Joined();
    /// True if the player has joined a league.
    bool IsInLeague() const;
    /// True if the current player has joined a league. False if no game is loaded.
    static bool IsPlayerInLeague();

    // --- Functions that return the first fitting entry of the timetable, or null ---

    /// A league that runs now for the player's current location. Null if that location isn't finished.
    const ServerScheduleItem* HasLeagueSchedule() const;
    /// A league that runs now, for any location. Null if the player's current location isn't finished.
    const ServerScheduleItem* HasActualLeagueSchedule() const;
    /// A league that hasn't ended. It may begin later.
    const ServerScheduleItem* HasAnyLeagueSchedule() const;
    /// A league that runs now: the one for the player's current location, or else any.
    const ServerScheduleItem* HasLeagueScheduleShow() const;

    void Update(const ServerLeagues* record, bool byServer);
    Promise<> InitLeague(int scheduleId);
    void Dispose();

    /// Changes the scene behind the menu to that of the league, or back to the player's location.
    static inline ScreenCall<void()> ReloadLocation;

private:
    const ServerScheduleItem* First(bool (*fits)(const ServerScheduleItem&)) const;
    void Leave();
};
