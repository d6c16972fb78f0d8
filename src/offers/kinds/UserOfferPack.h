#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"
#include "offers/UserOffer.h"

/// An offer that sells one pack of items. The offer itself lists these items.
class UserOfferPack : public UserOffer {
public:
    using UserOffer::UserOffer;

    Service<UserBankItem> BankItem; ///< the bank position that sells the pack, or null
    std::vector<ItemCount> Items;
    std::string Sale; ///< the discount, as a text of the server

    /// Sells the pack for real money: see UserBank::Buy.
    Promise<> Buy() const;
    Keep<MetaPayment> ContextAt(const UserBankItem& position) const override;

protected:
    /// The type of the OfferPackMetaPayment that gives the items after the payment.
    virtual std::string PaymentType() const { return Type(); }

private:
    Keep<MetaPayment> Context() const;
};

/// The starter set. It has an icon, and its window opens by itself until the player has seen it once.
class UserOfferStarterKit final : public UserOfferPack {
public:
    static constexpr const char *TYPE = "sp", *SHOW_KEY = "starter_kit_show";
    using UserOfferPack::UserOfferPack;

    std::optional<int> IsTaked; ///< how often the set can still be bought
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

/// A pack for the island party, with pickaxes and other items. The player can buy it any number of times.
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
