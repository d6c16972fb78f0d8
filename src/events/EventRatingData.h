#pragma once

#include "net/records/ServerRating.h"
#include "profile/UserData.h"

/// A player's row in a ranking.
struct EventUserData {
    Keep<UserData> User;
    int Scores = 0;
    std::int64_t LastActive = 0;
    int Place = 0; ///< the player's rank, from 1
};

enum class EventParticipantStatus { Play, StartEvent, OutOfEvent };

/// A member of the player's team, in an event that the team plays together.
struct EventParticipantData {
    bool IsEventStarted = false;
    bool IsEventLocked = false;
    int Score = 0;
    int Place = 0; ///< the member's rank within the team, from 1
    Keep<UserData> Data;
    EventParticipantStatus Status = EventParticipantStatus::Play;
};

/// The players of a room, ranked by their points. Of two players with equal points, the one with the earlier
/// time in UsersLastActive is ahead.
class EventRatingData {
public:
    /// The current player's rank, from 1; 0 if there is none.
    Observable<int> Rank;
    OrderedMap<std::string, Keep<UserData>> LeagueUsers;
    OrderedMap<int, ServerCommunityBySearch> UserCommunities;
    OrderedMap<std::string, int> UsersScores;
    OrderedMap<std::string, std::int64_t> UsersLastActive;

    /// Creates or updates the models of these players, and notes their teams. The current player's model
    /// isn't changed.
    void UpdateUsers(const ServerUserRatingData& users, bool byServer);
    /// The players in UsersScores with their ranks, the best first. Players whose UserData isn't found are
    /// left out.
    std::vector<EventUserData> GetUsers() const;
    void CalculateRank();

    std::optional<int> TryGetUserScore(const std::string& uid) const;
    int GetCurrentUserScores() const { return UsersScores.Get(CurrentUid()); }
    /// The team of this player; null for a player without a team.
    Maybe<ServerCommunityBySearch> GetUserCommunity(const UserData* user) const;

    void CopyFrom(const EventRatingData& other);
    void Free(bool forceCurrent);
};
