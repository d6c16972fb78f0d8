/*
 * Binds the global data to JSON keys and picks out the part that is uploaded with the saved game.
 * Search results, the rating and the common schedule stay behind.
 */
#include "net/records/ServerGlobalData.h"

#include "net/records/Rows.h"

RECORD_FIELDS(ServerGlobalData, IF_SET("cmmntlist", CommunitiesBySearch),
              IF_SET("cmmnts", CommunitiesOfFriends), IF_SET("leagues", Leagues), IF_SET("cmmnt", Community),
              IF_SET("rating", Rating), IF_SET("cups", Cups), IF_SET("race", Races),
              IF_SET("pass", BattlePasses), IF_SET("contests", Contests), IF_SET("hunger", Hunger),
              IF_SET("temple", Temples), IF_SET("schedule", Schedule));

ServerGlobalData ServerGlobalData::CloneToSend() const {
    ServerGlobalData own;
    // Make creates the outer record even if this object has none; the part inside is then null. Of
    // leagues, cups and the team only the named part is copied, so members and chat are not sent.
    own.Leagues.Make().LeagueData = Leagues ? Leagues->LeagueData : nullptr;
    own.Cups.Make().RoyalCup = Cups ? Cups->RoyalCup : nullptr;
    own.Community.Make().Events = Community ? Community->Events : nullptr;
    own.Races = Races;
    own.BattlePasses = BattlePasses;
    own.Contests = Contests;
    own.Hunger = Hunger;
    own.Temples = Temples;
    return own;
}
