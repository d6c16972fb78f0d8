#pragma once

#include "config/items/ItemCount.h"
#include "offers/payments/MetaPayment.h"

#include <optional>

/// A purchase that may rescue a level: one of its items stands for moves, which go straight to the board.
class MovesMetaPayment : public MetaPayment {
public:
    std::vector<ItemCount> Items;
    std::optional<int> MovesCount; ///< in place of what that item is worth

    int MovesBought() const;
    std::vector<ItemCount> ItemsWithoutMoves() const;

    RECORD(MovesMetaPayment);

protected:
    using MetaPayment::MetaPayment;

    /// Null when there is none.
    const ItemCount* MovesEntry() const;
    /// The level goes on, if one is being played.
    void AddMovesToLevel() const;
};

/// One of the two packs that are offered when the moves have run out.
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

/// The premium track of the pass. Its items are the position's. Paid when its season is over, it opens the
/// track of the next one.
class CafePassMetaPayment : public MovesMetaPayment {
public:
    static constexpr const char* Code = "cafe_pass";

    CafePassMetaPayment() = default;
    /// In a level the pass is sold by a position of its own, and with moves.
    CafePassMetaPayment(std::string passType, const UserBankItem* position, int moves);

    std::string PassType;

    Promise<> OnConfirm() override;
    void OnCancel() override;
    bool IsForOnce() const override { return true; }

    RECORD(CafePassMetaPayment);
};
