#pragma once

#include "engine/core/Promise.h"
#include "net/records/ServerUserParts.h"

/// Gives a gift to a player who comes back after a long time. The server sends lists of gifts, and each gift
/// has the time from which the player can take it. A newer list waits while the player can take a gift from
/// the old one.
class UserReturnRewardTool {
public:
    using List = ServerReturnReward::List;
    static constexpr const char* RETURN_REWARD_TAG = "[UserReturnReward]";
    static constexpr const char* RETURN_REWARD_TITLE_KEY = "come_back";

    // --- Keys of the values in the player's settings ---

    /// The list of gifts that `UserRewardUpdated` got last.
    static constexpr const char* RETURN_REWARD_LAST = "return_last";
    /// The list from which the player gets the next gift.
    static constexpr const char* RETURN_REWARD_COLLECT = "return_collect";
    /// The `TimeWhen` of the last gift that the player got.
    static constexpr const char* RETURN_REWARD_TAKEN = "return_taken";

    static void UserRewardUpdated(const List& rewards);
    static List GetCurrent();
    /// Gives the player a gift if one can be taken now, but not during a tutorial. Resolved when the gift's
    /// window has closed.
    static Promise<> Check();
};
