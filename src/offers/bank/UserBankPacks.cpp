/*
 * Sorts the packs of the static table into one list for coins and one for the bank, and searches
 * these lists or clears their marks. The lists own the packs, and the searches return plain
 * pointers into them, which must not be used after Free unless the caller holds the pack.
 */
#include "offers/bank/UserBankPacks.h"

#include "config/StaticData.h"
#include "config/bank/StaticBankPack.h"
#include "core/Game.h"
#include "platform/adverts/RewardedAdvert.h"

UserBankPacks::UserBankPacks() {
    if (!Game::Static || !Game::Static->BankPacks) return;
    for (const auto& [id, entry] : Game::Static->BankPacks->All) {
        const auto pack = Make<UserBankPackItem>(id, *entry);
        // Bookmark has one value, so a pack lands in one list at most. With any other value it is
        // dropped.
        if (pack->ForCoins()) MoneyPacks.push_back(pack);
        if (pack->ForBank()) NormalBankPacks.push_back(pack);
    }
}

// The first match in table order wins. A pack of the other size is passed over even if its number
// fits.
UserBankPackItem* UserBankPacks::Find(int UserBankPackItem::* key, int value, bool isBig,
                                      bool isForReal) const {
    for (UserBankPackItem* pack : Of(isForReal))
        if (pack->*key == value && pack->IsBig() == isBig) return pack;
    return nullptr;
}

UserBankPackItem* UserBankPacks::GetById(int id, bool isBig, bool isForReal) const {
    return Find(&UserBankPackItem::Id, id, isBig, isForReal);
}

UserBankPackItem* UserBankPacks::GetByPosition(int pos, bool isBig, bool isForReal) const {
    return Find(&UserBankPackItem::Pos, pos, isBig, isForReal);
}

bool UserBankPacks::NeedAlarm(bool isForReal) const {
    return std::ranges::any_of(Of(isForReal), &UserBankPackItem::Updated);
}

bool UserBankPacks::NeedAdAlarm(bool isForReal) const {
    return std::ranges::any_of(Of(isForReal), [](const UserBankPackItem* pack) {
        return pack->IsAd() && RewardedAdvert::IsOffered(pack->AdvertId);
    });
}

void UserBankPacks::RemoveAlarms(bool isForReal, const List* dictOnly) {
    // Without dictOnly all packs of the list lose their mark. With it, packs are matched by
    // identity, so a copy with the same Id doesn't count. The event is raised even if nothing
    // changed.
    for (UserBankPackItem* pack : Of(isForReal))
        if (!dictOnly || std::ranges::count(*dictOnly, pack, &Keep<UserBankPackItem>::Get))
            pack->Updated = false;
    OnUserBankPacksUpdatedEvent.Raise();
}

void UserBankPacks::Free() {
    MoneyPacks.clear();
    NormalBankPacks.clear();
}
