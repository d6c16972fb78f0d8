#pragma once

#include "engine/core/Event.h"
#include "offers/bank/UserBankPackItem.h"

/// The tiles of the bank's two lists, in the order of the configuration. Which of them a player sees is up to
/// the window. `isForReal` chooses the packs for money over those of the coin list.
class UserBankPacks : public Counted {
public:
    using List = std::vector<Keep<UserBankPackItem>>;

    /// After the player's bank was made.
    UserBankPacks();

    List MoneyPacks, NormalBankPacks;
    const List& Of(bool isForReal) const { return isForReal ? NormalBankPacks : MoneyPacks; }

    /// Null if there is none.
    UserBankPackItem* GetById(int id, bool isBig, bool isForReal) const;
    UserBankPackItem* GetByPosition(int pos, bool isBig, bool isForReal) const;

    /// One of them is new.
    bool NeedAlarm(bool isForReal) const;
    /// One of them can be had for an advert now.
    bool NeedAdAlarm(bool isForReal) const;
    void RemoveAlarms(bool isForReal, const List* dictOnly = nullptr);
    Event<> OnUserBankPacksUpdatedEvent;

    void Free();

private:
    UserBankPackItem* Find(int UserBankPackItem::* key, int value, bool isBig, bool isForReal) const;
};
