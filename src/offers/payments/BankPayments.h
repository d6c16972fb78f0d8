#pragma once

#include "engine/core/Callback.h"
#include "offers/payments/MetaPayment.h"

// Purchase contexts whose OnConfirm gives no goods. The items of the bank position were credited before.

/// The purchase of a pack in the shop's window.
class ShopMetaPayment : public MetaPayment {
public:
    static constexpr const char* Code = "shop";

    explicit ShopMetaPayment(const UserBankItem* position = nullptr, bool needScreenReward = false)
        : MetaPayment(Code, position)
        , _needScreenReward(needScreenReward) {}

    Promise<> OnConfirm() override;
    void OnCancel() override;
    std::string LockKey() const override { return "bankBuy"; }

    RECORD(ShopMetaPayment);

private:
    bool _needScreenReward;
};

/// The purchase of a pack of a UserOfferTeam.
class OfferTeamMetaPayment : public MetaPayment {
public:
    static constexpr const char* Code = "offer_team";

    explicit OfferTeamMetaPayment(const UserBankItem* position = nullptr)
        : MetaPayment(Code, position) {}

    Promise<> OnConfirm() override;
};

/// The purchase of a UserOfferNoAds, which ends itself on UserBank::OnBuySuccess.
class NoAdsMetaPayment : public MetaPayment {
public:
    static constexpr const char* Code = "noads";

    explicit NoAdsMetaPayment(const UserBankItem* position = nullptr, Callback<> confirm = {})
        : MetaPayment(Code, position)
        , Confirm(std::move(confirm)) {}

    Callback<> Confirm; ///< shows the reward; isn't saved, so it is missing after a restart

    Promise<> OnConfirm() override;
    void OnCancel() override;
    bool IsForOnce() const override { return true; }
};
