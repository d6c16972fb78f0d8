/*
 * Answers the questions that PlayerTraits.h declares with data from the player's profile, so that
 * the code which asks needs no net records. Each lambda is registered by a static initializer,
 * before main runs, and reads the profile when it is called. The first one supplies the profile
 * itself; the others turn a profile into a small struct of plain values.
 */
#include "config/PlayerTraits.h"

#include "config/StaticData.h"
#include "config/events/MarathonFilters.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "foundation/UtilsRecords.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"

static const bool profileKnown = ProfileOnDevice.Answer([]() -> const BaseApiResponse* {
    // Game::ServiceProvider can still be null when the question is asked; the answer is then null
    // too.
    return Game::ServiceProvider ? Game::ServiceProvider->Data() : nullptr;
});

static const bool traitsKnown = PlayerTraits::Of.Answer([](BaseApiResponse& profile) {
    const bool stopped = UtilsRecords::Parse<int>(profile.Setting(PlayerTraits::STOP_CHECKING)) > 0;
    const Json& bought = profile.Setting(PlayerTraits::TRIES_BOUGHT);
    const int tries = bought ? UtilsRecords::Parse<int>(bought) : 0;
    const ServerUserBank& bank = profile.GetUserBank();
    const ServerLevelData& level = profile.GetLevelData();
    // Without a payment on record, levelsSincePayment is the whole number of levels played; with
    // 40 played and the last payment at 32, it is 8. triesBought is -1 only if checking has
    // stopped and no number was ever stored, which keeps that case apart from a stored 0.
    return PlayerTraits{.state = profile.GetUserStateData().State,
                        .level = level.LevelId,
                        .isPayer = bank.IsPayer(),
                        .payCount = bank.FixedPayCount(),
                        .paySum = bank.FixedBuyWeightSum(),
                        .levelsSincePayment = level.LevelPlayedCorrected() - bank.LevelLastPay.value_or(0),
                        .triesNoted = tries,
                        .triesBought = !bought && stopped ? -1 : tries,
                        .stoppedChecking = stopped,
                        .advertsWatched = profile.GetUserAdvertsData().BuyMovesWatched.value_or(0),
                        .isOnWinStreak = level.UseWR2};
});

static const bool outlineKnown = PlayerOutline::Of.Answer([](const BaseApiResponse& profile) {
    PlayerOutline outline;
    // The profile is const here, so missing parts are not created: without a user, level data or
    // bank, the outline keeps its defaults.
    const ServerUser* user = profile.User.Get();
    if (user && user->LevelData) outline.level = user->LevelData->LevelId;
    if (user && user->Bank) outline.isPayer = user->Bank->IsPayer();
    return outline;
});

static const bool marathonKnown = MarathonTraits::Of.Answer([](BaseApiResponse& profile) {
    const ServerItems& items = profile.GetItems();
    const Item* live = Game::Static && Game::Static->Items ? Game::Static->Items->Live() : nullptr;
    // countOf holds a reference to the profile's items, so it must not be called after the profile
    // is gone. A null `live` adds 0 to the lives.
    return MarathonTraits{.lives = profile.GetLivesInfo().Count(items) + items.GetCount(live),
                          .level = profile.GetLevelData().LevelId,
                          .spent = profile.GetUserBank().BuyWeight.value_or(0),
                          .lastReward = profile.GetMarathon().LastReceiveTime,
                          .countOf = [&items](int item) { return items.GetCount(item); }};
});
