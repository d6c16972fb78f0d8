#pragma once

#include "core/UpCall.h"
#include "net/records/ServerOffers.h"
#include "offers/UserOffer.h"

/// Up to three packs, numbered from 1, each with a present for the buyer's team. The server counts what is
/// left of them; the offer ends when all are sold out.
class UserOfferTeam final : public UserOffer {
public:
    static constexpr const char* TYPE = "to";
    static constexpr int ITEMS_COUNT = 3;
    using UserOffer::UserOffer;

    /// After each Update.
    Event<> Updated;

    /// Null for a pack that it doesn't sell.
    const ServerOfferTeam::BankData* GetBankDataById(int pack) const { return _packs.Find(pack); }
    UserBankItem* BankItemOf(int pack) const { return BankItems.Get(pack - 1); }
    bool IsTotalPurchased(int pack) const;
    /// The dearest pack that isn't sold out, or -1.
    int GetNotBuyYetIndex() const;
    /// See UserBank::Buy.
    Promise<> Buy(int pack) const;

    void Update(const Json& json) override;
    std::string IconTemplateName() const override { return "Offers/OfferTeamHUDIcon"; }
    void ShowMainWindow(const LogParams&) override { ShowWindow(this); }
    static inline ScreenCall<void(UserOfferTeam*)> ShowWindow;

private:
    OrderedMap<int, ServerOfferTeam::BankData> _packs;
};
