#pragma once

#include "config/items/ItemCount.h"
#include "core/ChipTypeForward.h"
#include "core/UpCall.h"
#include "engine/core/Callback.h"
#include "offers/UserOffer.h"

/// One step of a collect offer.
struct CollectThreshold {
    int Id = 0;
    bool IsTaken = false;
    int FreeCountNeed = 0;
    OrderedMap<int, int> PayCountsNeed; ///< by the number of the player's purchases
    std::vector<ItemCount> Reward;
    int ChoosedNeedIndex = 0; ///< a key of PayCountsNeed, fixed when the step became the current one

    int CountNeed() const;
};

/// A free challenge: chips of one kind, collected in won levels, fill one step after another, and each full
/// step is paid. The count is never lowered; what the taken steps have used up is worked out.
class UserOfferCollectBase : public UserOffer {
public:
    using UserOffer::UserOffer;

    ChipType TargetChip{};
    Observable<int> Count;
    std::vector<CollectThreshold> Thresholds; ///< by ascending Id
    bool IsInited = false;                    ///< the player has entered it
    std::optional<ItemCount> StartReward;     ///< for entering

    void Update(const Json& json) override;
    OffersPanelType MainPanelType() const override { return OffersPanelType::TopCenter; }
    bool NeedShowIcon() const override { return IsAvailable() && !IsAllTaken(); }
    bool NeedWindowShow() const override { return Count <= 0 && UserOffer::NeedWindowShow(); }
    std::string Title() const override;
    std::string GetDesc(const std::vector<std::string>& parameters) const override;
    /// A server may name any chip: those without a text of their own share one.
    static std::string TextKey(const std::string& family, ChipType chip);

    /// Enters it, unless that was done. Resolved when its gift has been shown.
    Promise<> Init();

    // --- The steps ---

    /// The first that isn't taken; null when all are. Good until the next Update.
    const CollectThreshold* GetCurrentThreshold() const;
    /// Its place in Thresholds, or -1.
    int CurrentThresholdId() const;
    bool IsAllTaken() const { return !GetCurrentThreshold(); }
    int GetUsedAmount() const;
    /// Towards the current step, and what that asks for.
    int GetCurrentCollected() const { return std::max(Count - GetUsedAmount(), 0); }
    int GetCurrentNeed() const { return IsAllTaken() ? 0 : GetCurrentThreshold()->CountNeed(); }
    float GetCurrentProgress() const;
    /// The Count at which the current step is full.
    int GetNeedNextLvlAmount() const { return GetUsedAmount() + GetCurrentNeed(); }

    bool CanGetReward() const { return !Removed && !IsAllTaken() && Count >= GetNeedNextLvlAmount(); }
    /// Takes the current step if it is full, and gives what it paid.
    Promise<std::vector<ItemCount>> GetReward();

    // --- After a level ---

    /// Its icon lets so many chips fly in.
    Callback<Promise<>(int count)> Drop;
    bool CanShowDrop(int count) const { return NeedShowIcon() && count > 0; }
    Promise<> ShowDrop(int count) const { return Drop ? Drop(count) : Promise<>::Resolved(); }
    /// For those who don't wait for it.
    void TryShowDrop(int count) const {
        if (CanShowDrop(count)) ShowDrop(count);
    }
};

class UserOfferCollectCoffeeGrinders final : public UserOfferCollectBase {
public:
    static constexpr const char* TYPE = "collect";
    using UserOfferCollectBase::UserOfferCollectBase;

    std::string IconTemplateName() const override { return "Events/ProgressOfferCollect"; }
    void OnIconClick(const LogParams&) override {
        Count > 0 ? ShowRewardWindow(this) : ShowEnterWindow(this);
    }
    void ShowMainWindow(const LogParams&) override { ShowEnterWindow(this); }
    static inline ScreenCall<void(UserOfferCollectBase*)> ShowEnterWindow, ShowRewardWindow;
};
