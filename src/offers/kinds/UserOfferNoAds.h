#pragma once

#include "core/UpCall.h"
#include "engine/core/Callback.h"
#include "offers/UserOffer.h"
#include "profile/UserAdType.h"

/// Sells the end of the adverts between levels: these are shown only while this offer runs. It also ends when
/// the player buys, anywhere, a position that names this offer among those that it closes.
class UserOfferNoAds final : public UserOffer {
public:
    static constexpr const char* TYPE = "noads"; ///< also its key of the input lock
    static constexpr UserAdType AdPoint = UserAdType::AD_INTERSTITIAL_LEVEL_WIN;
    using UserOffer::UserOffer;

    Service<UserBankItem> BankPosition, BankPositionWithReward;
    int ShowPerDay = 0;        ///< how often its window may come by itself
    int LevelsCount = 0;       ///< the server's
    int LevelRewardsCount = 0; ///< adverts that the player chose to watch since the level began

    void Update(const Json& json) override;
    void OnCreate() override;
    bool IsAvailable() const override { return UserOffer::IsAvailable() && BankPositionWithReward; }
    /// Not while it is paid for: adverts are shown until the goods have come.
    bool IsOnSale() const;
    bool NeedShowIcon() const override;
    std::string IconTemplateName() const override { return "Offers/OfferNoAdvHUDIcon"; }
    bool NeedShowWindowOnAdd() const override { return false; }
    void ShowMainWindow(const LogParams& addLogParams) override { ShowWindow(this, addLogParams); }
    static inline ScreenCall<Promise<>(UserOfferNoAds*, const LogParams&)> ShowWindow;

    // --- After a level: see AdvertAfterLevel.cpp ---

    bool IsAdDue() const { return IsAvailable() && LevelRewardsCount == 0 && NeedShowAdByInterval(); }
    static bool NeedShowAdByInterval();
    /// The curtain, with an advert behind it if one is due. `onAdvertEnd` is called while it covers the
    /// screen.
    Promise<> ShowAd(Callback<> onAdvertEnd);
    bool NeedShowOfferWindow() const;
    /// Resolved when it has closed, at once when it isn't due.
    Promise<> ShowOfferWindowIfNeed();

    // --- Buying ---

    bool NeedShowBankItemInBank() const override { return IsOnSale(); }
    UserBankItem* BankItemToShow() const override { return BankPosition; }
    void BuyBankItem() override { Buy(BankPosition); }
    void BuyBankItemWithReward() { Buy(BankPositionWithReward); }

private:
    void Buy(const UserBankItem* position);
    void Bank_OnBuySuccess(const UserBankItem* position);
    /// Gives whether the advert was seen.
    Promise<bool> PlayAdvert();
};
