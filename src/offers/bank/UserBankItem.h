#pragma once

#include "config/bank/StaticBankItem.h"

#include <memory>
#include <optional>

class IStoreProduct;

/// A position of the bank, which is sold for real money. Its contents depend on the app store or social
/// network where the game runs.
class UserBankItem : public Counted {
public:
    UserBankItem(int id, const StaticBankItem& staticBankItem);

    int Id;
    int Tier;     ///< the store's price level: tier 3 costs about $3
    int WeighUsd; ///< approximate price in dollars
    int Sort;
    int Best; ///< 1 marks the position as a hit, 2 as the best one
    std::string Icon;
    std::vector<ItemCount> BuyItems;
    std::string UniversalPosition; ///< the name in the store, without Prefix(); if empty, `Id` is the name
    std::vector<int> CloseActionIds;
    int WasCount, SalePrc, Period;

    // bank.json doesn't set these values.
    int Count = 0, Bonus = 0, Time = 0;
    double SnMoney = 0; ///< the price on a social network's page
    std::vector<ItemCount> BonusItems;
    std::optional<std::string> OfferId, TranslKey, prefix, prefixOld;

    const ItemCount* BuyItemCount() const { return BuyItems.empty() ? nullptr : &BuyItems.front(); }
    bool IsHit() const { return Best == 1; }
    bool IsBest() const { return Best == 2; }
    bool IsSubscription() const { return Time > 0; }
    /// True if a purchase of this position ends the offer with the number `actionId`.
    bool CanCloseAction(int actionId) const;
    std::string Name() const { return Localized("bank_"); }
    std::string Description() const { return Localized("bank_desc_"); }

    // --- The position's product in the app store ---

    std::string Prefix() const;
    std::string PrefixOld() const;
    std::string Position() const;
    std::string ProductId() const { return Prefix() + Position(); }
    /// The product's id with the former prefix; empty if there is no such prefix.
    std::string OldProductId() const;
    /// Returns the product's data, such as its price. Null if there is none.
    std::unique_ptr<IStoreProduct> Product() const;
    std::unique_ptr<IStoreProduct> ProductOld() const;

    /// The price with its currency, as the text of a button.
    std::string Label() const;
    std::string OldLabel() const;
    /// Puts the former price into `text`, or an empty text if there is none. True if there is a former price
    /// that differs from the present one.
    bool TryGetOldBankItemPriceString(std::string& text) const;

    RECORD(UserBankItem);

private:
    std::string Localized(const std::string& keyPrefix) const;
};
