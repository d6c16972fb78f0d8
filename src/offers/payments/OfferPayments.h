#pragma once

#include "config/items/ItemCount.h"
#include "offers/payments/MetaPayment.h"

// Purchases of offers. Each carries what was promised, and gives it even if the offer has run out meanwhile.

/// An offer that sells one pack of items. Its position is only the price, and should hold no items.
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

/// A paid step of the ladder. Its items are the position's.
class OfferLadderMetaPayment : public MetaPayment {
public:
    static constexpr const char* Code = "offer_lader"; // as saved profiles spell it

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

/// Opens the money box.
class MoneyBoxMetaPayment : public MetaPayment {
public:
    static constexpr const char* Code = "money_box";

    explicit MoneyBoxMetaPayment(const UserBankItem* position = nullptr, int offerId = 0,
                                 std::vector<ItemCount> reward = {})
        : MetaPayment(Code, position)
        , OfferId(offerId)
        , Reward(std::move(reward)) {}

    int OfferId;
    std::vector<ItemCount> Reward; ///< what the box held

    Promise<> OnConfirm() override;
    void OnCancel() override;

    RECORD(MoneyBoxMetaPayment);
};
