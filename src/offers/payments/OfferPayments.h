#pragma once

#include "config/items/ItemCount.h"
#include "offers/payments/MetaPayment.h"

// Kinds of MetaPayment for offers. The player gets the goods even if the offer has ended before the payment.

/// The purchase of an offer that sells one pack of items. The offer itself lists the items, and its position
/// in the bank should contain none.
class OfferPackMetaPayment : public MetaPayment {
public:
    static constexpr const char *BoostersPack = "bp", *BoostersTrolley = "bt", *Electro = "eg",
                                *ChiefPack = "cp", *StarterKit = "start_kit", *Caribbean = "caribbean";
    static bool IsKind(std::string_view type);

    OfferPackMetaPayment() = default;
    OfferPackMetaPayment(std::string type, const UserBankItem* position, int offerId,
                         std::vector<ItemCount> items)
        : MetaPayment(std::move(type), position)
        , OfferId(offerId)
        , Items(std::move(items)) {}

    int OfferId = 0;
    std::vector<ItemCount> Items;

    Promise<> OnConfirm() override;
    std::string LockKey() const override;

    RECORD(OfferPackMetaPayment);
};

/// The purchase of a step of the ladder offer. The goods are the bank position's own items.
class OfferLadderMetaPayment : public MetaPayment {
public:
    static constexpr const char* Code = "offer_lader"; // the misspelling stands in saved games

    explicit OfferLadderMetaPayment(const UserBankItem* position = nullptr, int offerId = 0,
                                    int thresholdId = 0)
        : MetaPayment(Code, position)
        , OfferId(offerId)
        , ThresholdId(thresholdId) {}

    int OfferId, ThresholdId;

    Promise<> OnConfirm() override;
    std::string LockKey() const override { return "ladderOfferBuy"; }

    RECORD(OfferLadderMetaPayment);
};

/// The purchase that opens the money box, and gives the coins in it.
class MoneyBoxMetaPayment : public MetaPayment {
public:
    static constexpr const char* Code = "money_box";

    explicit MoneyBoxMetaPayment(const UserBankItem* position = nullptr, int offerId = 0,
                                 std::vector<ItemCount> reward = {})
        : MetaPayment(Code, position)
        , OfferId(offerId)
        , Reward(std::move(reward)) {}

    int OfferId;
    std::vector<ItemCount> Reward; ///< the coins in the money box when this context was created

    Promise<> OnConfirm() override;
    void OnCancel() override;

    RECORD(MoneyBoxMetaPayment);
};
