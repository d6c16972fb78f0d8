/*
 * Covers the screen while a level loads or an advert plays, and uncovers it when that work has
 * ended, whether it succeeded or not. Each public function runs Show, its own waiting and then
 * Hide. ShowNext also runs TryShowAd beside the loading of the level, and its reward window stays
 * until Hide has faded everything out. The screen may be destroyed during a wait, which is why
 * Hide checks that it still exists.
 */
#include "ui/hud/level/HUDLoadingScreen.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "net/IServiceProvider.h"
#include "net/operations/LevelOperations.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/UserAdType.h"
#include "profile/adverts/UserAds.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/level/LoadingScreenSpawner.h"
#include "ui/windows/reward/TextRewardWindow.h"

COMPONENT_FIELDS(HUDLoadingScreen, FIELD(_loadingScreenSpawner));

namespace {
constexpr float FADE_DURATION = 0.5f, END_FADE_DURATION = 0.3f;
constexpr float BEFORE_AD_DURATION = 0.75f, SHOW_WINDOW_DURATION = 1.75f;
constexpr float LOADING_DURATION = 2, INTERSTITIAL_LOADING_DURATION = 0.5f;

Promise<> ShowAfterLevel(Callback<Promise<>()> step) {
    // Without a HUD there is nothing to cover the screen with, so the step runs directly.
    if (!Game::HUD || !Game::HUD->Content) return step();
    HUDLoadingScreen* curtain = Game::HUD->Content->LoadingScreen;
    const Promise<> over = Promise<>::Pending();
    // Finally resolves the promise even if the step fails, so the loading screen doesn't stay up
    // for good.
    const Callback<> onShow{curtain, [=] { step().Finally(curtain, [over] { over.Resolve(); }); }};
    return curtain->ShowInterstitial(onShow, over);
}

const bool KNOWN = UserAds::ShowInterstitialAfterLevel.Answer(ShowAfterLevel);
} // namespace

void HUDLoadingScreen::Show() {
    Owner()->SetActive(true);
    _fade.Kill();
    // Starts from zero each time, even if an earlier fade was stopped halfway.
    _fade = FadeTween(Get<CanvasGroup>(), 1, FADE_DURATION).From(0.f);
    // Floating texts would lie above this loading screen, so they are put below it. Those that only concern
    // the window or level that was left are destroyed.
    for (const FloatingText* text : Game::HUD->HudTopLayer()->AllBelow<FloatingText>()) {
        text->Owner()->GetOrAdd<Canvas>()->SetPlace(SortingLayer::Foreground, Get<Canvas>()->order - 1);
        // The delay equals the fade-in, so these texts go when the loading screen is opaque.
        if (!text->HoldsEverywhere) text->Owner()->Destroy(FADE_DURATION);
    }
}

Promise<> HUDLoadingScreen::Hide() {
    if (!Exists()) return Promise<>::Resolved();
    _fade.Kill();
    _fade = FadeTween(Get<CanvasGroup>(), 0, END_FADE_DURATION).OnComplete(this, [this] {
        // The window is a child of this screen and fades with it, so it is closed only once it
        // can't be seen. CanClose is set first because the window must be allowed to close.
        if (_rewardWindow) {
            _rewardWindow->CanClose = true;
            _rewardWindow->Close();
        }
        Owner()->SetActive(false);
    });
    return _fade.Ending().EitherWay();
}

Promise<std::vector<ItemCount>> HUDLoadingScreen::ShowNext(Promise<> loadLevelPromise, Item* boostItem) {
    Show();
    _loadingScreenSpawner->SpawnNext();
    // Not awaited here, so the offer, the level and the two seconds below run side by side.
    // Without an advert, a level ready after one second still waits for two, and one that needs
    // five seconds takes five.
    const auto offer = TryShowAd(boostItem);
    co_await DelayedCall::Wait(LOADING_DURATION, this);
    // Waits for both to end even if one fails, so an error can't leave the screen covered.
    co_await AllSettled({offer.WithoutValue(), loadLevelPromise});
    co_await Hide();
    // A booster is handed on only if the level has loaded too. Get is called only on a resolved
    // offer.
    co_return offer.IsResolved() && loadLevelPromise.IsResolved() ? offer.Get() : std::vector<ItemCount>();
}

Promise<std::vector<ItemCount>> HUDLoadingScreen::TryShowAd(Item* advertItem) {
    constexpr UserAdType point = UserAdType::AD_BOOST_LEVEL_REWARD;
    std::vector<ItemCount> adDrop;
    if (!advertItem || !Game::AdvertisingController || !Game::AdvertisingController->IsAdvertAvailable(point))
        co_return adDrop;
    // Longer than the fade-in of 0.5 seconds, so the offer appears on a fully covered screen.
    co_await DelayedCall::Wait(BEFORE_AD_DURATION, this);
    const auto advert = co_await OfferAdvert(point, advertItem);
    if (!advert) co_return adDrop;

    // The answer isn't applied to the player's items, because the booster goes straight onto the board.
    const auto answer = co_await Game::ServiceProvider->RequestPromise(
        LevelGetAdvertBoostOperation(advert.get(), advertItem), true);
    // The list is still empty on this and every earlier exit. The booster is added only after the
    // server has accepted the advert.
    if (!answer->Error.empty()) co_return adDrop;
    adDrop.emplace_back(advertItem, 1);
    _rewardWindow = TextRewardWindow::OfHUDLoading(adDrop);
    if (_rewardWindow) _rewardWindow->Owner()->SetParent(Owner());
    if (Object* picture = _loadingScreenSpawner->CurrentTemplate()) picture->SetActive(false);
    // Keeps the reward readable for a moment, since ShowNext waits for this function before it
    // hides the screen.
    co_await DelayedCall::Wait(SHOW_WINDOW_DURATION, this);
    co_return adDrop;
}

/// Waits by Utils::Wait, so that this function goes on even if a reload destroys the loading screen
/// meanwhile.
Promise<> HUDLoadingScreen::ShowInterstitial(Callback<> onShowAction, Promise<> advertPromise,
                                             Callback<Promise<>()> afterAdvertAction) {
    Show();
    _loadingScreenSpawner->SpawnNext();
    // As long as the fade-in, so the action starts when the screen is covered.
    co_await Utils::Wait(INTERSTITIAL_LOADING_DURATION);
    onShowAction();
    // The exchange gives up this function's own hold on the promise. An advert that fails counts
    // as ended, and the screen is uncovered all the same.
    co_await AllSettled({std::exchange(advertPromise, nullptr)});
    co_await Utils::Wait(INTERSTITIAL_LOADING_DURATION);
    co_await Hide();
    // Runs after the fade-out, so whatever it opens isn't hidden by the loading screen.
    if (afterAdvertAction) co_await afterAdvertAction();
}

Promise<> HUDLoadingScreen::ShowAll() {
    Show();
    co_await _loadingScreenSpawner->ShowAll();
    co_await Hide();
}
