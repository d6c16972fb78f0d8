/*
 * Sells the end of the adverts and decides when the offer and its icon are visible. OnCreate
 * subscribes to purchases, watched adverts and level starts. Buy starts a payment, but doesn't end
 * the offer itself: that happens in Bank_OnBuySuccess, for whichever bank position closes this
 * offer.
 */
#include "offers/kinds/UserOfferNoAds.h"

#include "core/Game.h"
#include "net/IServiceProvider.h"
#include "net/records/ServerOffers.h"
#include "net/records/TakeIfPresent.h"
#include "offers/UserOfferType.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferInviteFriends.h"
#include "offers/payments/BankPayments.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/RewardScreens.h"
#include "profile/UserData.h"
#include "profile/adverts/UserAds.h"

static const bool KNOWN = UserOfferType::Know<UserOfferNoAds>(UserOfferNoAds::TYPE);

void UserOfferNoAds::Update(const Json& json) {
    UserOffer::Update(json);
    const auto record = ReadOffer<ServerOfferNoAds>(json);
    TakeIfPresent(ShowPerDay, record.ShowPerDay);
    TakeIfPresent(LevelsCount, record.LevelsCount);
    TakePosition(BankPosition, record.BankPosition);
    TakePosition(BankPositionWithReward, record.BankPositionWithReward);
}

void UserOfferNoAds::OnCreate() {
    Game::User->Bank->OnBuySuccess.Add(this, &UserOfferNoAds::Bank_OnBuySuccess);
    // Both kinds of rewarded adverts raise the same counter. One of them is enough to make
    // IsAdDue() false until the next level starts loading.
    AbstractMobileAdvertising::RewardRewarded.Add(this, [this] { ++LevelRewardsCount; });
    AbstractMobileAdvertising::RewardedInterstitialRewarded.Add(this, [this] { ++LevelRewardsCount; });
    Game::LevelStartLoadEvent.Add(this, [this] { LevelRewardsCount = 0; });
}

bool UserOfferNoAds::IsOnSale() const {
    return IsAvailable() && !Game::User->Bank->IsOnItsWay(NoAdsMetaPayment::Code);
}

// An invitation offer that is present with NeedHideNoAdsIcon set hides only the icon; IsOnSale()
// isn't affected by it.
bool UserOfferNoAds::NeedShowIcon() const {
    const auto* invitation = Game::User->Offers->GetByType<UserOfferInviteFriends3>();
    return IsOnSale() && !(invitation && invitation->NeedHideNoAdsIcon);
}

// --- Buying ---

void UserOfferNoAds::Buy(const UserBankItem* position) {
    // The offer's window and its row in the bank may stay for a moment after the offer has ended.
    if (!position || !IsAvailable()) return;
    // Holds its own copy of the items, so showing them later doesn't depend on `position`. A
    // position without items opens no reward window.
    const Callback<> showItems{this, [items = position->BuyItems] {
                                   if (!items.empty())
                                       RewardScreens::ShowYouGotWithNoAds(items, OtherWindows::Close);
                               }};
    UserOffer::BuyBankItem(position, Make<NoAdsMetaPayment>(position, showItems));
}

void UserOfferNoAds::Bank_OnBuySuccess(const UserBankItem* position) {
    // Skips purchases that don't close this offer, and an offer whose time is already over, so
    // that it isn't ended twice.
    if (!position || !position->CanCloseAction(Id) || TimeLeft() == 0) return;
    ForceOfferEndByTime(true);
    Game::User->Ads->IsBannerBoughtAway = true;
    Game::ServiceProvider->ForceLog();
}
