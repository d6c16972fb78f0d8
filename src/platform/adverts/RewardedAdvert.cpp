/*
 * Ties the showing of an advert to the server operation that credits its rewards. Both ways of
 * watching wait for the advertising controller's promise and then pass the resulting options to
 * Report(), which sends the operation and returns what the server added. Watch() also hands the
 * controller a callback for a confirmation that comes late.
 */
#include "platform/adverts/RewardedAdvert.h"

#include "net/operations/BankOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/adverts/UserAds.h"

bool RewardedAdvert::IsOffered(AdPointId point) {
    return Game::AdvertisingController && Game::AdvertisingController->IsBankPackAdvAvailable(point);
}

bool RewardedAdvert::IsUnderWay() {
    return Game::AdvertisingController && Game::AdvertisingController->IsRewardUnderWay();
}

Promise<WatchedAdvert> RewardedAdvert::Watch(AdPointId point, std::vector<ItemCount> rewards,
                                             AdvertisingController::OnWatched payLate) {
    // The caller no longer waits for the advert, so no window shows these rewards.
    const auto onLate = [rewards, payLate](const AdOptions& options) {
        if (!rewards.empty() || payLate) Report(options, rewards);
        payLate(options);
    };
    UserPartnersPoint* partner = AdvertisingController::RewardPartnerOf(point);
    const AdOptions options = co_await Game::AdvertisingController->ShowAdPromise(partner, {nullptr, onLate});
    // The late callback holds its own copy of the rewards, so moving them here doesn't empty it.
    co_return co_await Report(options, std::move(rewards));
}

Promise<WatchedAdvert> RewardedAdvert::WatchOrWait(AdPointId point, std::vector<ItemCount> rewards) {
    const AdOptions options = co_await Game::AdvertisingController->ShowAdPromise(point);
    co_return co_await Report(options, std::move(rewards));
}

// Takes its arguments by value, because the coroutine may still need them after the caller's
// variables are gone.
Promise<WatchedAdvert> RewardedAdvert::Report(AdOptions options, std::vector<ItemCount> rewards) {
    const auto answer = co_await SendAndApply(AdShowOperation(
        options.Adp_id, options.PartnerAdp_id, std::move(rewards), true, options.AdvertParams));
    co_return WatchedAdvert{std::move(options), answer->AddedCards};
}
