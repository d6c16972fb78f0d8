#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"
#include "offers/UserOffer.h"

enum class LadderBankPositionType;

/// One step of the ladder.
struct LadderStep {
    int Id = 0;
    LadderBankPositionType Kind{};
    int PackId = 0; ///< its bank position, or its drop
    std::vector<ItemCount> Items;

    bool IsPaid() const;
};

/// Steps that are taken strictly in order, some free and some for money. After the last step those from
/// ReturnIndex on come again, as long as the offer runs.
class UserOfferLadder final : public UserOffer {
public:
    static constexpr const char* TYPE = "ladder";
    using UserOffer::UserOffer;

    OrderedMap<int, LadderStep> Steps; ///< in the server's order
    int LastBuyItemId = 0;
    int ReturnIndex = 0;

    /// The steps that are still to come, each once, beginning with the one that can be taken.
    std::vector<LadderStep> Chain() const;
    bool HasFreeDrop() const;

    void Update(const Json& json) override;
    std::string IconTemplateName() const override { return "Offers/LadderOfferHUDIcon"; }
    bool NeedShowAlarm() const override { return HasFreeDrop(); }
    void ShowMainWindow(const LogParams&) override { ShowWindow(this); }
    /// Of the next step only. Whoever has paid for another one gets its items, but doesn't climb.
    Keep<MetaPayment> ContextAt(const UserBankItem& position) const override;
    static inline ScreenCall<void(UserOfferLadder*)> ShowWindow;

    /// Takes a free step, and shows it. Resolved when that has been seen.
    Promise<> DropItems(LadderStep step);
    /// See UserBank::Buy.
    Promise<> BuyItems(int packID, int thresholdId) const;
    /// A step was paid for, and its items are credited. Resolved when the step is saved.
    Promise<> OnBuyComplete(int thresholdId, int packId);
    /// The first step of its open window was taken. No promise without that window.
    static inline ScreenCall<std::optional<Promise<>>(const std::vector<ItemCount>&)> ShowTakenStep;

private:
    static Promise<> UpdateWindow(const std::vector<ItemCount>& items);
};
