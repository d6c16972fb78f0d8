#pragma once

#include "net/records/ServerCommunity.h"
#include "net/records/ServerHunger.h"
#include "net/records/ServerLeagues.h"
#include "net/records/ServerPasses.h"
#include "net/records/ServerRaces.h"
#include "net/records/ServerTemples.h"

/// What players share: teams, rankings and live events. The saved game has its own copy, into which news from
/// the server are merged. In that copy the player's wins count before the server hears of them.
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
    /// Copies the part that is uploaded with the saved game: the events that the player takes part in.
    ServerGlobalData CloneToSend() const;

    RECORD(ServerGlobalData);
};
