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

/// The ranking of teams, or a page of it.
struct ServerRatingData {
    std::optional<int> From, To;
    MaybeMap<std::string, ServerCommunityByRating> Data;

    RECORD(ServerRatingData);
};

/// The ranking of players or a page of it, or the players in an event's room.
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
