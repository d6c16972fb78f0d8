#pragma once

#include "config/items/ItemCount.h"
#include "net/operations/EventOperations.h"
#include "net/operations/Operation.h"

// Passes, with their free and their premium track.

struct PassStartOperation : Operation {
    /// The player's setting that says: the premium track was paid for while no pass was running.
    static constexpr const char* PremiumOwed = "pass_premium_owed";

    struct Response : BaseApiResponse {
        std::optional<std::int64_t> EndTime;
        RECORD(Response);
    };
    EVENT_OPERATION(PassStartOperation);
};

struct PassEndOperation : Operation {
    struct Response : BaseApiResponse {
        std::vector<ItemCount> Reward; ///< what was still due
        std::vector<ItemCount> Cash;
        RECORD(Response);
    };
    EVENT_OPERATION(PassEndOperation);
};

struct PassRewardOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        int ThresholdId = 0;
        bool Premium = false;
        std::vector<ItemCount> Reward;
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        std::optional<std::int64_t> EndTime;
        RECORD(Response);
    };
    PassRewardOperation(std::string type, int thresholdId, bool premium, std::vector<ItemCount> reward)
        : PassRewardOperation(Request{.Type = std::move(type),
                                      .ThresholdId = thresholdId,
                                      .Premium = premium,
                                      .Reward = std::move(reward)}) {}
    OPERATION(PassRewardOperation);
};

/// The gift of a member of the team who has bought the pass.
struct LocalPassCmmntGiftOperation : Operation {
    struct Request : BaseApiRequest {
        std::string FriendUid;
        std::string Type;
        RECORD(Request);
    };
    LocalPassCmmntGiftOperation(std::string friendUid, std::string type)
        : LocalPassCmmntGiftOperation(Request{.FriendUid = std::move(friendUid), .Type = std::move(type)}) {}
    OPERATION(LocalPassCmmntGiftOperation);
};
