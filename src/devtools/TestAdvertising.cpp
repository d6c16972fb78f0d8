/*
 * Imitates an advert network with timers and info windows. A load reports success after a delay,
 * and showing an advert opens a window whose closing is reported to the base class. A reward is
 * reported in between, if the window stays open long enough.
 */
#include "devtools/TestAdvertising.h"

#include "ui/framework/windows/InfoWindow.h"

namespace {
constexpr float LoadSeconds = 3, RewardSeconds = 5;
} // namespace

void TestAdvertising::UpdateData(const ServerSettings& data) {
    // `exchange` returns the old value, so settings that arrive again don't start further loads.
    if (std::exchange(Inited, true)) return;
    LoadRewardAd();
    LoadInterstitialAd();
}

void TestAdvertising::LoadRewardAd() {
    AbstractMobileAdvertising::LoadRewardAd();
    DelayedCall::Tied(this, LoadSeconds, [this] { OnRewardLoaded(); });
}

void TestAdvertising::LoadInterstitialAd() {
    AbstractMobileAdvertising::LoadInterstitialAd();
    DelayedCall::Tied(this, LoadSeconds, [this] { OnInterstitialLoaded(); });
}

void TestAdvertising::StartShowInterstitial() {
    OnInterstitialOpened();
    AbstractWindow::WhenClosed(InfoWindow::Of("Interstitial", "this is test interstitial"))
        .Then(this, [this] { OnInterstitialClosed(); });
}

void TestAdvertising::StartShowReward() {
    OnRewardOpened();
    const Ref<InfoWindow> window =
        InfoWindow::Of("Reward", "this is test reward. You will rewarded after 5 sec.");
    // A window closed after four seconds earns nothing: the timer still fires at five, but finds
    // the window gone or closing. `OnRewardClosed` is reported either way, because it hangs on the
    // window and not on this timer.
    DelayedCall::Tied(this, RewardSeconds, [this, window] {
        if (!window || window->IsClosing()) return;
        window->InitEmpty("Reward", "Rewarded! Close the window", true);
        OnRewarded("");
    });
    AbstractWindow::WhenClosed(window).Then(this, [this] { OnRewardClosed(); });
}
