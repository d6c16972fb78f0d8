/*
 * Joins a network's name from the server's record to the object that shows its adverts, and
 * answers what it can show at this point. The questions about single kinds of advert first pass
 * through `IsReady` and then ask the network itself.
 */
#include "profile/adverts/UserPartnersPoint.h"

#include "core/Game.h"
#include "net/records/ServerAdverts.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/adverts/UserAdPoint.h"

// The member `UserAdPoint` hides the class of that name, hence the `::` before the type.
UserPartnersPoint::UserPartnersPoint(::UserAdPoint* point, const ServerAdPartner& record)
    : UserAdPoint(point)
    , PartnerName(record.Name)
    , ServerPoint(record.PointId)
    , ServAvailable(record.Available) {
    // Without a reward the items and the text key stay empty, and `YouGotItemsText` returns an
    // empty text.
    if (!record.Reward) return;
    RewardItems = record.Reward->Items;
    YouGotItemsTextKey = record.Reward->TranslKey;
    YouGotItemsTextArgs = record.Reward->TranslArgs;
}

std::string UserPartnersPoint::YouGotItemsText() const {
    return YouGotItemsTextKey.empty() ? "" : Game::Localize(YouGotItemsTextKey, YouGotItemsTextArgs);
}

AbstractMobileAdvertising* UserPartnersPoint::Partner() const {
    // Looked up at each call instead of being stored, so a network that is registered after the
    // record arrived is found too.
    return Game::AdvertisingController ? Game::AdvertisingController->Partners.Get(PartnerName).Get()
                                       : nullptr;
}

bool UserPartnersPoint::IsReady() const {
    // The order matters: `Inited` may be read only once `HasPartner` has ruled out null. The
    // methods below rely on this and use `Partner()` without a check of their own.
    return ServAvailable && HasPartner() && Partner()->Inited;
}

bool UserPartnersPoint::IsRewardPossible() const {
    return IsReady() && Partner()->IsRewardPossible();
}
bool UserPartnersPoint::IsRewardAvailable() const {
    return IsReady() && Partner()->IsRewardLoaded();
}
bool UserPartnersPoint::IsRewardedInterstitialPossible() const {
    return IsReady() && Partner()->IsRewardedInterstitialPossible();
}
bool UserPartnersPoint::IsRewardedInterstitialAvailable() const {
    return IsReady() && Partner()->IsRewardedInterstitialLoaded();
}
bool UserPartnersPoint::IsInterstitialAvailable() const {
    return IsReady() && Partner()->IsInterstitialLoadedReactive;
}
bool UserPartnersPoint::IsOfferwallAvailable() const {
    return IsReady() && Partner()->IsOfferwallLoadedReactive;
}
bool UserPartnersPoint::IsBannerPossible() const {
    return IsReady() && Partner()->IsBannerPossible();
}
