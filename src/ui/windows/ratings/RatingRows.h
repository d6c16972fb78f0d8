#pragma once
#include "ui/windows/ratings/RankedRow.h"

class EventRatingData;
struct EventUserData;
struct ServerCommunityByRating;
struct ServerUser;
struct ServerUserByRating;

/// A player's row in the ranking of players or of friends. A hat shows the points that the player has won in
/// leagues.
class LeaderboardPlayerItemView final : public RankedRow {
    COMPONENT(LeaderboardPlayerItemView, RankedRow)
public:
    void Init(bool isWorld, const ServerUserByRating& user);
    void InitFriend(int index, const ServerUser& user);

private:
    /// Shows the player of a server's record. For the current player, level and team come from the model,
    /// which is newer.
    void Show(const ServerUser& record, int level, const ServerCommunityBySearch* team);

    Ref<Object> _hat;
    Ref<Text> _hatCount;
};

class LeaderboardTeamItemView final : public RankedRow {
    COMPONENT(LeaderboardTeamItemView, RankedRow)
public:
    void Init(const ServerCommunityByRating& team);
};

/// A player of a contest, in a row or on the podium.
class EventPlayerView final : public RankedRow {
    COMPONENT(EventPlayerView, RankedRow)
public:
    void Init(const EventUserData& data, const EventRatingData& room);
};
