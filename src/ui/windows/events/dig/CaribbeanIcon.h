#pragma once

#include "ui/hud/drops/DropTargets.h"
#include "ui/hud/icons/OfferIcon.h"

/// The icon of the island party, with the number of the player's pickaxes. New pickaxes fly into the icon.
class CaribbeanIcon final : public OfferIcon, public IMultipliedReward, public IItemDropTargets {
    COMPONENT(CaribbeanIcon, OfferIcon)
public:
    void SetData(IOfferData* data) override;
    Promise<> ShowDrop(int count, InitClip initAction) override;

    IItemDropAnimated* DropTargetFor(const Item& item) override;
    void OnItemDropArrival() override { ShakeAnimation(); }

protected:
    void UpdateAlarm() override;
    void RemoveListeners() override { _updates.End(); }

private:
    Ref<Text> _countText;
    Subscription _updates;
};
