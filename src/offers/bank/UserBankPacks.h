#pragma once

#include "engine/core/Event.h"
#include "offers/bank/UserBankPackItem.h"

/// The packs of the shop, in the order of their table. `isForReal` is true for NormalBankPacks, and false for
/// MoneyPacks.
class UserBankPacks : public Counted {
public:
    using List = std::vector<Keep<UserBankPackItem>>;

    /// Must be called after the player's UserBank was created.
    UserBankPacks();

    List MoneyPacks, NormalBankPacks;
    const List& Of(bool isForReal) const { return isForReal ? NormalBankPacks : MoneyPacks; }

    /// Functions that find a pack by its number or by its `Pos`; null if there is none.
    UserBankPackItem* GetById(int id, bool isBig, bool isForReal) const;
    UserBankPackItem* GetByPosition(int pos, bool isBig, bool isForReal) const;

    /// True if one of the packs is new to the player.
    bool NeedAlarm(bool isForReal) const;
    /// True if an advert is offered now for one of the packs.
    bool NeedAdAlarm(bool isForReal) const;
    void RemoveAlarms(bool isForReal, const List* dictOnly = nullptr);
    Event<> OnUserBankPacksUpdatedEvent;

    void Free();

private:
    UserBankPackItem* Find(int UserBankPackItem::* key, int value, bool isBig, bool isForReal) const;
};
