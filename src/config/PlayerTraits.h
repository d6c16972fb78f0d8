#pragma once

#include "core/UpCall.h"

#include <optional>
#include <string>

struct BaseApiResponse;

/// Null while there is none.
inline ModelCall<const BaseApiResponse*()> ProfileOnDevice;

/// What the tables ask about a player. Only those above know how a profile says it.
struct PlayerTraits {
    // Keys of the player's settings.
    static constexpr const char *TRIES_BOUGHT = "try_again_bought_times",
                                *STOP_CHECKING = "try_again_bought_stop_checking";

    std::string state;
    int level = 0;
    bool isPayer = false;
    int payCount = 0;
    int paySum = 0;
    std::int64_t levelsSincePayment = 0;
    int triesNoted = 0;  ///< bought, as the profile has it
    int triesBought = 0; ///< -1 for a player who was watched long enough and bought none
    bool stoppedChecking = false;
    int advertsWatched = 0; ///< for moves
    bool isOnWinStreak = false;

    static inline ModelCall<PlayerTraits(BaseApiResponse& profile)> Of;
};

/// The little that is asked of a profile whose parts may be missing.
struct PlayerOutline {
    std::optional<int> level;
    std::optional<bool> isPayer;

    static inline ModelCall<PlayerOutline(const BaseApiResponse& profile)> Of;
};
