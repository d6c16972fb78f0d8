#pragma once

#include "core/UpCall.h"
#include "engine/core/Callback.h"
#include "offers/UserOffer.h"
#include "profile/UserAdType.h"

/// Shows adverts after levels as long as this offer runs, and sells the end of these adverts. The offer ends
/// when the player buys a bank position that lists it in CloseActionIds.
class UserOfferNoAds final : public UserOffer {
public:
    static constexpr const char* TYPE = "noads"; ///< also the key of the offer's input lock
    static constexpr UserAdType AdPoint = UserAdType::AD_INTERSTITIAL_LEVEL_WIN;
    using UserOffer::UserOffer;

    Service<UserBankItem> BankPosition, BankPositionWithReward;
    int ShowPerDay = 0;        ///< how often a day the offer's window may open by itself
    int LevelsCount = 0;       ///< nothing reads this number
    int LevelRewardsCount = 0; ///< adverts watched for a reward; reset when a level starts

    void Update(const Json& json) override;
    void OnCreate() override;
    bool IsAvailable() const override { return UserOffer::IsAvailable() && BankPositionWithReward; }
    /// True if the offer runs, and its purchase isn't on its way (see UserBank::IsOnItsWay).
    bool IsOnSale() const;
    bool NeedShowIcon() const override;
    std::string IconTemplateName() const override { return "Offers/OfferNoAdvHUDIcon"; }
    bool NeedShowWindowOnAdd() const override { return false; }
    void ShowMainWindow(const LogParams& addLogParams) override { ShowWindow(this, addLogParams); }
    static inline ScreenCall<Promise<>(UserOfferNoAds*, const LogParams&)> ShowWindow;

    // --- After a level (in AdvertAfterLevel.cpp) ---

    bool IsAdDue() const { return IsAvailable() && LevelRewardsCount == 0 && NeedShowAdByInterval(); }
    static bool NeedShowAdByInterval();
    /// Covers the screen with the curtain, and shows an advert if one is due. Calls `onAdvertEnd` while the
    /// curtain still covers the screen.
    Promise<> ShowAd(Callback<> onAdvertEnd);
    bool NeedShowOfferWindow() const;
    /// Shows the offer's window if it is due. Resolved when the window has closed.
    Promise<> ShowOfferWindowIfNeed();

    // --- Buying ---

    bool NeedShowBankItemInBank() const override { return IsOnSale(); }
    UserBankItem* BankItemToShow() const override { return BankPosition; }
    void BuyBankItem() override { Buy(BankPosition); }
    void BuyBankItemWithReward() { Buy(BankPositionWithReward); }

private:
    void Buy(const UserBankItem* position);
    void Bank_OnBuySuccess(const UserBankItem* position);
    /// Shows the advert after a level. True if the advert counts as watched.
    Promise<bool> PlayAdvert();
};
