/*
 * Takes a banner from request to removal and keeps the strip under the board in step with it.
 * RequestBanner picks a partner and subscribes to its loading, to windows, to screen size and to
 * the purchase that ends banners. A loaded banner opens the strip and makes the board lay itself
 * out again, while a failed one is destroyed and requested again after a delay. IsBannerLoaded is
 * the shared state: it must be set before SetStrip runs and before the resize event is raised,
 * because both depend on it.
 */
#include "ui/hud/level/AdBannerView.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "engine/device/Screen.h"
#include "foundation/Format.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"
#include "profile/adverts/UserAds.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(AdBannerView, FIELD(_bannerRect), FIELD(_above).Optional());

namespace {
using State = AbstractMobileAdvertising::State;

/// Logs what has happened, and gives `outcome` back.
bool Tell(const std::string& text, bool outcome = true) {
    LogMessage("[ADS]<color=cyan>[BANNER]</color> " + text);
    return outcome;
}

AdSizeType BannerSize() {
    return Game::Settings ? Game::Settings->BannerType : AdSizeType::Standard;
}
} // namespace

// Tells only whether this player can have banners at all. AvailablePoint adds that a level is
// running and that a banner is available now.
UserAdPoint* AdBannerView::Point() {
    const bool mayBe = Game::User && Game::User->Ads && !Game::User->Ads->IsBannerBoughtAway;
    return mayBe ? Game::User->Ads->GetUserAdPoint(UserAdType::AD_BANNER) : nullptr;
}

UserAdPoint* AdBannerView::AvailablePoint() {
    UserAdPoint* point = Game::CurrentLevelReactive ? Point() : nullptr;
    return point && point->IsAvailableBanner() ? point : nullptr;
}

bool AdBannerView::RequestBanner() {
    // Each request starts without a strip, so the board has its full room until the new banner has
    // loaded.
    IsBannerLoaded = false;
    SetStrip(0);
    const UserAdPoint* point = AvailablePoint();
    if (!point) return Tell("banner ad is not available", false);

    const UserPartnersPoint* entry = point->GetAvailableBannerPartner();
    _advertPartner = entry->Partner();
    if (_advertPartner->IsBannerLoading()) Tell("banner already loading");
    if (_advertPartner->IsBannerLoaded()) Tell("existed banner openned");

    // Repeated requests, such as those after a failure, would otherwise leave several sets of
    // listeners.
    for (Subscription& earlier : _whileWanted) earlier.End();
    // The callback for loading captures the two ids by value, so the report doesn't depend on the
    // point or partner entry still existing by then.
    _whileWanted = {
        _advertPartner->IsBannerLoadedReactive.Subscribe(
            this,
            [this, id = point->Id, child = entry->ServerPoint](bool isLoaded) {
                if (isLoaded) OnLoaded(id, child);
            }),
        Game::Windows->CurrentScreen.SubscribeChanges(
            this, [this](const Ref<AbstractWindow>& top) { MakeWayFor(top); }),
        Game::OnScreenResize.Add(this, &AdBannerView::ShowIfInTheClear),
        Game::User->Ads->IsBannerBoughtAway.SubscribeChanges(this, [this](bool) { RemoveStrip(); }),
    };
    // Kept apart from the other subscriptions, because PutAway leaves this one running: a failure
    // that arrives while the view is disabled still destroys the banner.
    _failures.End();
    _failures = _advertPartner->CurrentBannerState.Subscribe(this, [this](State state) {
        if (state == State::FAILED) OnFailed();
    });
    // Loads only if the partner's earlier banner is gone, otherwise that one is used again. The
    // listeners are in place before this, so an early result isn't missed.
    if (_advertPartner->BannerWasDestroyed) _advertPartner->LoadBannerAd(BannerSize(), AdPosition::Bottom);
    return Tell("banner requested");
}

float AdBannerView::StripHeight() {
    // For each AdSizeType: the strip's height, and the screen height that it is meant for.
    constexpr std::pair<float, float> Sizes[] = {{50, 800}, {0, 1980}, {100, 1440}};
    // The clamp keeps a setting outside the table at its nearest end. With the first entry and a
    // canvas 1600 high, the strip is 1600 / 800 * 50 = 100 high. The second entry always gives
    // zero.
    const auto [banner, reference] = Sizes[std::clamp(static_cast<int>(BannerSize()), 0, 2)];
    const float screen = Screen::CanvasSize().y;
    const float height = screen / reference * banner;
    Tell(Format("screen H: {}, banner canvas H: {}, banner H: {} /// result: {}", screen, reference, banner,
                height));
    return height;
}

void AdBannerView::SetStrip(float height) const {
    _bannerRect->SetActive(IsBannerLoaded);
    _bannerRect->SetHeight(height);
    if (_above) _above->SetOffsets({0, height}, {});
}

void AdBannerView::OnLoaded(int point, int partnerPoint) {
    // The strip is set up only on the change from not loaded to loaded, but the report below is
    // sent each time.
    if (!std::exchange(IsBannerLoaded, true)) SetStrip(StripHeight());
    RewardedAdvert::Report(
        {.Adp_id = point, .PartnerAdp_id = partnerPoint, .AdvertParams = _advertPartner->BannerParams});
    Game::OnScreenResize.Raise(); // the board makes room for the banner
    ShowIfInTheClear();
}

void AdBannerView::ShowIfInTheClear() {
    if (!IsBannerLoaded || !_advertPartner) return;
    // Queued windows count too, so that the banner doesn't flash up between two windows.
    if (AvailablePoint() && !Game::Windows->CurrentScreen.Get() && Game::Windows->QueueCount() < 1)
        _advertPartner->BannerShow();
    else
        _advertPartner->BannerHide();
}

/// Hides the banner while a window is open. Afterwards shows it again, even if the time for the next banner
/// hasn't come yet, but not if the player has bought the end of adverts meanwhile.
void AdBannerView::MakeWayFor(const AbstractWindow* top) {
    if (!IsBannerLoaded || !_advertPartner) return;
    const UserAdPoint* point = Point();
    if (!top && point && point->GetAvailableBannerPartner() && _advertPartner->IsBannerLoaded())
        _advertPartner->BannerShow();
    else
        _advertPartner->BannerHide();
}

void AdBannerView::RemoveStrip() {
    // This also ends the subscriptions, so later window or resize events can't bring the banner
    // back. It runs even if no strip is open, since a banner may still be loading.
    DestroyBanner();
    if (!std::exchange(IsBannerLoaded, false)) return;
    SetStrip(0);
    Game::OnScreenResize.Raise(); // the board gets the room back
}

void AdBannerView::OnFailed() {
    DestroyBanner();
    // A disabled view doesn't retry, because enabling it requests a banner anyway.
    if (!ActiveAndEnabled()) return;
    const auto delay = static_cast<float>(Game::Settings->BannerReloadDelay);
    // Unscaled time lets the delay run on while the game's time is slowed or stopped. The new
    // request chooses the partner afresh.
    _retry = DelayedCall::Tied(this, delay, [this] { RequestBanner(); }).Unscaled();
}

void AdBannerView::PutAway() {
    Tell("VisualDestroyBanner");
    // Without this, a retry that is still waiting would request a banner for a view that has been
    // put away.
    _retry.Kill();
    for (Subscription& subscription : _whileWanted) subscription.End();
    if (_advertPartner) _advertPartner->BannerHide();
}

// Leaves the strip and IsBannerLoaded as they are. RemoveStrip is the call that also gives the
// room back.
void AdBannerView::DestroyBanner() {
    PutAway();
    if (_advertPartner) _advertPartner->BannerDestroy();
}
