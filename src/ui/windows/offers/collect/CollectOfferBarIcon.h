#pragma once

#include "ui/hud/icons/OfferIcon.h"

class UserOfferCollectBase;
class UserOfferCollectSlider;

/// The bar of a collect offer at the top of the menu. After a level its chips fly in, the bar rises, and
/// every step that is full is paid out, one after another.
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
    /// A developer's shortcut, while the keypad's multiply key is down: no windows, no rising bar.
    Promise<> CollectAllRewardSilentlyDebug();
    Promise<> RaiseBar();

    Ref<UserOfferCollectSlider> _slider;
    Promise<> _update;
};
