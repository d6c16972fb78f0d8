#pragma once
#include "ui/hud/icons/OfferIcon.h"

/// Says "Unlock" in place of its countdown while a chest waits for the player.
class TeamChestHUDIcon final : public EventIcon, public IMultipliedReward {
    COMPONENT(TeamChestHUDIcon, EventIcon)
public:
    void OnTimer() override;
};

/// Wears the team's place.
class TeamBattleHUDIcon final : public EventIcon, public IMultipliedReward {
    COMPONENT(TeamBattleHUDIcon, EventIcon)
public:
    void OnTimer() override;
};
