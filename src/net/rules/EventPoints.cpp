// How the points for a won level are added in the player's events.

#include "core/CurrentPlayer.h"
#include "net/records/ServerCommunity.h"
#include "net/records/ServerLeagues.h"
#include "net/records/ServerRaces.h"

void ServerEventData::AddScores(int count) {
    if (!Room) return;
    Room->UsersScores[CurrentUid()] += count;
    Room->LastActive[CurrentUid()] = GameTime::Now();
}

void ServerLeague::AddScores(int difficultyMultiplier) {
    if (Room) Room->UsersScores[CurrentUid()] += difficultyMultiplier;
}

void ServerCupEventData::ProgressAdd(int difficultyMultiplier) {
    if (!Room) return;
    // Must be asked before the entry is touched below. The first call only enters the player with
    // 0 points, and later calls add the points.
    const bool isListed = Room->UsersScores.Has(CurrentUid());
    Room->UsersScores[CurrentUid()] += isListed ? difficultyMultiplier : 0;
}

void ServerRaceEventData::AddScores(int count) {
    if (!Room) return;
    if (!NeedScores) return ServerEventData::AddScores(count);
    // Stops the score at the goal: with a goal of 10, a score of 8 and 5 new points, only 2 are
    // added. After that the call changes nothing, not even the time of last activity.
    const int left = *NeedScores - Room->UsersScores.Get(CurrentUid());
    if (left > 0) ServerEventData::AddScores(std::min(count, left));
}

void ServerCommunityEventTeamChestData::ProgressAdd(int difficultyMultiplier) {
    if (IsMax()) return;
    UsersScore[CurrentUid()] += difficultyMultiplier;
    GroupScore = GroupScore.value_or(0) + difficultyMultiplier;
    // Comes last, so that the chests are updated after the scores have grown.
    UpdateChests();
}

// Adds the same points to the player, the team's total and the team's entry in the room, which
// keeps the three in step.
void ServerCommunityEventTeamBattleData::ProgressAdd(int difficultyMultiplier, int communityId) {
    CurrentCommunityUsersScore[CurrentUid()] += difficultyMultiplier;
    CurrentCommunityScore = CurrentCommunityScore.value_or(0) + difficultyMultiplier;
    Room.Make().CommunitiesScore[communityId] += difficultyMultiplier;
}
