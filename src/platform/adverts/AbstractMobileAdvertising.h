#pragma once

#include "core/UpCall.h"
#include "engine/core/Callback.h"
#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "engine/data/Json.h"
#include "engine/time/DelayedCall.h"

#include <string>

enum class AdSizeType;
enum class AdPosition {
    Top = 0,
    Bottom = 1,
    TopLeft = 2,
    TopRight = 3,
    BottomLeft = 4,
    BottomRight = 5,
    Center = 6
};

/// The base of all advertising partners. It remembers which adverts are loaded, calls the handlers, and tells
/// the derived class to load the next advert. The derived class also shows the adverts, and reports what has
/// happened by the functions `On…`.
///
/// Advert networks report the reward and the closing of a rewarded advert in any order. Both are handled some
/// frames after the game is in front again. If the advert is closed without a reward, the player waits up to
/// LongestRewardDelay for a late one. Only then does the advert count as closed early.
class AbstractMobileAdvertising : public Counted {
public:
    enum class State { NONE, LOADING, LOADED, FAILED };
    using ServerSettings = OrderedMap<std::string, std::string>;
    /// Called when an advert has brought its reward, or when an interstitial has closed. `params` has what
    /// the network says about the advert, and may be null.
    using Completion = Callback<void(const Json& params)>;

    /// An advert that hasn't reported its end counts as over when the game has been in front for so many
    /// seconds.
    static constexpr float LongestShow = 120;
    /// Seconds for which the player waits for a late reward after closing a rewarded advert.
    static constexpr float LongestRewardDelay = 2;
    /// True while the game's own window shows an OutsideDialog, such as a simulated advert.
    static inline ScreenCall<bool()> IsInGameWindow;

    /// How many interstitials all partners together have loaded in this run.
    static inline Observable<int> InterstitialsCount;
    static inline Event<> RewardRewarded, RewardedInterstitialRewarded;

    virtual std::string Name() const = 0;
    /// Starts the partner with the keys that the server has sent. Also called again with the same keys.
    virtual void UpdateData(const ServerSettings& data) = 0;
    void UpdateServerSettings(const ServerSettings& data);
    /// Stops the partner's timers, and ends its subscriptions to the advert network.
    void Destroy();

    bool Inited = false;
    /// True while a full-screen advert is being shown. The game's sound is off meanwhile.
    Observable<bool> IsAdShowing;
    bool AwaitsReward = false; ///< true while the player waits for a closed advert's reward
    /// True while an advert with a reward is being shown, or the player waits for its reward.
    bool IsRewardUnderWay() const { return AwaitsReward || (IsAdShowing && _hasReward); }
    /// Seconds for which an advert that the player has declined isn't offered again.
    int LoadingDislineTimeout = 600;

    // --- What is loaded. "Possible" means loading or loaded, or for a banner that it has an ad unit ---

    Observable<State> CurrentRewardState, CurrentRewardedInterstitialState{State::LOADING},
        CurrentBannerState;
    /// True while an advert of this kind is loaded.
    Observable<bool> IsRewardLoadedReactive, IsRewardedInterstitialLoadedReactive, IsBannerLoadedReactive;
    Observable<bool> IsInterstitialLoadedReactive, IsOfferwallLoadedReactive;

    bool IsRewardPossible() const { return IsPossible(CurrentRewardState); }
    bool IsRewardLoaded() const { return CurrentRewardState == State::LOADED; }
    bool IsRewardedInterstitialPossible() const { return IsPossible(CurrentRewardedInterstitialState); }
    bool IsRewardedInterstitialLoaded() const { return CurrentRewardedInterstitialState == State::LOADED; }
    bool IsBannerPossible() const { return !BannerUnitId.empty() || IsPossible(CurrentBannerState); }
    bool IsBannerLoading() const { return CurrentBannerState == State::LOADING; }
    bool IsBannerLoaded() const { return CurrentBannerState == State::LOADED; }

    // --- Showing an advert. Each handler is called at most once ---

    /// Shows a rewarded advert. False if none is loaded, or if another advert isn't over yet; then no handler
    /// is called.
    bool ShowRewardAd(int adType, Completion onComplete, Callback<> onClose);
    /// Shows a rewarded interstitial. False if none is loaded, or if another advert is being shown; then
    /// `onClose` is called.
    bool ShowRewardedInterstitialAd(int adType, Completion onComplete, Callback<> onClose);
    /// Shows an interstitial. Calls `onComplete` when it has closed. Calls `onFail` if it can't be shown, or
    /// if the network never reports its end.
    void ShowInterstitial(int adPoint, Completion onComplete, Callback<> onFail);
    void ShowOfferwallAd(Completion onComplete, Callback<> onClose);

    std::int64_t LastInterstitialTime = 0; ///< the time stamp at which the last interstitial began
    /// For how many seconds the last interstitial was on the screen.
    std::int64_t LastInterstitialWatchTime = 0;

    // --- The banner ---

    virtual void LoadBannerAd(AdSizeType adSize, AdPosition position);
    virtual void BannerShow() {}
    virtual void BannerHide() {}
    virtual void BannerDestroy();

    std::string BannerUnitId;
    Json BannerParams;
    bool BannerWasDestroyed = true; ///< true before LoadBannerAd(), and again after BannerDestroy()

protected:
    AbstractMobileAdvertising();

    // --- For derived classes to override. Each `Load…` function must also call that of the base class ---

    virtual void LoadRewardAd();
    virtual void LoadRewardedInterstitialAd();
    virtual void LoadInterstitialAd();
    virtual void LoadOfferwallAd();
    virtual void StartShowReward() = 0;
    virtual void StartShowRewardedInterstitial() { OnRewardedInterstitialFailedFullScreen(); }
    virtual void StartShowInterstitial() = 0;
    virtual void StartShowOfferwall() { OnOfferwallClosed(); }

    // --- For derived classes to report what has happened to an advert ---

    void OnRewardLoaded();
    void OnRewardLoadFailed(const std::string& errMsg, bool needFail);
    void OnRewardFailedToShow(const std::string& errMsg);
    void OnRewardOpened(const Json& params = {}) { Tell("REWARD opened", "Reward opened", params); }
    Promise<> OnRewarded(std::string msg, Json params = {});
    Promise<> OnRewardClosed(Json params = {});
    Promise<> OnRewardComplete() { return Completed("Reward Completed"); }

    void OnRewardedInterstitialLoaded();
    void OnRewardedInterstitialOpened() {
        Tell("REWARDED_INTERSTITIAL opened", "Rewarded Interstitial opened");
    }
    void OnRewardedInterstitialRewarded(const std::string& msg);
    Promise<> OnRewardedInterstitialComplete() { return Completed("Rewarded Interstitial Completed"); }
    void OnRewardedInterstitialFailedFullScreen() { RewardedInterstitialGone("failed full screen"); }

    void OnInterstitialLoaded(const Json& params = {});
    void OnInterstitialLoadFailed(const std::string& errMsg);
    void OnInterstitialFailedToShow(const std::string& errMsg);
    void OnInterstitialOpened(const Json& params = {}) {
        Tell("INTERSTITIAL opened", "Interstitial Opened", params);
    }
    Promise<> OnInterstitialClosed(Json params = {});

    void OnOfferwallLoaded();
    void OnOfferwallLoadFailed(const std::string& errMsg);
    void OnOfferwallOpened() { Tell("OFFERWALL opened", "Offerwall opened"); }
    void OnOfferwallRewarded(const Json& data);
    void OnOfferwallClosed();

    void OnBannerLoaded(const Json& params = {});
    void OnBannerLoadFailed(const std::string& message);
    void OnBannerOpened(const Json& params = {}) { Tell("BANNER opened", "Banner opened", params); }
    Promise<> OnBannerClosed();

    // --- Reports that no derived class makes yet ---

    void OnRewardedInterstitialLoadFailed(const std::string& errMsg, bool needFail);
    Promise<> OnRewardedInterstitialDismiss();
    /// Logs that an advert was seen. `kind` is its name in the logs, such as "REWARD".
    void OnRecordImpression(const std::string& kind) { SendLog(kind + " record impression"); }
    void OnPaidEvent(const std::string& kind, const std::string& text) {
        SendLog(kind + " paid event: " + text);
    }

    std::string TAG() const;
    void Debug(const std::string& text) const;
    /// Adds a line about an advert to the server's statistics. The line has `params` under the name `key`,
    /// unless `params` is null.
    void SendLog(const std::string& status, const Json& params = {}, const char* key = "params") const;
    void CancelErrorReloads();

private:
    using Load = void (AbstractMobileAdvertising::*)();
    /// The handlers of the advert that is being shown, for one kind of advert.
    struct Show {
        Completion onComplete;
        Callback<> onClose;
        DelayedCall errorTimer;

        void Complete(const Json& params);
        /// Calls `onClose`, but keeps `onComplete`, because the reward may still come.
        void Close() { std::exchange(onClose, {})(); }
        void Fail();
    };

    static bool IsPossible(State state) { return state == State::LOADING || state == State::LOADED; }
    void Tell(const std::string& status, const std::string& debug, const Json& params = {}) const;
    void Begin(Show& show, const std::string& kind, int point, Completion onComplete, Callback<> onClose);
    Promise<> GiveUpIfEndless(Show& show);
    Promise<> WaitForLateReward();
    DelayedCall ReloadAfter(int seconds, Load load);
    /// Resolved some frames after the game is in front again. Never resolved if this partner is destroyed
    /// before.
    Promise<> WaitFromAppActivate(int moreFrames = 0);
    Promise<> Completed(std::string text);
    void RewardedInterstitialGone(const std::string& how);

    /// Seconds until the next advert with a reward is loaded. Negative for no load.
    int _loadingErrorTimeout = 900, _loadingSuccessTimeout = 2;
    int _showsBegun = 0;
    bool _hasReward = false; ///< true if the last advert that was shown can bring a reward
    Show _reward, _rewardedInterstitial, _interstitial, _offerwall;
};
