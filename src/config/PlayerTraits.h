#pragma once

#include "core/UpCall.h"

#include <optional>
#include <string>

struct BaseApiResponse;

/// The player's profile as the device has it; null before it is loaded.
inline ModelCall<const BaseApiResponse*()> ProfileOnDevice;

/// Facts about a player on which tables of the configuration depend. `Of` reads them from a profile; its code
/// is in net/records.
struct PlayerTraits {
    // Keys in the player's saved settings.
    static constexpr const char *TRIES_BOUGHT = "try_again_bought_times",
                                *STOP_CHECKING = "try_again_bought_stop_checking";

    std::string state;
    int level = 0;
    bool isPayer = false;
    int payCount = 0;
    int paySum = 0;
    std::int64_t levelsSincePayment = 0;
    int triesNoted = 0;  ///< the saved value of `TRIES_BOUGHT`; 0 if there is none
    int triesBought = 0; ///< as `triesNoted`; -1 means that the player has refused to buy moves
    bool stoppedChecking = false;
    int advertsWatched = 0; ///< adverts that the player watched to get more moves
    bool isOnWinStreak = false;

    static inline ModelCall<PlayerTraits(BaseApiResponse& profile)> Of;
};

/// The player's level, and whether the player has paid. Parts that the profile lacks are empty.
struct PlayerOutline {
    std::optional<int> level;
    std::optional<bool> isPayer;

    static inline ModelCall<PlayerOutline(const BaseApiResponse& profile)> Of;
};
