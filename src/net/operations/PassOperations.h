#pragma once

#include "config/items/ItemCount.h"
#include "net/operations/EventOperations.h"
#include "net/operations/Operation.h"

// Operations for a pass, which has free rewards and premium ones.

struct PassStartOperation : Operation {
    /// The player's setting that is 1 if the premium rewards of the next pass are already paid for.
    static constexpr const char* PremiumOwed = "pass_premium_owed";

    struct Response : BaseApiResponse {
        std::optional<std::int64_t> EndTime;
        RECORD(Response);
    };
    EVENT_OPERATION(PassStartOperation);
};

struct PassEndOperation : Operation {
    struct Response : BaseApiResponse {
        std::vector<ItemCount> Reward; ///< rewards that the player had reached but not taken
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

/// Gives the player the gift from a team member who has bought the pass.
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
