#pragma once

#include "net/records/ServerRating.h"
#include "profile/UserData.h"

/// One line of a ranking.
struct EventUserData {
    Keep<UserData> User;
    int Scores = 0;
    std::int64_t LastActive = 0;
    int Place = 0; ///< from 1
};

enum class EventParticipantStatus { Play, StartEvent, OutOfEvent };

/// One member of the player's team in an event of the team.
struct EventParticipantData {
    bool IsEventStarted = false;
    bool IsEventLocked = false;
    int Score = 0;
    int Place = 0; ///< from 1
    Keep<UserData> Data;
    EventParticipantStatus Status = EventParticipantStatus::Play;
};

/// The players of a room by their scores. Of equal ones the one who got there first is ahead.
class EventRatingData {
public:
    /// The current player's place; 0 for none.
    Observable<int> Rank;
    OrderedMap<std::string, Keep<UserData>> LeagueUsers;
    OrderedMap<int, ServerCommunityBySearch> UserCommunities;
    OrderedMap<std::string, int> UsersScores;
    OrderedMap<std::string, std::int64_t> UsersLastActive;

    /// Makes or refreshes these players, and notes their teams. The current player's own model is left alone.
    void UpdateUsers(const ServerUserRatingData& users, bool byServer);
    /// Whoever has a score but isn't known is left out, with a warning.
    std::vector<EventUserData> GetUsers() const;
    void CalculateRank();

    std::optional<int> TryGetUserScore(const std::string& uid) const;
    int GetCurrentUserScores() const { return UsersScores.Get(CurrentUid()); }
    /// None for a player without a team.
    Maybe<ServerCommunityBySearch> GetUserCommunity(const UserData* user) const;

    void CopyFrom(const EventRatingData& other);
    void Free(bool forceCurrent);
};
