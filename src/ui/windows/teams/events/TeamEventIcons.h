#pragma once
#include "ui/hud/icons/OfferIcon.h"

/// The icon of the team chest, an event. While a chest waits for the player, the icon says "Open" in place of
/// the time left.
class TeamChestHUDIcon final : public EventIcon, public IMultipliedReward {
    COMPONENT(TeamChestHUDIcon, EventIcon)
public:
    void OnTimer() override;
};

/// The icon of the team battle, an event, with the place of the player's team.
class TeamBattleHUDIcon final : public EventIcon, public IMultipliedReward {
    COMPONENT(TeamBattleHUDIcon, EventIcon)
public:
    void OnTimer() override;
};
