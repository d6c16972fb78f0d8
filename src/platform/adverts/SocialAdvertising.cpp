/*
 * Drives the web page's adverts through two requests, one that asks whether an advert is ready and
 * one that shows it. The answer to the first is reported to the base class for the advert kinds
 * together. The show methods share ShowAdv() and differ in the base class events they raise around
 * it. Those events must keep their order, since the reward follows only after a successful show
 * and a short pause.
 */
#include "platform/adverts/SocialAdvertising.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/UserData.h"
#include "social/ExternalInterface.h"
#include "social/SocialNetwork.h"
#include "social/adapters/SocialActions.h"

namespace {
constexpr float SecondsUntilReward = 0.2f;
constexpr const char* VideoError = "video error";

Promise<Json> AskPage(const char* state, const char* ref) {
    co_return co_await Game::Social->Request(Advertising(
        state,
        Json::Map{{"ref", ref}, {"lvl", Game::User ? Game::User->Level() : 1}, {"loc", UserData::Group()}}));
}
} // namespace

void SocialAdvertising::UpdateData(const ServerSettings& data) {
    // Later settings updates change nothing here; only the first one starts loading.
    if (std::exchange(Inited, true)) return;
    Debug("Init");
    // The call names the base class, so it skips this class's override and its request to the
    // page. LoadRewardAd() then asks the page once.
    AbstractMobileAdvertising::LoadRewardedInterstitialAd();
    LoadRewardAd();
}

void SocialAdvertising::LoadRewardAd() {
    AbstractMobileAdvertising::LoadRewardAd();
    VerifyAdvExistence();
}

void SocialAdvertising::LoadInterstitialAd() {
    AbstractMobileAdvertising::LoadInterstitialAd();
    VerifyAdvExistence();
}

void SocialAdvertising::LoadRewardedInterstitialAd() {
    AbstractMobileAdvertising::LoadRewardedInterstitialAd();
    VerifyAdvExistence();
}

Promise<> SocialAdvertising::VerifyAdvExistence() {
    CancelErrorReloads();
    const Json answer =
        co_await AskPage(Advertising::PREPARE, "AdvPrepare").Catch([](const Failure&) { return Json(); });
    // The page may answer after this partner is gone, so this check comes before its state is
    // touched.
    if (!Exists()) co_return;
    // A failed request was turned into a null answer above, and is reported with an empty reason.
    // An answer that says no is reported as "No Ad".
    if (!answer.Flag()) {
        OnRewardLoadFailed(answer ? "No Ad" : "", false);
        Debug(answer ? "Ad failed to load. No Ad." : "Error to load ad.");
        co_return;
    }
    OnRewardLoaded();
    OnInterstitialLoaded();
    OnRewardedInterstitialLoaded();
}

Promise<bool> SocialAdvertising::ShowAdv() {
    if (Game::AdvertisingController) Game::AdvertisingController->SetViewTime();
    LockHold lock = Locker::Hold(TAG());
    ExternalInterface::CallFromIframe("hideGame");
    Debug("try show video");

    // The promise is kept instead of being awaited directly, so that its state can be read after
    // the race. If LongestShow runs out first, the answer is still unresolved and the show counts
    // as failed.
    const Promise<Json> answer = AskPage(Advertising::SHOW, "AdvShow");
    co_await Race({answer.EitherWay(), DelayedCall::UnscaledWait(LongestShow, nullptr)});
    // The game comes back and the lock is released before the result is examined, so both outcomes
    // leave the game usable.
    ExternalInterface::CallFromIframe("showGame");
    lock.Release();

    if (answer.IsResolved() && answer.Get().Flag(true)) {
        Debug("video was showed. Get reward..");
        co_return true;
    }
    LogWarning(TAG() + VideoError);
    IsAdShowing = false;
    AdvertisingController::OnEmptyVideo();
    OnRewardLoadFailed(VideoError, false);
    co_return false;
}

Promise<> SocialAdvertising::ShowReward() {
    OnRewardOpened();
    // ShowAdv() has already reported the failure, so there is nothing to undo or reward here.
    if (!co_await ShowAdv()) co_return;
    OnRewardComplete();
    co_await DelayedCall::UnscaledWait(SecondsUntilReward, this);
    OnRewarded("");
    OnRewardClosed();
}

Promise<> SocialAdvertising::ShowPlainInterstitial() {
    OnInterstitialOpened();
    if (!co_await ShowAdv()) co_return OnInterstitialFailedToShow(VideoError);
    co_await DelayedCall::UnscaledWait(SecondsUntilReward, this);
    OnInterstitialClosed();
}

Promise<> SocialAdvertising::ShowRewardedInterstitial() {
    OnRewardedInterstitialOpened();
    if (!co_await ShowAdv()) co_return OnRewardedInterstitialFailedFullScreen();
    OnRewardedInterstitialComplete();
    co_await DelayedCall::UnscaledWait(SecondsUntilReward, this);
    OnRewardedInterstitialRewarded("");
}
