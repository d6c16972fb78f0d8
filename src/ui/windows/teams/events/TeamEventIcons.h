#pragma once
#include "ui/hud/icons/OfferIcon.h"

/// The icon of the team chest, an event. During the event, the icon says "Open" while a chest waits for the
/// player.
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
