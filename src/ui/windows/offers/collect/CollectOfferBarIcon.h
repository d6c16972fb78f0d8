#pragma once

#include "ui/hud/icons/OfferIcon.h"

class UserOfferCollectBase;
class UserOfferCollectSlider;

/// The progress bar of a collect offer, at the top of the menu. After a level the collected chips fly to the
/// bar, and each full step pays its reward.
class CollectOfferBarIcon final : public OfferIcon, public IMultipliedReward {
    COMPONENT(CollectOfferBarIcon, OfferIcon)
public:
    static constexpr const char* KEY_LOCK = "RWR_ANIM_WAIT";

    bool AddAsFirstSibling() const override { return true; }
    void SetData(IOfferData* data) override;
    Promise<> AfterDrop() override { return UpdateSlider(); }

private:
    UserOfferCollectBase& Offer() const;
    void AddListeners() override;
    Promise<> OnDrop(int count);
    Promise<> UpdateSlider();
    Promise<> CollectAllReward();
    /// Pays the rewards without opening a window for each. For developers who hold the keypad's multiply key.
    Promise<> CollectAllRewardSilentlyDebug();
    Promise<> RaiseBar();

    Ref<UserOfferCollectSlider> _slider;
    Promise<> _update;
};
