#pragma once
#include "ui/windows/ratings/RankedRow.h"

class EventRatingData;
struct EventUserData;
struct ServerCommunityByRating;
struct ServerUser;
struct ServerUserByRating;

/// A player with their level, and with a hat for the points of the league.
class LeaderboardPlayerItemView final : public RankedRow {
    COMPONENT(LeaderboardPlayerItemView, RankedRow)
public:
    void Init(bool isWorld, const ServerUserByRating& user);
    void InitFriend(int index, const ServerUser& user);

private:
    /// The current player's own model is newer than any record.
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
