#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"
#include "offers/UserOffer.h"

enum class LadderBankPositionType;

/// One step of the ladder.
struct LadderStep {
    int Id = 0;
    LadderBankPositionType Kind{};
    int PackId = 0; ///< number of the step's entry in bank.json or drops.json; 0 if it has none
    std::vector<ItemCount> Items;

    bool IsPaid() const;
};

/// An offer of steps that the player must take in their order. Some are free, others cost money. After the
/// last step, those from ReturnIndex on come again, as long as the offer runs.
class UserOfferLadder final : public UserOffer {
public:
    static constexpr const char* TYPE = "ladder";
    using UserOffer::UserOffer;

    OrderedMap<int, LadderStep> Steps; ///< in the server's order
    int LastBuyItemId = 0;
    int ReturnIndex = 0;

    /// The steps that are still to come, in their order, each one once. The player can take the first one
    /// now.
    std::vector<LadderStep> Chain() const;
    bool HasFreeDrop() const;

    void Update(const Json& json) override;
    std::string IconTemplateName() const override { return "Offers/LadderOfferHUDIcon"; }
    bool NeedShowAlarm() const override { return HasFreeDrop(); }
    void ShowMainWindow(const LogParams&) override { ShowWindow(this); }
    /// Null if the ladder's next step doesn't sell this position.
    Keep<MetaPayment> ContextAt(const UserBankItem& position) const override;
    static inline ScreenCall<void(UserOfferLadder*)> ShowWindow;

    /// Takes a free step, and shows its items.
    Promise<> DropItems(LadderStep step);
    /// Sells a step for real money: see UserBank::Buy.
    Promise<> BuyItems(int packID, int thresholdId) const;
    /// Saves that the player has taken a paid step, and shows its items, which were credited before. Resolved
    /// when the step is saved.
    Promise<> OnBuyComplete(int thresholdId, int packId);
    /// Shows in the ladder's open window that the player has taken a step. Returns no promise if the window
    /// isn't open.
    static inline ScreenCall<std::optional<Promise<>>(const std::vector<ItemCount>&)> ShowTakenStep;

private:
    static Promise<> UpdateWindow(const std::vector<ItemCount>& items);
};
