/*
 * Creates the holders of shared game data, hands each its part of a record, and releases them
 * again. Update passes the parts on one after another through Feed, then raises GlobalUpdated, and
 * last saves the record if the server sent it. Users gets no part of the record here. After
 * Dispose the members are null, which Feed takes as a sign to skip them.
 */
#include "events/GlobalData.h"

#include "events/GlobalSchedule.h"
#include "events/GlobalUsers.h"
#include "events/cups/GlobalCups.h"
#include "events/dig/GlobalTemples.h"
#include "events/hunger/GlobalHunger.h"
#include "events/leagues/GlobalLeagues.h"
#include "events/passes/GlobalPasses.h"
#include "events/races/GlobalRaces.h"
#include "events/ratings/GlobalContests.h"
#include "events/ratings/GlobalRating.h"
#include "net/operations/LocalSaveOperations.h"
#include "profile/Guarded.h"
#include "profile/SendAndApply.h"
#include "social/teams/GlobalCommunities.h"

/// Updates a member by its part of the record, unless the member was disposed of.
template <class Member, class... Args>
static void Feed(const char* key, const Service<Member>& member, const Args&... piece) {
    // The Keep holds a reference during the call, so a member that is disposed of in the middle of
    // its own Update isn't deleted under it.
    if (const Keep<Member> kept = member.Get()) Guarded(key, [&] { kept->Update(piece...); });
}

template <class Member>
static void DisposeOf(Service<Member>& member) {
    if (member) member->Dispose();
    member = nullptr;
}

GlobalData::GlobalData() {
    Users = Make<GlobalUsers>();
    Communities = Make<GlobalCommunities>();
    Rating = Make<GlobalRating>();
    Leagues = Make<GlobalLeagues>();
    Cups = Make<GlobalCups>();
    Races = Make<GlobalRaces>();
    BattlePasses = Make<GlobalPasses>();
    Contests = Make<GlobalContests>();
    Hunger = Make<GlobalHunger>();
    Temples = Make<GlobalTemples>();
    Schedule = Make<GlobalSchedule>();
}

void GlobalData::Update(const ServerGlobalData* record, bool byServer, std::int64_t lastWordAt) {
    if (!record) return;
    // Listeners run during this function and may release the last outside reference to this
    // object, while the lines below still use its members.
    const Keep<GlobalData> self = this;
    Feed("schedule", Schedule, record->Schedule);
    Feed("cmmnt", Communities, record->Community.Get(), byServer);
    // Tested again because the line above may have led to the member's disposal.
    if (Communities) Communities->UpdateFriendsCommunities(record->CommunitiesOfFriends);
    Feed("rating", Rating, record->Rating.Get());
    Feed("leagues", Leagues, record->Leagues.Get(), byServer);
    Feed("cups", Cups, record->Cups.Get());
    Feed("race", Races, record->Races.Get());
    Feed("pass", BattlePasses, record->BattlePasses.Get());
    Feed("contests", Contests, record->Contests.Get());
    Feed("hunger", Hunger, record->Hunger.Get());
    Feed("temple", Temples, record->Temples.Get());
    // Raised after the members have taken their parts, so that listeners don't see a mix of old
    // and new data.
    Guarded("global", [&] { GlobalUpdated.Raise(); });
    if (byServer) SendAndApply(LocalSaveServerGlobalDataOperation(*record, lastWordAt));
}

// A second call does no harm, because DisposeOf skips a member that is already null.
void GlobalData::Dispose() {
    DisposeOf(Communities);
    DisposeOf(Rating);
    DisposeOf(Leagues);
    DisposeOf(Cups);
    DisposeOf(Users);
    DisposeOf(Races);
    DisposeOf(BattlePasses);
    DisposeOf(Contests);
    DisposeOf(Hunger);
    DisposeOf(Temples);
}
