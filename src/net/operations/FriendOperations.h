#pragma once

#include "net/operations/Operation.h"

// Operations that ask for friends, other players and rankings.

struct GetUidsOperation : Operation {
    struct Request : BaseApiRequest {
        std::vector<std::string> Uids;
        RECORD(Request);
    };
    explicit GetUidsOperation(std::vector<std::string> uids)
        : GetUidsOperation(Request{.Uids = std::move(uids)}) {}
    OPERATION(GetUidsOperation);
};

struct GetSnUidsOperation : Operation {
    struct Request : BaseApiRequest {
        std::vector<std::string> Uids; ///< the friends' ids in the social network
        std::string Network;
        RECORD(Request);
    };
    /// If `network` is empty, the ids are those of the network or store that this program belongs to.
    explicit GetSnUidsOperation(std::vector<std::string> uids, const std::string& network = "");
    OPERATION(GetSnUidsOperation);
};

struct GetFriendInfoOperation : Operation {
    struct Request : BaseApiRequest {
        std::string FriendUid;
        RECORD(Request);
    };
    explicit GetFriendInfoOperation(std::string friendUid)
        : GetFriendInfoOperation(Request{.FriendUid = std::move(friendUid)}) {}
    OPERATION(GetFriendInfoOperation);
};

struct GetRatingOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        bool Global = false; ///< true: the ranking of the world; false: of the country
        int From = 0;
        int To = 0;
        RECORD(Request);
    };
    GetRatingOperation(bool ofTeams, bool global, int from, int to)
        : GetRatingOperation(
              Request{.Type = ofTeams ? "cmmnt" : "user", .Global = global, .From = from, .To = to}) {}
    OPERATION(GetRatingOperation);
};
