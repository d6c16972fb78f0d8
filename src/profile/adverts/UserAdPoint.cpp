/*
 * Decides whether a point of the game offers an advert, and through which network. `Update` takes
 * the opening time and the networks from a server record, and the getters then search those
 * networks for one in the wanted state. A point is closed until its time has come, while it is
 * dirty, and, for rewards, while a refusal is recent. Since time alone can open it again, delayed
 * calls tell the buttons when to look.
 */
#include "profile/adverts/UserAdPoint.h"

#include "core/GameEvents.h"
#include "engine/time/DelayedCall.h"
#include "foundation/GameTime.h"
#include "net/records/ServerAdverts.h"
#include "platform/adverts/AbstractMobileAdvertising.h"

static constexpr int DefaultDeclineSeconds = 600;

/// Makes the buttons for adverts check again whether an advert is available.
void UserAdPoint::TellOfChange() {
    EventController::TriggerEvent(GameEvents::UserAdsUpdated());
}

/// Calls the function `step` after this number of seconds, unless this object is gone by then.
void UserAdPoint::After(std::int64_t seconds, void (UserAdPoint::*step)()) {
    DelayedCall::UnscaledWait(static_cast<float>(seconds), nullptr).Then(nullptr, [point = Ref(this), step] {
        if (point) (*point.*step)();
    });
}

void UserAdPoint::Update(const ServerAd& record) {
    // The new time is stored before `GetTimeLeftToAvailable` reads it. A record that repeats the
    // known time starts no second delayed call. For example, if 0 was stored, the record says 5000
    // and it is 4940 now, the buttons are told in 60 seconds.
    if (record.Time && std::exchange(TimeWhenAvailable, *record.Time) != *record.Time)
        if (const std::int64_t left = GetTimeLeftToAvailable(); left > 0)
            After(left, &UserAdPoint::TellOfChange);
    // A record without a list of networks leaves the old ones in place. Otherwise they are
    // replaced, so don't hold a plain pointer to an entry across an update.
    if (record.Partners) Partners.clear();
    for (const ServerAdPartner& partner : record.Partners)
        Partners.push_back(Make<UserPartnersPoint>(this, partner));
    // `SetDirty` closes the point until this next record arrives.
    IsDirty = false;
}

void UserAdPoint::DislinePoint() {
    if (!IsReward() && !IsInterstitial() && !IsRewardedInterstitial()) return;
    IsDislined = true;
    const UserPartnersPoint* entry = GetAvailablePartner();
    // An entry that was found is ready and so has a `Partner()`, which makes the access valid. The
    // search doesn't look at `IsDislined`, so setting the flag first doesn't hide the network.
    // With no network, the pause lasts 600 seconds.
    After(entry ? entry->Partner()->LoadingDislineTimeout : DefaultDeclineSeconds, &UserAdPoint::OfferAgain);
}

void UserAdPoint::OfferAgain() {
    // The flag must be cleared before the event, or the buttons would still find the point closed.
    IsDislined = false;
    TellOfChange();
}

bool UserAdPoint::IsReward() const {
    return AdvertType == ServerAd::REWARD;
}
bool UserAdPoint::IsRewardedInterstitial() const {
    return AdvertType == ServerAd::REWARDED_INTERSTITIAL;
}
bool UserAdPoint::IsInterstitial() const {
    return AdvertType == ServerAd::INTERSTITIAL;
}
bool UserAdPoint::IsOfferwall() const {
    return AdvertType == ServerAd::OFFERWALL;
}
bool UserAdPoint::IsBanner() const {
    return AdvertType == ServerAd::BANNER;
}

std::int64_t UserAdPoint::GetTimeLeftToAvailable() const {
    return GameTime::Until(TimeWhenAvailable);
}

UserPartnersPoint* UserAdPoint::FirstPartner(bool isOfKind, bool (UserPartnersPoint::*state)() const) const {
    // For a point of another kind the search is skipped and the result is null. Otherwise the
    // first match wins, which keeps the order of preference in `Partners`.
    const auto found = isOfKind ? std::ranges::find_if(Partners, state) : Partners.end();
    return found == Partners.end() ? nullptr : found->Get();
}

UserPartnersPoint* UserAdPoint::GetAvailableRewardPartner() const {
    return FirstPartner(IsReward(), &UserPartnersPoint::IsRewardPossible);
}
UserPartnersPoint* UserAdPoint::GetLoadedRewardPartner() const {
    return FirstPartner(IsReward(), &UserPartnersPoint::IsRewardAvailable);
}
UserPartnersPoint* UserAdPoint::GetAvailableRewardedInterstitialPartner() const {
    return FirstPartner(IsRewardedInterstitial(), &UserPartnersPoint::IsRewardedInterstitialPossible);
}
UserPartnersPoint* UserAdPoint::GetLoadedRewardedInterstitialPartner() const {
    return FirstPartner(IsRewardedInterstitial(), &UserPartnersPoint::IsRewardedInterstitialAvailable);
}
UserPartnersPoint* UserAdPoint::GetAvailableInterstitialPartner() const {
    return FirstPartner(IsInterstitial(), &UserPartnersPoint::IsInterstitialAvailable);
}
UserPartnersPoint* UserAdPoint::GetAvailableOfferwallPartner() const {
    return FirstPartner(IsOfferwall(), &UserPartnersPoint::IsOfferwallAvailable);
}
UserPartnersPoint* UserAdPoint::GetAvailableBannerPartner() const {
    return FirstPartner(IsBanner(), &UserPartnersPoint::IsBannerPossible);
}
UserPartnersPoint* UserAdPoint::GetAvailablePartner() const {
    if (IsReward()) return GetAvailableRewardPartner();
    if (IsInterstitial()) return GetAvailableInterstitialPartner();
    // Banners and offerwalls also end up here and get null, because the getter checks the kind
    // itself.
    return GetAvailableRewardedInterstitialPartner();
}
