#pragma once

#include <string>

struct BaseApiResponse;

/// What the tables of difficulty ask about a player.
struct PlayerTraits {
    // Keys of the player's settings.
    static constexpr const char *TRIES_BOUGHT = "try_again_bought_times",
                                *STOP_CHECKING = "try_again_bought_stop_checking";

    std::string state;
    bool isPayer = false;
    int payCount = 0;
    int triesBought = 0; ///< -1 for a player who was watched long enough and bought none
    bool stoppedChecking = false;
    int advertsWatched = 0; ///< for moves
    bool isOnWinStreak = false;

    static PlayerTraits Of(BaseApiResponse& profile);
};
