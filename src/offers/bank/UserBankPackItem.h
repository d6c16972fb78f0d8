#pragma once

#include "config/items/ItemCount.h"

#include <optional>
#include <vector>

class StaticBankPack;
class UserBankItem;

/// How the player pays for a pack: TYPE_PACK_REAL is for real money, TYPE_PACK for coins.
struct UserBankPackItemType {
    static constexpr int TYPE_NONE = 0, TYPE_PACK = 1, TYPE_PACK_REAL = 2, TYPE_OFFER = 3, TYPE_ADVERT = 4;

    static int GetTypeByString(std::string_view text);
};

/// A pack in the shop's window: its contents, what it costs, and which players see it.
class UserBankPackItem : public Counted {
public:
    static constexpr int BOOKMARK_COIN = 1, BOOKMARK_BANK = 2;

    UserBankPackItem() = default;
    UserBankPackItem(int id, const StaticBankPack& staticBankPack);

    int Id = 0;
    int Pos = 0;
    bool General = false; ///< true if the pack comes from the game's tables
    int Type = UserBankPackItemType::TYPE_NONE;
    int Group = 0;
    int Bookmark = 0;
    std::string Icon;
    std::vector<ItemCount> Items;
    bool Updated = false; ///< true if the pack is new to the player; no code sets it to true yet

    // --- What the pack costs ---

    int BankPos = 0, AdvertId = 0, ShopPos = 0, OfferId = 0;
    std::optional<ItemCount> Price; ///< the price in shop.json, if the pack is sold for coins
    int Sale = -1;                  ///< the discount in percent; -1 if there is none
    std::string SaleKey;
    std::string OldProductId;

    /// The bank's position that the pack sells. Null for packs that cost coins, and if the bank has no such
    /// position.
    UserBankItem* BankItem() const;
    bool IsAd() const { return Type == UserBankPackItemType::TYPE_ADVERT; }
    bool NeedSale() const { return Sale >= 0 || !SaleKey.empty(); }
    std::string SaleText() const;

    // --- Which players see the pack. Both limits are included; a negative weight is no limit ---

    int StartLevel = 0, EndLevel = 0;
    int StartWeight = -1, EndWeight = -1;

    bool IsValidLevel(int level) const { return StartLevel <= level && level <= EndLevel; }
    bool IsValidWeight(int userWeight) const;

    // --- How the pack looks ---

    bool IsBig() const { return Group == 1; }
    bool ForCoins() const { return Bookmark == BOOKMARK_COIN; }
    bool ForBank() const { return Bookmark == BOOKMARK_BANK; }
    bool NeedCustomIcon() const { return !Icon.empty(); }
    std::string IconPath() const { return "img/icons/" + Icon; }
    bool NeedMoreDetailedBtn() const { return _more > 0; }
    std::string Name() const;
    std::string Desc() const;
    /// Returns the first item that the pack gives; null if there is none.
    const ItemCount* MainItemCount() const;

    static bool IsEqual(const UserBankPackItem* item1, const UserBankPackItem* item2);

    RECORD(UserBankPackItem);
    void AfterRead();

private:
    void TakeShopEntry(int shopPos);

    std::string _typeText;
    int _more = 0;
};
