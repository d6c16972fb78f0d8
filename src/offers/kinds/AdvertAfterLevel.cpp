// The advert that is shown after a level, and the offer to end such adverts for money.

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

/// Seconds between `noted` and now. Never negative, because a wrong clock may have noted a time in the
/// future.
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
    // The window of a won level locks the input during its closing animation.
    while (Game::Locker && Game::Locker->IsLocked) co_await Streams::NextFrame();
    if (Game::IsLoaded) co_await ShowOfferWindowIfNeed(); // not during a reload
}

Promise<bool> UserOfferNoAds::PlayAdvert() {
    std::optional<AdOptions> watched;
    try {
        watched = co_await Game::AdvertisingController->ShowAdPoint(AdPoint);
    } catch (const Rejection&) {
        // No advert was shown, or it doesn't count as watched.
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
