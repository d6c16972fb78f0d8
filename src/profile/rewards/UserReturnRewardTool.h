#pragma once

#include "engine/core/Promise.h"
#include "net/records/ServerUserParts.h"

/// The gift for a player who comes back after a long time. The server keeps sending a list of gifts by the
/// time from which they are due; a gift that is due already is not pushed back by a newer list.
class UserReturnRewardTool {
public:
    using List = ServerReturnReward::List;
    static constexpr const char* RETURN_REWARD_TAG = "[UserReturnReward]";
    static constexpr const char* RETURN_REWARD_TITLE_KEY = "come_back";
    // Keys of the player's settings.
    static constexpr const char* RETURN_REWARD_LAST = "return_last";       ///< the server's newest list
    static constexpr const char* RETURN_REWARD_COLLECT = "return_collect"; ///< the next gift is from this one
    static constexpr const char* RETURN_REWARD_TAKEN = "return_taken";     ///< the time of the last one given

    static void UserRewardUpdated(const List& rewards);
    static List GetCurrent();
    /// At the start: gives what is due, and is resolved when its window has closed.
    static Promise<> Check();
};
