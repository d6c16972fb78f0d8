/*
 * Decides whether the try-again offer may include an advert, using counters and times kept in the
 * player's settings. AllowsAdvert first applies the switch-off for early buyers, then the
 * rationing. CheckClosedPositive feeds the switch-off by recording how the player left earlier
 * offers.
 */
#include "ui/windows/level/moves/TryAgainAdvertRules.h"

#include "config/Settings.h"
#include "config/bank/ShopItem.h"
#include "core/Game.h"
#include "foundation/GameTime.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/UserLevelData.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"

bool TryAgainAdvertRules::AllowsAdvert(const GameStats& stats) {
    if (CheckTurnOffAdvert(stats.LevelId())) return false;
    UserSettings& kept = *Game::User->Settings;
    // Adverts are free when rationing doesn't apply or an advert period is still running. An empty
    // advert list also passes, so it doesn't count towards the ration.
    if (!IsRationed(stats.LevelId()) || kept.TryAgainShowAdTime >= GameTime::Now() ||
        stats.AddMovesAdvert().empty())
        return true;

    const ShopItem* forCoins = stats.AddMovesSetting()->ShopItem();
    if (forCoins && !Game::Checks->EnoughItems(forCoins->Price(), false)) {
        kept.TryAgainSeenNewAdLogic = kept.TryAgainSeenNewAdLogic + 1;
        // If the setting is 3, the third offer the player can't afford starts the period, and
        // adverts are allowed from the next call on. The counter isn't reset here, so after the
        // period ends a single such offer starts another.
        if (kept.TryAgainSeenNewAdLogic >= Game::Settings->BUY_MOVES_NEW_LOGIC_TRY_COUNT)
            kept.TryAgainShowAdTime = GameTime::Now() + Game::Settings->BUY_MOVES_NEW_LOGIC_AD_TIME;
    }
    return false;
}

bool TryAgainAdvertRules::CheckTurnOffAdvert(int levelId) {
    const UserSettings& kept = *Game::User->Settings;
    return !kept.TryAgainBoughtStopChecking && kept.TryAgainBoughtNeedAdOff &&
           levelId <= Game::Settings->BUY_MOVES_TURN_OFF_AD_LEVEL;
}

bool TryAgainAdvertRules::IsRationed(int levelId) {
    const std::int64_t seconds =
        Game::Settings->BUY_MOVES_NEW_LOGIC_TIME; // time limit from the registration on; none if negative
    const int lastLevel = Game::Settings->BUY_MOVES_NEW_LOGIC_MAX_LEVEL;
    // Zero turns rationing off and a negative time removes the time limit. With 86400, it applies
    // for one day after registration. A last level of zero or less means no level limit.
    return seconds != 0 && (seconds < 0 || Game::User->RegisterTime + seconds >= GameTime::Now()) &&
           (lastLevel <= 0 || levelId <= lastLevel);
}

void TryAgainAdvertRules::CheckClosedPositive(const GameStats& stats, WayOut way, int step) {
    UserSettings& kept = *Game::User->Settings;
    // Either flag is a final decision, after which nothing more is counted.
    if (kept.TryAgainBoughtStopChecking || kept.TryAgainBoughtNeedAdOff) return;
    // Only first tries at early levels count. A level without a UserLevel passes as a first try.
    if ((stats.UserLevel && stats.UserLevel->TryCount > 1) ||
        stats.LevelId() > Game::Settings->BUY_MOVES_TURN_OFF_AD_LEVEL)
        return;

    if (way == WayOut::Bought) {
        kept.TryAgainBoughtTimes = kept.TryAgainBoughtTimes + 1;
        // With a setting of 2, the first purchase is only counted and the second turns adverts
        // off.
        if (kept.TryAgainBoughtTimes < Game::Settings->BUY_MOVES_TURN_OFF_AD_COUNT) return;
        kept.TryAgainBoughtNeedAdOff = true;
    } else if (way == WayOut::GaveUp && step == 0) {
        // Giving up at step 0 settles it the other way: CheckTurnOffAdvert returns false from now
        // on.
        kept.TryAgainBoughtStopChecking = true;
    } else {
        return;
    }
    // Reached only when one of the two flags has just been set, so this is the level of the
    // decision.
    kept.TryAgainBoughtStopCheckingLevel = stats.LevelId();
}
