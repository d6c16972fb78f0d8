#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"
#include "offers/UserOffer.h"

/// An offer that sells one pack of items. Its position is only the price: the items are the offer's own.
class UserOfferPack : public UserOffer {
public:
    using UserOffer::UserOffer;

    Service<UserBankItem> BankItem; ///< none when the player's bank lacks it
    std::vector<ItemCount> Items;
    std::string Sale; ///< as the server words it

    /// See UserBank::Buy.
    Promise<> Buy() const;
    Keep<MetaPayment> ContextAt(const UserBankItem& position) const override;

protected:
    /// The code of its OfferPackMetaPayment.
    virtual std::string PaymentType() const { return Type(); }

private:
    Keep<MetaPayment> Context() const;
};

/// Has an icon, and pops up once until it has been seen.
class UserOfferStarterKit final : public UserOfferPack {
public:
    static constexpr const char *TYPE = "sp", *SHOW_KEY = "starter_kit_show";
    using UserOfferPack::UserOfferPack;

    std::optional<int> IsTaked; ///< purchases left
    bool IsPurchased() const { return IsTaked && *IsTaked < 1; }
    static bool GetShowState();
    static void SetShowState(bool value);

    void Update(const Json& json) override;
    std::string IconTemplateName() const override { return "Offers/OfferStarterKitHUDIcon"; }
    std::string BankRef() const override { return Type() + "_"; }
    bool NeedWindowShow() const override;
    void ShowMainWindow(const LogParams& addLogParams) override;
    static inline ScreenCall<void(UserOfferStarterKit*)> ShowWindow;

private:
    std::string PaymentType() const override;
};

/// Pickaxes for the dig. It never pops up, and can be bought again and again.
class UserOfferCaribbean final : public UserOfferPack {
public:
    static constexpr const char* TYPE = "caribbean";
    using UserOfferPack::UserOfferPack;

    void Update(const Json& json) override;
    std::string IconTemplateName() const override { return "Offers/OfferCaribbeanIcon"; }
    std::string BankRef() const override { return Type() + "_"; }
    bool NeedShowWindowOnAdd() const override { return false; }
    bool NeedWindowShow() const override { return false; }
    void ShowMainWindow(const LogParams&) override { ShowWindow(this); }
    static inline ScreenCall<void(UserOfferCaribbean*)> ShowWindow;
};
