/*
 * Joins points and times, stored by player id, with the players' models to form a ranking.
 * GetUsers builds and sorts the rows anew on each call, whereas Rank is a stored result. So
 * whoever changes the points, times or models must call CalculateRank afterwards; CopyFrom does it
 * itself.
 */
#include "events/EventRatingData.h"

#include "core/Game.h"
#include "events/GlobalData.h"
#include "events/GlobalUsers.h"
#include "social/teams/UserCommunity.h"

void EventRatingData::UpdateUsers(const ServerUserRatingData& users, bool byServer) {
    for (const auto& [uid, record] : users.Data)
        LeagueUsers[uid] = Game::Global->Users->UpdateListed(LeagueUsers.Get(uid), uid, record, byServer);
    for (const auto& [id, team] : users.Communities) UserCommunities[id] = team;
}

std::vector<EventUserData> EventRatingData::GetUsers() const {
    std::vector<EventUserData> lines;
    for (const auto& [uid, score] : UsersScores) {
        UserData* user = LeagueUsers.Get(uid);
        // A player can have points without being listed in this room, so the global users are the
        // second source.
        if (!user && Game::Global && Game::Global->Users) user = Game::Global->Users->GetByUid(uid);
        if (user)
            lines.push_back(
                {user, score, UsersLastActive.Get(uid, std::numeric_limits<std::int64_t>::max())});
        else
            LogWarning("[EvRating] 'sc' UID=" + uid + " not found in 'users'");
    }
    // Points of 50, 80 and 50 with times of 9, 5 and 3 give the places 3, 1 and 2. If the times
    // are equal too, the stable sort keeps the order of UsersScores.
    std::ranges::stable_sort(lines, [](const EventUserData& a, const EventUserData& b) {
        return a.Scores != b.Scores ? a.Scores > b.Scores : a.LastActive < b.LastActive;
    });
    int place = 0;
    // Equal points don't share a place; the count simply goes on.
    for (EventUserData& line : lines) line.Place = ++place;
    return lines;
}

void EventRatingData::CalculateRank() {
    const std::vector<EventUserData> lines = GetUsers();
    const auto own = std::ranges::find_if(lines, &UserData::IsCurrent, &EventUserData::User);
    Rank = own == lines.end() ? 0 : own->Place;
}

std::optional<int> EventRatingData::TryGetUserScore(const std::string& uid) const {
    const int* score = UsersScores.Find(uid);
    return score ? std::optional(*score) : std::nullopt;
}

Maybe<ServerCommunityBySearch> EventRatingData::GetUserCommunity(const UserData* user) const {
    if (!user || !user->Community || !user->Community->HasCommunity()) return nullptr;
    // The summary in the player's own model stands in for a team that UpdateUsers hasn't noted.
    return UserCommunities.Get(user->Community->Id(), user->Community->CurrentCommunity->Summary());
}

void EventRatingData::CopyFrom(const EventRatingData& other) {
    LeagueUsers = other.LeagueUsers;
    UserCommunities = other.UserCommunities;
    UsersScores = other.UsersScores;
    UsersLastActive = other.UsersLastActive;
    CalculateRank();
}

void EventRatingData::Free(bool forceCurrent) {
    // The exchange empties the map before the first model is freed, so LeagueUsers no longer lists
    // models that are being freed.
    for (const auto& [uid, user] : std::exchange(LeagueUsers, {})) user->Free(forceCurrent);
}
