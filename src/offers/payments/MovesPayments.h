#pragma once

#include "config/items/ItemCount.h"
#include "offers/payments/MetaPayment.h"

#include <optional>

/// A purchase that may contain more moves for the level that is being played.
class MovesMetaPayment : public MetaPayment {
public:
    std::vector<ItemCount> Items;
    /// The number of moves; if missing, the entry of `Items` for moves says it.
    std::optional<int> MovesCount;

    int MovesBought() const;
    std::vector<ItemCount> ItemsWithoutMoves() const;

    RECORD(MovesMetaPayment);

protected:
    using MetaPayment::MetaPayment;

    /// The entry of `Items` that stands for moves; null if there is none.
    const ItemCount* MovesEntry() const;
    /// Adds the bought moves to the level that is being played. Does nothing without such a level.
    void AddMovesToLevel() const;
};

/// The purchase of one of the two first-aid packs, which are offered when a level has run out of moves.
class FirstAidMetaPayment : public MovesMetaPayment {
public:
    static constexpr const char *Big = "first_aid", *Small = "first_aid_small";

    FirstAidMetaPayment() = default;
    FirstAidMetaPayment(std::string type, const UserBankItem* position, int offerId,
                        std::vector<ItemCount> items, int moves);

    int OfferId = 0;

    Promise<> OnConfirm() override;
    void OnCancel() override;

    RECORD(FirstAidMetaPayment);
};

/// The purchase of the golden rewards of the Café Pass, together with the bank position's own items. If the
/// season is over when the payment arrives, or if the player has its golden rewards already, those of the
/// next season are opened.
class CafePassMetaPayment : public MovesMetaPayment {
public:
    static constexpr const char* Code = "cafe_pass";

    CafePassMetaPayment() = default;
    /// `moves` is the number of extra moves for the level. If it is 0, the items of `position` say the
    /// number.
    CafePassMetaPayment(std::string passType, const UserBankItem* position, int moves);

    std::string PassType;

    Promise<> OnConfirm() override;
    void OnCancel() override;
    bool IsForOnce() const override { return true; }

    RECORD(CafePassMetaPayment);
};
