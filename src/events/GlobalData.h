#pragma once

#include "core/Service.h"

class GlobalCommunities;
class GlobalContests;
class GlobalCups;
class GlobalHunger;
class GlobalLeagues;
class GlobalPasses;
class GlobalRaces;
class GlobalRating;
class GlobalSchedule;
class GlobalTemples;
class GlobalUsers;
struct ServerGlobalData;

/// Data that players share: the other players, teams, rankings and live events. Created anew each time the
/// game loads.
class GlobalData : public Counted {
public:
    GlobalData();

    /// Updates the members by a record, and saves the record if it comes from the server. For `lastWordAt`,
    /// see LocalSaveServerGlobalDataOperation.
    void Update(const ServerGlobalData* record, bool byServer, std::int64_t lastWordAt = 0);
    Event<> GlobalUpdated;
    /// Frees all members but the Schedule. They test false afterwards.
    void Dispose();

    Service<GlobalUsers> Users;
    Service<GlobalCommunities> Communities;
    Service<GlobalRating> Rating;
    Service<GlobalLeagues> Leagues;
    Service<GlobalCups> Cups;
    Service<GlobalRaces> Races;
    Service<GlobalPasses> BattlePasses;
    Service<GlobalContests> Contests;
    Service<GlobalHunger> Hunger;
    Service<GlobalTemples> Temples;
    Service<GlobalSchedule> Schedule;
};
