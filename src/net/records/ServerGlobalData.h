#pragma once

#include "net/records/ServerCommunity.h"
#include "net/records/ServerHunger.h"
#include "net/records/ServerLeagues.h"
#include "net/records/ServerPasses.h"
#include "net/records/ServerRaces.h"
#include "net/records/ServerTemples.h"

/// What players share: teams, ratings and live events. The profile keeps its own copy, into which the
/// server's are merged, and in which the player's wins are counted before the server hears of them.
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
    /// What goes up with the profile: the player's own progress in events.
    ServerGlobalData CloneToSend() const;

    RECORD(ServerGlobalData);
};
