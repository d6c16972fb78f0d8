#pragma once

#include "config/items/ItemCount.h"
#include "offers/UserOffer.h"

/// Two packs of moves and other items, for a player who has run out of moves and has few coins.
/// TryAgainWindow shows them.
class UserOfferFirstAid final : public UserOffer {
public:
    static constexpr const char* TYPE = "fa";
    using UserOffer::UserOffer;

    Service<UserBankItem> BankItem, BankItemSmall;
    Service<UserBankItem> OldBankItem; ///< the position whose price is shown crossed out
    std::vector<ItemCount> Items, ItemsSmall;
    std::string Sale;
    int BuyLimit = 0;
    int MoneyLimit = 0;

    void Update(const Json& json) override;
    bool IsAvailable() const override { return UserOffer::IsAvailable() && BuyLimit > 0; }
    bool IsAvailableByMoney() const;
    bool NeedShowIcon() const override { return false; }
    bool NeedShowWindowOnAdd() const override { return false; }
    void ShowMainWindow(const LogParams&) override {}
};
