/*
 * Gathers what is known about a player from several parts of the profile into one plain record,
 * whose numbers `WinRateSectionData::Tries::For` compares with the keys of its tables.
 */
#include "config/levels/PlayerTraits.h"

#include "foundation/UtilsRecords.h"
#include "net/records/BaseApiResponse.h"

PlayerTraits PlayerTraits::Of(BaseApiResponse& profile) {
    const bool stopped = UtilsRecords::Parse<int>(profile.Setting(STOP_CHECKING)) > 0;
    const Json& bought = profile.Setting(TRIES_BOUGHT);
    // A stored count wins over the stop flag. Without a count, the flag decides between -1 and 0.
    const int triesBought = bought ? UtilsRecords::Parse<int>(bought) : stopped ? -1 : 0;
    return {.state = profile.GetUserStateData().State,
            .isPayer = profile.GetUserBank().IsPayer(),
            .payCount = profile.GetUserBank().FixedPayCount(),
            .triesBought = triesBought,
            .stoppedChecking = stopped,
            .advertsWatched = profile.GetUserAdvertsData().BuyMovesWatched.value_or(0),
            .isOnWinStreak = profile.GetLevelData().UseWR2};
}
