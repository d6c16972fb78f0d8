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

/// A network of adverts as the game sees it: what it has loaded, and one show at a time. Each network's own
/// class only loads and shows, and tells this base what came of it; states, handlers, reloads and logs are
/// decided here.
///
/// Networks report the reward and the close in either order. Both are handled some frames after the game is
/// in front again. After a close without a reward the player waits for a moment whether one follows: only
/// then is the advert known to have been closed early.
class AbstractMobileAdvertising : public Counted {
public:
    enum class State { NONE, LOADING, LOADED, FAILED };
    using ServerSettings = OrderedMap<std::string, std::string>;
    /// Gets what the network says about the advert; that may be null.
    using Completion = Callback<void(const Json& params)>;

    /// Seconds with the game in front, after which an advert that hasn't ended gives the game back.
    static constexpr float LongestShow = 120;
    /// Seconds from the close, within which a reward is waited for.
    static constexpr float LongestRewardDelay = 2;
    /// On a phone an advert takes all touches itself. The desktop's is a part of the game's window.
    static inline ScreenCall<bool()> IsInGameWindow;

    /// Of all partners.
    static inline Observable<int> InterstitialsCount;
    static inline Event<> RewardRewarded, RewardedInterstitialRewarded;

    virtual std::string Name() const = 0;
    /// The server's keys for this network; it gets the same ones again and again.
    virtual void UpdateData(const ServerSettings& data) = 0;
    void UpdateServerSettings(const ServerSettings& data);
    /// Its timers end, and it hears no more of its network.
    void Destroy();

    bool Inited = false;
    Observable<bool> IsAdShowing;    ///< the game is silent meanwhile
    bool AwaitsReward = false;       ///< after the close
    int LoadingDislineTimeout = 600; ///< seconds for which a declined point stays away

    // --- What is loaded. "Possible" is loading or loaded ---

    Observable<State> CurrentRewardState, CurrentRewardedInterstitialState{State::LOADING},
        CurrentBannerState;
    /// These follow their states.
    Observable<bool> IsRewardLoadedReactive, IsRewardedInterstitialLoadedReactive, IsBannerLoadedReactive;
    Observable<bool> IsInterstitialLoadedReactive, IsOfferwallLoadedReactive;

    bool IsRewardPossible() const { return IsPossible(CurrentRewardState); }
    bool IsRewardLoaded() const { return CurrentRewardState == State::LOADED; }
    bool IsRewardedInterstitialPossible() const { return IsPossible(CurrentRewardedInterstitialState); }
    bool IsRewardedInterstitialLoaded() const { return CurrentRewardedInterstitialState == State::LOADED; }
    bool IsBannerPossible() const { return !BannerUnitId.empty() || IsPossible(CurrentBannerState); }
    bool IsBannerLoading() const { return CurrentBannerState == State::LOADING; }
    bool IsBannerLoaded() const { return CurrentBannerState == State::LOADED; }

    // --- Shows. No handler is called twice ---

    /// False, and no handler is called, when none is loaded or one is on the screen.
    bool ShowRewardAd(int adType, Completion onComplete, Callback<> onClose);
    bool ShowRewardedInterstitialAd(int adType, Completion onComplete, Callback<> onClose);
    /// One that was on the screen counts as completed, however it was closed.
    void ShowInterstitial(int adPoint, Completion onComplete, Callback<> onFail);
    void ShowOfferwallAd(Completion onComplete, Callback<> onClose);

    std::int64_t LastInterstitialTime = 0;      ///< when the last one began
    std::int64_t LastInterstitialWatchTime = 0; ///< its seconds on the screen

    // --- The banner ---

    virtual void LoadBannerAd(AdSizeType adSize, AdPosition position);
    virtual void BannerShow() {}
    virtual void BannerHide() {}
    virtual void BannerDestroy();

    std::string BannerUnitId;
    Json BannerParams;
    bool BannerWasDestroyed = true; ///< none is wanted

protected:
    AbstractMobileAdvertising();

    // --- For each network to do. Loads call the base first ---

    virtual void LoadRewardAd();
    virtual void LoadRewardedInterstitialAd();
    virtual void LoadInterstitialAd();
    virtual void LoadOfferwallAd();
    virtual void StartShowReward() = 0;
    virtual void StartShowRewardedInterstitial() { OnRewardedInterstitialFailedFullScreen(); }
    virtual void StartShowInterstitial() = 0;
    virtual void StartShowOfferwall() { OnOfferwallClosed(); }

    // --- What has come of it ---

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

    // --- What only some networks report ---

    void OnRewardedInterstitialLoadFailed(const std::string& errMsg, bool needFail);
    Promise<> OnRewardedInterstitialDismiss();
    /// `kind` is the word of the logs, "REWARD".
    void OnRecordImpression(const std::string& kind) { SendLog(kind + " record impression"); }
    void OnPaidEvent(const std::string& kind, const std::string& text) {
        SendLog(kind + " paid event: " + text);
    }

    std::string TAG() const;
    void Debug(const std::string& text) const;
    /// To the server's log, with what the network says about the advert, if anything.
    void SendLog(const std::string& status, const Json& params = {}, const char* key = "params") const;
    void CancelErrorReloads();

private:
    using Load = void (AbstractMobileAdvertising::*)();
    /// Who waits for the show of one kind.
    struct Show {
        Completion onComplete;
        Callback<> onClose;
        DelayedCall errorTimer;

        void Complete(const Json& params);
        /// A reward may still come.
        void Close() { std::exchange(onClose, {})(); }
        void Fail();
    };

    static bool IsPossible(State state) { return state == State::LOADING || state == State::LOADED; }
    void Tell(const std::string& status, const std::string& debug, const Json& params = {}) const;
    void Begin(Show& show, const std::string& kind, int point, Completion onComplete, Callback<> onClose);
    Promise<> GiveUpIfEndless(Show& show);
    Promise<> WaitForLateReward();
    DelayedCall ReloadAfter(int seconds, Load load);
    /// Never resolved for a partner that was destroyed meanwhile.
    Promise<> WaitFromAppActivate(int moreFrames = 0);
    Promise<> Completed(std::string text);
    void RewardedInterstitialGone(const std::string& how);

    /// Seconds until the next load; none when negative.
    int _loadingErrorTimeout = 900, _loadingSuccessTimeout = 2;
    int _showsBegun = 0;
    Show _reward, _rewardedInterstitial, _interstitial, _offerwall;
};
