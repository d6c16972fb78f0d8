/*
 * Keeps the advert points and network settings that the server sends, and runs the adverts that
 * aren't started by a button. Records go through `Update` into the points in `All`, and the
 * questions about availability are passed on to those points. After a level, `OnLevelEnd` leaves
 * the advert to the no-ads offer, if there is one. Adverts that the server asks for wait in a
 * queue that `CheckInterstitial` empties.
 */
#include "profile/adverts/UserAds.h"

#include "core/Game.h"
#include "core/GameEvents.h"
#include "net/IServiceProvider.h"
#include "net/operations/LocalSaveOperations.h"
#include "offers/UserOffers.h"
#include "offers/kinds/UserOfferNoAds.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/UserData.h"

static constexpr int UniversalPoint = static_cast<int>(UserAdType::AD_UNIVERSAL_SERVER_POINT);

void UserAds::Update(const ServerUser& record, bool byServer) {
    if (!record.Ads) return;
    for (const auto& [id, entry] : record.Ads) {
        // An existing point is updated rather than replaced, so its pause after a refusal and its
        // delayed calls survive. Its `AdvertType` stays that of the first record. Points that the
        // record doesn't mention remain in `All`.
        Keep<UserAdPoint>& point = All[id];
        if (!point) point = Make<UserAdPoint>(id, entry.AdvertType);
        point->Update(entry);
    }
    // A record from another source, such as the local save, isn't written back.
    if (byServer) Game::ServiceProvider->RequestPromise(LocalSaveServerAdOperation(record.Ads), false);
    EventController::TriggerEvent(GameEvents::UserAdsUpdated());
    LogMessage("UserAds updated");
}

void UserAds::UpdateSettings(const ServerUser& record) {
    if (!record.AdvertisingPartners) return;
    // Stored even while there is no advertising controller, so the settings aren't lost in that
    // case.
    PartnersSettings = record.AdvertisingPartners;
    if (!Game::AdvertisingController) return;
    for (const auto& [name, settings] : record.AdvertisingPartners)
        Game::AdvertisingController->UpdatePartner(name, settings);
}

bool UserAds::IsRewardAdAvailable(int point, bool checkLoaded) const {
    // This point needs no entry in `All`; any other unknown number gives false.
    if (point == UniversalPoint) return true;
    const UserAdPoint* known = GetUserAdPoint(point);
    return known && (checkLoaded ? known->IsLoadedReward() : known->IsAvailableReward());
}

bool UserAds::IsRewardedInterstitialAdAvailable(int point, bool checkLoaded) const {
    if (point == UniversalPoint) return true;
    const UserAdPoint* known = GetUserAdPoint(point);
    return known &&
           (checkLoaded ? known->IsLoadedRewardedInterstitial() : known->IsAvailableRewardedInterstitial());
}

Promise<> UserAds::OnLevelEnd(Callback<> onAdvertEnd) {
    LogMessage("OnLevelEnd try show advert");
    // Leaving the event location comes first, so `onAdvertEnd` already runs without it.
    const Callback<> whileCovered{this, [onAdvertEnd] {
                                      HideEventLocation();
                                      onAdvertEnd();
                                  }};
    if (auto* offer = Game::User->Offers->GetByType<UserOfferNoAds>()) {
        LogMessage("OnLevelEnd show advert on UserOfferNoAds");
        return offer->ShowAd(whileCovered);
    }
    LogMessage("OnLevelEnd show loading");
    // Without the offer no advert is shown here: the step just does the covered work and is over
    // at once.
    return BehindCurtain({this, [whileCovered] {
                              whileCovered();
                              return Promise<>::Resolved();
                          }});
}

Promise<> UserAds::BehindCurtain(Callback<Promise<>()> step) {
    // If no screen has registered for the call, the step runs uncovered, so its work is still
    // done.
    return ShowInterstitialAfterLevel.IsAnswered() ? ShowInterstitialAfterLevel(step) : step();
}

/// Shows this point's advert, without a reward for the player. Resolved when the advert has ended, or at once
/// if none can be shown.
static Promise<> Show(const UserAdPoint& point) {
    const Promise<> over = Promise<>::Pending();
    // A network may report both completion and closing, and both lead here. `ResolveOnce` lets the
    // second report pass without effect.
    const Callback<> onClose{nullptr, [over] { over.ResolveOnce(); }};
    const AbstractMobileAdvertising::Completion onComplete{nullptr, [onClose](const Json&) { onClose(); }};
    // Each getter returns null unless the point is of its kind, so the chain below chooses by
    // kind. If no network is found or `ShowRewardAd` returns false, `onClose` must be called here,
    // or the promise would stay pending and block the queue.
    const UserPartnersPoint* reward = point.GetAvailableRewardPartner();
    if (const UserPartnersPoint* interstitial = point.GetAvailableInterstitialPartner())
        interstitial->Partner()->ShowInterstitial(point.Id, onComplete, onClose);
    else if (const UserPartnersPoint* offerwall = point.GetAvailableOfferwallPartner())
        offerwall->Partner()->ShowOfferwallAd(onComplete, onClose);
    else if (!reward || !reward->Partner()->ShowRewardAd(point.Id, onComplete, onClose))
        onClose();
    return over;
}

void UserAds::OnServerAd(const UserServerAdvert* advert) {
    if (!advert) return;
    _serverAdQueue.push_back(advert->Id);
    // Before the game is loaded, the entry waits until `CheckInterstitial` is called.
    if (Game::IsLoaded) CheckInterstitial();
}

Promise<> UserAds::CheckInterstitial() {
    while (!_serverAdQueue.empty()) {
        const UserAdPoint* point = GetUserAdPoint(_serverAdQueue.front());
        // Removed before the wait below, so that a call made while the advert is on doesn't show
        // the same entry again.
        _serverAdQueue.pop_front();
        if (point) co_await Show(*point);
    }
}
