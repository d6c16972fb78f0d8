/*
 * Hands the server's settings to the advertising partners and shows their adverts. Shows that
 * start from an advert point look it up in the user's data, take a partner entry from it and give
 * that partner a completion, which turns the partner's answer into an AdOptions record. The
 * promise versions wrap the callback versions and differ in what happens when no reward comes. The
 * status checks go over `Partners`, while the availability checks ask the user's data.
 * `StartAdvTime` links the two ends of a show: SetViewTime() writes it, and the completion reads
 * it.
 */
#include "platform/adverts/AdvertisingController.h"

#include "core/Game.h"
#include "core/GameEvents.h"
#include "core/Screens.h"
#include "foundation/GameTime.h"
#include "platform/adverts/MediationAdvertising.h"
#include "profile/UserData.h"
#include "profile/adverts/UserAds.h"

#include <algorithm>

void AdvertisingController::UpdatePartner(const std::string& name,
                                          const AbstractMobileAdvertising::ServerSettings& data) {
    if (name == MediationAdvertising::NAME && !Partners.Has(name))
        Partners[name] = Make<MediationAdvertising>();
    const Keep<AbstractMobileAdvertising> partner = Partners.Get(name);
    if (!partner) return;
    partner->UpdateData(data);
    partner->UpdateServerSettings(data);
}

void AdvertisingController::DestroyPartners() {
    // The map is emptied before the first Destroy(), so code that runs during the loop finds no
    // partners. A second call, such as the one from the destructor, has nothing left to destroy.
    for (const auto& [name, partner] : std::exchange(Partners, {})) partner->Destroy();
}

bool AdvertisingController::IsAdShowing() const {
    return std::ranges::any_of(Partners, [](const auto& entry) { return entry.second->IsAdShowing.Get(); });
}

bool AdvertisingController::IsAdUnderWay() const {
    return IsAdShowing() ||
           std::ranges::any_of(Partners, [](const auto& entry) { return entry.second->AwaitsReward; });
}

bool AdvertisingController::IsRewardUnderWay() const {
    return std::ranges::any_of(Partners, [](const auto& entry) { return entry.second->IsRewardUnderWay(); });
}

void AdvertisingController::SetViewTime() {
    StartAdvTime = GameTime::Now();
}

void AdvertisingController::DropText() {
    Screens::FloatTextAt({}, Game::Localize("no_reward_text"), false);
}

void AdvertisingController::OnEmptyVideo() {
    Screens::ShowInfo(Game::Localize("attention"), Game::Localize("no_reward_text"), Game::Localize("ok"));
}

namespace {
UserAdPoint* Find(AdPointId point) {
    // Null as long as there is no user or the user has no advert data. A result that isn't null
    // therefore proves that Game::User and its Ads exist, and the callers below use both without a
    // check of their own.
    return Game::User && Game::User->Ads ? Game::User->Ads->GetUserAdPoint(point.id) : nullptr;
}
} // namespace

bool AdvertisingController::IsAdvertAvailable(AdPointId point) const {
    const UserAdPoint* found = Find(point);
    return found && (IsRewardAvailable(point) || IsRewardedInterstitialLoaded(point) ||
                     found->GetAvailableInterstitialPartner());
}

UserPartnersPoint* AdvertisingController::RewardPartnerOf(AdPointId point) {
    const UserAdPoint* found = Find(point);
    return found ? found->GetAvailableRewardPartner() : nullptr;
}

bool AdvertisingController::IsRewardAvailable(AdPointId point) const {
    // RewardPartnerOf() must stay first: it returns null when there is no user, and so keeps the
    // right-hand side from dereferencing a null pointer.
    return RewardPartnerOf(point) && Game::User->Ads->IsRewardAdAvailable(point.id, false);
}

bool AdvertisingController::IsRewardedInterstitialLoaded(AdPointId point) const {
    const UserAdPoint* found = Find(point);
    return found && Game::User->Ads->IsRewardedInterstitialAdAvailable(point.id, true) &&
           found->GetAvailableRewardedInterstitialPartner();
}

bool AdvertisingController::IsBankPackAdvAvailable(AdPointId advertId) const {
    return IsRewardAvailable(advertId) && Game::User->Ads->IsRewardAdAvailable(advertId.id, true);
}

AbstractMobileAdvertising::Completion AdvertisingController::Completion(UserPartnersPoint* entry,
                                                                        OnWatched onComplete) {
    // An answer of the server may replace the entry during the advert, so the callback has copies of what it
    // needs. The callback has no owner: the partner keeps the callback, and would keep the owner in memory
    // with it.
    return {nullptr, [self = Ref(this), point = entry->UserAdPoint, id = entry->UserAdPoint->Id,
                      child = entry->ServerPoint, onComplete](const Json& params) {
                if (point) point->SetDirty();
                // Runs when the advert has answered, so Stm is the value that StartAdvTime has at
                // that moment, not when the show was requested. It is 0 if the controller no
                // longer exists.
                onComplete({.Adp_id = id,
                            .PartnerAdp_id = child,
                            .Stm = self ? self->StartAdvTime : 0,
                            .AdvertParams = params});
            }};
}

void AdvertisingController::ShowAdPoint(AdPointId point, OnWatched onComplete, Callback<> onFail) {
    const std::string name = std::to_string(point.id);
    // Reports the failures that are found inside this method. It captures by reference, so it must
    // not outlive the call: the partner is given `onFail` itself, and its later failures don't
    // pass through this log line.
    const auto fail = [&](const std::string& why) {
        LogMessage("[ShowAdPoint] Fail, " + why);
        onFail();
    };
    LogMessage("[ShowAdPoint] Point request " + name);
    const UserAdPoint* found = Find(point);
    if (!found) return fail("no point " + name);
    // Only the first available partner is asked, even if it is still loading.
    UserPartnersPoint* entry = found->GetAvailablePartner();
    if (!entry) return fail("no partner at " + name);

    AbstractMobileAdvertising* partner = entry->Partner();
    const auto completion = Completion(entry, std::move(onComplete));
    // An interstitial returns nothing to check, so its outcome arrives through the two handlers
    // alone. ShowRewardAd() can refuse at once by returning false, which is reported here.
    if (found->IsInterstitial()) return partner->ShowInterstitial(point.id, completion, onFail);
    if (found->IsReward()) {
        if (!partner->ShowRewardAd(point.id, completion, onFail))
            fail("no available partner of type: \"rwrd\" ");
    } else if (entry->IsRewardedInterstitialAvailable()) {
        partner->ShowRewardedInterstitialAd(point.id, completion, onFail);
    } else {
        fail("no available partner of type: \"rwrd_int\" ");
    }
}

namespace {
AdvertisingController::OnWatched ResolveOrTell(const Promise<AdOptions>& watched,
                                               const AdvertisingController::OnWatched& onLate) {
    return {nullptr, [watched, onLate](const AdOptions& options) {
                // If an advert is closed without its reward, the promise is rejected. When the
                // reward then arrives after all, the promise is no longer pending and can't carry
                // it, so the record goes to `onLate`.
                watched.IsPending() ? watched.Resolve(options) : onLate(options);
            }};
}
} // namespace

Promise<AdOptions> AdvertisingController::ShowAdPoint(AdPointId point, OnWatched onLate) {
    const auto watched = Promise<AdOptions>::Pending();
    ShowAdPoint(point, ResolveOrTell(watched, onLate), {nullptr, [watched] { watched.RejectOnce(); }});
    return watched;
}

bool AdvertisingController::ShowAdvertising(AdPointId point, OnWatched onComplete, Callback<> onClosed) {
    return ShowAdvertising(RewardPartnerOf(point), std::move(onComplete), std::move(onClosed));
}

bool AdvertisingController::ShowAdvertising(UserPartnersPoint* availablePartner, OnWatched onComplete,
                                            Callback<> onClosed) {
    const UserAdPoint* point = availablePartner ? availablePartner->UserAdPoint.Get() : nullptr;
    // The entry may have been picked some time ago, so the point is looked up again by its id. An
    // entry whose point no longer offers a reward is refused here.
    if (!point || !availablePartner->HasPartner() || !IsRewardAvailable(point->Id)) {
        DropText();
        return false;
    }
    const Callback<> closed{nullptr, [onClosed] {
                                EventController::TriggerEvent(
                                    GameEvents::UserAdsWatchStatusUpdate(AdUpdateStatus::Failed));
                                onClosed();
                            }};
    // A refusal by the partner is treated like a closed advert: `closed` runs before this method
    // returns, and the result is still true. True thus means that the handlers take over, not that
    // an advert is on the screen.
    if (!availablePartner->Partner()->ShowRewardAd(point->Id, Completion(availablePartner, onComplete),
                                                   closed))
        closed(); // the advert is still loading, or another one isn't over yet
    return true;
}

Promise<AdOptions> AdvertisingController::ShowAdPromise(AdPointId point) {
    const auto watched = Promise<AdOptions>::Pending();
    // The result is dropped and no `onClosed` is given, so neither a refusal nor an early close
    // reaches the promise.
    ShowAdvertising(point, {nullptr, [watched](const AdOptions& options) { watched.ResolveOnce(options); }});
    return watched;
}

Promise<AdOptions> AdvertisingController::ShowAdPromise(UserPartnersPoint* availablePartner,
                                                        OnWatched onLate) {
    const auto watched = Promise<AdOptions>::Pending();
    // False means that no handler was called, so the promise is rejected here. If the partner
    // refuses, `closed` has already rejected it and the result is true, which avoids a second
    // rejection.
    if (!ShowAdvertising(availablePartner, ResolveOrTell(watched, onLate),
                         {nullptr, [watched] { watched.RejectOnce(); }}))
        watched.Reject();
    return watched;
}
