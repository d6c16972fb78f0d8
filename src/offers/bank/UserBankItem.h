#pragma once

#include "config/bank/StaticBankItem.h"

#include <memory>
#include <optional>

class IStoreProduct;

/// One thing that is sold for money, as it is on this player's network. Offers, packs and passes all sell
/// such a position. It never changes, and knows nothing of purchases under way.
class UserBankItem : public Counted {
public:
    UserBankItem(int id, const StaticBankItem& staticBankItem);

    int Id;
    int Tier;     ///< the store's step of prices
    int WeighUsd; ///< what it counts in the player's statistics
    int Sort;
    int Best; ///< see IsHit and IsBest
    std::string Icon;
    std::vector<ItemCount> BuyItems;
    std::string UniversalPosition; ///< its name in the store, where that isn't its number
    std::vector<int> CloseActionIds;
    int WasCount, SalePrc, Period;

    // The server's statistics expect these; no table gives them yet.
    int Count = 0, Bonus = 0, Time = 0;
    float SnMoney = 0; ///< the price in a hosting page's own currency
    std::vector<ItemCount> BonusItems;
    std::optional<std::string> OfferId, TranslKey, prefix, prefixOld;

    /// The first of its items; null when it has none.
    const ItemCount* BuyItemCount() const { return BuyItems.empty() ? nullptr : &BuyItems.front(); }
    bool IsHit() const { return Best == 1; }
    bool IsBest() const { return Best == 2; }
    bool IsSubscription() const { return Time > 0; }
    /// Whether buying it ends this offer.
    bool CanCloseAction(int actionId) const;
    std::string Name() const { return Localized("bank_"); }
    std::string Description() const { return Localized("bank_desc_"); }

    // --- In the store ---

    std::string Prefix() const;
    std::string PrefixOld() const;
    std::string Position() const;
    std::string ProductId() const { return Prefix() + Position(); }
    /// Under the former prefix; empty when there was none.
    std::string OldProductId() const;
    /// Null when the store doesn't offer it.
    std::unique_ptr<IStoreProduct> Product() const;
    std::unique_ptr<IStoreProduct> ProductOld() const;

    /// The price, for a button.
    std::string Label() const;
    std::string OldLabel() const;
    /// True when there is another price to cross out.
    bool TryGetOldBankItemPriceString(std::string& text) const;

    RECORD(UserBankItem);

private:
    std::string Localized(const std::string& keyPrefix) const;
};
