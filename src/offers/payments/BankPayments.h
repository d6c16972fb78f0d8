#pragma once

#include "engine/core/Callback.h"
#include "offers/payments/MetaPayment.h"

// Purchases whose goods are the position's own items. They only have to be shown.

/// A tile of the bank.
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

/// A row of the team's offer, in its own window or in the bank.
class OfferTeamMetaPayment : public MetaPayment {
public:
    static constexpr const char* Code = "offer_team";

    explicit OfferTeamMetaPayment(const UserBankItem* position = nullptr)
        : MetaPayment(Code, position) {}

    Promise<> OnConfirm() override;
};

/// The adverts end because the offer hears of UserBank::OnBuySuccess.
class NoAdsMetaPayment : public MetaPayment {
public:
    static constexpr const char* Code = "noads";

    explicit NoAdsMetaPayment(const UserBankItem* position = nullptr, Callback<> confirm = {})
        : MetaPayment(Code, position)
        , Confirm(std::move(confirm)) {}

    Callback<> Confirm; ///< shows the reward; it doesn't outlast the run

    Promise<> OnConfirm() override;
    void OnCancel() override;
    bool IsForOnce() const override { return true; }
};
