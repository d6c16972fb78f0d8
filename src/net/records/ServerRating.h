#pragma once

#include "net/records/ServerUser.h"

struct ServerUserByRating : ServerUser {
    int Place = 0;

    RECORD(ServerUserByRating);
};

struct ServerCommunityByRating : ServerCommunityBySearch {
    int Place = 0;
    int Score = 0;

    RECORD(ServerCommunityByRating);
};

/// One page of the ranking of teams.
struct ServerRatingData {
    std::optional<int> From, To;
    MaybeMap<std::string, ServerCommunityByRating> Data;

    RECORD(ServerRatingData);
};

/// One page of the ranking of players, or the players in an event's room. Also has their teams.
struct ServerUserRatingData {
    std::optional<int> From, To;
    MaybeMap<std::string, ServerUserByRating> Data;
    MaybeMap<int, ServerCommunityBySearch> Communities = OrderedMap<int, ServerCommunityBySearch>();

    void Clear() {
        Data.Clear();
        Communities.Clear();
    }

    RECORD(ServerUserRatingData);
};

struct ServerRating {
    Maybe<ServerUserRatingData> ServerUsersWorld, ServerUsersCountry;
    Maybe<ServerRatingData> ServerCommunitiesWorld, ServerCommunitiesCountry;

    RECORD(ServerRating);
};
