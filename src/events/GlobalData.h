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

/// What players share: each other, teams, ratings and live events. It is made anew when the game loads again.
class GlobalData : public Counted {
public:
    GlobalData();

    /// What comes from the server goes into the saved profile too. `lastWordAt` is when it was written, if
    /// the server knew all that was won here; else 0.
    void Update(const ServerGlobalData* record, bool byServer, std::int64_t lastWordAt = 0);
    Event<> GlobalUpdated;
    /// All members but the Schedule test false afterwards.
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
