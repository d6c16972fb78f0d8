#include "events/ratings/GlobalRating.h"

#include "net/operations/FriendOperations.h"
#include "profile/SendAndApply.h"
#include "service/WhenConnected.h"

/// Adds a page of players. The record of a player who is in the ranking already is replaced by the newer one.
void GlobalRating::Scope::Add(const ServerUserRatingData* page) {
    if (!page) return;
    for (const auto& [id, team] : page->Communities) teamsOfUsers[id] = team;
    users.New.clear();
    for (const auto& [uid, record] : page->Data) {
        const auto entry = std::make_shared<const ServerUserByRating>(record);
        if (!std::exchange(users.Held[uid], entry)) users.New.push_back(entry);
    }
    UserPages::Sort(users.New);
}

/// Adds a page of teams. The first page of a ranking removes all earlier teams. On later pages, a team that
/// is in the ranking already keeps its old record.
void GlobalRating::Scope::Add(const ServerRatingData* page) {
    if (!page) return;
    if (page->From == 1) teams.Held.Clear();
    teams.New.clear();
    for (const auto& [key, record] : page->Data)
        if (auto& held = teams.Held[record.Id]; !held)
            teams.New.push_back(held = std::make_shared<const ServerCommunityByRating>(record));
    TeamPages::Sort(teams.New);
}

void GlobalRating::Update(const ServerRating* rating) {
    if (!rating) return;
    auto& [country, world] = _scopes;
    world.Add(rating->ServerCommunitiesWorld.Get());
    country.Add(rating->ServerCommunitiesCountry.Get());
    world.Add(rating->ServerUsersWorld.Get());
    country.Add(rating->ServerUsersCountry.Get());
    Updated.Raise();
}

const ServerCommunityBySearch* GlobalRating::GetCommunityBySearchById(bool world, int id) const {
    return _scopes[world].teamsOfUsers.Find(id);
}

Promise<> GlobalRating::GetData(bool isCommunity, bool isGlobal, int from, int to) {
    if (!CanAskServer()) {
        for (Scope& scope : _scopes) {
            scope.users.New.clear();
            scope.teams.New.clear();
        }
        co_return;
    }
    const auto answer = co_await Game::ServiceProvider->RequestPromise(
        GetRatingOperation(isCommunity, isGlobal, from, to), false);
    if (!isCommunity && from == 1 && answer->Error.empty()) ClearUsers(isGlobal);
    ApplyOrThrow(*answer);
}

void GlobalRating::Dispose() {
    for (const bool world : {false, true}) {
        ClearUsers(world);
        ClearCommunities(world);
    }
    Updated.RemoveAll();
}
