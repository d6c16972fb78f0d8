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
    /// How many chips the step needs, by the number of the player's purchases.
    OrderedMap<int, int> PayCountsNeed;
    std::vector<ItemCount> Reward;
    int ChoosedNeedIndex = 0; ///< the key of PayCountsNeed that applies; if 0, FreeCountNeed applies

    int CountNeed() const;
};

/// An offer that costs nothing: the player collects chips of one kind in won levels, and gets a reward for
/// each finished step. `Count` includes the chips for earlier steps.
class UserOfferCollectBase : public UserOffer {
public:
    using UserOffer::UserOffer;

    ChipType TargetChip{};
    Observable<int> Count;
    std::vector<CollectThreshold> Thresholds; ///< sorted by Id
    bool IsInited = false;                    ///< true if the player has joined the offer
    std::optional<ItemCount> StartReward;     ///< the gift for joining the offer; none after that

    void Update(const Json& json) override;
    OffersPanelType MainPanelType() const override { return OffersPanelType::TopCenter; }
    bool NeedShowIcon() const override { return IsAvailable() && !IsAllTaken(); }
    bool NeedWindowShow() const override { return Count <= 0 && UserOffer::NeedWindowShow(); }
    std::string Title() const override;
    std::string GetDesc(const std::vector<std::string>& parameters) const override;
    /// The key of the text about this kind of chip. Kinds without a text of their own share the key that ends
    /// with "_ANY".
    static std::string TextKey(const std::string& family, ChipType chip);

    /// Joins the offer, unless the player has done so before. Resolved when the gift for joining has been
    /// shown.
    Promise<> Init();

    // --- The steps ---

    /// The first step whose reward the player hasn't taken; null if all are taken. Valid until the next
    /// Update.
    const CollectThreshold* GetCurrentThreshold() const;
    /// The index of the current step in Thresholds; -1 if all rewards are taken.
    int CurrentThresholdId() const;
    bool IsAllTaken() const { return !GetCurrentThreshold(); }
    int GetUsedAmount() const;
    /// How many chips the player has for the current step, and how many the step needs.
    int GetCurrentCollected() const { return std::max(Count - GetUsedAmount(), 0); }
    int GetCurrentNeed() const { return IsAllTaken() ? 0 : GetCurrentThreshold()->CountNeed(); }
    float GetCurrentProgress() const;
    /// The value of `Count` with which the current step is finished.
    int GetNeedNextLvlAmount() const { return GetUsedAmount() + GetCurrentNeed(); }

    bool CanGetReward() const { return !Removed && !IsAllTaken() && Count >= GetNeedNextLvlAmount(); }
    /// Takes the reward of the current step if the step is finished, and returns the items.
    Promise<std::vector<ItemCount>> GetReward();

    // --- After a level ---

    /// Lets a chip that stands for `count` chips fly into the offer's icon. The icon sets this callback.
    Callback<Promise<>(int count)> Drop;
    bool CanShowDrop(int count) const { return NeedShowIcon() && count > 0; }
    Promise<> ShowDrop(int count) const { return Drop ? Drop(count) : Promise<>::Resolved(); }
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
