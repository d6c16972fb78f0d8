/*
 * Fills a pack from its table row or from a record, and works out what it contains and what it
 * costs. The contents come from the row, else from the bank's position that the pack sells, and a
 * shop entry replaces both. Name, description and sale text are looked up when they are asked for.
 */
#include "offers/bank/UserBankPackItem.h"

#include "config/StaticData.h"
#include "config/bank/ShopItem.h"
#include "config/bank/StaticBankPack.h"
#include "core/Game.h"
#include "offers/bank/UserBank.h"

RECORD_FIELDS(UserBankPackItem, KEY("id", Id), KEY("general", General), KEY("type", _typeText),
              KEY("icon", Icon), KEY("items", Items), KEY("price", Price), KEY("pos", BankPos),
              KEY("offer_id", OfferId), KEY("sale", Sale), KEY("sale_key", SaleKey),
              KEY("advert_id", AdvertId), KEY("more", _more), KEY("old_real_pos", OldProductId));

// The names are those of a record's "type". An unknown or empty text gives TYPE_NONE.
int UserBankPackItemType::GetTypeByString(std::string_view text) {
    if (text == "pack") return TYPE_PACK;
    if (text == "pack_real") return TYPE_PACK_REAL;
    if (text == "offer") return TYPE_OFFER;
    return text == "advert" ? TYPE_ADVERT : TYPE_NONE;
}

UserBankPackItem::UserBankPackItem(int id, const StaticBankPack& entry)
    : Id(id)
    , General(true)
    , Type(entry.Type)
    , Group(entry.Group)
    , Bookmark(entry.Bookmark)
    , Icon(entry.Icon)
    , Items(entry.BuyItems)
    , BankPos(entry.BankPos.value_or(0))
    , AdvertId(entry.AdvertId.value_or(0))
    , StartLevel(entry.SLevel)
    , EndLevel(entry.ELevel)
    , StartWeight(entry.SWeight.value_or(-1))
    , EndWeight(entry.EWeight.value_or(-1)) {
    // BankItem reads Type and BankPos, so this must come after both are set. It also looks in the
    // current player's bank, which must exist by then.
    if (Items.empty() && BankItem()) Items = BankItem()->BuyItems;
    if (entry.ShopPos) TakeShopEntry(*entry.ShopPos);
}

void UserBankPackItem::TakeShopEntry(int shopPos) {
    ShopPos = shopPos;
    const ShopItem* entry = StaticData::Find(&StaticData::Shop, shopPos);
    // The pack then keeps the contents it had and gets no price, though ShopPos is already set.
    if (!entry) return LogWarning("No shop item " + std::to_string(shopPos));
    if (!entry->Prices.empty()) Price = entry->Price();
    Items = {entry->BuyItemCount()};
}

void UserBankPackItem::AfterRead() {
    // The text is moved out, so a second call without a new read would reset Type to TYPE_NONE.
    Type = UserBankPackItemType::GetTypeByString(std::exchange(_typeText, ""));
}

UserBankItem* UserBankPackItem::BankItem() const {
    return Type == UserBankPackItemType::TYPE_PACK ? nullptr : UserBank::Position(BankPos);
}

bool UserBankPackItem::IsValidWeight(int userWeight) const {
    // With StartWeight 5 and EndWeight -1, a player of weight 5 or more passes, and one of weight
    // 4 doesn't.
    return (StartWeight < 0 || userWeight >= StartWeight) && (EndWeight < 0 || userWeight <= EndWeight);
}

std::string UserBankPackItem::SaleText() const {
    return SaleKey.empty() ? std::to_string(Sale) + "%" : Game::Localize(SaleKey, {std::to_string(Sale)});
}

std::string UserBankPackItem::Name() const {
    return Game::Localize("bank_pack_title_" + std::to_string(Id));
}

std::string UserBankPackItem::Desc() const {
    return Game::Localize("bank_pack_desc_" + std::to_string(Id));
}

const ItemCount* UserBankPackItem::MainItemCount() const {
    // The bank position's first item goes before the pack's own, even if the pack lists other
    // items.
    if (BankItem() && BankItem()->BuyItemCount()) return BankItem()->BuyItemCount();
    return Items.empty() ? nullptr : &Items.front();
}

bool UserBankPackItem::IsEqual(const UserBankPackItem* item1, const UserBankPackItem* item2) {
    // Two null packs don't count as equal.
    return item1 && item2 && item1->Id == item2->Id && item1->Pos == item2->Pos;
}
