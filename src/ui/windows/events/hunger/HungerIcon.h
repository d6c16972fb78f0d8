#pragma once

#include "ui/hud/icons/OfferIcon.h"

/// The icon of the hot kitchen. For a player who has lost, it counts down until the player may join again.
class HungerIcon final : public OfferIcon {
    COMPONENT(HungerIcon, OfferIcon)
public:
    void SetData(IOfferData* data) override;
    void OnTimer() override;

protected:
    void RemoveListeners() override { _updates.End(); }

private:
    Subscription _updates;
};
