#pragma once

#include "core/UpCall.h"
#include "net/records/ServerOffers.h"
#include "offers/UserOffer.h"

/// Sells up to three packs, numbered from 1, which can also bring a gift for the buyer's team. The offer ends
/// when all packs are sold out.
class UserOfferTeam final : public UserOffer {
public:
    static constexpr const char* TYPE = "to";
    static constexpr int ITEMS_COUNT = 3;
    using UserOffer::UserOffer;

    /// Raised after each Update of this offer.
    Event<> Updated;

    /// The server's data of this pack; null if the offer doesn't sell it.
    const ServerOfferTeam::BankData* GetBankDataById(int pack) const { return _packs.Find(pack); }
    UserBankItem* BankItemOf(int pack) const { return BankItems.Get(pack - 1); }
    bool IsTotalPurchased(int pack) const;
    /// The highest number of a pack that isn't sold out; -1 if all are. A pack that the offer doesn't sell
    /// counts as not sold out.
    int GetNotBuyYetIndex() const;
    /// Sells a pack for real money: see UserBank::Buy.
    Promise<> Buy(int pack) const;

    void Update(const Json& json) override;
    std::string IconTemplateName() const override { return "Offers/OfferTeamHUDIcon"; }
    void ShowMainWindow(const LogParams&) override { ShowWindow(this); }
    static inline ScreenCall<void(UserOfferTeam*)> ShowWindow;

private:
    OrderedMap<int, ServerOfferTeam::BankData> _packs;
};
