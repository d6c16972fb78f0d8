#pragma once

#include "net/records/ServerCommunity.h"
#include "net/records/ServerHunger.h"
#include "net/records/ServerLeagues.h"
#include "net/records/ServerPasses.h"
#include "net/records/ServerRaces.h"
#include "net/records/ServerTemples.h"

/// Teams, rankings and live events. The saved game has its own copy, into which news from the server is
/// merged.
struct ServerGlobalData {
    MaybeMap<int, ServerCommunityBySearch> CommunitiesBySearch, CommunitiesOfFriends;
    Maybe<ServerCommunity> Community;
    Maybe<ServerRating> Rating;
    Maybe<ServerLeagues> Leagues;
    Maybe<ServerCups> Cups;
    Maybe<ServerRaces> Races;
    Maybe<ServerPasses> BattlePasses;
    Maybe<ServerContests> Contests;
    Maybe<ServerHunger> Hunger;
    Maybe<ServerTemples> Temples;
    MaybeList<ServerScheduleItem> Schedule;

    ServerContests& GetContests() { return Contests.Make(); }
    ServerHunger& GetHunger() { return Hunger.Make(); }
    /// Copies the live events, which are uploaded with the saved game.
    ServerGlobalData CloneToSend() const;

    RECORD(ServerGlobalData);
};
