#pragma once

#include "config/items/ItemCount.h"

#include <optional>
#include <vector>

class StaticBankPack;
class UserBankItem;

/// How a pack is paid for.
struct UserBankPackItemType {
    static constexpr int TYPE_NONE = 0, TYPE_PACK = 1, TYPE_PACK_REAL = 2, TYPE_OFFER = 3, TYPE_ADVERT = 4;

    static int GetTypeByString(std::string_view text);
};

/// One tile of the bank: who sees it, what it gives, and whether it costs money, coins or an advert.
class UserBankPackItem : public Counted {
public:
    static constexpr int BOOKMARK_COIN = 1, BOOKMARK_BANK = 2;

    UserBankPackItem() = default;
    UserBankPackItem(int id, const StaticBankPack& staticBankPack);

    int Id = 0;
    int Pos = 0;
    bool General = false; ///< of the configuration, not of one player's record
    int Type = UserBankPackItemType::TYPE_NONE;
    int Group = 0;
    int Bookmark = 0;
    std::string Icon;
    std::vector<ItemCount> Items;
    bool Updated = false; ///< it is new to the player

    // --- What it costs ---

    int BankPos = 0, AdvertId = 0, ShopPos = 0, OfferId = 0;
    std::optional<ItemCount> Price; ///< of a shop's entry
    int Sale = -1;                  ///< percent
    std::string SaleKey;
    std::string OldProductId;

    /// Null unless it is sold for money on this network.
    UserBankItem* BankItem() const;
    bool IsAd() const { return Type == UserBankPackItemType::TYPE_ADVERT; }
    bool NeedSale() const { return Sale >= 0 || !SaleKey.empty(); }
    std::string SaleText() const;

    // --- Who sees it. Both ends count; a negative weight is an open end. ---

    int StartLevel = 0, EndLevel = 0;
    int StartWeight = -1, EndWeight = -1;

    bool IsValidLevel(int level) const { return StartLevel <= level && level <= EndLevel; }
    bool IsValidWeight(int userWeight) const;

    // --- How it looks ---

    bool IsBig() const { return Group == 1; }
    bool ForCoins() const { return Bookmark == BOOKMARK_COIN; }
    bool ForBank() const { return Bookmark == BOOKMARK_BANK; }
    bool NeedCustomIcon() const { return !Icon.empty(); }
    std::string IconPath() const { return "img/icons/" + Icon; }
    bool NeedMoreDetailedBtn() const { return _more > 0; }
    std::string Name() const;
    std::string Desc() const;
    /// Null when it gives nothing.
    const ItemCount* MainItemCount() const;

    static bool IsEqual(const UserBankPackItem* item1, const UserBankPackItem* item2);

    RECORD(UserBankPackItem);
    void AfterRead();

private:
    void TakeShopEntry(int shopPos);

    std::string _typeText;
    int _more = 0;
};
