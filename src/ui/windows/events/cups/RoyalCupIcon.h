#pragma once

#include "ui/hud/icons/OfferIcon.h"

/// The icon of the royal cup, with the player's place. It opens the cup's window after a level that has
/// brought the player's score to 1.
class RoyalCupIcon final : public EventIcon, public IMultipliedReward {
    COMPONENT(RoyalCupIcon, EventIcon)
public:
    bool NeedShowAlarm() const override;
    void OnTimer() override;
    Promise<> AfterDrop() override;
};
