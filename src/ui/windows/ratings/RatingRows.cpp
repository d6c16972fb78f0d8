/*
 * Translates records of players, teams and contests into calls of RankedRow's setters. Ranking and
 * friends' rows differ in where place, level and team come from, and then share Show(), which
 * prefers the model's data for the current player.
 */
#include "ui/windows/ratings/RatingRows.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "engine/ui/Text.h"
#include "events/EventRatingData.h"
#include "events/GlobalData.h"
#include "events/ratings/GlobalRating.h"
#include "foundation/Format.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"

COMPONENT_FIELDS(LeaderboardPlayerItemView, FIELD(_hat), FIELD(_hatCount));
COMPONENT_FIELDS(LeaderboardTeamItemView);
COMPONENT_FIELDS(EventPlayerView);

// Gives 0 both for a player without a team and for a team without an id, so callers look up 0 in
// these cases.
static int TeamIdOf(const ServerUser& user) {
    return user.Community ? user.Community->Id.value_or(0) : 0;
}

static Maybe<ServerCommunityBySearch> OwnTeam() {
    if (const GlobalCommunity* team = UserCommunity::OwnTeam()) return team->Summary();
    return nullptr;
}

void LeaderboardPlayerItemView::Init(bool isWorld, const ServerUserByRating& user) {
    SetPlace(user.Place);
    Show(user, user.LevelData ? user.LevelData->LevelId : 0,
         Game::Global->Rating->GetCommunityBySearchById(isWorld, TeamIdOf(user)));
}

// Friends carry no rank in their record, so the place is the position in the list: index 0 becomes
// place 1.
void LeaderboardPlayerItemView::InitFriend(int index, const ServerUser& user) {
    SetPlace(index + 1);
    Show(user, user.GetLevelShow(), Game::Global->Communities->GetFriendCommunity(TeamIdOf(user)).Get());
}

void LeaderboardPlayerItemView::Show(const ServerUser& record, int level,
                                     const ServerCommunityBySearch* team) {
    Keep<UserData> user = UserData::FromServerUser(&record);
    if (!user) user = Make<UserData>(""); // a record without "info" still needs its row
    // The result of OwnTeam() is a temporary that lasts until this call ends. The pointer from it
    // mustn't be kept for later lines.
    ShowPlayer(user, user->IsCurrent() ? OwnTeam().Get() : team);
    SetScore(user->IsCurrent() ? user->Level() : level);
    // The hat depends on whether a score exists, not on its size: a score of 0 still shows the hat
    // with "0".
    _hat->SetActive(record.RoyalScore.has_value());
    _hatCount->Set(std::to_string(record.RoyalScore.value_or(0)));
}

void LeaderboardTeamItemView::Init(const ServerCommunityByRating& team) {
    SetPlace(team.Place);
    ShowTeam(team);
    // Members and the limit, such as "12/50". It must be set here, because ShowTeam() doesn't
    // touch this line.
    _detail->Set(Format("{}/{}", team.Count, Game::Settings->COMMUNITY_MAX_USERS));
    SetScore(team.Score);
}

// Unlike Show(), this takes the score from the contest's data for the current player too.
void EventPlayerView::Init(const EventUserData& data, const EventRatingData& room) {
    SetPlace(data.Place);
    ShowPlayer(data.User, room.GetUserCommunity(data.User).Get());
    SetScore(data.Scores);
}
