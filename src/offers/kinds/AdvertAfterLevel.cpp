// The advert that is shown between levels, and the offer to buy it away.

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "engine/time/Streams.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "offers/kinds/UserOfferNoAds.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "profile/UserState.h"
#include "profile/adverts/UserAds.h"

/// A time in the future was noted by a wrong clock: nothing waits for it.
static std::int64_t SecondsSince(std::int64_t noted) {
    return std::abs(GameTime::Now() - noted);
}

bool UserOfferNoAds::NeedShowAdByInterval() {
    const StateOptionSettings* options = Game::Settings->StateOptions.Find(Game::User->StateData->State);
    return !options ||
           SecondsSince(Game::User->Settings->InterstitialShowLastTime) > options->InterstitialInterval;
}

Promise<> UserOfferNoAds::ShowAd(Callback<> onAdvertEnd) {
    if (!IsAvailable())
        LogMessage(
            Format("TimeLeft = {}\nRemoved = {}\nHaveLevel = {}\nLevelNeed = {}\nInterstitialsCount = {}",
                   TimeLeft(), Removed ? "True" : "False", HaveLevel() ? "True" : "False", LevelNeed(),
                   AbstractMobileAdvertising::InterstitialsCount.Get()));
    const auto wasSeen = std::make_shared<bool>(false);
    co_await UserAds::BehindCurtain(
        {this, [this, onAdvertEnd, wasSeen] {
             return (IsAdDue() ? PlayAdvert() : Promise<bool>::Resolved(false)).Then(this, [=](bool seen) {
                 *wasSeen = seen;
                 onAdvertEnd();
             });
         }});
    if (!*wasSeen) co_return;
    // The win window, which the advert has closed, still hands out its rewards.
    while (Game::Locker && Game::Locker->IsLocked) co_await Streams::NextFrame();
    if (Game::IsLoaded) co_await ShowOfferWindowIfNeed(); // the lock may have been a reload's
}

Promise<bool> UserOfferNoAds::PlayAdvert() {
    std::optional<AdOptions> watched;
    try {
        watched = co_await Game::AdvertisingController->ShowAdPoint(AdPoint);
    } catch (const Rejection&) {
        // There was none, or it was closed early.
    }
    if (watched) Game::User->Settings->InterstitialShowLastTime = GameTime::Now();
    {
        const LockHold lock = Locker::Hold(TYPE); // the tap that closed the advert must reach nothing else
        co_await Streams::NextFrame();
    }
    if (watched) co_await RewardedAdvert::Report(*watched).WithoutValue().EitherWay();
    co_return watched.has_value();
}

bool UserOfferNoAds::NeedShowOfferWindow() const {
    const std::int64_t passed = SecondsSince(Game::User->Settings->NoAdsOfferLastTime);
    return ShowPerDay > 0 && passed * ShowPerDay > GameTime::ONE_DAY_SECONDS;
}

Promise<> UserOfferNoAds::ShowOfferWindowIfNeed() {
    if (!IsOnSale() || !NeedShowOfferWindow()) return Promise<>::Resolved();
    Game::User->Settings->NoAdsOfferLastTime = GameTime::Now();
    return ShowWindow(this, {});
}
