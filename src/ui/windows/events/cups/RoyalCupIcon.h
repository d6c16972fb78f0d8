#pragma once

#include "ui/hud/icons/OfferIcon.h"

/// Shows the player's place in the cup, and opens its window when the first point has arrived.
class RoyalCupIcon final : public EventIcon, public IMultipliedReward {
    COMPONENT(RoyalCupIcon, EventIcon)
public:
    bool NeedShowAlarm() const override;
    void OnTimer() override;
    Promise<> AfterDrop() override;
};
