/*
 * Takes each kind of full-screen advert through loading, showing, ending and loading again. A
 * Show… function checks that an advert is loaded, Begin() stores the handlers and raises
 * IsAdShowing, and the derived class opens the advert. The derived class's On… reports then lower
 * the flag, call the handlers and plan the next load by ReloadAfter(). Stored handlers are moved
 * out before they are called, so none runs twice, and an empty onClose tells the other functions
 * that the end is known. GiveUpIfEndless() steps in if the network stays silent.
 */
#include "platform/adverts/AbstractMobileAdvertising.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/GameEvents.h"
#include "engine/data/Unicode.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/time/Streams.h"
#include "engine/ui/Pointer.h"
#include "foundation/GameTime.h"
#include "net/ServerLogs.h"
#include "net/ServerWait.h"

#include <charconv>

namespace {
using Partner = AbstractMobileAdvertising;

constexpr int FramesAfterReturn = 10;
/// Seconds until the next interstitial is loaded.
constexpr int InterstitialErrorSeconds = 30, InterstitialSuccessSeconds = 5;
/// After so many touches that reach the game, no advert can be covering it. Touches in the first seconds
/// don't count, because the advert may still be opening.
constexpr int TouchesWithoutAdvert = 4;
constexpr float SecondsToComeUp = 5;

// InterstitialsCount is static, so making new partners doesn't set it back. This registers a
// function that does.
const bool KNOWN = RegisterReset([] { Partner::InterstitialsCount = 0; });

void RaiseStatus(AdUpdateStatus status) {
    EventController::TriggerEvent(GameEvents::UserAdsWatchStatusUpdate(status));
}

// Changes `seconds` only if the whole text is a number that fits: "30" gives 30, while "30s", an
// empty text or an overflow leaves the old value and logs a warning. Negative numbers are
// accepted.
void ReadSeconds(const Partner::ServerSettings& data, const char* key, int& seconds) {
    const std::string* text = data.Find(key);
    if (!text) return;
    int value = 0;
    const auto [end, error] = std::from_chars(text->data(), text->data() + text->size(), value);
    if (error == std::errc() && end == text->data() + text->size())
        seconds = value;
    else
        LogWarning(std::string("The advert setting ") + key + " is no whole number: " + *text);
}
} // namespace

AbstractMobileAdvertising::AbstractMobileAdvertising() {
    // These three flags follow their states, and only LOADED gives true. Interstitials and offer
    // walls have no state, so their functions set the flag directly.
    for (const auto& [state, loaded] :
         {std::pair{&CurrentRewardState, &IsRewardLoadedReactive},
          {&CurrentRewardedInterstitialState, &IsRewardedInterstitialLoadedReactive},
          {&CurrentBannerState, &IsBannerLoadedReactive}})
        state->SubscribeChanges(this, [loaded](State now) { *loaded = now == State::LOADED; });
    // The banner is left out, so its changes don't raise UserAdsUpdated here.
    for (Observable<bool>* loaded : {&IsRewardLoadedReactive, &IsRewardedInterstitialLoadedReactive,
                                     &IsInterstitialLoadedReactive, &IsOfferwallLoadedReactive})
        loaded->SubscribeChanges(this,
                                 [](bool) { EventController::TriggerEvent(GameEvents::UserAdsUpdated()); });
    IsAdShowing.SubscribeChanges(this, [](bool isShowing) {
        if (Game::Sound) isShowing ? Game::Sound->OnDeactivate() : Game::Sound->OnActivate();
    });
}

void AbstractMobileAdvertising::Destroy() {
    // Lowered before End(), while the subscription that turns the sound on again still exists.
    IsAdShowing = false;
    End();
}

// A negative err_timeout or succ_timeout switches those reloads off, see ReloadAfter().
// Interstitials ignore both and use the constants of 30 and 5 seconds.
void AbstractMobileAdvertising::UpdateServerSettings(const ServerSettings& data) {
    ReadSeconds(data, "dis_timeout", LoadingDislineTimeout);
    ReadSeconds(data, "err_timeout", _loadingErrorTimeout);
    ReadSeconds(data, "succ_timeout", _loadingSuccessTimeout);
}

std::string AbstractMobileAdvertising::TAG() const {
    return "[ADS][" + ToUpper(Name()) + "] ";
}

void AbstractMobileAdvertising::Debug(const std::string& text) const {
    LogMessage(TAG() + text);
}

void AbstractMobileAdvertising::SendLog(const std::string& status, const Json& params,
                                        const char* key) const {
    Json::Map values{{"name", Name()}, {"stat", status}};
    if (params) values[key] = params;
    ServerLogs::SendLog("ad", values);
}

void AbstractMobileAdvertising::Tell(const std::string& status, const std::string& debug,
                                     const Json& params) const {
    SendLog(status, params);
    Debug(debug);
}

// Drops onClose first, so that a later closing report can't treat the rewarded advert as closed
// early. Both fields are empty before the handler runs, so handlers stored during the call aren't
// wiped.
void AbstractMobileAdvertising::Show::Complete(const Json& params) {
    onClose = {};
    std::exchange(onComplete, {})(params);
}

// Unlike Close(), this gives up the reward as well: a late one finds no handler.
void AbstractMobileAdvertising::Show::Fail() {
    onComplete = {};
    Close();
}

void AbstractMobileAdvertising::Begin(Show& show, const std::string& kind, int point, Completion onComplete,
                                      Callback<> onClose) {
    // Point 0 is logged without an ad_point. The offer wall uses that.
    SendLog(kind + " start show", point ? Json(point) : Json(), "ad_point");
    // Set before IsAdShowing, whose subscribers may ask IsRewardUnderWay().
    _hasReward = &show == &_reward || &show == &_rewardedInterstitial;
    IsAdShowing = true;
    show.onComplete = std::move(onComplete);
    show.onClose = std::move(onClose);
    GiveUpIfEndless(show);
}

// Runs beside the advert without being awaited, and gives up after 120 seconds in front or the
// fourth touch that counts. With touches at 3, 6, 7, 8 and 9 seconds, the first is ignored and the
// one at 9 ends the advert. The number taken from _showsBegun makes an older watch stop as soon as
// a newer advert begins.
Promise<> AbstractMobileAdvertising::GiveUpIfEndless(Show& show) {
    const int number = ++_showsBegun;
    int touches = 0;
    for (float secondsInFront = 0; secondsInFront < LongestShow && touches < TouchesWithoutAdvert;) {
        co_await DelayedCall::UnscaledWait(0, this);
        // Another advert has begun, or this one has ended.
        if (number != _showsBegun || (!IsAdShowing && !show.onClose)) co_return;
        if (!Game::IsActive) continue;
        secondsInFront += Clock::UnscaledDeltaTime();
        touches += secondsInFront > SecondsToComeUp && Pointer::Pressed() && !IsInGameWindow();
    }
    // Makes the report that the network has left out. A rewarded advert or an offer wall counts as
    // closed, which keeps onComplete for a late reward. The two interstitials count as failed,
    // which drops it.
    if (&show == &_reward) OnRewardClosed();
    if (&show == &_rewardedInterstitial) OnRewardedInterstitialFailedFullScreen();
    if (&show == &_interstitial) OnInterstitialFailedToShow("never closed");
    if (&show == &_offerwall) OnOfferwallClosed();
}

// `load` points to a virtual function, so the derived class's version runs. A negative time gives
// an empty call that never loads.
DelayedCall AbstractMobileAdvertising::ReloadAfter(int seconds, Load load) {
    if (seconds < 0) return {};
    return DelayedCall::Tied(this, static_cast<float>(seconds), [this, load] { (this->*load)(); }).Unscaled();
}

// Stops only the retries after errors. Reloads after a finished advert aren't stored in
// errorTimer, so they go on.
void AbstractMobileAdvertising::CancelErrorReloads() {
    for (Show* show : {&_reward, &_rewardedInterstitial, &_interstitial, &_offerwall})
        show->errorTimer.Kill();
}

Promise<> AbstractMobileAdvertising::WaitFromAppActivate(int moreFrames) {
    const auto over = Promise<>::Pending();
    // Frames in the background pause the count but don't restart it. The tenth check with the game
    // in front resolves the promise, or the eleventh if moreFrames is 1.
    Streams::OnceWhenTrue(
        this, [left = FramesAfterReturn + moreFrames]() mutable { return Game::IsActive && --left <= 0; },
        [over] { over.Resolve(); });
    return over;
}

// Calls no handler. The reports of the reward and of the closing still have to do that.
Promise<> AbstractMobileAdvertising::Completed(std::string text) {
    co_await WaitFromAppActivate();
    IsAdShowing = false;
    Debug(text);
    RaiseStatus(AdUpdateStatus::Successed);
}

// --- The rewarded advert ---

void AbstractMobileAdvertising::LoadRewardAd() {
    Debug("Reward start to load");
    CurrentRewardState = State::LOADING;
}

void AbstractMobileAdvertising::OnRewardLoaded() {
    Tell("REWARD loaded", "Reward Loaded");
    CurrentRewardState = State::LOADED;
    RaiseStatus(AdUpdateStatus::None);
}

// With needFail false the state stays LOADING, so IsRewardPossible() remains true until the retry.
// The handler is called by Close() and not by Fail(), because an earlier advert may still bring
// its reward.
void AbstractMobileAdvertising::OnRewardLoadFailed(const std::string& errMsg, bool needFail) {
    Tell("REWARD failed: " + errMsg, "Reward Load failed: " + errMsg);
    _reward.errorTimer = ReloadAfter(_loadingErrorTimeout, &Partner::LoadRewardAd);
    CurrentRewardState = needFail ? State::FAILED : State::LOADING;
    _reward.Close();
}

void AbstractMobileAdvertising::OnRewardFailedToShow(const std::string& errMsg) {
    Tell("REWARD failed to show: " + errMsg, "Reward Failed to show: " + errMsg);
    _reward.errorTimer = ReloadAfter(_loadingErrorTimeout, &Partner::LoadRewardAd);
    CurrentRewardState = State::FAILED;
    // Lowered before the handler runs, so that the handler can show an advert of another kind at
    // once.
    IsAdShowing = false;
    _reward.Fail();
}

bool AbstractMobileAdvertising::ShowRewardAd(int adType, Completion onComplete, Callback<> onClose) {
    // AwaitsReward is needed besides IsAdShowing, which is already false during the wait for a
    // late reward. A new advert would then overwrite the handlers that the old one still needs.
    if (!IsRewardLoaded() || IsAdShowing || AwaitsReward) {
        Debug("ShowRewardAd Not Loaded");
        return false;
    }
    Begin(_reward, "REWARD", adType, std::move(onComplete), std::move(onClose));
    StartShowReward();
    return true;
}

// The arguments are taken by value, because they are used after the wait, when the caller's
// objects may be gone.
Promise<> AbstractMobileAdvertising::OnRewarded(std::string msg, Json params) {
    co_await WaitFromAppActivate();
    Tell("rewarded", "Reward rewarded " + msg, params);
    // Empties _reward.onClose, which ends the loop in WaitForLateReward().
    _reward.Complete(params);
    RewardRewarded.Raise();
}

// Waits one frame longer than OnRewarded(), so a reward reported in the same frame is handled
// first. In that case onClose is empty but the advert still counts as loaded, so the next load is
// planned and no wait follows. A repeated report finds neither a loaded advert nor a handler, and
// stops early.
Promise<> AbstractMobileAdvertising::OnRewardClosed(Json params) {
    co_await WaitFromAppActivate(1);
    IsAdShowing = false;
    // The end of this advert is known already.
    if (AwaitsReward || (!IsRewardLoadedReactive && !_reward.onClose)) co_return;
    CurrentRewardState = State::LOADING;
    Tell("REWARD closed", "Reward closed", params);
    RaiseStatus(AdUpdateStatus::Closed);
    // Planned before the wait, so that waiting for a late reward doesn't hold up the next load.
    ReloadAfter(_loadingSuccessTimeout, &Partner::LoadRewardAd);
    if (_reward.onClose) co_await WaitForLateReward();
    // If no reward came in time, the handler learns now that the advert was closed early.
    // onComplete stays, so an even later reward can still be paid.
    _reward.Close();
}

/// Locks the input until the reward has come, but not longer than LongestRewardDelay.
Promise<> AbstractMobileAdvertising::WaitForLateReward() {
    const ServerWait wait;
    AwaitsReward = true;
    for (float waited = 0; _reward.onClose && waited < LongestRewardDelay;) {
        co_await DelayedCall::UnscaledWait(0, this);
        // Time in the background doesn't count, because OnRewarded() can't get past its own wait
        // then either.
        if (Game::IsActive) waited += Clock::UnscaledDeltaTime();
    }
    AwaitsReward = false;
}

// --- The rewarded interstitial ---

void AbstractMobileAdvertising::LoadRewardedInterstitialAd() {
    Debug("Rewarded Interstitial start to load");
    CurrentRewardedInterstitialState = State::LOADING;
}

void AbstractMobileAdvertising::OnRewardedInterstitialLoaded() {
    Tell("REWARDED_INTERSTITIAL loaded", "Rewarded Interstitial Loaded");
    CurrentRewardedInterstitialState = State::LOADED;
    RaiseStatus(AdUpdateStatus::None);
}

void AbstractMobileAdvertising::OnRewardedInterstitialLoadFailed(const std::string& errMsg, bool needFail) {
    Tell("REWARDED_INTERSTITIAL failed: " + errMsg, "Rewarded Interstitial Load failed: " + errMsg);
    _rewardedInterstitial.errorTimer =
        ReloadAfter(_loadingErrorTimeout, &Partner::LoadRewardedInterstitialAd);
    CurrentRewardedInterstitialState = needFail ? State::FAILED : State::LOADING;
    _rewardedInterstitial.Fail();
}

bool AbstractMobileAdvertising::ShowRewardedInterstitialAd(int adType, Completion onComplete,
                                                           Callback<> onClose) {
    if (!IsRewardedInterstitialLoaded() || IsAdShowing) {
        Debug("ShowRewardedInterstitialAd Not Loaded");
        // Calls the handler passed in and not the stored one, which may belong to an advert that
        // is still showing.
        onClose();
        return false;
    }
    Begin(_rewardedInterstitial, "REWARDED_INTERSTITIAL", adType, std::move(onComplete), std::move(onClose));
    // The base version reports a failure at once, so Begin() must have stored the handlers by now.
    // The result is true even then.
    StartShowRewardedInterstitial();
    return true;
}

// For this kind the reward is also the end, so nothing waits for a closing report. Complete()
// drops onClose, and a dismissal that follows finds no handler and does nothing.
void AbstractMobileAdvertising::OnRewardedInterstitialRewarded(const std::string& msg) {
    Tell("REWARDED_INTERSTITIAL rewarded", "Rewarded Interstitial rewarded " + msg);
    IsAdShowing = false;
    ReloadAfter(_loadingSuccessTimeout, &Partner::LoadRewardedInterstitialAd);
    IsRewardedInterstitialLoadedReactive = false;
    _rewardedInterstitial.Complete({});
    RewardedInterstitialRewarded.Raise();
}

Promise<> AbstractMobileAdvertising::OnRewardedInterstitialDismiss() {
    co_await WaitFromAppActivate();
    if (_rewardedInterstitial.onClose) RewardedInterstitialGone("dismiss");
}

void AbstractMobileAdvertising::RewardedInterstitialGone(const std::string& how) {
    // LOADING is set before the reload begins, so IsRewardedInterstitialPossible() stays true in
    // between.
    CurrentRewardedInterstitialState = State::LOADING;
    Tell("REWARDED_INTERSTITIAL " + how, "Rewarded Interstitial " + how);
    IsAdShowing = false;
    RaiseStatus(AdUpdateStatus::Closed);
    ReloadAfter(_loadingSuccessTimeout, &Partner::LoadRewardedInterstitialAd);
    _rewardedInterstitial.Fail();
}

// --- The interstitial ---

void AbstractMobileAdvertising::LoadInterstitialAd() {
    Debug("Interstitial start to load");
    IsInterstitialLoadedReactive = false;
}

void AbstractMobileAdvertising::OnInterstitialLoaded(const Json& params) {
    Tell("INTERSTITIAL loaded", "Interstitial Loaded", params);
    IsInterstitialLoadedReactive = true;
    InterstitialsCount = InterstitialsCount + 1;
}

void AbstractMobileAdvertising::OnInterstitialLoadFailed(const std::string& errMsg) {
    IsInterstitialLoadedReactive = false;
    Tell("INTERSTITIAL failed: " + errMsg, "Interstitial Load Failed : " + errMsg);
    _interstitial.errorTimer = ReloadAfter(InterstitialErrorSeconds, &Partner::LoadInterstitialAd);
}

void AbstractMobileAdvertising::OnInterstitialFailedToShow(const std::string& errMsg) {
    IsInterstitialLoadedReactive = false;
    Tell("INTERSTITIAL failed to show: " + errMsg, "Interstitial Failed to show: " + errMsg);
    IsAdShowing = false;
    _interstitial.errorTimer = ReloadAfter(InterstitialErrorSeconds, &Partner::LoadInterstitialAd);
    _interstitial.Fail();
}

void AbstractMobileAdvertising::ShowInterstitial(int adPoint, Completion onComplete, Callback<> onFail) {
    if (!IsInterstitialLoadedReactive || IsAdShowing) return onFail();
    // onFail takes the place of onClose: Fail() calls it, and Complete() drops it when the advert
    // closes normally.
    Begin(_interstitial, "INTERSTITIAL", adPoint, std::move(onComplete), std::move(onFail));
    LastInterstitialTime = GameTime::Now();
    StartShowInterstitial();
}

Promise<> AbstractMobileAdvertising::OnInterstitialClosed(Json params) {
    co_await WaitFromAppActivate();
    IsInterstitialLoadedReactive = false;
    IsAdShowing = false;
    // Never negative, even if the clock has gone back: a start at 1000 and an end at 1025 give 25,
    // but an end at 990 gives 0.
    LastInterstitialWatchTime = std::max<std::int64_t>(0, GameTime::Now() - LastInterstitialTime);
    Tell("INTERSTITIAL closed",
         "Interstitial Closed. LastInterstitialWatchTime = " + std::to_string(LastInterstitialWatchTime),
         params);
    ReloadAfter(InterstitialSuccessSeconds, &Partner::LoadInterstitialAd);
    _interstitial.Complete(params);
}

// --- The offer wall ---

void AbstractMobileAdvertising::LoadOfferwallAd() {
    Debug("OFFERWALL start to load");
    IsOfferwallLoadedReactive = false;
}

void AbstractMobileAdvertising::OnOfferwallLoaded() {
    Tell("OFFERWALL loaded", "Offerwall Loaded");
    IsOfferwallLoadedReactive = true;
    RaiseStatus(AdUpdateStatus::None);
}

void AbstractMobileAdvertising::OnOfferwallLoadFailed(const std::string& errMsg) {
    IsOfferwallLoadedReactive = false;
    Tell("OFFERWALL failed: " + errMsg, "Offerwall Load failed: " + errMsg);
    _offerwall.errorTimer = ReloadAfter(_loadingErrorTimeout, &Partner::LoadOfferwallAd);
    _offerwall.Close();
}

void AbstractMobileAdvertising::ShowOfferwallAd(Completion onComplete, Callback<> onClose) {
    if (!IsOfferwallLoadedReactive) {
        Debug("ShowOfferwallAd Not Loaded");
        // A refused offer wall ends like a closed one, so the caller's onClose is called and
        // another load is planned.
        _offerwall.onClose = std::move(onClose);
        return OnOfferwallClosed();
    }
    Debug("ShowOfferwallAd");
    Begin(_offerwall, "OFFERWALL", 0, std::move(onComplete), std::move(onClose));
    StartShowOfferwall();
}

void AbstractMobileAdvertising::OnOfferwallRewarded(const Json& data) {
    Tell("OFFERWALL rewarded", "OFFERWALL reward data:");
    for (const auto& [key, value] : data.Members()) Debug("OFFERWALL : " + key + " - " + value.Text());
    // Takes only onComplete, not Complete(), because OnOfferwallClosed() must still call onClose
    // afterwards.
    std::exchange(_offerwall.onComplete, {})(data);
}

void AbstractMobileAdvertising::OnOfferwallClosed() {
    IsOfferwallLoadedReactive = false;
    Tell("OFFERWALL closed", "Offerwall closed");
    IsAdShowing = false;
    RaiseStatus(AdUpdateStatus::Closed);
    ReloadAfter(_loadingSuccessTimeout, &Partner::LoadOfferwallAd);
    _offerwall.Close();
}

// --- The banner ---

void AbstractMobileAdvertising::LoadBannerAd(AdSizeType adSize, AdPosition position) {
    Debug("Banner start to load");
    CurrentBannerState = State::LOADING;
    BannerWasDestroyed = false;
}

void AbstractMobileAdvertising::OnBannerLoaded(const Json& params) {
    Tell("BANNER loaded", BannerWasDestroyed ? "Banner Was Destroyed Before Loaded" : "Banner Loaded",
         params);
    if (BannerWasDestroyed) return;
    if (IsBannerLoaded()) return IsBannerLoadedReactive.Send(); // makes AdBannerView report this banner, too
    CurrentBannerState = State::LOADED;
}

// Unlike the other kinds, a banner gets no retry from this class.
void AbstractMobileAdvertising::OnBannerLoadFailed(const std::string& message) {
    Tell("BANNER failed: " + message, "Banner Load Failed : " + message);
    CurrentBannerState = State::FAILED;
}

Promise<> AbstractMobileAdvertising::OnBannerClosed() {
    co_await WaitFromAppActivate(1);
    // The banner may have been destroyed, or a new load begun, during the wait. The closing then
    // no longer concerns the current state.
    if (!IsBannerLoadedReactive) co_return;
    CurrentBannerState = State::NONE;
    Tell("BANNER closed", "Banner closed");
}

void AbstractMobileAdvertising::BannerDestroy() {
    CurrentBannerState = State::NONE;
    // A load that is under way may still finish. This mark makes OnBannerLoaded() log it and leave
    // the state at NONE.
    BannerWasDestroyed = true;
}
